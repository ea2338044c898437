/** The documents of each type that staff edit: all of them, now and on every change, and the first with a slug. */
import type { Failed } from '../cloud/listen-to';
import type { CollectionCategoryDoc, CollectionDoc } from './collection-doc';
import { type ContentRow, getContentDocBySlug, listenFirestoreCollection } from './content-docs';
import type { ExerciseDoc } from './exercise-doc';
import type { MeditationDoc } from './meditation-doc';
import type { StudioWorkoutDoc } from './studio-workout-doc';
import type { WorkoutDoc } from './workout-doc';

/**
 * Works in two steps, so that each type is bound once to its collection and callers pass just
 * their callbacks. `Doc` exists for the compiler alone: nothing compares the documents with it at
 * run time, so the name and the type must be paired correctly below.
 */
const listening =
  <Doc>(dataType: string) =>
  (answered: (rows: ContentRow<Doc>[]) => void, failed?: Failed) =>
    listenFirestoreCollection<Doc>(dataType, answered, failed);

const finding =
  <Doc>(dataType: string) =>
  (slug: string) =>
    getContentDocBySlug<Doc>(dataType, slug);

export const listenWorkoutDocs = listening<WorkoutDoc>('workouts');
export const getWorkoutDocBySlug = finding<WorkoutDoc>('workouts');

export const listenExerciseDocs = listening<ExerciseDoc>('exercises');
export const getExerciseDocBySlug = finding<ExerciseDoc>('exercises');

export const listenStudioWorkoutDocs = listening<StudioWorkoutDoc>('studioWorkouts');
export const getStudioWorkoutDocBySlug = finding<StudioWorkoutDoc>('studioWorkouts');

/**
 * Not exported, so that other modules can listen to meditations only through the English variant.
 */
const listenMeditationDocs = listening<MeditationDoc>('meditations');
/**
 * Rows in another language, or with none, are dropped before the callback sees them, so it may
 * receive an empty list. Failures pass through unchanged.
 */
export const listenEnglishMeditationDocs: typeof listenMeditationDocs = (answered, failed) =>
  listenMeditationDocs((rows) => answered(rows.filter(({ language }) => language === 'en')), failed);
/**
 * Unlike the listener, this does not filter by language.
 */
export const getMeditationDocBySlug = finding<MeditationDoc>('meditations');

export const listenCollectionDocs = listening<CollectionDoc>('collections');
export const getCollectionDocBySlug = finding<CollectionDoc>('collections');

export const listenCollectionCategoryDocs = listening<CollectionCategoryDoc>('collectionCategories');
export const getCollectionCategoryDocBySlug = finding<CollectionCategoryDoc>('collectionCategories');

/**
 * Shares its document type with the collection categories but reads a collection of its own.
 */
export const listenSuperCategoryDocs = listening<CollectionCategoryDoc>('superCategories');
export const getSuperCategoryDocBySlug = finding<CollectionCategoryDoc>('superCategories');
