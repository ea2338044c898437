import { getBreakLength, getExerciseLength, getExerciseTotalLength, getLeadInLength, totalLengthOf } from './lengths';
import { countsTowardsBreak, isBreakDue } from './rest-breaks';
import { WORKOUT_TIMING } from './timing';
import type { Workout } from './workout';
import type { WorkoutExercise } from './workout-exercise';

// What comes behind an item is decided here, and only here. Rounds and cool-downs end with their list. A workout with a
// time limit goes through its exercises again and again: there it depends on the time that is left.

export type Next = { is: 'item'; index: number } | { is: 'rest' | 'cooldowns' | 'end' };

/**
 * What follows the item that plays. Ask `workout.next`, which keeps the answer from the item's first second on: so the
 * card, the trainer, a skip and the last second agree.
 */
export function whatFollows(workout: Workout): Next {
  return workout.endsWithPlaylist
    ? whatFollowsInList(workout, workout.currentExerciseIndex)
    : whatFollowsInTime(workout);
}

/** The same for any item, as far as it can be known while another one plays. */
export function whatWillFollow(workout: Workout, index: number): Next {
  if (index === workout.currentExerciseIndex) return workout.next;
  return workout.endsWithPlaylist ? whatFollowsInList(workout, index) : toItem(workout.nextIndex(index));
}

export const isLast = ({ is }: Next) => is === 'cooldowns' || is === 'end';

const toItem = (index: number): Next => ({ is: 'item', index });

function whatFollowsInList(workout: Workout, index: number): Next {
  const next = workout.nextIndex(index);
  if (!isLastExerciseAt(workout, workout.getExercise(index))) return toItem(next);
  // Behind the last round its cool-downs go on in the same list.
  return { is: next === 0 ? 'end' : 'cooldowns' };
}

function whatFollowsInTime(workout: Workout): Next {
  const { currentExerciseIndex: current, onBreak } = workout;
  const item = workout.getExercise(current);
  const next = workout.nextIndex();

  const secondsLeft = getTimeRemainingAtCurrentStart(workout) - 1 - getExerciseTotalLength(workout, current);
  /** May an exercise still begin this many seconds behind the current one? */
  const hasTimeAfter = (seconds: number) => !isLastExerciseAt(workout, item, secondsLeft - seconds);

  // Nobody warms up, or is sent to rest, only to hear that it is over.
  if (onBreak || item.isWorkoutWarmupExercise) return toItem(next);
  // The rest that opens a plan's list comes round again only where an exercise follows it.
  const isPlanRestNext = workout.isPlan && workout.getExercise(next).isBreak();
  if (!hasTimeAfter(isPlanRestNext ? getExerciseTotalLength(workout, next) : 0)) {
    return { is: workout.hasCooldowns ? 'cooldowns' : 'end' };
  }
  // A rest of the workout's own takes the place of the one that is due.
  const isRestDue = !item.isRep() && isBreakDue(workout) && !workout.getExercise(next).isBreak();
  const isRestPossible =
    hasTimeAfter(getExerciseTotalLength(workout, next)) && hasTimeAfter(getBreakLength(workout, current));
  return isRestDue && countsTowardsBreak(workout) && isRestPossible ? { is: 'rest' } : toItem(next);
}

/** The warm-ups that leave time for an exercise. */
export function warmupsInTime(workout: Workout): WorkoutExercise[] {
  let secondsLeft = 60 * workout.workoutLength - getSecondsBehindExercises(workout);
  return workout.staticWarmups.filter((warmup) => {
    secondsLeft -= totalLengthOf(workout, warmup);
    return secondsLeft > 1;
  });
}

/** Seconds that all cool-downs of the workout take together. */
export function getCooldownSeconds(workout: Workout) {
  return (workout.staticCooldowns ?? []).reduce((seconds, cooldown) => seconds + totalLengthOf(workout, cooldown), 0);
}

/**
 * Is the exercise the last one before the cool-downs, or before the end, when this many seconds follow it? In rounds, and
 * among the cool-downs, the clock doesn't matter.
 */
export function isLastExerciseAt(workout: Workout, exercise: WorkoutExercise, secondsRemaining = 0) {
  if (workout.isCircuitStyle) {
    return !!exercise.isLastExercise;
  }
  if (exercise.isWorkoutCooldown) {
    return exercise === workout.staticCooldowns.at(-1);
  }
  return secondsRemaining - getSecondsBehindExercises(workout) <= 1;
}

/** Is there time for this exercise and the one behind it only? */
export function isSecondToLastExercise(workout: Workout, index: number) {
  const next = workout.nextIndex(index);
  if (workout.isCircuitStyle) {
    return !!workout.getExercise(next).isLastExercise;
  }
  const lengths = [index, next].map((item) => getExerciseLength(workout, item) + getLeadInLength(workout, item));
  const rest = workout.cooldownsStarted ? 0 : getSecondsBehindExercises(workout);
  return Math.abs(workout.totalTimeRemaining) <= lengths[0] + lengths[1] + rest;
}

/** Seconds of workout left when the current item started. */
export function getTimeRemainingAtCurrentStart(workout: Workout) {
  const opening = workout.onInitialLeadInBreak ? WORKOUT_TIMING.initialLeadInBreakSeconds : 0;
  return workout.totalTimeRemaining + workout.currentExerciseSecond + opening;
}

/** The cool-downs and the way to them. */
function getSecondsBehindExercises(workout: Workout) {
  return workout.hasCooldowns ? WORKOUT_TIMING.cooldownInitialLeadIn + getCooldownSeconds(workout) : 0;
}
