import { arrayUnion, limit, orderBy, setDoc, type Unsubscribe, updateDoc, where } from 'firebase/firestore';
import { todayDayKey } from '../clock/days';
import { getCurrentUid } from '../cloud/current-uid';
import { newDocId } from '../cloud/firestore-documents';
import { isOffline } from '../cloud/is-offline';
import { type Failed, listenTo } from '../cloud/listen-to';
import { readFromCloudOrDevice } from '../cloud/read';
import { settleWrite, type WriteOptions, type WriteOutcome } from '../cloud/settle-write';
import { showErrorToast } from '../toast/toast';
import { translate } from '../translations/translate';
import { removeUndefinedDeep } from '../utils/records';
import { type Challenge, isChallengeVisible, isTitled, type JoinedChallenges, type StoredChallenge } from './challenge';
import { TOTAL_FIELDS } from './challenge-participants';
import { type Answered, answerFailureWith, challengeDoc, challengesWhere, listenToList } from './challenge-sources';
import { prepareDissolving } from './manage-participants';

/** What others write, or what changes only by a step of its own: an editor's copy of it may be stale. */
const NOT_EDITED: string[] = [
  ...TOTAL_FIELDS,
  'memberCount',
  'lastTen',
  'id',
  'state',
  'orgId',
  'createdByUid',
  'hideChallengeInvite',
];

/** The fields of a record that an administrator edits. */
export const editableFields = (record: Partial<Challenge>): Partial<Challenge> =>
  Object.fromEntries(Object.entries(record).filter(([field]) => !NOT_EDITED.includes(field)));

/** Calls back with the organisation's open invitations that the member hasn't taken, the soonest to end first. */
export function listenOrgChallengeInvites(
  orgId: string | null | undefined,
  challenges: JoinedChallenges | undefined,
  callback: (invites: StoredChallenge[]) => void,
): Unsubscribe | undefined {
  if (!orgId) return undefined;
  const open = challengesWhere(
    where('orgId', '==', orgId),
    where('state', '==', 'published'),
    where('showInvite', '==', true),
    where('challengeEndDate', '>=', todayDayKey()),
    orderBy('challengeEndDate'),
    limit(50),
  );
  return listenToList<StoredChallenge>(open, (invites) => callback(invites.filter(({ id }) => !challenges?.[id])));
}

/** Rejects where the challenge can't be read. */
export async function getChallenge(id: string): Promise<StoredChallenge | null> {
  const document = challengeDoc(id);
  const fields = document && (await readFromCloudOrDevice<Challenge>(document));
  return fields ? { ...fields, id } : null;
}

/** Null for a draft, for a deleted challenge and for one that can't be read. */
export async function getVisibleChallenge(id: string): Promise<StoredChallenge | null> {
  try {
    const challenge = await getChallenge(id);
    return isChallengeVisible(challenge) ? challenge : null;
  } catch (error) {
    console.warn('challenge not read', error);
    return null;
  }
}

/** A challenge that doesn't exist and one that the viewer may not see both answer null with an error, never `failed`. */
export function listenChallenge(
  id: string,
  callback: Answered<StoredChallenge | null>,
  failed: Failed = answerFailureWith(null, callback),
): Unsubscribe | undefined {
  return listenTo<Challenge>(
    challengeDoc(id),
    (fields) => (fields ? callback({ ...fields, id }) : callback(null, new Error('Challenge not found'))),
    (error) => (isRefusal(error) ? callback(null, error) : failed(error)),
  );
}

const isRefusal = (error: unknown) => (error as { code?: string } | null)?.code === 'permission-denied';

const cleaned = <Fields extends object>(fields: Fields) => removeUndefinedDeep(structuredClone(fields));

/** For a step that would bring it back: whether somebody has deleted the challenge, which the administrator is told. */
export async function isChallengeDeleted(id: string): Promise<boolean> {
  // What can't be read now is refused by the rules when the write is sent. Offline the library would wait for long.
  if (isOffline()) return false;
  const challenge = await getChallenge(id).catch(() => undefined);
  const isDeleted = challenge === null || challenge?.state === 'deleted';
  if (isDeleted) void showErrorToast(translate('CHALLENGE_WAS_DELETED'));
  return isDeleted;
}

/** The first write of a challenge. */
export async function createChallenge(challenge: StoredChallenge, options?: WriteOptions): Promise<WriteOutcome> {
  const document = challengeDoc(challenge.id);
  const fields = cleaned({ ...challenge, archiveAsExample: Boolean(challenge.archiveAsExample) });
  return document && settleWrite(setDoc(document, fields), options);
}

/** Replaces the given fields whole, so that what was taken out of a map is gone. */
export async function updateChallenge(
  fields: Partial<Challenge> & Pick<Challenge, 'id'>,
  options?: WriteOptions,
): Promise<WriteOutcome> {
  const document = challengeDoc(fields.id);
  return document && settleWrite(updateDoc(document, cleaned(fields)), options);
}

/** Marks the challenge, its teams and its members, and unpins it. Rejects, having written nothing, when they can't be read. */
export async function deleteChallenge(id: string): Promise<WriteOutcome> {
  const dissolve = await prepareDissolving(id);
  const outcome = await updateChallenge({ id, state: 'deleted' });
  return outcome === 'failed' ? outcome : dissolve();
}

/**
 * Stores a record in one go, and resolves to it with its id: unchanged while it has no title, and to nothing when the
 * write was refused. Editors save through a `ChallengeEdit`, which writes only what changed.
 */
export async function saveChallenge(challenge: Challenge): Promise<Challenge | undefined> {
  const id = isTitled(challenge) && (challenge.id ?? newDocId('challenges'));
  if (!id) return challenge;
  const saved = { ...challenge, id };
  const outcome = await (challenge.id ? updateChallenge({ ...editableFields(saved), id }) : createChallenge(saved));
  return outcome === 'failed' ? undefined : saved;
}

export async function declineChallengeInvite({ id }: Challenge): Promise<WriteOutcome> {
  const [uid, document] = [getCurrentUid(), challengeDoc(id)];
  return uid && document ? settleWrite(updateDoc(document, { hideChallengeInvite: arrayUnion(uid) })) : undefined;
}
