import type { WorkoutExercise } from './workout-exercise';

// Finding the member's place again in a playlist that was made anew. A workout without rounds is one round here.

const exercisesOfRound = (items: WorkoutExercise[], round: number | undefined) =>
  items.flatMap((item, index) =>
    item.currentCircuit === round && !item.isWorkoutCooldown && !item.isBreak() ? [index] : [],
  );

/**
 * Where an item of the former list stands now; nothing when it is gone. Warm-ups come and go at the front of a round, so
 * its exercises are counted from its end. Rests come and go anywhere: one is found by the exercise behind it.
 */
export function findAgain(before: WorkoutExercise[], index: number, now: WorkoutExercise[]): number | undefined {
  if (before[index].isBreak()) {
    const behind = before.findIndex((item, position) => position > index && !item.isBreak());
    const found = behind < 0 ? 0 : findAgain(before, behind, now);
    if (found === undefined) return undefined;
    const rest = (found || now.length) - 1;
    return now[rest].isBreak() ? rest : undefined;
  }
  const round = before[index].currentCircuit;
  const former = exercisesOfRound(before, round);
  return exercisesOfRound(now, round).at(former.indexOf(index) - former.length);
}

/** The first round begins with its warm-ups, a later one behind its break. Of a round that is gone, the list's end. */
export function startOfRound(items: WorkoutExercise[], round = 1): number {
  if (round === 1) return 0;
  const start = items.findIndex((item) => item.currentCircuit === round && item.firstExerciseInRound);
  return start < 0 ? items.length - 1 : start;
}
