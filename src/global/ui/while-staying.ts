import { onPageLeave } from '../routing/shown-page';
import { whileLoading } from './loading';

/**
 * Covers the page for what a tap has begun. Whoever goes back meanwhile has changed their mind: the work hears it, and
 * this resolves to nothing.
 */
export async function whileStaying<Result>(
  work: (goingBack: AbortSignal) => Promise<Result>,
): Promise<Result | undefined> {
  const goingBack = new AbortController();
  const { signal } = goingBack;
  const goBack = () => goingBack.abort();
  const stopWatching = onPageLeave(goBack);
  // The paywall may be one.
  document.addEventListener('ionModalWillDismiss', goBack);
  const hasGoneBack = new Promise<undefined>((resolve) => signal.addEventListener('abort', () => resolve(undefined)));
  try {
    const result = await whileLoading(() => Promise.race([work(signal), hasGoneBack]));
    return signal.aborted ? undefined : result;
  } finally {
    stopWatching();
    document.removeEventListener('ionModalWillDismiss', goBack);
  }
}
