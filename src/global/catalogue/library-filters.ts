/*
 * Builds the blank filters for workouts and exercises, with every option off. Each call makes new
 * objects down to the single group, so a change to one set of filters doesn't reach another. The
 * filter types are derived from what the builders return and follow when an option is added.
 */
import { DEFAULT_CARE_AREAS } from '../body/care-areas';

/** Groups of options, each on or off. */
type OptionFlags<Options extends string | number> = Record<Options, boolean>;

/**
 * Object.fromEntries forgets which keys it was given, hence the cast. flags('low', 'normal') gives
 * { low: false, normal: false }.
 */
const flags = <Options extends string | number>(...options: Options[]): OptionFlags<Options> =>
  Object.fromEntries(options.map((option) => [option, false])) as OptionFlags<Options>;

const equipmentFlags = () =>
  flags('kettlebell', 'bodyweight', 'dumbbell', 'band', 'loop', 'foamroller', 'barre', 'chair', 'pilatesball');

/**
 * Object keys are strings at run time, so the difficulties 1, 2 and 3 come back from Object.keys
 * as "1", "2" and "3".
 */
export const emptyWorkoutFilters = () => ({
  classification: flags('standard', 'kids'),
  dataType: flags('workouts', 'studioWorkouts', 'meditations'),
  difficulty: flags(1, 2, 3),
  category: flags('strength', 'cardio', 'yoga', 'pilates', 'stretching', 'pt', 'barre'),
  impact: flags('low', 'normal'),
  subCategory: flags('full', 'upper', 'lower', 'core', 'back', 'butt'),
  timingStyle: flags('standard', 'circuit', 'yoga', 'rep', 'seven'),
  equipment: equipmentFlags(),
  fitnessGoal: flags(
    'GOAL_HEALTH',
    'GOAL_BUILD',
    'GOAL_FLEXIBILITY',
    'GOAL_INJURY',
    'GOAL_LOSE',
    'GOAL_ENDURANCE',
    'GOAL_TONE',
    'GOAL_SPORTS',
    'GOAL_RELAXATION',
  ),
});

export type WorkoutFilters = ReturnType<typeof emptyWorkoutFilters>;

/** Members know these three categories of exercises as one. */
export const STRENGTH_CATEGORIES = ['upper', 'lower', 'core'];

/**
 * Difficulty goes by words here and by numbers for workouts. The care areas are copied, or
 * toggling one in place would change the shared defaults.
 */
export const emptyExerciseFilters = () => ({
  difficulty: flags('easy', 'medium', 'hard'),
  category: flags('upper', 'lower', 'core', 'cardio', 'yoga', 'pilates', 'stretch', 'pt', 'barre'),
  stance: flags('floor', 'standing', 'seated'),
  impact: flags('low', 'normal', 'high'),
  focusAreas: flags(
    'abs',
    'biceps',
    'calves',
    'chest',
    'glutes',
    'hamstrings',
    'hipFlexor',
    'lowerBack',
    'quadriceps',
    'shoulders',
    'upperBack',
    'triceps',
  ),
  careAreas: { ...DEFAULT_CARE_AREAS },
  noise: flags('quiet'),
  equipment: equipmentFlags(),
  classification: flags('kids', 'standard'),
});

export type ExerciseFilters = ReturnType<typeof emptyExerciseFilters>;
