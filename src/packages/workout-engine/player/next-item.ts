import { TimerType } from '../records';
import type { Workout } from '../workout';
import type { WorkoutExercise } from '../workout-exercise';
import type { WorkoutPlayer } from './workout-player';

/** The last second of an item has played: decides what comes now, and goes on with it. */
export function endExerciseBasedOnTimingStyle(player: WorkoutPlayer, workout: Workout): void {
  const item = player.currentExercise();
  if (item.isRep()) {
    // The member says when the repetitions are done: until then the last second repeats.
    player.kvworkoutLoop();
  } else if (endsWithLeadOut(item)) {
    transitionWorkoutToCooldowns(player, workout);
    player.kvworkoutLoop(0);
  } else if (!player.onBreak && workout.isOnLastExercise && workout.hasCooldowns && !item.isWorkoutCooldown) {
    // Built anew, the timeline goes on with the transition to the cool-downs.
    workout.currentExerciseSecond += 1;
    workout.buildSeconds([workout.currentExerciseIndex]);
    player.kvworkoutLoop();
  } else if (workout.endsWithPlaylist && workout.getIsOnLastExercise()) {
    workout.currentExerciseSecond = 0;
    player.end({ isTimeUp: true });
  } else {
    finishExercise(player, workout, item);
    player.kvworkoutLoop(0);
  }
}

export const endsWithLeadOut = (item: WorkoutExercise): boolean =>
  item.secondsList?.at(-1)?.timerType === TimerType.leadOut;

/** The member has said that the repetitions are done, and there is no time for another exercise. */
export const endsExercises = (workout: Workout, item: WorkoutExercise): boolean =>
  !workout.endsWithPlaylist && item.isRep() && !item.isWorkoutWarmupExercise && workout.getIsOnLastExercise();

/** The exercises are over; the cool-downs begin. */
export function transitionWorkoutToCooldowns(player: WorkoutPlayer, workout: Workout): void {
  workout.currentExerciseSecond = 0;
  if (!workout.isCircuitStyle) workout.removeExercisesAndStartCooldown();
  finishExercise(player, workout, player.currentExercise());
  // Rounds have their cool-downs in the same list.
  if (!workout.isCircuitStyle) setNewCurrentIndex(workout, 0);
}

/** Counts the item as done and moves on: to a rest break when one is due, else to the next item. */
function finishExercise(player: WorkoutPlayer, workout: Workout, item: WorkoutExercise): void {
  const isRestNext = workout.takeRestBreakNext;
  workout.currentExerciseSecond = 0;
  player.onExerciseEnd(item, false);
  player.currentExercise().onComplete();

  if (isRestNext) {
    player.onBreak = true;
    return;
  }
  player.onBreak = false;
  if (workout.countUpForBreak) workout.exerciseCountBetweenBreaks += 1;
  const index = workout.currentExerciseIndex;
  const moved = index + removeWarmupsIfComplete(workout, index, workout.nextIndex());
  const { length } = workout.getExercises();
  setNewCurrentIndex(workout, workout.nextIndex((moved + length) % length));
}

/**
 * Drops the warm-ups from the list once the member goes on to an exercise. The answer is how far the exercises move:
 * 0, or minus the number of warm-ups.
 */
export function removeWarmupsIfComplete(workout: Workout, from: number, to: number): number {
  const items = workout.getExercises();
  const isComplete = items[from]?.isWorkoutWarmupExercise && items[to] && !items[to].isWorkoutWarmupExercise;
  if (!isComplete || workout.isCircuitStyle) return 0;
  workout.removeWarmupsFromPlaylists();
  return workout.getExercises().length - items.length;
}

export function setNewCurrentIndex(workout: Workout, index: number): void {
  workout.currentExerciseIndex = index;
  if (!workout.isCircuitStyle) workout.buildBufferSeconds();
}
