import { type Unsubscribe, where } from 'firebase/firestore';
import { appStore } from '../../stores/app-store';
import { followState } from '../../stores/follow-state';
import { isPermissionDenied } from '../cloud/is-permission-denied';
import { type Failed, listenTo } from '../cloud/listen-to';
import { readForStep, readFromCloudOrDevice } from '../cloud/read';
import { type Challenge, isChallengeVisible, type StoredChallenge } from './challenge';
import { type Answered, answerFailureWith, challengeDoc, challengesWhere, listenToList } from './challenge-sources';

/** Rejects where the challenge can't be read. */
export async function getChallenge(id: string): Promise<StoredChallenge | null> {
  const document = challengeDoc(id);
  const fields = document && (await readFromCloudOrDevice<Challenge>(document));
  return fields ? { ...fields, id } : null;
}

/**
 * What a step decides by: the challenge as it is stored now, not as a page has read it, and offline as the device knows
 * it. Null when there is none, or none for this viewer; nothing when nobody can say.
 */
export async function getChallengeNow(id: string): Promise<StoredChallenge | null | undefined> {
  const document = challengeDoc(id);
  if (!document) return undefined;
  try {
    const fields = await readForStep<Challenge>(document);
    return fields ? { ...fields, id } : null;
  } catch (error) {
    return isPermissionDenied(error) ? null : undefined;
  }
}

/**
 * A challenge that doesn't exist and one that the viewer may not see both answer null with an error, never `failed`. Who
 * comes to its organisation after that sees it at once.
 */
export function listenChallenge(
  id: string,
  callback: Answered<StoredChallenge | null>,
  failed: Failed = answerFailureWith(null, callback),
): Unsubscribe {
  let stop: Unsubscribe | undefined;
  const follow = () => {
    stop = listenTo<Challenge>(
      challengeDoc(id),
      (fields) => (fields ? callback({ ...fields, id }) : callback(null, new Error('Challenge not found'))),
      (error) => {
        if (!isPermissionDenied(error)) return failed(error);
        stop = followState(
          ({ user }) => user.account.orgId ?? null,
          () => {
            stop?.();
            follow();
          },
        );
        callback(null, error);
      },
    );
  };
  follow();
  return () => stop?.();
}

/** Follows a challenge as members see it. A draft, a deleted one and one that isn't for this member answer null. */
export function listenVisibleChallenge(
  id: string,
  callback: Answered<StoredChallenge | null>,
  failed?: Failed,
): Unsubscribe {
  let stop: Unsubscribe | undefined;
  let stopAwaiting: Unsubscribe | undefined;

  function follow() {
    stop?.();
    stop = listenChallenge(
      id,
      (challenge, error) => {
        stopAwaiting?.();
        stopAwaiting = undefined;
        if (isPermissionDenied(error)) awaitPublishing();
        callback(isChallengeVisible(challenge) ? challenge : null);
      },
      failed,
    );
  }

  /** Administrators pick members for a draft, which those may not read yet. Among what is published it can be awaited. */
  function awaitPublishing() {
    const orgId = appStore.getState()?.user.account.orgId;
    if (!orgId) return;
    const published = challengesWhere(
      where('orgId', '==', orgId),
      where('state', '==', 'published'),
      where('id', '==', id),
    );
    stopAwaiting = listenToList(
      `${id}/published`,
      published,
      (found) => found.length > 0 && follow(),
      () => {},
    );
  }

  follow();
  return () => {
    stop?.();
    stopAwaiting?.();
  };
}
