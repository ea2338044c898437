import {
  arrayUnion,
  collection,
  deleteField,
  doc,
  getDoc,
  limit,
  orderBy,
  query,
  type Unsubscribe,
  updateDoc,
  where,
} from 'firebase/firestore';
import { firestoreDb } from '../cloud/firebase';
import { listenTo, logFailure } from '../cloud/listen-to';
import { settleWrite } from '../cloud/settle-write';
import { getCurrentUid, mergeIntoUserDoc } from '../user-doc/user-doc-writes';
import { todayDayKey } from '../utils/days';
import { type Challenge, challengeHasEnded, type JoinedChallenges } from './challenge';

/** Calls back with the organisation's open invitations that the member hasn't taken, the soonest to end first. */
export function listenOrgChallengeInvites(
  orgId: string | null | undefined,
  challenges: JoinedChallenges | undefined,
  callback: (invites: Challenge[]) => void,
): Unsubscribe | undefined {
  if (!orgId || !firestoreDb) return undefined;
  const open = query(
    collection(firestoreDb, 'challenges'),
    where('orgId', '==', orgId),
    where('state', '==', 'published'),
    where('showInvite', '==', true),
    where('challengeEndDate', '>=', todayDayKey()),
    orderBy('challengeEndDate'),
    limit(50),
  );
  return listenTo<Challenge>(
    open,
    (invites) => callback(invites.filter(({ id }) => !challenges?.[id])),
    (error) => {
      logFailure(error);
      callback([]);
    },
  );
}

/** Null for a draft, for a deleted challenge and for one that can't be read. */
export async function getVisibleChallenge(id: string): Promise<Challenge | null> {
  if (!firestoreDb) return null;
  try {
    const challenge = (await getDoc(doc(firestoreDb, 'challenges', id))).data() as Challenge | undefined;
    return challenge && ['published', 'ended'].includes(challenge.state) ? { ...challenge, id } : null;
  } catch (error) {
    console.warn('challenge not read', error);
    return null;
  }
}

export async function declineChallengeInvite({ id }: Challenge): Promise<void> {
  const uid = getCurrentUid();
  if (!uid || !firestoreDb) return;
  await settleWrite(updateDoc(doc(firestoreDb, 'challenges', id), { hideChallengeInvite: arrayUnion(uid) }));
}

/** Takes the challenge off the member's screens. Once it is over, their results stay in it. */
export async function leaveChallenge(challenge: Challenge): Promise<void> {
  const uid = getCurrentUid();
  if (!uid || !firestoreDb) return;
  const membership = doc(firestoreDb, 'challenges', challenge.id, 'challengeMembers', uid);
  await Promise.all([
    mergeIntoUserDoc('challenges', { [challenge.id]: deleteField() }),
    !challengeHasEnded(challenge) && settleWrite(updateDoc(membership, { deleted: true })),
  ]);
}
