import { collection, query, where } from 'firebase/firestore';
import { now } from '../clock/clock';
import { getCurrentUid } from '../cloud/current-uid';
import { firestoreDb } from '../cloud/firebase';
import type { WithId } from '../cloud/firestore-documents';
import { readFromCloud } from '../cloud/read';
import { QUIETLY, type WriteOutcome } from '../cloud/settle-write';
import { kvApi } from '../content/content-client';
import type { UserDoc } from './user-doc';
import { mergeIntoUserDoc } from './user-doc-writes';

/**
 * News of the application, options/featureAnnouncements/{language}/{id}. It shows either to members who update past a
 * version, or to everybody once a moment has passed.
 */
export interface FeatureAnnouncement {
  /** See `versionToNumber`. */
  version?: number;
  timestampMillis?: number;
  title?: string;
  subtitle?: string;
  backgroundImage?: string;
  featureImage?: string;
}

/** "11.3.12" is 110312, so that versions compare as numbers. */
export const versionToNumber = (version?: string | null): number =>
  Number(
    (version ?? '')
      .split('.')
      .map((part) => (part.length === 2 ? part : `0${part}`))
      .join(''),
  );

/** What the member has not seen yet. */
export async function getFeatureAnnouncements(
  user: Partial<Pick<UserDoc, 'meta'>>,
  appVersion: string,
): Promise<WithId<FeatureAnnouncement>[]> {
  if (!user.meta || !getCurrentUid() || !firestoreDb) return [];
  const { lastFeatureAnnouncementVersionSeen, lastFeatureAnnouncementSeen } = user.meta;
  const announcements = collection(firestoreDb, 'options', 'featureAnnouncements', kvApi.language);
  const found = await Promise.all([
    readFromCloud<FeatureAnnouncement>(
      query(
        announcements,
        where('version', '>', versionToNumber(lastFeatureAnnouncementVersionSeen) || 1),
        where('version', '<=', versionToNumber(appVersion)),
      ),
    ),
    readFromCloud<FeatureAnnouncement>(
      query(
        announcements,
        where('timestampMillis', '>=', lastFeatureAnnouncementSeen ?? 1),
        where('timestampMillis', '<=', now()),
      ),
    ),
  ]);
  return found.flat();
}

/** Remembers what the what's-new modal has shown. */
export const markFeatureAnnouncementsSeen = (appVersion: string): Promise<WriteOutcome> =>
  mergeIntoUserDoc(
    'meta',
    { lastFeatureAnnouncementSeen: now(), lastFeatureAnnouncementVersionSeen: appVersion },
    QUIETLY,
  );
