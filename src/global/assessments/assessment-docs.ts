/** Assessments and their exercises as staff edit them, published or not. */
import type { Assessment, AssessmentExerciseObject } from '../../packages/pose-library';
import type { Failed } from '../cloud/listen-to';
import type { ContentDocBase } from '../content-administration/content-doc';
import { type ContentRow, listenFirestoreCollection } from '../content-administration/content-docs';
import { DEFAULT_CUSTOMER } from '../content-administration/environments';

export type AssessmentDoc = Partial<Assessment> & Pick<ContentDocBase, 'customKeys'>;
export type AssessmentExerciseDoc = Partial<AssessmentExerciseObject> & Pick<ContentDocBase, 'customKeys'>;

/** The editors have no boxes for customers, and a document without one is in no build. */
export const newAssessment = (): AssessmentDoc => ({ exercises: [], customKeys: [DEFAULT_CUSTOMER] });

export const newAssessmentExercise = (slug = ''): AssessmentExerciseDoc => ({
  slug,
  name: '',
  defaultExerciseLength: 60,
  repCriteria: [],
  positionCriteria: [],
  coachingCriteria: [],
  customKeys: [DEFAULT_CUSTOMER],
});

export const listenAssessmentDocs = (callback: (rows: ContentRow<AssessmentDoc>[]) => void, failed?: Failed) =>
  listenFirestoreCollection('assessments', callback, failed);

export const listenAssessmentExerciseDocs = (
  callback: (rows: ContentRow<AssessmentExerciseDoc>[]) => void,
  failed?: Failed,
) => listenFirestoreCollection('assessmentExercises', callback, failed);

/** Empty for a slug that no exercise has. */
export const exerciseNameIn = (exercises: readonly AssessmentExerciseDoc[] | undefined, slug: string): string =>
  exercises?.find((exercise) => exercise.slug === slug)?.name ?? '';
