import { addDays } from 'date-fns';
import type { Challenge, StoredChallenge } from '../../src/global/challenges/challenge';
import { toDayKey } from '../../src/global/clock/days';
import { type CountedMember, groupFigures } from '../effects/challenge-figures';

/** So many days from today. */
export const dayIn = (days: number): string => toDayKey(addDays(new Date(), days));

/** A published challenge of 150 minutes each, in its eighth day of 28, unless the fields say otherwise. */
export const challengeWith = (fields: Partial<Challenge> & { id: string }): StoredChallenge => ({
  state: 'published',
  orgId: null,
  public: false,
  archiveAsExample: false,
  showInvite: true,
  hideChallengeInvite: [],
  title: { en: 'Keep Moving' },
  description: {},
  backgroundImageUrl: null,
  learnMoreUrl: null,
  challengeStartDate: dayIn(-7),
  challengeEndDate: dayIn(20),
  challengeType: 'minutes',
  challengeFormat: 'workouts',
  minutesGoal: 0,
  perMemberMinutesGoal: 150,
  perMemberGoalPeriod: 'all',
  workoutSlugs: null,
  workoutSlugsWithDividers: {},
  participantManagementType: 'INDIVIDUAL',
  showGroupStats: true,
  showTotalStats: true,
  showTeamRankings: true,
  showLastTenWorkouts: true,
  intercomTags: [],
  ...fields,
});

/** A challenge with its members and its teams (names by id), added up as the backend would have. By path. */
export function challengeDocuments(
  challenge: StoredChallenge,
  members: CountedMember[],
  teams: Record<string, string> = {},
): [string, object][] {
  const path = `challenges/${challenge.id}`;
  const orgIds = challenge.public ? [...new Set(members.flatMap(({ orgId }) => orgId ?? []))] : [];
  return [
    [path, { ...challenge, ...groupFigures(members) }],
    ...members.map((member): [string, object] => [`${path}/challengeMembers/${member.uid}`, member]),
    ...Object.entries(teams).map(([id, name]): [string, object] => [
      `${path}/challengeGroups/${id}`,
      { id, name, deleted: false, ...groupFigures(members.filter(({ challengeGroupId }) => challengeGroupId === id)) },
    ]),
    ...orgIds.map((id): [string, object] => [
      `${path}/organizationStats/${id}`,
      groupFigures(members.filter(({ orgId }) => orgId === id)),
    ]),
  ];
}
