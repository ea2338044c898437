import { now } from '../clock/clock';
import type { ReleaseData } from './user-doc';
import { setReleaseData, type WriteOutcome } from './user-doc-writes';

const applicationStart = Date.now();

export const DEFAULT_RELEASE_DATA: ReleaseData = {
  previousSignInTimestamp: applicationStart,
  currentSignInTimestamp: applicationStart,
};

const THREE_DAYS_MS = 3 * 24 * 60 * 60 * 1000;

/**
 * Begins a new visit three days after the last one, or when content was released since: what came after the previous
 * visit is marked as new.
 */
export async function refreshReleaseData(
  releaseData: Partial<ReleaseData> | undefined,
  latestRelease: number,
): Promise<WriteOutcome> {
  const lastVisit = releaseData?.currentSignInTimestamp;
  const isKnown = typeof lastVisit === 'number' && !Number.isNaN(lastVisit);
  if (isKnown && now() - lastVisit < THREE_DAYS_MS && latestRelease <= lastVisit) return undefined;
  return setReleaseData({
    currentSignInTimestamp: now(),
    previousSignInTimestamp: isKnown ? lastVisit : now(),
  });
}
