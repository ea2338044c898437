import { hydrateWorkout, type SlugIndex } from './hydration';
import type { ContentWorkout, LearningLibraryItem, StoredWorkout } from './records';

interface DocumentCondition {
  field: string;
  operator: '==' | 'array-contains';
  value: string | boolean;
}

/** The reads of Cloud Firestore that the content client needs. Its owner brings the SDK. */
export interface ContentDocuments {
  /** The fields of a document, or nothing when there is none. */
  readDocument(path: string): Promise<Record<string, unknown> | undefined>;
  /** The matching documents of a collection, each with its `id`. */
  findDocuments(collection: string, conditions: DocumentCondition[]): Promise<Record<string, unknown>[]>;
}

/** The articles, translated where a translation exists, followed by the videos of the language. */
export async function loadLearningLibraryFromFirestore(
  documents: ContentDocuments,
  releaseFlag: string,
  language: string,
): Promise<LearningLibraryItem[]> {
  const find = (mediaType: string, mediaLanguage: string) =>
    documents.findDocuments('learningLibrary', [
      { field: releaseFlag, operator: '==', value: true },
      { field: 'language', operator: '==', value: mediaLanguage },
      { field: 'mediaType', operator: '==', value: mediaType },
      { field: 'customKeys', operator: 'array-contains', value: 'kavora' },
    ]);

  // Articles are written in English and carry their translations below them.
  const [articles, videos] = await Promise.all([find('article', 'en'), find('video', language)]);
  const translations = await Promise.all(
    articles.map(({ id }) => documents.readDocument(`learningLibrary/${id}/translations/${language}`)),
  );
  const translated = articles.map((article, index) => ({ ...article, ...translations[index] }));
  return [...translated, ...videos].map((item) => ({ ...item, dataType: 'learningLibrary' }) as LearningLibraryItem);
}

/** A workout as it is stored now, released or not. */
export async function fetchFirestoreWorkout(
  documents: ContentDocuments | undefined,
  index: SlugIndex,
  slug: string,
): Promise<ContentWorkout> {
  // Slugs come from links, and one with a slash would name some other document.
  const stored = slug.includes('/') ? undefined : await documents?.readDocument(`workouts/${slug}`);
  if (!stored) throw new Error(`workout ${slug} not found`);
  return hydrateWorkout(index, stored as unknown as StoredWorkout);
}
