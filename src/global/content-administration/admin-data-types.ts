/** How staff screens address one type of content. */
interface AdminDataType {
  /** Names the type's editor and list components and, without a `url`, its paths. */
  key: string;
  /** The list's path where it differs from the key's. */
  url?: string;
}

/** The content that staff edit, in the order of their menus. */
export const ADMIN_DATA_TYPES = {
  assessmentExercises: { key: 'assessment-exercise', url: 'assessment-admin/exercises' },
  assessments: { key: 'assessment', url: 'assessment-admin/assessments' },
  exercises: { key: 'exercise' },
  workouts: { key: 'workout' },
  collections: { key: 'collection' },
  studioWorkouts: { key: 'studio-workout' },
  meditations: { key: 'meditation' },
  learningLibrary: { key: 'learning-library' },
  collectionCategories: { key: 'collection-category' },
  uiTranslations: { key: 'ui-translation' },
  aiAudio: { key: 'ai-audio' },
  superCategories: { key: 'super-category' },
} satisfies Record<string, AdminDataType>;

export type AdminDataTypeName = keyof typeof ADMIN_DATA_TYPES;

/** The content whose documents have their texts in several languages. */
export const TRANSLATED_DATA_TYPES: AdminDataTypeName[] = [
  'exercises',
  'workouts',
  'collections',
  'studioWorkouts',
  'meditations',
  'learningLibrary',
  'collectionCategories',
  'superCategories',
];

/** The path of a type's list; its editors lie below. */
export function adminListPath(dataType: AdminDataTypeName): string {
  const { key, url }: AdminDataType = ADMIN_DATA_TYPES[dataType];
  return `/${url ?? `${key}-admin`}`;
}
