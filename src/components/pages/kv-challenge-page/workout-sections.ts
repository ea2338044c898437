import { type Challenge, createOrderedSlugsAndKeys } from '../../../global/challenges/challenge';

export interface WorkoutSection<Workout> {
  /** Workouts before the first heading have none. */
  divider?: string;
  workouts: Workout[];
}

/** The challenge's workouts under their headings. Those that the content no longer has are left out. */
export function workoutSections<Workout>(
  challenge: Pick<Challenge, 'workoutSlugs' | 'workoutSlugsWithDividers'>,
  find: (slug: string) => Workout | undefined,
): WorkoutSection<Workout>[] {
  const sections: WorkoutSection<Workout>[] = [{ workouts: [] }];
  for (const entry of createOrderedSlugsAndKeys(challenge)) {
    if (!challenge.workoutSlugs?.includes(entry)) sections.push({ divider: entry, workouts: [] });
    const workout = find(entry);
    if (workout) sections[sections.length - 1].workouts.push(workout);
  }
  return sections.filter(({ workouts }) => workouts.length);
}
