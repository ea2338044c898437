import { getCategoryAllowances } from '../../src/packages/kv-api/option-tables';
import type { ContentExercise, ExerciseWithOptions } from '../../src/packages/kv-api/records';
import type { ContentDocument } from './read-content';

/** What a workout of a category counts as in health services, and the goals that it serves. */
const ACTIVITIES = {
  strength: activity(6, 'strength_training', '134026252709869', 'FunctionalStrengthTraining', 'STRENGTH_TRAINING'),
  cardio: activity(7, 'interval_training', '134026252709869', 'MixedMetabolicCardioTraining', 'CIRCUIT_TRAINING'),
  yoga: activity(4, 'yoga', '133751232154941', 'Yoga', 'YOGA'),
  stretching: activity(3, 'preparation_and_recovery', '133478623407981', 'PreparationAndRecovery', 'CALISTHENICS'),
  pilates: activity(6, 'pilates', '133201476341181', 'DanceInspiredTraining', 'PILATES'),
  'tai-chi': activity(3, 'martial_arts', '133201476341181', 'DanceInspiredTraining', 'TAICHI'),
  pt: activity(3, 'flexibility', '133476496895469', 'Flexibility', 'CALISTHENICS'),
  barre: activity(5, 'barre', '134028400160749', 'Barre', 'CIRCUIT_TRAINING'),
  mobility: activity(3, 'functional_strength', '133478623407981', 'FunctionalStrengthTraining', 'CALISTHENICS'),
  dance: activity(3, 'dancing', '134028400160749', 'DanceInspiredTraining', 'CALISTHENICS'),
  boxing: activity(5, 'boxing', '134028412776429', 'Boxing', 'BOXING'),
  pelvic: activity(3, 'preparation_and_recovery', '133478623407981', 'Dance', 'CALISTHENICS'),
  meditation: activity(2, 'meditation', '134026256871277', 'MindAndBody', 'MEDITATION'),
};

type Category = keyof typeof ACTIVITIES;

const GOALS: Record<Category, string[]> = {
  strength: ['GOAL_BUILD', 'GOAL_TONE'],
  cardio: ['GOAL_ENDURANCE', 'GOAL_LOSE'],
  yoga: ['GOAL_FLEXIBILITY', 'GOAL_RELAXATION'],
  stretching: ['GOAL_FLEXIBILITY'],
  pilates: ['GOAL_FLEXIBILITY', 'GOAL_TONE'],
  'tai-chi': ['GOAL_HEALTH', 'GOAL_RELAXATION'],
  pt: ['GOAL_INJURY'],
  barre: ['GOAL_TONE'],
  mobility: ['GOAL_HEALTH', 'GOAL_INJURY'],
  dance: ['GOAL_HEALTH', 'GOAL_LOSE'],
  boxing: ['GOAL_BUILD', 'GOAL_ENDURANCE'],
  pelvic: ['GOAL_HEALTH'],
  meditation: ['GOAL_RELAXATION'],
};

function activity(met: number, key: string, nutritionServiceId: string, apple: string, google: string) {
  return {
    activityWeight: met,
    activityKey: key,
    activityMFP: nutritionServiceId,
    appleActivityHK: `HKWorkoutActivityType${apple}`,
    googleActivity: google,
  };
}

/**
 * Fills in what the staff's editor derives while a workout is edited: the slug and option lists that mirror each other,
 * the body areas and equipment of its exercises, the activity of its category. Fields of the file win.
 */
export function completeWorkout(workout: ContentDocument, exercises: Map<string, ContentExercise>): ContentDocument {
  const { rounds = 1, ...fields } = workout as ContentDocument & { rounds?: number };
  const main = exerciseList(fields, 'exercises', rounds);
  const used = main.flatMap(({ slug }) => (slug === 'break' ? [] : (exercises.get(slug) ?? [])));
  const union = (values: (exercise: ContentExercise) => string[] | undefined) => [
    ...new Set(used.flatMap((exercise) => values(exercise) ?? [])),
  ];
  return {
    ...categoryFields(fields.category),
    ...getCategoryAllowances(String(fields.category)),
    equipmentTypes: union(({ equipmentType }) => (equipmentType ? [equipmentType] : [])),
    bodyParts: union(({ bodyPart }) => bodyPart),
    careAreas: union(({ careArea }) => careArea),
    avoidanceAreas: union(({ avoidanceAreas }) => avoidanceAreas),
    ...fields,
    ...mirrored('exercises', main),
    ...mirrored('warmupExercises', exerciseList(fields, 'warmupExercises')),
    ...mirrored('cooldownExercises', exerciseList(fields, 'cooldownExercises')),
  };
}

/** The languages in which every class has captions, each with its own name. */
export const CAPTION_LANGUAGES = { en: 'English', de: 'Deutsch', es: 'Español' };

/** A class has no exercises to derive from, so that its file names equipment and body parts. */
export function completeStudioWorkout(item: ContentDocument): ContentDocument {
  return {
    ...categoryFields(item.category),
    careAreas: [],
    avoidanceAreas: [],
    recommendedLength: item.length,
    // A plain clip, unlike a stream, doesn't name its text tracks itself.
    captions: Object.entries(CAPTION_LANGUAGES).map(([language, label]) => ({
      language,
      label,
      src: String(item.videoSource).replace(/\.mp4$/, `.${language}.vtt`),
    })),
    ...item,
  };
}

export function completeMeditation(item: ContentDocument): ContentDocument {
  const category = 'meditation';
  return { category, ...categoryFields(category), equipmentTypes: ['bodyweight'], language: 'en', ...item };
}

function categoryFields(category: unknown) {
  const key = category as Category;
  return { classification: 'standard', recommendedAge: 'any', ...ACTIVITIES[key], goals: GOALS[key] };
}

function exerciseList(fields: Record<string, unknown>, name: string, rounds = 1): ExerciseWithOptions[] {
  const withOptions = fields[`${name}WithOptions`] as ExerciseWithOptions[] | undefined;
  const slugs = (fields[name] ?? []) as string[];
  const once = withOptions ?? slugs.map((slug): ExerciseWithOptions => ({ slug, timing: 'default' }));
  return Array.from({ length: rounds }, () => once).flat();
}

function mirrored(name: string, list: ExerciseWithOptions[]) {
  return { [name]: list.map(({ slug }) => slug), [`${name}WithOptions`]: list };
}
