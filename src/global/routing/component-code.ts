import { setErrorHandler } from '@stencil/core';
import { sleep } from '../utils/sleep';

export interface Component extends HTMLElement {
  componentOnReady?(): Promise<unknown>;
}

/** Whoever waits longer has as good as no connection. */
const PATIENCE_MS = 20_000;

const CODE_MISSING = 'kvCodeMissing';
const withoutCode = new WeakSet<Element>();

// The framework only reports it: `componentOnReady` never settles for a component whose code couldn't be fetched.
setErrorHandler((error: unknown, element?: Element) => {
  console.error(error, element);
  if (!element || !/^Constructor for .* was not found$/.test((error as Error | undefined)?.message ?? '')) return;
  withoutCode.add(element);
  element.dispatchEvent(new Event(CODE_MISSING));
});

/**
 * Waits for the code of a component that stands in the document, and for its first rendering. False when it doesn't come:
 * the element then stays empty for good, while a new one of its tag fetches the code again.
 */
export async function codeArrives(element: Component): Promise<boolean> {
  if (withoutCode.has(element)) return false;
  const missing = new Promise((resolve) => element.addEventListener(CODE_MISSING, resolve, { once: true }));
  return Promise.race([
    Promise.resolve(element.componentOnReady?.()).then(() => true),
    missing.then(() => false),
    sleep(PATIENCE_MS).then(() => false),
  ]);
}
