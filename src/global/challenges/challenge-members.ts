import { doc, limit, orderBy, type Unsubscribe, where, writeBatch } from 'firebase/firestore';
import { now } from '../clock/clock';
import { getCurrentUid } from '../cloud/current-uid';
import { firestoreDb } from '../cloud/firebase';
import { type Failed, listenTo } from '../cloud/listen-to';
import { settleWrite, type WriteOptions, type WriteOutcome } from '../cloud/settle-write';
import type { Challenge, UserChallengeEntry } from './challenge';
import type { ChallengeMember, ChallengePerson } from './challenge-participants';
import {
  type Answered,
  answerFailureWith,
  challengePartDoc,
  challengePartsWhere,
  listenToList,
} from './challenge-sources';
import { getTotalKeyForStatType } from './challenge-types';

type Id = string | null | undefined;

const takesPart = () => where('deleted', '==', false);

/** Of a public challenge an organisation sees its own members only. */
export const liveMembersOf = (challenge: Challenge, orgId: Id, teamId?: string) =>
  challengePartsWhere(
    challenge.id,
    'challengeMembers',
    takesPart(),
    ...(teamId ? [where('challengeGroupId', '==', teamId)] : []),
    ...(challenge.public && orgId ? [where('orgId', '==', orgId)] : []),
  );

/** Each organisation and each team has a list of its own. */
const nameOfMembers = (challenge: Challenge, orgId: Id, teamId = '') =>
  [challenge.id, 'challengeMembers', teamId, challenge.public ? orgId : ''].join('/');

export const listenChallengeMembers = (
  challenge: Challenge,
  orgId: Id,
  callback: Answered<ChallengeMember[]>,
  failed?: Failed,
) => listenToList(nameOfMembers(challenge, orgId), liveMembersOf(challenge, orgId), callback, failed);

export const listenTeamMembers = (
  challenge: Challenge,
  teamId: string,
  orgId: Id,
  callback: Answered<ChallengeMember[]>,
  failed?: Failed,
) => listenToList(nameOfMembers(challenge, orgId, teamId), liveMembersOf(challenge, orgId, teamId), callback, failed);

/** The ten who have done most. */
export function listenChallengeLeaderboard(
  challengeId: string,
  statType: string,
  callback: Answered<ChallengeMember[]>,
  failed?: Failed,
): Unsubscribe | undefined {
  const total = getTotalKeyForStatType(statType);
  const leaders =
    total && challengePartsWhere(challengeId, 'challengeMembers', takesPart(), orderBy(total, 'desc'), limit(10));
  return listenToList(`${challengeId}/leaders/${total}`, leaders, callback, failed);
}

/** Answers nothing for somebody who never joined, and null for somebody who has left. */
export const listenMyChallengeMembership = (
  challengeId: Id,
  callback: Answered<ChallengeMember | null | undefined>,
  failed: Failed = answerFailureWith(null, callback),
) =>
  listenTo<ChallengeMember>(
    challengePartDoc(challengeId, 'challengeMembers', getCurrentUid()),
    (member) => callback(member?.deleted ? null : member),
    failed,
  );

/** The access rules refuse a longer name, and with it everybody who is added in the same batch. */
const LONGEST_NAME = 100;

const shortened = (name?: string | null) => [...(name ?? '')].slice(0, LONGEST_NAME).join('');

/** What the application writes of a member's document; the figures in it stay. */
export const membershipOf = (person: ChallengePerson, teamId: Id, orgId: Id): ChallengeMember => ({
  uid: person.uid,
  firstName: shortened(person.firstName),
  lastName: shortened(person.lastName),
  challengeGroupId: teamId ?? null,
  orgId: orgId ?? null,
  deleted: false,
});

export const pinOf = (challengeId: string): UserChallengeEntry => ({ challengeId, joinedOnTimeStampMillis: now() });

/** Joins, or moves to another team. One write, so that a refused member gets no pin. `orgId` is the account's. */
export async function joinChallengeAsMember(
  profile: Pick<ChallengePerson, 'firstName' | 'lastName'> | null | undefined,
  uid: Id,
  challenge: Challenge,
  orgId: Id,
  teamId?: Id,
  options?: WriteOptions,
): Promise<WriteOutcome> {
  const membership = challengePartDoc(challenge.id, 'challengeMembers', uid);
  if (!firestoreDb || !membership || !uid || !challenge.id) return undefined;
  const joining = writeBatch(firestoreDb)
    .set(membership, membershipOf({ ...profile, uid }, teamId, orgId ?? challenge.orgId), { merge: true })
    .set(doc(firestoreDb, 'users', uid), { challenges: { [challenge.id]: pinOf(challenge.id) } }, { merge: true });
  return settleWrite(joining.commit(), options);
}
