import { arrayUnion, limit, orderBy, setDoc, type Unsubscribe, updateDoc, where } from 'firebase/firestore';
import { renewedDaily } from '../clock/clock';
import { todayDayKey } from '../clock/days';
import { getCurrentUid } from '../cloud/current-uid';
import { newDocId } from '../cloud/firestore-documents';
import { settleWrite, type WriteOptions, type WriteOutcome } from '../cloud/settle-write';
import { showErrorToast } from '../toast/toast';
import { translate } from '../translations/translate';
import { removeUndefinedDeep } from '../utils/records';
import {
  type Challenge,
  type ChallengeState,
  isTitled,
  type JoinedChallenges,
  type StoredChallenge,
} from './challenge';
import { TOTAL_FIELDS } from './challenge-participants';
import { type Answered, challengeDoc, challengesWhere, listenToList } from './challenge-sources';
import { prepareDissolving } from './manage-participants';
import { getChallengeNow } from './read-challenge';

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

/**
 * Calls back with the organisation's open invitations that the member hasn't taken, the soonest to end first. With an
 * error nobody knows them.
 */
export function listenOrgChallengeInvites(
  orgId: string | null | undefined,
  challenges: JoinedChallenges | undefined,
  callback: Answered<StoredChallenge[]>,
): Unsubscribe | undefined {
  if (!orgId) return undefined;
  const open = () =>
    challengesWhere(
      where('orgId', '==', orgId),
      where('state', '==', 'published'),
      where('showInvite', '==', true),
      where('challengeEndDate', '>=', todayDayKey()),
      orderBy('challengeEndDate'),
      limit(50),
    );
  return renewedDaily(() =>
    listenToList<StoredChallenge>(`invites/${orgId}`, open(), (invites, error) =>
      callback(
        invites.filter(({ id }) => !challenges?.[id]),
        error,
      ),
    ),
  );
}

const cleaned = <Fields extends object>(fields: Fields) => removeUndefinedDeep(structuredClone(fields));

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

/**
 * Whether a challenge that the administrator saw in one state can go on to another. Where somebody else has moved it
 * elsewhere meanwhile it has to stay there, and the administrator is told. Offline the device's copy decides.
 */
export async function mayMove(id: string, from: ChallengeState, to: ChallengeState): Promise<boolean> {
  const challenge = await getChallengeNow(id);
  const state = challenge === null ? 'deleted' : (challenge?.state ?? from);
  if (state === from || state === to) return true;
  void showErrorToast(translate(state === 'deleted' ? 'CHALLENGE_WAS_DELETED' : 'CHALLENGE_WAS_ENDED'));
  return false;
}

interface Move {
  from: ChallengeState;
  to: ChallengeState;
  /** What comes before the write. */
  prepare?: () => Promise<unknown>;
}

/** Moves a challenge on, unless it was overtaken. */
export async function moveChallenge(id: string, { from, to, prepare }: Move): Promise<WriteOutcome | 'overtaken'> {
  if (!(await mayMove(id, from, to))) return 'overtaken';
  await prepare?.();
  return updateChallenge({ id, state: to });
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

export async function declineChallengeInvite(id: string): Promise<WriteOutcome> {
  const [uid, document] = [getCurrentUid(), challengeDoc(id)];
  return uid && document ? settleWrite(updateDoc(document, { hideChallengeInvite: arrayUnion(uid) })) : undefined;
}
