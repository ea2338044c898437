import { getExerciseLength } from '../lengths';
import type { ExerciseSecondsBuilder } from './exercise-seconds-builder';
import type { ItemSecondsBuilder } from './item-seconds-builder';
import type { SecondsBuilder } from './seconds-builder';

// When the trainer says what, and when the screen announces the next item. Each rule looks at one item of a workout
// while its seconds are built.

export function speaksRepetitions({ config, exercise }: SecondsBuilder) {
  return config.isEnglish && config.repCountAudio && exercise.isRep();
}

export function speaksSeconds({ config, exercise }: SecondsBuilder) {
  return config.isEnglish && config.repCountAudio && exercise.isTimed();
}

export function speaksRoundNumber({ config, exercise, workoutSettings }: SecondsBuilder) {
  return (
    config.isEnglish &&
    config.currentRoundAudio &&
    !!exercise.firstExerciseInRound &&
    workoutSettings.shouldPlayExerciseNameAudio
  );
}

/** Encouragement would disturb yoga, and nobody knows how far somebody is who counts repetitions. */
export function motivates({ config, exercise, workout, workoutSettings }: SecondsBuilder) {
  return (
    config.isEnglish &&
    workout.timingStyle !== 'yoga' &&
    !exercise.isRep() &&
    workoutSettings.shouldPlayMotivationalAudio
  );
}

/** The exercise must be long enough for the trainer to finish. */
export function explainsExercise(builder: SecondsBuilder) {
  const { config, exercise, exerciseLength, workout, workoutSettings } = builder;
  const shortest = workout.timingStyle === 'yoga' ? 11 : 19;
  return (
    config.isEnglish &&
    workoutSettings.shouldPlayInstructionalCues &&
    builder.totalTimeRemainingAtExerciseStart > 19 &&
    (exerciseLength > shortest || exercise.isRep())
  );
}

/** Half of a workout of more than ten minutes is over during this exercise. */
export function cheersAtHalfTime(builder: SecondsBuilder) {
  const { exerciseLength, index, workout } = builder;
  if (!motivates(builder)) {
    return false;
  }
  if (workout.isCircuitStyle) {
    return index === builder.exerciseIndexToPlayHalfwayCueOnCircuit && (workout.totalCircuitSeconds ?? 0) > 600;
  }
  const halfTime = (60 * workout.workoutLength) / 2;
  const start = builder.totalTimeRemainingAtExerciseStart;
  return workout.workoutLength > 10 && halfTime < start && halfTime > start - exerciseLength;
}

export function announcesNextExercise(builder: ItemSecondsBuilder) {
  return (
    builder.workoutSettings.shouldPlayNextExerciseAudio &&
    !builder.isYogaSequence &&
    builder.next.is === 'item' &&
    !builder.nextExercise.isBreak() &&
    !builder.exercise.isRep()
  );
}

/** "Your last exercise is" instead of "next". */
export function announcesLastExercise(builder: SecondsBuilder) {
  const { exerciseLength, index, workout } = builder;
  if (!motivates(builder)) {
    return false;
  }
  return workout.endsWithPlaylist
    ? index === workout.exercises.length - 2
    : builder.totalTimeRemainingAtExerciseStart <= exerciseLength + getExerciseLength(workout, index + 1);
}

/** The last exercise of the second to last round. */
export function announcesLastRound(builder: SecondsBuilder) {
  const { config, exercise, workout } = builder;
  return (
    config.lastRoundAudio &&
    motivates(builder) &&
    workout.isCircuitStyle &&
    !!exercise.lastExerciseInRound &&
    (exercise.currentCircuit ?? 0) + 1 === workout.workoutLength
  );
}

/** Who counts repetitions goes on when ready, so there is no moment to show what comes next. */
export function showsNextExercise({ exercise, isLastExercise }: SecondsBuilder) {
  return !isLastExercise && !exercise.isRep();
}

export function showsCooldownNext({ exercise, next }: SecondsBuilder) {
  return next.is === 'cooldowns' && !exercise.isRep();
}

export function countsDownAloud({ exercise, workout }: SecondsBuilder) {
  return !workout.isYogaSequence && !exercise.isRep();
}

/** The last-round line comes just before the next exercise is announced, or near the end when nothing is announced. */
export function getLastRoundSecond(builder: ExerciseSecondsBuilder) {
  const { exercise, isLastExercise, workoutSettings } = builder;
  if (exercise.isRep()) {
    return undefined;
  }
  return workoutSettings.shouldPlayNextExerciseAudio && !isLastExercise
    ? builder.nextExercisePreviewSeconds + 2
    : builder.countDownTime + 3;
}
