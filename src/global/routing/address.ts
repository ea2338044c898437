import { isInIframe } from '../cloud/is-in-iframe';

/** A parameter of the page's address as it stands there, or decoded; an empty text without one. */
export function getQueryParam(name: string, decode = false): string {
  const parameter = location.search
    .slice(1)
    .split('&')
    .find((pair) => pair.startsWith(`${name}=`));
  const value = parameter?.slice(name.length + 1) ?? '';
  return decode ? decodeAddressPart(value) : value;
}

/** Pages get theirs decoded, once. A percent sign that stands for itself stays as it is. */
export const decodeAddressPart = (part: string): string =>
  part.replace(/%[0-7][\da-f]|(%[89a-f][\da-f])+/gi, (encoded) => {
    try {
      return decodeURIComponent(encoded);
    } catch {
      return encoded;
    }
  });

/** The page that members see in their browser: the one around ours when there is one. */
export const getEmbeddingPageUrl = (): string => (isInIframe() ? document.referrer : location.href);

/** Whether something that was typed leads to a web page or file, and not to a script or another application. */
export const isWebAddress = (text: string): boolean => /^https?:\/\/\S+$/i.test(text.trim());
