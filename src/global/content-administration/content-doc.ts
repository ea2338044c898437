/** What the content documents of all types share. Staff fill them in bit by bit, so any field may be missing. */
export interface ContentDocBase {
  id?: string;
  /** The name of the document's collection. */
  dataType?: string;
  name?: string;
  /** Unique across all data types of a build. */
  slug?: string;
  description?: string;
  shortDescription?: string;
  /** Milliseconds. */
  releaseTimestamp?: number;
  isAlpha?: boolean;
  isBeta?: boolean;
  isProd?: boolean;
  isDev?: boolean;
  isKids?: boolean;
  /** The customers whose builds hold the item. */
  customKeys?: string[];
  /** Where a type keeps a document for each language; "en" for the originals. */
  language?: string;
}

/** A flag for "dev" alone reaches no member. */
export const isPublished = ({ isAlpha, isBeta, isProd, isKids }: ContentDocBase): boolean =>
  Boolean(isAlpha || isBeta || isProd || isKids);

/** What a build knows a document by. */
export const buildKeyOf = (item: Pick<ContentDocBase, 'id' | 'slug'>, dataType?: string): string | undefined =>
  dataType === 'uiTranslations' ? item.id : item.slug;

/** Display names of the content types on staff screens, which are English. */
export const CONTENT_TYPE_LABELS = {
  workout: 'Workouts',
  workouts: 'Workouts',
  learningLibrary: 'Learning Library',
  studioWorkouts: 'Studio Workouts',
  assessments: 'Assessments',
  meditations: 'Meditations',
  collections: 'Collections',
  collectionCategories: 'Collection Categories',
  superCategories: 'Super Categories',
};

/** The two forms in which content documents keep their release date. */
export function toReleaseDateFields(value: Date | number | string) {
  if (!(value instanceof Date) && typeof value !== 'number' && typeof value !== 'string') {
    throw new Error('Invalid input. Please provide a Date, number (milliseconds), or date string.');
  }
  const date = new Date(value);
  if (Number.isNaN(date.getTime())) throw new Error('Invalid date.');
  return { releaseDate: date.toISOString(), releaseTimestamp: date.getTime() };
}
