/*
 * Scores workouts by how they fit a member's answers, age and injuries, and by how new they are.
 * Interests, goals and levels are looked up in tables of match rules, which matchWorkoutScores
 * applies to the catalogue; age, injuries and freshness are read from the workouts' own fields.
 * The caller passes the weight, and so decides how much a criterion counts and in which direction.
 */
import { today } from '../clock/clock';
import {
  type Candidate,
  type Catalogue,
  containsAny,
  type MatchRule,
  matchWorkoutScores,
  type Scores,
  sameScoreFor,
  slugsWhere,
  sumCriterionScores,
} from './match-rule';

type Answer = string | null | undefined;

const ofCategory = (category: string): MatchRule => ({ attributeMatches: { category } });
const forGoal = (goals: string): MatchRule => ({ attributeMatches: { goals } });
const named = (...texts: string[]): MatchRule => ({ slugMatches: texts, collectionMatches: texts });
/**
 * The equipment's own name is also the text sought in slugs, unless other texts are given, as for
 * the foam roller.
 */
const withEquipment = (equipmentTypes: string, slugMatches = [equipmentTypes]): MatchRule => ({
  slugMatches,
  attributeMatches: { equipmentTypes },
});

const FOR_KIDS: MatchRule = { attributeMatches: { classification: 'kids' } };
/**
 * Serves two interests, recovery and prevention, so a member with both has it applied twice.
 */
const FOR_INJURIES: MatchRule = { ...forGoal('GOAL_INJURY'), collectionMatches: ['msk', 'physical-therapy'] };
const FOR_RUNNERS: MatchRule = { slugMatches: ['runner'], collectionMatches: ['runners-series'] };
const FOR_CYCLISTS: MatchRule = { slugMatches: ['cycl'], collectionMatches: ['cycle-series'] };

/**
 * The keys are the interests as answered. One without an entry, such as 'undecided' or
 * 'meditation', adds nothing to the scores.
 */
const INTEREST_RULES: Record<string, MatchRule> = {
  yoga: ofCategory('yoga'),
  cardio: ofCategory('cardio'),
  barre: ofCategory('barre'),
  pilates: ofCategory('pilates'),
  strength: ofCategory('strength'),
  stretching: ofCategory('stretching'),
  loop: withEquipment('loop'),
  band: withEquipment('band'),
  chair: withEquipment('chair'),
  dumbbell: withEquipment('dumbbell'),
  foamroller: withEquipment('foamroller', ['foam', 'roller']),
  kettlebell: withEquipment('kettlebell'),
  lowImpact: { attributeMatches: { lowImpact: true } },
  kidFriendly: FOR_KIDS,
  mobility: { slugMatches: ['mobility'] },
  injuryRecovery: FOR_INJURIES,
  injuryPrevention: FOR_INJURIES,
  weightLoss: forGoal('GOAL_LOSE'),
  absCore: named('-abs', 'abs-', '-core', 'core-'),
  glutes: named('glute'),
  arms: named('arm'),
  legs: named('leg'),
  back: named('back'),
  hotelTravel: { slugMatches: ['hotel', 'quick', 'standing'] },
  running: FOR_RUNNERS,
  cycling: FOR_CYCLISTS,
  swimming: { slugMatches: ['swim'] },
  hiit: { slugMatches: ['tabata', 'hiit'] },
};

/**
 * Physical therapy matches by goal alone here, without the collections that FOR_INJURIES adds.
 */
const GOAL_RULES: Record<string, MatchRule> = {
  'lose-weight': forGoal('GOAL_LOSE'),
  'physical-therapy': forGoal('GOAL_INJURY'),
  'access-kids': FOR_KIDS,
  'build-muscle': forGoal('GOAL_BUILD'),
  'increase-flexibility': forGoal('GOAL_FLEXIBILITY'),
  'sports-performance': forGoal('GOAL_SPORTS'),
};

/**
 * Running and cycling share their rules with the interests, so a change to those constants affects
 * both.
 */
const SECONDARY_GOAL_RULES: Record<string, MatchRule> = {
  running: FOR_RUNNERS,
  cycling: FOR_CYCLISTS,
  'expecting-baby': { slugMatches: ['trimester'] },
  'baby-arrived': { slugMatches: ['post-natal'] },
};

/**
 * The two lowest levels share difficulty 1. Ignoring 'absolute' keeps the workouts meant for
 * getting started from counting as beginner ones.
 */
const LEVEL_RULES: Record<string, MatchRule> = {
  'getting-started': { slugMatches: ['absolute'], attributeMatches: { difficulty: 1 } },
  beginner: { slugMatches: ['beginner'], attributeMatches: { difficulty: 1 }, ignoreMatches: ['absolute'] },
  intermediate: { attributeMatches: { difficulty: 2 } },
  advanced: { slugMatches: ['advanced'], attributeMatches: { difficulty: 3 } },
};

/** A workout scores once for each interest that it serves. */
export const scoreWorkoutInterests = (catalogue: Catalogue, interests: string[], weight: number): Scores =>
  sumCriterionScores(
    Object.entries(INTEREST_RULES)
      .filter(([interest]) => interests.includes(interest))
      .map(([, rule]) => matchWorkoutScores(catalogue, rule, weight)),
  );

/**
 * Binds a table once, to give one scorer for each question. An answer that is null or not in the
 * table passes an undefined rule to matchWorkoutScores.
 */
const scoreAnswer = (rules: Record<string, MatchRule>) => (catalogue: Catalogue, answer: Answer, weight: number) =>
  matchWorkoutScores(catalogue, rules[answer ?? ''], weight);

export const scoreMemberGoal = scoreAnswer(GOAL_RULES);
export const scoreSecondaryGoal = scoreAnswer(SECONDARY_GOAL_RULES);
export const scoreActivityLevel = scoreAnswer(LEVEL_RULES);

const ASSUMED_AGE = 35;

/**
 * Gives the age reached in the course of this year, whatever the birthday: born in 1990, a member
 * is 36 throughout 2026. A missing year, or 0, gives the assumed age.
 */
export const memberAge = (birthYear?: number | null): number =>
  birthYear ? today().getFullYear() - birthYear : ASSUMED_AGE;

/** The fitter a member is, the less their age says about what suits them. */
export function ageWeightForLevel(level: Answer, ageWeight: number): number {
  // From a weight of 10, getting started keeps 10, beginner 7 and intermediate 5. Advanced, like a
  // missing or unknown level, loses 8 and keeps 2. Nothing stops at zero, so a weight below 8
  // turns negative there.
  const discounts: Record<string, number> = { 'getting-started': 0, beginner: 3, intermediate: 5 };
  return ageWeight - (discounts[level ?? ''] ?? 8);
}

/**
 * Applies to ages beyond the last entry of AGE_BANDS, so from 56 on.
 */
const SENIOR_BAND = '50-plus';

/** Each band with the oldest age in it. */
const AGE_BANDS: [number, string][] = [
  [7, 'grade-pre-k-2'],
  [11, 'grade-3-5'],
  [15, 'grade-6-8'],
  [18, 'grade-9-12'],
  [55, 'any'],
];

export function scoreAge({ workouts, collections }: Catalogue, age: number, weight: number): Scores {
  // The first band that reaches the age wins, so the table must stay in ascending order: 11 falls
  // in 'grade-3-5' and 12 in 'grade-6-8'.
  const band = AGE_BANDS.find(([oldest]) => age <= oldest)?.[1] ?? SENIOR_BAND;
  // The band has to match exactly: a child of 10 gets no score for workouts marked 'any'.
  const inBand = slugsWhere(workouts, ({ recommendedAge }) => recommendedAge === band);
  if (band !== SENIOR_BAND) return sameScoreFor(inBand, weight);

  // Seniors also get the workouts of collections made for them, whatever age those workouts
  // recommend. Empty entries and items without a slug drop out.
  const inSeniorCollections = collections
    .filter(({ slug }) => containsAny(slug, ['older', 'movement-for-life']))
    .flatMap(({ collection = [] }) => collection.flatMap((item) => item?.slug ?? []));
  return sameScoreFor([...inBand, ...inSeniorCollections], weight);
}

/** The questionnaire asks for "knee" where the content tells left from right. */
const sidesOf = (area: string) =>
  (area === 'ankleOrFoot' ? ['ankle', 'foot'] : [area]).flatMap((joint) => [joint, `${joint}Left`, `${joint}Right`]);

/** Tells of a workout whether the content advises against it for one of the injured areas. */
export function strainsAny(
  injuryAreas?: string[] | null,
): (workout: Pick<Candidate, 'slug' | 'avoidanceAreas'>) => boolean {
  // Worked out once, before the returned test runs over many workouts. 'knee' becomes knee,
  // kneeLeft and kneeRight, and 'ankleOrFoot' gives six names. Without injuries the list is empty
  // and no workout is a strain.
  const avoided = (injuryAreas ?? []).flatMap(sidesOf);
  return ({ avoidanceAreas }) => !!avoidanceAreas?.some((area) => avoided.includes(area));
}

/**
 * The weight goes to the workouts to be avoided, not to the suitable ones, so a penalty needs a
 * negative weight or a caller that subtracts.
 */
export const scoreInjuryAvoidance = (workouts: Candidate[], injuryAreas: string[], weight: number): Scores =>
  sameScoreFor(slugsWhere(workouts, strainsAny(injuryAreas)), weight);

/**
 * Sorts a copy, since sort would reorder the caller's array. Workouts without a release time count
 * as 0 and go last.
 */
export const newestFirst = <Workout extends Candidate>(workouts: Workout[]): Workout[] =>
  [...workouts].sort((a, b) => (b.releaseTimestamp ?? 0) - (a.releaseTimestamp ?? 0));

/** The newest gets the whole weight, and every older one an equal step less. */
export function scoreFreshness(workouts: Candidate[], weight: number): Scores {
  // With weight 12 and four workouts the step is 3 and the scores are 12, 9, 6 and 3, so the
  // oldest still gets one step. With no workouts the division is by zero, but the step is never
  // used and the map is empty.
  const step = weight / workouts.length;
  return new Map(newestFirst(workouts).map(({ slug }, position) => [slug, weight - step * position]));
}
