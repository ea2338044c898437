import { getQueryParam } from '../routing/address';
import { showAddress } from '../routing/go-to';

/** Where partners and Fitbit send members back with a code. Elsewhere a code is nothing that signs in. */
const PARTNER_PATH = /^\/(auth\/(personify|vp|fitbit)|vp|virgin-pulse|clever)\/?$/;

/** What has left the address and waits for its page, by parameter. */
const setAside = new Map<string, { raw: string; decoded: string }>();

function moveOutOfAddress(name: string) {
  const pairs = location.search.slice(1).split('&');
  const others = pairs.filter((pair) => !pair.startsWith(`${name}=`));
  if (others.length === pairs.length) return;
  setAside.set(name, { raw: getQueryParam(name), decoded: getQueryParam(name, true) });
  showAddress(location.pathname + (others.length ? `?${others.join('&')}` : '') + location.hash);
}

/** Keeps what would sign somebody in for its page. Analytics reports the address, and may start before that page does. */
export function setLinkSecretsAside() {
  const names = ['user_token', 'customToken', ...(PARTNER_PATH.test(location.pathname) ? ['code', 'state'] : [])];
  for (const name of names) moveOutOfAddress(name);
}

/** Reads a parameter once. It leaves the address, where the history, analytics and the recorder would see it. */
export function takeQueryParam(name: string, decode = false): string {
  moveOutOfAddress(name);
  const value = setAside.get(name);
  setAside.delete(name);
  return (decode ? value?.decoded : value?.raw) ?? '';
}
