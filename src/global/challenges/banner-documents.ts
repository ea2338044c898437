import { collection, doc, orderBy, query, where } from 'firebase/firestore';
import { firestoreDb } from '../cloud/firebase';
import { saveDocMerged } from '../cloud/firestore-documents';
import { type Failed, listenToEach } from '../cloud/listen-to';
import { readFromCloudOrDevice } from '../cloud/read';
import { BANNER_ENVIRONMENTS, type ChallengeBanner, offeredChallengeIds } from './challenge-banner';

const BANNERS = 'challenge-banners';

/** For staff: all banners, the one shown last on top. */
export const listenChallengeBanners = (callback: (banners: ChallengeBanner[]) => void, failed?: Failed) =>
  listenToEach<ChallengeBanner>(
    firestoreDb && query(collection(firestoreDb, BANNERS), orderBy('showJoinChallengeBanner', 'desc')),
    callback,
    failed,
  );

export const getChallengeBanner = async (id: string): Promise<ChallengeBanner | undefined> =>
  firestoreDb && readFromCloudOrDevice<ChallengeBanner>(doc(firestoreDb, BANNERS, id));

/** Merges the fields into the banner, and gives a new one its id. Resolves to nothing when the write was refused. */
export const saveChallengeBanner = (banner: Partial<ChallengeBanner>) => saveDocMerged(BANNERS, banner);

/** The challenges that banners offer or have offered, the latest first. A banner that is active nowhere is staff's alone. */
export async function getBannerChallengeIds(): Promise<string[]> {
  if (!firestoreDb) return [];
  const banners = await readFromCloudOrDevice<ChallengeBanner>(
    query(collection(firestoreDb, BANNERS), where('active', 'array-contains-any', BANNER_ENVIRONMENTS)),
  );
  const ids = banners
    .sort((a, b) => (b.challengeStartDate ?? '').localeCompare(a.challengeStartDate ?? ''))
    .flatMap(offeredChallengeIds);
  return [...new Set(ids)];
}
