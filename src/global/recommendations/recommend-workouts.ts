import type { UserAccount, UserProfile } from '../user-doc/user-doc';
import { shuffleInPlace } from '../utils/lists';
import { arraysShallowEqual } from '../utils/records';
import {
  ageWeightForLevel,
  memberAge,
  newestFirst,
  scoreActivityLevel,
  scoreAge,
  scoreFreshness,
  scoreInjuryAvoidance,
  scoreMemberGoal,
  scoreSecondaryGoal,
  scoreWorkoutInterests,
} from './criteria';
import { type Candidate, type Catalogue, containsAny, type Scores, sumCriterionScores } from './match-rule';

/** What a member told us in the questionnaire: the `user` slice or a user document will do. */
export interface OnboardingAnswers {
  profile?: Partial<Pick<UserProfile, 'workoutInterest' | 'injuryArea' | 'activityLevel' | 'birthYear'>>;
  account?: Partial<Pick<UserAccount, 'onboardingChoice' | 'onboardingChoiceSecondary'>>;
}

export const RECOMMENDATION_WEIGHTS = {
  injuryArea: -8,
  age: 7,
  workoutInterest: 9,
  memberGoal: 6,
  activityLevel: 6,
  /** For how lately a workout was released. */
  recentWorkouts: 3,
};

export type RecommendationWeights = typeof RECOMMENDATION_WEIGHTS;

type Criterion = keyof ReturnType<typeof scoreCriteria>;

export type RecommendedWorkout<Workout extends Candidate = Candidate> = Workout & {
  recommendationTotal: number;
  /** The points by criterion; one that gave none is absent. */
  recommendationSources: Partial<Record<Criterion, number>>;
};

/** Ranks the workouts for a member, best first, without those whose slug is among `excludeItems`. */
export async function recommendWorkouts<Workout extends Candidate>(
  answers: OnboardingAnswers,
  workouts: Workout[],
  collections: Catalogue['collections'],
  excludeItems: { slug?: string | null }[],
  weights: RecommendationWeights = RECOMMENDATION_WEIGHTS,
): Promise<RecommendedWorkout<Workout>[]> {
  const bySlug = newestBySlug(workouts);
  const criteria = scoreCriteria(answers, { workouts: [...bySlug.values()], collections }, weights);
  const excluded = new Set(excludeItems.map(({ slug }) => slug));

  return rankByTotal(sumCriterionScores(Object.values(criteria))).flatMap(([slug, recommendationTotal]) => {
    const workout = bySlug.get(slug);
    if (!workout || excluded.has(slug) || !isMeantFor(answers, workout)) return [];
    const sources = Object.entries(criteria).filter(([, scores]) => scores.has(slug));
    const recommendationSources = Object.fromEntries(sources.map(([name, scores]) => [name, scores.get(slug)]));
    return { ...workout, recommendationTotal, recommendationSources };
  });
}

/** Callers join lists that overlap; a workout that two of them hold counts once. */
function newestBySlug<Workout extends Candidate>(workouts: Workout[]): Map<string, Workout> {
  const bySlug = new Map(workouts.map((workout) => [workout.slug, workout]));
  for (const workout of newestFirst(workouts).reverse()) bySlug.set(workout.slug, workout);
  return bySlug;
}

function scoreCriteria({ profile, account }: OnboardingAnswers, catalogue: Catalogue, weights: RecommendationWeights) {
  const level = profile?.activityLevel;
  return {
    workoutInterest: scoreWorkoutInterests(catalogue, profile?.workoutInterest ?? [], weights.workoutInterest),
    onboardingChoice: scoreMemberGoal(catalogue, account?.onboardingChoice, weights.memberGoal),
    onboardingChoiceSecondary: scoreSecondaryGoal(catalogue, account?.onboardingChoiceSecondary, weights.memberGoal),
    activityLevel: scoreActivityLevel(catalogue, level, weights.activityLevel),
    age: scoreAge(catalogue, memberAge(profile?.birthYear), ageWeightForLevel(level, weights.age)),
    injuryArea: scoreInjuryAvoidance(catalogue.workouts, profile?.injuryArea ?? [], weights.injuryArea),
    freshness: scoreFreshness(catalogue.workouts, weights.recentWorkouts),
  };
}

const rankByTotal = (totals: Scores) => [...totals].sort(([, a], [, b]) => b - a);

/** Workouts for pregnancy and for school children go only to those whom they concern, whatever they scored. */
function isMeantFor({ profile, account }: OnboardingAnswers, { slug, recommendedAge }: Candidate): boolean {
  const { onboardingChoice: choice, onboardingChoiceSecondary: secondary } = account ?? {};
  const wantsPregnancy = containsAny(choice, ['pregnancy']) || containsAny(secondary, ['baby', 'natal']);
  if (containsAny(slug, ['natal', 'trimester']) && !wantsPregnancy) return false;
  return (
    !recommendedAge?.includes('grade') ||
    memberAge(profile?.birthYear) <= 18 ||
    !!profile?.workoutInterest?.includes('kidFriendly') ||
    containsAny(choice, ['kids']) ||
    ['student', 'parent', 'teacher'].includes(secondary ?? '')
  );
}

/** The twelve of a row: the best six always come first, and each six in an order that is drawn anew. */
export const pickRecommendedRow = <Workout>(ranked: Workout[]): Workout[] => [
  ...shuffleInPlace(ranked.slice(0, 6)),
  ...shuffleInPlace(ranked.slice(6, 12)),
];

/** Whether anything differs that the scorer reads. Lists that were never given count as changed. */
export function haveOnboardingAnswersChanged(next?: OnboardingAnswers, previous?: OnboardingAnswers): boolean {
  return (
    !arraysShallowEqual(next?.profile?.workoutInterest, previous?.profile?.workoutInterest) ||
    !arraysShallowEqual(next?.profile?.injuryArea, previous?.profile?.injuryArea) ||
    next?.profile?.activityLevel !== previous?.profile?.activityLevel ||
    next?.profile?.birthYear !== previous?.profile?.birthYear ||
    next?.account?.onboardingChoice !== previous?.account?.onboardingChoice ||
    next?.account?.onboardingChoiceSecondary !== previous?.account?.onboardingChoiceSecondary
  );
}
