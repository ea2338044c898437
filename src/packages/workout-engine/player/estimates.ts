import { getExerciseLength, getLeadInLength } from '../lengths';
import { type TimeEstimates, TimerType } from '../records';
import { WORKOUT_TIMING } from '../timing';
import type { Workout } from '../workout';

/** A warm-up or a cool-down with its transition. */
const WARMUP_BLOCK_SECONDS = WORKOUT_TIMING.warmupLength + WORKOUT_TIMING.defaultLeadInBreakSeconds;

/** Seconds for one repetition of an exercise that doesn't say. */
const DEFAULT_REP_SECONDS = 2.5;

/** How long the whole workout will take, and how much of that are warm-ups and cool-downs. */
export function estimateTotalTime(workout: Workout): TimeEstimates {
  if (workout.isCircuitStyle && !workout.hasReps) {
    const estimates = workout.totalCircuitEstimates;
    return {
      totalTime: workout.totalCircuitSeconds ?? 0,
      warmupTime: estimates[TimerType.warmUp] ?? 0,
      cooldownTime: estimates[TimerType.cooldown] ?? 0,
      exerciseTime: estimates[TimerType.exercise] ?? 0,
    };
  }

  const warmupSeconds = workout.warmupCount * WARMUP_BLOCK_SECONDS;
  const totalTime =
    workout.hasReps && workout.timingStyle !== 'standard' ? secondsOfAllItems(workout) : 60 * workout.workoutLength;
  const warmupTime = workout.hasWarmups ? warmupSeconds : 0;
  const cooldownTime = workout.hasCooldowns ? warmupSeconds : 0;
  return { totalTime, warmupTime, cooldownTime, exerciseTime: totalTime - warmupTime - cooldownTime };
}

const secondsOfAllItems = (workout: Workout): number =>
  workout
    .getExercises()
    .map((item, index) =>
      item.isRep() && item.repCount
        ? Math.floor(item.repCount * (item.repLength || DEFAULT_REP_SECONDS))
        : getExerciseLength(workout, index) + getLeadInLength(workout, index),
    )
    .reduce((total, seconds) => total + seconds, 0);

/** Which of the cool-downs is playing, counted from 1. */
export function currentCooldownNumber(workout: Workout): number {
  return workout.currentExerciseIndex + 1;
}
