export interface PlanProgress {
  /** For each workout, in the plan's order. */
  done: boolean[];
  completedCount: number;
  /** The first workout that is not done, also when later ones are; -1 without one. */
  nextIndex: number;
  isFinished: boolean;
}

/** Ticks of workouts that have left the plan don't count. */
export function planProgress(
  workouts: { slug: string }[],
  completions: { workoutSlug?: string; completed?: boolean }[],
): PlanProgress {
  const completed = new Set(completions.filter((tick) => tick.completed).map(({ workoutSlug }) => workoutSlug));
  const done = workouts.map(({ slug }) => completed.has(slug));
  const nextIndex = done.indexOf(false);
  return { done, completedCount: done.filter(Boolean).length, nextIndex, isFinished: done.length > 0 && nextIndex < 0 };
}
