import { collection, limit, orderBy, query, where } from 'firebase/firestore';
import { firestoreDb } from '../cloud/firebase';
import { readFromCloudOrDevice } from '../cloud/read';
import { BANNER_ENVIRONMENTS, type ChallengeBanner, showsToday } from './challenge-banner';

/** The challenge that members of a content environment are invited to today: the one shown most recently. */
export async function findActiveChallengeBanner(environment: string): Promise<ChallengeBanner | undefined> {
  if (!firestoreDb) return undefined;
  const banners = await readFromCloudOrDevice<ChallengeBanner>(
    query(
      collection(firestoreDb, 'challenge-banners'),
      where(
        'active',
        'array-contains',
        BANNER_ENVIRONMENTS.some((known) => known === environment) ? environment : 'prod',
      ),
      orderBy('showJoinChallengeBanner', 'desc'),
      limit(12),
    ),
  );
  return banners.find(showsToday);
}
