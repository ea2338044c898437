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

/** The router hands a page its parameters as they stand in the address. A malformed one stays as it is. */
export function decodeAddressPart(part: string): string {
  try {
    return decodeURIComponent(part);
  } catch {
    return part;
  }
}

/** The page that members see in their browser: the one around ours when there is one. */
export const getEmbeddingPageUrl = (): string => (isInIframe() ? document.referrer : location.href);

export const getThemeTextColor = (): string =>
  getComputedStyle(document.body).getPropertyValue('--ion-text-color').replace(' ', '');

/** Lets widgets that depend on the layout measure it again. */
export function dispatchResizeEvent() {
  window.dispatchEvent(new Event('resize'));
}

/** Loads a script once, by the id that its element gets. */
export function injectScript(id: string, source: string): Promise<string | undefined> {
  const script = document.createElement('script');
  script.async = true;
  script.src = source;
  return inject(id, script, {
    present: 'js already injected',
    failed: 'Error loading script.',
    aborted: 'Script loading aborted.',
  }).then((result) => (typeof result === 'string' ? result : undefined));
}

/** Loads a stylesheet once, by the id that its element gets. */
export function injectStylesheet(id: string, address: string): Promise<string | Event> {
  const link = document.createElement('link');
  link.rel = 'stylesheet';
  link.href = address;
  return inject(id, link, {
    present: 'css already injected',
    failed: 'Error loading css.',
    aborted: 'CSS loading aborted.',
  });
}

function inject(
  id: string,
  element: HTMLScriptElement | HTMLLinkElement,
  texts: { present: string; failed: string; aborted: string },
): Promise<string | Event> {
  if (document.getElementById(id)) return Promise.resolve(texts.present);
  element.id = id;
  return new Promise((resolve, reject) => {
    // What did not load must not count as present the next time.
    const fail = (message: string) => {
      element.remove();
      reject(new Error(message));
    };
    element.addEventListener('load', resolve);
    element.addEventListener('error', () => fail(texts.failed));
    element.addEventListener('abort', () => fail(texts.aborted));
    document.head.append(element);
  });
}
