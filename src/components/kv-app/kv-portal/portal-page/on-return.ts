import { getElement } from '@stencil/core';

/** Calls back whenever a page that waited under another is shown again. Returns the function that ends it. */
export function onReturn(page: object, returned: () => void): () => void {
  const element = getElement(page);
  const ending = new AbortController();
  const { signal } = ending;
  const awaitReturn = () => element.addEventListener('ionViewWillEnter', returned, { signal, once: true });
  element.addEventListener('ionViewWillLeave', awaitReturn, { signal });
  return () => ending.abort();
}
