/** How a session counts, and what the fitness services call it. */
export interface ActivityDefaults {
  /** MET value. */
  activityWeight: number;
  googleActivity: string;
  activityMFP: string;
  appleActivityHK: string;
  activityKey: string;
  goals: string[];
}

type Row = [weight: number, google: string, mfp: string, apple: string, key: string, ...goals: string[]];

// biome-ignore format: a table, one category a line
const ACTIVITY_BY_CATEGORY: Record<string, Row> = {
  strength: [6, 'STRENGTH_TRAINING', '134026252709869', 'FunctionalStrengthTraining', 'strength_training', 'GOAL_BUILD'],
  cardio: [7, 'CIRCUIT_TRAINING', '134026252709869', 'MixedMetabolicCardioTraining', 'interval_training', 'GOAL_ENDURANCE'],
  yoga: [4, 'YOGA', '133751232154941', 'Yoga', 'yoga', 'GOAL_FLEXIBILITY'],
  stretching: [3, 'CALISTHENICS', '133478623407981', 'PreparationAndRecovery', 'preparation_and_recovery', 'GOAL_FLEXIBILITY'],
  pilates: [6, 'PILATES', '133201476341181', 'DanceInspiredTraining', 'pilates', 'GOAL_FLEXIBILITY'],
  'tai-chi': [3, 'TAICHI', '133201476341181', 'DanceInspiredTraining', 'martial_arts', 'GOAL_HEALTH'],
  pt: [3, 'CALISTHENICS', '133476496895469', 'Flexibility', 'flexibility', 'GOAL_FLEXIBILITY'],
  barre: [5, 'CIRCUIT_TRAINING', '134028400160749', 'Barre', 'barre', 'GOAL_FLEXIBILITY'],
  mobility: [3, 'CALISTHENICS', '133478623407981', 'FunctionalStrengthTraining', 'functional_strength', 'GOAL_HEALTH', 'GOAL_INJURY'],
  dance: [3, 'CALISTHENICS', '134028400160749', 'DanceInspiredTraining', 'dancing', 'GOAL_HEALTH'],
  boxing: [5, 'BOXING', '134028412776429', 'Boxing', 'boxing', 'GOAL_BUILD'],
  pelvic: [3, 'CALISTHENICS', '133478623407981', 'Dance', 'preparation_and_recovery', 'GOAL_HEALTH'],
};

/** The activity fields that a document of a workout category starts with; none for any other category. */
export function categoryActivityDefaults(category?: string | null): Partial<ActivityDefaults> {
  if (!category || !Object.hasOwn(ACTIVITY_BY_CATEGORY, category)) return {};
  const [activityWeight, googleActivity, activityMFP, apple, activityKey, ...goals] = ACTIVITY_BY_CATEGORY[category];
  const appleActivityHK = `HKWorkoutActivityType${apple}`;
  return { activityWeight, googleActivity, activityMFP, appleActivityHK, activityKey, goals };
}

/** A studio workout is saved only with all of these and all of `CATEGORY_DERIVED_FIELDS`. */
export const STUDIO_REQUIRED_FIELDS = ['name', 'classification', 'releaseTimestamp', 'slug'] as const;

export const CATEGORY_DERIVED_FIELDS = [
  'activityKey',
  'activityMFP',
  'activityWeight',
  'appleActivityHK',
  'avoidanceAreas',
  'bodyParts',
  'careAreas',
  'category',
  'equipmentTypes',
  'googleActivity',
  'recommendedAge',
] as const;
