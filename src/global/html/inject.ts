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
