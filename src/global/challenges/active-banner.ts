import { collection, limit, orderBy, query, where } from 'firebase/firestore';
import { firestoreDb } from '../cloud/firebase';
import { readFromCloudOrDevice } from '../cloud/read';
import { isChallengeOpen } from './challenge';
import { BANNER_ENVIRONMENTS, type ChallengeBanner, offeredChallengeIds, showsToday } from './challenge-banner';
import { getChallengeNow } from './read-challenge';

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
  for (const banner of banners.filter(showsToday)) if (await offersChallenge(banner)) return banner;
  return undefined;
}

/** Its challenges may be deleted or over before its days are. What nobody can say now counts as open. */
async function offersChallenge(banner: ChallengeBanner): Promise<boolean> {
  const ids = offeredChallengeIds(banner);
  const offered = await Promise.all(ids.map(getChallengeNow));
  return !ids.length || offered.some((challenge) => challenge === undefined || isChallengeOpen(challenge));
}
