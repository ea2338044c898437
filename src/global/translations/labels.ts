/*
 * Turns codes found in the content, such as a goal, a category or a difficulty, into texts of the
 * interface. `labelOf` closes over one table from code to text key and returns the lookup; the
 * timing style puts a case of its own before such a lookup, and the impact is worked out from two
 * flags instead. The key is translated at the call, not when the module loads, so a label follows
 * the texts and the language that `phraseStore` holds at that moment.
 */
import type { ContentExercise } from '../../packages/kv-api';
import { translate } from './translate';

/** Turns a content value into its translated label; a value without one gives nothing. */
function labelOf<Value extends string | number>(keys: Record<Value, string>) {
  // `Object.hasOwn` keeps inherited names out: 'toString' gives undefined instead of handing a
  // function to `translate`. Numbers work because property keys are strings: 3 finds ADVANCED
  // among the difficulties.
  return (value: string | number | null | undefined): string | undefined =>
    value !== null && value !== undefined && Object.hasOwn(keys, value) ? translate(keys[value as Value]) : undefined;
}

export const goalLabel = labelOf({
  GOAL_HEALTH: 'MAINTAINING_HEALTH',
  GOAL_LOSE: 'LOSING_WEIGHT',
  GOAL_BUILD: 'BUILDING_STRENGTH',
  GOAL_FLEXIBILITY: 'INCREASING_FLEXIBILITY',
  GOAL_INJURY: 'PREVENTING_INJURY',
  GOAL_ENDURANCE: 'IMPROVING_ENDURANCE',
  GOAL_TONE: 'TONING_MUSCLE',
  GOAL_SPORTS: 'IMPROVING_PERFORMANCE',
  GOAL_RELAXATION: 'GOAL_RELAXATION',
});

/**
 * A code can carry another text in another table, so the tables can't be merged: `barre` is BARRE
 * here but BARRE_CHAIR as equipment, and `core` is CORE_STRENGTH here but CORE_AND_ABS as a body
 * focus.
 */
export const categoryLabel = labelOf({
  cardio: 'CARDIO',
  yoga: 'YOGA',
  strength: 'STRENGTH',
  stretching: 'STRETCHING',
  pilates: 'PILATES',
  stretch: 'STRETCHING',
  pt: 'PHYSICAL_THERAPY_SHORT',
  barre: 'BARRE',
  meditation: 'MEDITATION',
  mobility: 'MOBILITY',
  dance: 'DANCE',
  boxing: 'BOXING',
  'tai-chi': 'TAI_CHI',
  pelvic: 'PELVIC_FLOOR',
  'external-activity': 'OTHER',
  custom: 'CUSTOM',
  plan: 'MY_PLAN',
  upper: 'UPPER_BODY',
  lower: 'LOWER_BODY',
  core: 'CORE_STRENGTH',
});

export const equipmentLabel = labelOf({
  kettlebell: 'KETTLEBELL',
  bodyweight: 'BODYWEIGHT',
  dumbbell: 'DUMBBELL',
  loop: 'LOOP',
  band: 'BAND',
  foamroller: 'FOAMROLLER',
  barre: 'BARRE_CHAIR',
  chair: 'CHAIR',
  pilatesball: 'PILATESBALL',
});

export const positionLabel = labelOf({
  standing: 'STANDING',
  seated: 'SEATED',
  floor: 'FLOOR',
  jumping: 'JUMPING',
});

export const bodyFocusLabel = labelOf({
  full: 'FULL_BODY',
  upper: 'UPPER_BODY',
  lower: 'LOWER_BODY',
  core: 'CORE_AND_ABS',
  back: 'BACK',
  butt: 'GLUTES',
});

export const difficultyLabel = labelOf({ 1: 'BEGINNER', 2: 'INTERMEDIATE', 3: 'ADVANCED' });

export const planGoalLabel = labelOf({ leaner: 'LEANER', fitter: 'FITTER', stronger: 'STRONGER', custom: 'CUSTOM' });

const namedTimingStyleLabel = labelOf({
  circuit: 'CIRCUIT',
  yoga: 'YOGA',
  rep: 'REP_BASED',
  seven: 'SEVEN_MIN_TIMING',
});

/** The standard style goes by the clock and is called "Minutes". */
export const timingStyleLabel = (style?: string): string | undefined =>
  style === 'standard' ? translate('MINUTE', 2) : namedTimingStyleLabel(style);

export function impactLabel(
  exercise?: Pick<ContentExercise, 'isHighImpact' | 'isLowImpact'> | null,
): string | undefined {
  if (!exercise) return undefined;
  // Tested first, so high wins where both flags are set.
  if (exercise.isHighImpact) return translate('HIGH');
  // Neither flag means NORMAL; a missing exercise has no label.
  return translate(exercise.isLowImpact ? 'LOW' : 'NORMAL');
}
