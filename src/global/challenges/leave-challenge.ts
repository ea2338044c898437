import { deleteField, updateDoc } from 'firebase/firestore';
import { getCurrentUid } from '../cloud/current-uid';
import { settleWrite, type WriteOutcome } from '../cloud/settle-write';
import { showErrorToast } from '../toast/toast';
import { mergeIntoUserDoc } from '../user-doc/user-doc-writes';
import { challengeHasEnded } from './challenge';
import { challengePartDoc } from './challenge-sources';
import { getChallengeNow } from './read-challenge';

/** Takes the challenge off the member's screens. */
export const unpinChallenge = (id: string): Promise<WriteOutcome> =>
  mergeIntoUserDoc('challenges', { [id]: deleteField() });

/** The same, and out of the ranking. Once the challenge is over, the member's results stay in it. */
export async function leaveChallenge(id: string): Promise<void> {
  const challenge = await getChallengeNow(id);
  if (challenge === undefined) return showErrorToast();
  const membership = challengePartDoc(id, 'challengeMembers', getCurrentUid());
  const isRunning = challenge && !challengeHasEnded(challenge);
  await Promise.all([
    unpinChallenge(id),
    membership && isRunning && settleWrite(updateDoc(membership, { deleted: true })),
  ]);
}
