import type { Challenge } from '../../../global/challenges/challenge';
import { createOrderedSlugsAndKeys } from '../../../global/challenges/dividers';

interface WorkoutSection<Workout> {
  /** Workouts before the first heading, or after the end of a section, have none. */
  divider?: string;
  workouts: Workout[];
}

/** The challenge's workouts under their headings. Those that the content no longer has are left out. */
export function workoutSections<Workout>(
  challenge: Pick<Challenge, 'workoutSlugs' | 'workoutSlugsWithDividers'>,
  find: (slug: string) => Workout | undefined,
): WorkoutSection<Workout>[] {
  const sections: WorkoutSection<Workout>[] = [{ workouts: [] }];
  for (const { kind, key } of createOrderedSlugsAndKeys(challenge)) {
    if (kind === 'divider') sections.push({ divider: key || undefined, workouts: [] });
    const workout = kind === 'workout' && find(key);
    if (workout) sections[sections.length - 1].workouts.push(workout);
  }
  return sections.filter(({ workouts }) => workouts.length);
}
