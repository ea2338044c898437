import { renewedDaily } from '../clock/clock';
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
    // The year of a month's challenge changes overnight.
    const stop = renewedDaily(() =>
      subscribeCollectionCompletions(collectionSlug, (records) => report(toCompletionMap(records)), failed),
    );
    return () => {
      stop();
      show({});
    };
  };
  reads.forMember(() => reads.live('ticks', listen, show));
  return () => reads.end();
}
