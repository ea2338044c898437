/*
 * Turns a challenge's live members into a CSV table and passes it to the download helper. A column
 * is a title paired with a function that reads one member, so the same list yields both the header
 * and every row. The challenge has to be read first, because the query for its members is built
 * from it. Teams and accounts are then loaded together, since the columns close over them, and the
 * members come last.
 */
import { MEMBER_REPORT_COLUMN_KEYS, memberReportColumnsStore, type ReportColumnKey } from '../../stores/report-columns';
import { readFromCloud } from '../cloud/read';
import { type CsvRow, type CsvValue, toCsv } from '../csv/csv';
import { getMembersByUid, type OrgMember } from '../organizations/org-members';
import { download } from '../share/download-or-share';
import type { Challenge } from './challenge';
import { liveMembersOf } from './challenge-members';
import type { ChallengeMember, ChallengeTeam } from './challenge-participants';
import { countActiveDays, countCollectionWorkoutsCompleted } from './challenge-stats';
import { liveTeamsOf } from './challenge-teams';
import { getChallenge } from './read-challenge';

type Cell = (member: ChallengeMember) => CsvValue;

/** Those of the member report's columns that a challenge can fill, ticked there or not. */
function statsColumns(
  challenge: Challenge,
  teams: ChallengeTeam[],
  accounts: Record<string, OrgMember>,
): [title: string, Cell][] {
  // A team without a name goes by its id. The key type admits null so that a member without a team
  // can be looked up too. Just live teams are in here: a member of a deleted team keeps the id
  // under `groups` but gets no `groupName`.
  const teamNames = new Map<string | null, string>(teams.map(({ id, name }) => [id, name || id]));
  const cells: Partial<Record<ReportColumnKey, Cell>> = {
    uid: (member) => member.uid,
    email: (member) => accounts[member.uid]?.email,
    firstName: (member) => member.firstName,
    lastName: (member) => member.lastName,
    activeDaysCount: countActiveDays,
    activeMinutes: (member) => member.totalMinutes,
    // Stays in metres, even where the challenge counts in miles or kilometres.
    distanceMeters: (member) => member.totalDistanceMeters,
    stepCount: (member) => member.totalSteps,
    workoutCount: (member) => member.totalWorkouts,
    collectionWorkoutCount: (member) => countCollectionWorkoutsCompleted(member, challenge),
    groups: (member) => member.challengeGroupId,
    groupName: (member) => teamNames.get(member.challengeGroupId),
  };
  // The order is that of the report's keys, not of the object above. A key without a cell yields
  // an empty list, which flatMap drops.
  return MEMBER_REPORT_COLUMN_KEYS.flatMap<[string, Cell]>((key) => {
    const cell = cells[key];
    return cell ? [[memberReportColumnsStore.columns[key].name, cell]] : [];
  });
}

/** A row for each member; of a public challenge, for each of the organisation's. Who has left the organisation has no e-mail address in it. */
export async function getChallengeStatsRows(
  challengeId: string,
  orgId: string | null,
): Promise<{ titles: string[]; rows: CsvRow[] }> {
  const challenge = await getChallenge(challengeId);
  // These are just queries so far; reading starts below, once both are known to exist.
  const [teams, members] = [liveTeamsOf(challengeId), challenge && liveMembersOf(challenge, orgId)];
  if (!challenge || !teams || !members) throw new Error('Challenge not found');
  const [liveTeams, accounts] = await Promise.all([
    readFromCloud<ChallengeTeam>(teams),
    getMembersByUid(orgId ? [orgId] : []),
  ]);
  const columns = statsColumns(challenge, liveTeams, accounts);
  // Rows are keyed by title, so two columns with the same title would collapse into one, with the
  // later value.
  const rowOf = (member: ChallengeMember) =>
    Object.fromEntries(columns.map(([title, value]) => [title, value(member)]));
  return { titles: columns.map(([title]) => title), rows: (await readFromCloud<ChallengeMember>(members)).map(rowOf) };
}

export async function downloadChallengeStatsCsv(challengeId: string, orgId: string | null): Promise<void> {
  const { titles, rows } = await getChallengeStatsRows(challengeId, orgId);
  download(new Blob([toCsv(rows, titles)], { type: 'text/csv;charset=utf-8;' }), `kavora-challenge-${challengeId}.csv`);
}
