import type { ContentExercise } from '../../packages/kv-api';
import type { Assessment, AssessmentExerciseObject } from '../../packages/pose-library';
import { contentOf, findContent } from '../content/content';
import { assetsBaseUrl } from '../deployment/deployment';

/** The picture of the assessments as a whole. */
export const ASSESSMENTS_IMAGE = `${assetsBaseUrl}/images/series/assessments.jpg`;

/** Nothing while it may be on its way, and null when there is none. */
export const findAssessment = (slug: string) => findContent('assessments', slug) as Assessment | null | undefined;

export const findAssessmentExercise = (slug: string) =>
  findContent('assessmentExercises', slug) as AssessmentExerciseObject | null | undefined;

/** By character code, so capitals come first. */
export const sortedAssessments = () =>
  [...(contentOf('assessments') ?? [])].sort((a, b) => Number(a.name > b.name) - Number(a.name < b.name));

/** The catalogue's records of an assessment's exercises, in its order. */
export const catalogueExercisesOf = (assessment?: Assessment | null): ContentExercise[] =>
  assessment?.exercises?.flatMap((slug) => findContent('exercises', slug) ?? []) ?? [];
