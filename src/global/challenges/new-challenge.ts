import { todayDayKey } from '../clock/days';
import { getCurrentUid } from '../cloud/current-uid';
import { emptyTranslationsByLanguage } from '../translations/languages';
import { removeUndefinedDeep } from '../utils/records';
import type { Challenge } from './challenge';
import { getDaysInChallenge, getNewChallengeEndDateFromStartAndDuration } from './challenge-days';
import { TOTAL_FIELDS } from './challenge-participants';
import { GOAL_FIELDS } from './challenge-types';

/** What a new challenge takes from its organisation. */
export interface ChallengeOwner {
  id: string | null;
  hideAllMemberData?: boolean;
}

const DAYS_OF_AN_UNDATED_EXAMPLE = 7;

/** What an example hands on. */
const EXAMPLE_FIELDS: (keyof Challenge)[] = [
  ...GOAL_FIELDS,
  'challengeFormat',
  'challengeType',
  'challengeDistanceUnit',
  'workoutSlugs',
  'title',
  'description',
  'backgroundImageUrl',
];

export const getChallengeDefaults = (org?: ChallengeOwner | null): Challenge => ({
  id: null,
  createdByUid: getCurrentUid(),
  orgId: org?.id ?? null,
  state: 'draft',
  public: false,
  showInvite: true,
  hideChallengeInvite: [],
  title: emptyTranslationsByLanguage(),
  description: emptyTranslationsByLanguage(),
  backgroundImageUrl: null,
  learnMoreUrl: null,
  challengeStartDate: todayDayKey(),
  challengeEndDate: null,
  challengeType: 'minutes',
  challengeFormat: 'workouts',
  minutesGoal: 0,
  perMemberMinutesGoal: 0,
  activeDaysGoal: 0,
  perMemberActiveDaysGoal: 0,
  collectionWorkoutsGoal: 0,
  perMemberCollectionWorkoutsGoal: 0,
  workoutsGoal: 0,
  perMemberWorkoutsGoal: 0,
  perMemberGoalPeriod: 'all',
  workoutSlugs: null,
  workoutSlugsWithDividers: {},
  participantManagementType: 'INDIVIDUAL',
  showGroupStats: true,
  showTotalStats: true,
  showTeamRankings: true,
  showLastTenWorkouts: !org?.hideAllMemberData,
  intercomTags: [],
  memberCount: 0,
  totalMinutes: 0,
  totalWorkouts: 0,
  totalActiveDays: 0,
  totalCollectionWorkouts: 0,
});

export const getBlankDraft = (): Challenge => ({
  id: null,
  state: 'draft',
  memberCount: 0,
  lastTen: [],
  ...Object.fromEntries(TOTAL_FIELDS.map((field) => [field, 0])),
});

/** A draft of the copier's own, without the source's members and figures. What only staff may set stays in their copies. */
export function getChallengeCopy(source: Challenge, org: ChallengeOwner, isStaff = false): Challenge {
  const { archiveAsExampleOrder, countOnlyFeaturedWorkouts, intercomTags = [], ...kept } = source;
  return {
    ...kept,
    ...getBlankDraft(),
    ...(isStaff ? { countOnlyFeaturedWorkouts, intercomTags } : { intercomTags: [] }),
    orgId: org.id,
    createdByUid: getCurrentUid(),
    hideChallengeInvite: [],
    public: false,
    archiveAsExample: false,
    ...(org.hideAllMemberData && { showLastTenWorkouts: false }),
  };
}

/** What the challenge is about, for as many days from today. */
export function getExampleFromAnyChallenge(source: Challenge): Partial<Challenge> {
  const days = getDaysInChallenge(source) || DAYS_OF_AN_UNDATED_EXAMPLE;
  return removeUndefinedDeep({
    ...structuredClone(Object.fromEntries(EXAMPLE_FIELDS.map((field) => [field, source[field]]))),
    challengeStartDate: todayDayKey(),
    challengeEndDate: getNewChallengeEndDateFromStartAndDuration(todayDayKey(), days),
    archiveAsExample: true,
  });
}

/** An example that staff have yet to place. Without an order the list of examples wouldn't find it. */
export const getNewExample = (source?: Challenge): Challenge => ({
  ...getChallengeDefaults(),
  ...(source && getExampleFromAnyChallenge(source)),
  archiveAsExample: true,
  archiveAsExampleOrder: 0,
});

/** The challenge that an organisation starts from when it picks an example. */
export const getChallengeFromExample = (example: Challenge, org?: ChallengeOwner | null): Challenge => ({
  ...getChallengeDefaults(org),
  ...getExampleFromAnyChallenge(example),
  exampleChallenge: true,
  archiveAsExample: false,
});
