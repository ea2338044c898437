/*
 * Holds the fixed choices for workout content as constant tables and derives energy values,
 * permissions and activity names from a workout's category. The functions take a category of
 * unknown type and have an answer for whatever they are given, so callers need no check first.
 * Only normalizeCategory understands the old numbers; the others compare the value as it comes, so
 * a numbered category has to go through it before them.
 */
import type { ContentCustomer, ContentEnvironment, WorkoutAllowances } from './records';

/** The environments that staff can switch between. */
export const ENVIRONMENTS: readonly ContentEnvironment[] = ['prod', 'beta', 'alpha', 'dev'];

/** The field that marks a content document as released in an environment. */
export const ENV_FLAGS = {
  prod: 'isProd',
  alpha: 'isAlpha',
  beta: 'isBeta',
  kids: 'isKids',
  dev: 'isDev',
} as const satisfies Record<ContentEnvironment, string>;

/** MET values: the energy that a workout of the category takes. */
export const CATEGORY_MET = {
  strength: 6,
  cardio: 6,
  yoga: 5,
  stretching: 4,
  pilates: 6,
  pt: 4,
  barre: 5,
  meditation: 3,
  nutrition: 0,
  mobility: 5,
  'tai-chi': 4,
  boxing: 6,
  dance: 6,
  pelvic: 4,
};

/**
 * Follows the table's keys, so a category added there is accepted by the check below without
 * further change.
 */
type WorkoutCategory = keyof typeof CATEGORY_MET;

const DEFAULT_MET = 6;

/**
 * Looks at own keys only: with the "in" operator, inherited names such as "toString" would pass as
 * categories.
 */
const isWorkoutCategory = (category: unknown): category is WorkoutCategory =>
  typeof category === 'string' && Object.hasOwn(CATEGORY_MET, category);

/**
 * The key decides, not the value found, so "nutrition" gives its 0 and not the default. An old
 * number such as 3 gives 6, while "yoga" gives 5.
 */
export function metForCategory(category?: unknown): number {
  return isWorkoutCategory(category) ? CATEGORY_MET[category] : DEFAULT_MET;
}

/** What the member may change in a workout of the category. */
export function getCategoryAllowances(category?: unknown): WorkoutAllowances {
  const isYoga = category === 'yoga';
  const isFlowing = isYoga || category === 'stretching';
  // Yoga gets false three times, stretching may only be shuffled, and any other value, undefined
  // included, allows everything.
  return { allowShuffle: !isYoga, allowRestBreaks: !isFlowing, allowWarmup: !isFlowing };
}

/** The name under which outside platforms know the activity. */
export function activityKeyForCategory(category?: unknown): string {
  if (category === 'stretching') return 'flexibility';
  // Unknown and absent categories end up here too, as interval training.
  return category === 'yoga' ? 'yoga' : 'interval_training';
}

/** Old custom workouts hold a number instead of the category's name. */
const NUMBERED_CATEGORIES = new Map<unknown, WorkoutCategory>([
  [1, 'strength'],
  [2, 'cardio'],
  [3, 'yoga'],
  [4, 'stretching'],
]);

export function normalizeCategory(category?: unknown): WorkoutCategory {
  // Names pass unchanged. The map compares without conversion: 3 becomes "yoga", but the text "3"
  // isn't found and becomes "strength".
  return isWorkoutCategory(category) ? category : (NUMBERED_CATEGORIES.get(category) ?? 'strength');
}

/** The warm-up that custom workouts get; the engine chooses from it. */
export const DEFAULT_WARMUP_SLUGS: readonly string[] = [
  'vertical-arm-rotation',
  'forward-lunge',
  'running-in-place',
  'hip-flexor-stretch',
  'side-stretch',
  'bend-and-reach',
  'step-touch',
  'shoulder-shrug',
  'windmill',
  'arm-circle',
  'chest-expander',
  'overhead-arm-clap',
  'inch-worm',
  'the-saw',
  'standing-side-crunch',
  'push-up-on-knee',
  'plank-pose',
  'hip-raise',
  'side-bend-on-floor',
  'glute-bridge',
  'bear-crawls',
  'cat-and-cow-sequence',
  'birddog-sequence',
  'dynamic-downward-dog',
  'sumo-squat',
  'sumo-stretch',
  'grapevine',
  'lateral-squats',
];

export const KIDS_WARMUP_SLUGS: readonly string[] = [
  'power-circles-kids',
  'overhead-arm-clap-kids',
  'side-bend-left-kids',
  'side-bend-right-kids',
  'shoulder-roll-kids',
  'chest-expansion-kids',
  'sumo-squat-kids',
  'high-knee-march-kids',
  'neck-stretch-kids',
  'abdominal-stretch-kids',
];

export const contentCustomerKeys: readonly ContentCustomer[] = ['kavora', 'norvale'];

/**
 * The same names as the keys of CATEGORY_MET, in an order of their own. The type rejects an
 * unknown name but doesn't notice one left out, so a new category must be entered in both places.
 */
export const workoutCategoryKeys: readonly WorkoutCategory[] = [
  'strength',
  'cardio',
  'yoga',
  'stretching',
  'pilates',
  'pt',
  'barre',
  'meditation',
  'nutrition',
  'boxing',
  'dance',
  'pelvic',
  'tai-chi',
  'mobility',
];

export const equipmentKeys: readonly string[] = [
  'kettlebell',
  'bodyweight',
  'dumbbell',
  'band',
  'loop',
  'foamroller',
  'barre',
  'chair',
  'pilatesball',
];

/** Beginner, intermediate and advanced. */
export const difficultyLevels: readonly number[] = [1, 2, 3];

export const bodyPartKeys: readonly string[] = [
  'abs',
  'biceps',
  'calves',
  'chest',
  'glutes',
  'hamstrings',
  'hipFlexor',
  'quadriceps',
  'shoulders',
  'triceps',
  'upperBack',
  'lowerBack',
];

export const exercisePositionKeys: readonly string[] = ['floor', 'jumping', 'seated', 'standing'];

/**
 * Limbs and joints are listed by side; the neck and the two back areas have one entry each.
 * "lowerBack" and "upperBack" are body part keys as well, so the key alone doesn't tell which list
 * it came from.
 */
export const careAreaKeys: readonly string[] = [
  'ankleLeft',
  'ankleRight',
  'elbowLeft',
  'elbowRight',
  'footLeft',
  'footRight',
  'hipLeft',
  'hipRight',
  'kneeLeft',
  'kneeRight',
  'lowerBack',
  'neck',
  'shoulderLeft',
  'shoulderRight',
  'upperBack',
  'wristLeft',
  'wristRight',
];

/**
 * Typed as plain strings, so the compiler won't catch a misspelt key here.
 */
export const goalKeys: readonly string[] = [
  'GOAL_HEALTH',
  'GOAL_LOSE',
  'GOAL_BUILD',
  'GOAL_FLEXIBILITY',
  'GOAL_INJURY',
  'GOAL_ENDURANCE',
  'GOAL_TONE',
  'GOAL_SPORTS',
  'GOAL_RELAXATION',
];
