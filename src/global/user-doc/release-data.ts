import type { ContentCollection } from '../../packages/kv-api';
import { now } from '../clock/clock';
import { getCurrentUid } from '../cloud/current-uid';
import type { WriteOutcome } from '../cloud/settle-write';
import type { ReleaseData, UserMeta } from './user-doc';
import { setReleaseData } from './user-doc-writes';

const applicationStart = now();

/** For a member without a record: nothing that is there already counts as new. */
export const DEFAULT_RELEASE_DATA: ReleaseData = {
  previousSignInTimestamp: applicationStart,
  currentSignInTimestamp: applicationStart,
};

/** Whether the application was ever open with this account. Each visit leaves its time. */
export const hasVisited = (meta?: UserMeta): boolean => Boolean(meta?.releaseData ?? meta?.lastFeatureAnnouncementSeen);

/** Three days: how long a visit lasts, and with it the marks on what is new. */
export const RELEASE_FRESHNESS_MS = 3 * 24 * 60 * 60 * 1000;

export const isReleaseDataStale = (timestamp?: number | null): boolean =>
  !timestamp || now() - RELEASE_FRESHNESS_MS >= timestamp;

/** Whether content came since the member's previous visit. Nothing released before `floor` is new. */
export function isNewRelease(
  releaseData: Partial<ReleaseData> | null | undefined,
  releaseTimestamp: number | null | undefined,
  floor = 0,
): boolean {
  const { currentSignInTimestamp, previousSignInTimestamp } = { ...DEFAULT_RELEASE_DATA, ...releaseData };
  if (!previousSignInTimestamp || !releaseTimestamp || isReleaseDataStale(currentSignInTimestamp)) return false;
  return releaseTimestamp >= previousSignInTimestamp && releaseTimestamp >= floor;
}

/** A refused write comes back as a change of the member's document, which would ask for the same write again. */
const PAUSE_AFTER_WRITE_MS = 10 * 60 * 1000;

let lastWrite: { uid?: string; at: number } | undefined;

/**
 * Begins a new visit three days after the last one, or when content was released since: what came after the previous
 * visit is marked as new.
 */
export async function refreshReleaseData(
  releaseData: Partial<ReleaseData> | undefined,
  latestRelease: number,
): Promise<WriteOutcome> {
  const lastVisit = releaseData?.currentSignInTimestamp || now();
  if (!isReleaseDataStale(releaseData?.currentSignInTimestamp) && latestRelease <= lastVisit) return undefined;
  const uid = getCurrentUid();
  if (lastWrite && lastWrite.uid === uid && Math.abs(now() - lastWrite.at) < PAUSE_AFTER_WRITE_MS) return undefined;
  lastWrite = { uid, at: now() };
  return setReleaseData({ currentSignInTimestamp: now(), previousSignInTimestamp: lastVisit });
}

/** When each collection's newest item was released, by the collection's slug; 0 where no item says. */
export const getLatestReleaseByCollection = (
  collections?: Pick<ContentCollection, 'slug' | 'collection'>[] | null,
): Record<string, number> =>
  Object.fromEntries(
    (collections ?? []).map(({ slug, collection = [] }) => [
      slug,
      collection.reduce((latest, item) => Math.max(latest, item?.releaseTimestamp || 0), 0),
    ]),
  );
