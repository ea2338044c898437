const POUNDS_PER_KILOGRAM = 2.2;
const UNKNOWN_WEIGHT_IN_LBS = 150;

/** How much harder or easier than the MET value a workout of each difficulty is. */
const EFFORT: Record<number, number> = { 1: 0.75, 3: 1.25 };

/** Calories of a whole workout, before it is played. */
export function workoutCalories(
  weightInLbs: number | null | undefined,
  minutes: number,
  activityWeight: number,
  difficulty?: number,
): number {
  const kilograms = (weightInLbs || UNKNOWN_WEIGHT_IN_LBS) / POUNDS_PER_KILOGRAM;
  const effort = EFFORT[difficulty ?? 2] ?? 1;
  return Math.round((effort * activityWeight * kilograms * minutes) / 60);
}

/** Calories of a class or a meditation, for the seconds that it played. */
export function meditationCalories(weightInLbs = 175, activityWeight = 4, seconds = 0): number {
  return Math.round((activityWeight * (weightInLbs / POUNDS_PER_KILOGRAM) * seconds) / 3600);
}

/** Minutes, to the nearest half. */
export const secondsToHalfMinutes = (seconds: number): number => Math.round((2 * seconds) / 60) / 2;
