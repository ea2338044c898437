/*
 * Turns the options of an assessment into a flat list with one entry for each second of the run.
 * The chosen assessment is first resolved into exercises with a length and a place in the order,
 * and options that don't fit are refused with an error. Each exercise then becomes a lead-in and
 * an exercise segment, with cue files attached to the seconds on which they start. The two
 * predicates at the end find the borders of an exercise in that list.
 */
import { BUILT_IN_ASSESSMENT_EXERCISES, BUILT_IN_ASSESSMENTS } from '../built-in';
import type { Assessment, AssessmentExerciseObject, AssessmentSecond } from '../records';
import { type CuedExercise, type Cues, type CueVoice, cueAudioUrl, exerciseCues, leadInCues } from './cues';

export interface AssessmentOptions {
  slug: string;
  /** The built-in assessments when absent. */
  assessmentData?: Assessment[];
  /** The built-in exercises when absent. */
  exerciseData?: AssessmentExerciseObject[];
  /** Seconds before each exercise; 15 when absent. */
  leadInLength?: number;
  /** Seconds for every exercise, in place of its own length. */
  exerciseLength?: number;
  /** Of the cues; "en" when absent. */
  language?: string;
  /** True when absent. */
  enableCoaching?: boolean;
}

const DEFAULT_LEAD_IN_LENGTH = 15;
/**
 * Used when neither length rounds to more than 0. An absent length becomes NaN and fails that
 * test, as 0.4 does, while the string "45" gives 45.
 */
const DEFAULT_EXERCISE_LENGTH = 60;

/** The seconds that an exercise runs. */
export const exerciseLengthFor = (
  exercise: Pick<AssessmentExerciseObject, 'defaultExerciseLength'>,
  lengthOfAll?: number,
) =>
  [lengthOfAll, exercise.defaultExerciseLength]
    .map((length) => Math.round(Number(length)))
    .find((length) => length > 0) ?? DEFAULT_EXERCISE_LENGTH;

function resolveExercises({
  slug,
  assessmentData = BUILT_IN_ASSESSMENTS,
  exerciseData = BUILT_IN_ASSESSMENT_EXERCISES,
  exerciseLength,
}: AssessmentOptions): CuedExercise[] {
  if (!slug) throw new Error('pick an assessment by setting slug option');
  const assessment = assessmentData.find((candidate) => candidate.slug === slug);
  if (!assessment) throw new Error('pick an assessment slug that matches your data');

  // If two exercises share a slug, the later one wins.
  const exerciseMap = new Map(exerciseData.map((exercise) => [exercise.slug, exercise]));
  const { exercises } = assessment;
  if (!exercises?.every((exercise) => exerciseMap.has(exercise))) {
    throw new Error(
      'make sure all exercises that match your assessment exercises are loaded in exerciseData?: AssessmentExerciseObject[]',
    );
  }
  // Needs its own check, because `every` is true for an empty list.
  if (exercises.length === 0) throw new Error("this assessment doesn't have an exercise list");

  // First and last go by position, so an exercise that is listed twice gets the right cues each
  // time.
  return exercises.map((exercise, index) => ({
    slug: exercise,
    length: exerciseLengthFor(exerciseMap.get(exercise)!, exerciseLength),
    isFirst: index === 0,
    isLast: index === exercises.length - 1,
  }));
}

/** Every second of a run: for each exercise a lead-in, then the exercise itself. */
export function buildExerciseSeconds(options: AssessmentOptions, voice: CueVoice): AssessmentSecond[] {
  // Only an absent lead-in becomes 15; 0 stays 0 and yields no lead-in seconds.
  const { leadInLength = DEFAULT_LEAD_IN_LENGTH, language = 'en' } = options;

  // `second` counts down to 1 while cues are looked up by elapsed time from 0. In a 5 second
  // exercise the countdown cue at 2 sits on the entry whose `second` is 3. Cues outside the
  // segment are never looked up.
  const segment = (secondType: AssessmentSecond['secondType'], slug: string, maxSeconds: number, cues: Cues) =>
    Array.from({ length: maxSeconds }, (_, elapsed): AssessmentSecond => {
      const audio = cues.get(elapsed)?.map((file) => cueAudioUrl(file, language, voice));
      return { second: maxSeconds - elapsed, maxSeconds, secondType, slug, ...(audio && { audio }) };
    });

  return resolveExercises(options).flatMap((exercise) => [
    ...segment('lead-in', exercise.slug, leadInLength, leadInCues(exercise)),
    ...segment('exercise', exercise.slug, exercise.length, exerciseCues(exercise)),
  ]);
}

/**
 * Exercise lengths are whole and at least 1, so each exercise has exactly one such second. In an
 * exercise of length 1 it is also the one that ends it.
 */
export const startsExercise = ({ secondType, second, maxSeconds }: AssessmentSecond) =>
  secondType === 'exercise' && second === maxSeconds;

export const endsExercise = ({ secondType, second }: AssessmentSecond) => secondType === 'exercise' && second === 1;
