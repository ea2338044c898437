import type { Workout } from '../workout';
import type { WorkoutExercise } from '../workout-exercise';
import type { WorkoutPlayer } from './workout-player';

/** The last second of an item has played: goes on with what follows. */
export function endExerciseBasedOnTimingStyle(player: WorkoutPlayer, workout: Workout): void {
  const item = player.currentExercise();
  if (item.isRep()) {
    // The member says when the repetitions are done. Until then the last second repeats, and the time runs out.
    workout.decideNext();
    player.kvworkoutLoop();
  } else if (workout.next.is === 'end') {
    workout.currentExerciseSecond = 0;
    player.end({ isTimeUp: true });
  } else {
    finishExercise(player, workout, item);
    player.kvworkoutLoop(0);
  }
}

/** Counts the item as done and moves on. */
function finishExercise(player: WorkoutPlayer, workout: Workout, item: WorkoutExercise): void {
  workout.currentExerciseSecond = 0;
  player.onExerciseEnd(item, false);
  item.onComplete();
  if (workout.next.is === 'rest') {
    player.onBreak = true;
    workout.decideNext();
    return;
  }
  if (workout.countUpForBreak) workout.exerciseCountBetweenBreaks += 1;
  const next = leadToNext(workout);
  player.onBreak = false;
  setNewCurrentIndex(workout, next + removeWarmupsIfComplete(workout, workout.currentExerciseIndex, next));
  player.isAheadOfScreen = true;
}

/** Where the list goes on. Behind the last exercise the cool-downs may have to take its place first. */
export function leadToNext(workout: Workout): number {
  const { next } = workout;
  if (next.is === 'item') return next.index;
  if (next.is === 'cooldowns' && !workout.isCircuitStyle) {
    workout.removeExercisesAndStartCooldown();
    return 0;
  }
  return workout.nextIndex();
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
