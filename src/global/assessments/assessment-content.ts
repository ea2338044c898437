import type { ContentExercise } from '../../packages/kv-api';
import type { Assessment, AssessmentExerciseObject } from '../../packages/pose-library';
import { kvApi } from '../content/content-client';
import { assetsBaseUrl } from '../deployment/deployment';

/** The picture of the assessments as a whole. */
export const ASSESSMENTS_IMAGE = `${assetsBaseUrl}/images/series/assessments.jpg`;

export const findAssessment = (slug: string) => kvApi.assessments?.get(slug) as Assessment | undefined;

export const findAssessmentExercise = (slug: string) =>
  kvApi.assessmentExercises?.get(slug) as AssessmentExerciseObject | undefined;

/** By character code, so capitals come first. */
export const sortedAssessments = () =>
  [...(kvApi.assessments?.get() ?? [])].sort((a, b) => Number(a.name > b.name) - Number(a.name < b.name));

/** The catalogue's records of an assessment's exercises, in its order. */
export const catalogueExercisesOf = (assessment?: Assessment): ContentExercise[] =>
  assessment?.exercises?.flatMap((slug) => kvApi.exercises?.get(slug) ?? []) ?? [];
