import { onDayChange } from '../clock/clock';
import type { Failed } from '../cloud/listen-to';
import { PageReads } from '../pages/page-reads';
import { subscribeCollectionCompletions } from '../workout-logs/collection-completions';
import { type CompletionMap, toCompletionMap } from './collection-progress';

/**
 * Shows a collection's ticks for whoever is signed in, and none once they have left or the watch has ended. Returns
 * the function that ends it.
 */
export function watchCompletions(collectionSlug: string, show: (completed: CompletionMap) => void): () => void {
  const reads = new PageReads();
  const listen = (report: (completed: CompletionMap) => void, failed: Failed) => {
    const stop = subscribeCollectionCompletions(collectionSlug, (records) => report(toCompletionMap(records)), failed);
    return () => {
      stop?.();
      show({});
    };
  };
  const begin = () => reads.forMember(() => reads.live('ticks', listen, show));

  begin();
  // A screen that stays open overnight is drawn again: "today" has moved on, and perhaps the challenge's year.
  const stopDays = onDayChange(begin);
  return () => {
    stopDays();
    reads.end();
  };
}
