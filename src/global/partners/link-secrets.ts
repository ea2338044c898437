import { showAddress } from '../routing/go-to';
import { getQueryParam } from '../utils/page';

/** Reads a parameter once. It leaves the address, where the history, analytics and the recorder would see it. */
export function takeQueryParam(name: string, decode = false): string {
  const value = getQueryParam(name, decode);
  const pairs = location.search.slice(1).split('&');
  const others = pairs.filter((pair) => !pair.startsWith(`${name}=`));
  if (others.length < pairs.length) {
    showAddress(location.pathname + (others.length ? `?${others.join('&')}` : '') + location.hash);
  }
  return value;
}
