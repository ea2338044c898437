import { setErrorHandler } from '@stencil/core';
import { within } from '../../packages/kv-api';

export interface Component extends HTMLElement {
  componentOnReady?(): Promise<unknown>;
}

/** Whoever waits longer has as good as no connection. */
const PATIENCE_MS = 20_000;

const SETTLING_MS = 500;

/** Without a network the code of a cover or a toast may not come, and whoever waits for it has to go on. */
const OVERLAY_PATIENCE_MS = 5000;

const CODE_MISSING = 'kvCodeMissing';
const withoutCode = new WeakSet<Element>();

// The framework only reports it: `componentOnReady` never settles for a component whose code couldn't be fetched.
setErrorHandler((error: unknown, element?: Element) => {
  console.error(error, element);
  if (!element || !/^Constructor for .* was not found$/.test((error as Error | undefined)?.message ?? '')) return;
  withoutCode.add(element);
  element.dispatchEvent(new Event(CODE_MISSING));
  setTimeout(() => (navigator.onLine ? fetchAgain(element) : onceOnline(() => fetchAgain(element))), SETTLING_MS);
});

const onceOnline = (callback: () => void) => window.addEventListener('online', callback, { once: true });

/**
 * For a part of a page that is still there: a page or dialog as a whole has been taken away by whoever waited for it. The
 * framework asks again, twice at most, when the element is put into the document anew.
 */
function fetchAgain(element: Element) {
  if (!element.isConnected) return;
  withoutCode.delete(element);
  element.parentNode?.insertBefore(element, element.nextSibling);
}

/**
 * Waits until a component that stands in the document is ready, and shows that something is on its way. False when its
 * code doesn't come or `signal` ends the wait: the element may stay empty for good, while a new one of its tag fetches the
 * code again.
 */
export async function codeArrives(element: Component, signal?: AbortSignal): Promise<boolean> {
  if (withoutCode.has(element) || signal?.aborted) return false;
  const isGivenUp = new Promise<false>((resolve) => {
    const giveUp = () => resolve(false);
    element.addEventListener(CODE_MISSING, giveUp, { once: true });
    signal?.addEventListener('abort', giveUp, { once: true });
    // A device that slept or worked hard hears that the time is up before it hears that the code has come.
    setTimeout(() => setTimeout(giveUp, SETTLING_MS), PATIENCE_MS);
  });
  const isReady = Promise.resolve(element.componentOnReady?.()).then(() => true);
  return showOnItsWay(Promise.race([isReady, isGivenUp]));
}

/**
 * What a controller of the UI kit creates; nothing when its own code doesn't come in time. After a few refusals the
 * framework calls such an element ready all the same, and whoever presented it would wait for ever.
 */
export async function overlayArrives<Overlay extends HTMLElement>(
  creation: Promise<Overlay>,
  patienceMs = OVERLAY_PATIENCE_MS,
): Promise<Overlay | undefined> {
  const overlay = await within(patienceMs, creation);
  if (overlay && !withoutCode.has(overlay)) return overlay;
  void creation.then((late) => late.remove());
  return undefined;
}

/** Shows that a tap was heard until what it asked for is there. The sign appears after a moment, which most don't need. */
export function showOnItsWay<Result>(wait: Promise<Result>): Promise<Result> {
  const sign = Object.assign(document.createElement('div'), { className: 'kv-on-its-way' });
  document.body.append(sign);
  return wait.finally(() => sign.remove());
}

/** Fetches the code of a component that may first be needed when there is no network. It is made, and taken away again. */
export function fetchAhead(tag: string) {
  const element: Component = document.createElement(tag);
  // So the kit marks what isn't presented.
  element.classList.add('overlay-hidden');
  document.body.append(element);
  void Promise.resolve(element.componentOnReady?.()).then(() => element.remove());
}
