import { categoryActivityDefaults } from '../../src/global/content-administration/category-defaults';
import { getCategoryAllowances } from '../../src/packages/kv-api/option-tables';
import type { ContentExercise, ExerciseWithOptions } from '../../src/packages/kv-api/records';
import type { ContentDocument } from './read-content';

/** What a meditation counts as in health services. */
const MEDITATION_ACTIVITY = {
  activityWeight: 2,
  activityKey: 'meditation',
  activityMFP: '134026256871277',
  appleActivityHK: 'HKWorkoutActivityTypeMindAndBody',
  googleActivity: 'MEDITATION',
};

/** More than a category starts with in the editor, so that the samples serve every goal. */
const GOALS: Record<string, string[]> = {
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
  const key = String(category);
  const activity = key === 'meditation' ? MEDITATION_ACTIVITY : categoryActivityDefaults(key);
  return { classification: 'standard', recommendedAge: 'any', ...activity, goals: GOALS[key] };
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
