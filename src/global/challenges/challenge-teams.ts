import { collectionGroup, limit, query, setDoc, updateDoc, where } from 'firebase/firestore';
import { getCurrentUid } from '../cloud/current-uid';
import { firestoreDb } from '../cloud/firebase';
import { newDocId } from '../cloud/firestore-documents';
import { type Failed, listenTo } from '../cloud/listen-to';
import { readForStep, readFromCloudOrDevice } from '../cloud/read';
import { settleWrite, type WriteOptions, type WriteOutcome } from '../cloud/settle-write';
import type { ChallengeTeam } from './challenge-participants';
import { type Answered, challengePartDoc, challengePartsWhere, listenToList } from './challenge-sources';

export const liveTeamsOf = (challengeId?: string | null) =>
  challengePartsWhere(challengeId, 'challengeGroups', where('deleted', '==', false));

const byName = (a: ChallengeTeam, b: ChallengeTeam) =>
  (a.name ?? '').localeCompare(b.name ?? '', undefined, { numeric: true });

/** By their names: their ids are random. */
export const listenChallengeTeams = (
  challengeId: string | null,
  callback: Answered<ChallengeTeam[]>,
  failed?: Failed,
) =>
  listenToList<ChallengeTeam>(
    `${challengeId}/challengeGroups`,
    liveTeamsOf(challengeId),
    (teams, error) => callback(teams.sort(byName), error),
    failed,
  );

export const listenChallengeTeam = (
  challengeId: string | null,
  id: string,
  callback: (team: ChallengeTeam | undefined) => void,
  failed?: Failed,
) => listenTo<ChallengeTeam>(challengePartDoc(challengeId, 'challengeGroups', id), callback, failed);

/** Finds the team of a link, in whichever challenge. Nothing for a deleted one; rejects offline. */
export async function getChallengeTeamById(id: string): Promise<(ChallengeTeam & { challengeId: string }) | undefined> {
  if (!firestoreDb) return undefined;
  const teams = collectionGroup(firestoreDb, 'challengeGroups');
  const matches = query(teams, where('id', '==', id), where('deleted', '==', false), limit(1));
  const [found] = await readFromCloudOrDevice(matches, (team) => team);
  const challengeId = found?.ref.parent.parent?.id;
  return challengeId ? { ...(found.data() as ChallengeTeam), challengeId } : undefined;
}

/** False only where there is none: offline nobody can say, unless the device knows of one. */
export async function mayHaveTeams(challengeId: string): Promise<boolean> {
  const teams = liveTeamsOf(challengeId);
  const found = teams && (await readFromCloudOrDevice(teams).catch(() => undefined));
  return found?.length !== 0;
}

/** Whether a colleague has deleted the team since it was shown here. */
export async function isTeamDeleted(challengeId: string, id: string): Promise<boolean> {
  const document = challengePartDoc(challengeId, 'challengeGroups', id);
  const team = document && (await readForStep<ChallengeTeam>(document).catch(() => undefined));
  return Boolean(team?.deleted);
}

/** Makes a team, or renames the one with the id. Resolves to nothing when that was refused. */
export async function saveChallengeTeam(
  challengeId: string,
  team: Pick<ChallengeTeam, 'name'> & Partial<ChallengeTeam>,
  options?: WriteOptions,
): Promise<ChallengeTeam | undefined> {
  const id = team.id ?? newDocId(`challenges/${challengeId}/challengeGroups`);
  const document = challengePartDoc(challengeId, 'challengeGroups', id);
  if (!id || !document) return undefined;
  const fields = { id, name: team.name, ...(!team.id && { deleted: false, createdByUid: getCurrentUid() }) };
  const outcome = await settleWrite(setDoc(document, fields, { merge: true }), options);
  return outcome === 'failed' ? undefined : { deleted: false, ...team, ...fields };
}

/** Marks the team alone: its members keep its id. */
export async function deleteChallengeTeam(
  challengeId: string,
  teamId: string,
  options?: WriteOptions,
): Promise<WriteOutcome> {
  const document = challengePartDoc(challengeId, 'challengeGroups', teamId);
  return document && settleWrite(updateDoc(document, { deleted: true }), options);
}
