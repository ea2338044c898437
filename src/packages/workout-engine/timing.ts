/** Seconds. */
export const WORKOUT_TIMING = {
  /** Of a warm-up or a cool-down. */
  warmupLength: 30,
  /** The transition before a warm-up or a cool-down, and every change of sides. */
  defaultLeadInBreakSeconds: 5,
  /** The opening of a workout, which doesn't count as workout time. */
  initialLeadInBreakSeconds: 8,
  /** The way from the last exercise to the cool-downs. */
  cooldownInitialLeadIn: 10,
} as const;

interface PlanLength {
  numWarmups: number;
  numExercises: number;
  numCooldowns: number;
}

/** What the workouts of a goal plan are made of, by their length in minutes. */
export const PLAN_LENGTH_TABLE: Partial<Record<number, PlanLength>> = {
  15: { numWarmups: 3, numExercises: 20, numCooldowns: 5 },
  20: { numWarmups: 6, numExercises: 24, numCooldowns: 8 },
  30: { numWarmups: 9, numExercises: 39, numCooldowns: 10 },
};
