import { contentImageUrl } from '../workouts/images';
import { findWorkoutBySlug } from '../workouts/lookups';
import type { MemberStats } from './report-figures';

export interface TopWorkout {
  slug: string;
  count: number;
  workout: { name?: string };
  image: string;
}

const SHOWN = 10;

/** A few more than are shown, for those that the catalogue no longer has. */
const LOOKED_UP = 15;

/** What the members did most often; equal counts stay in the order first met. */
export async function getTopTenWorkouts(members: Partial<MemberStats>[]): Promise<TopWorkout[]> {
  const counts = new Map<string, number>();
  for (const { workoutSlugCount = {} } of members) {
    for (const [slug, count] of Object.entries(workoutSlugCount)) counts.set(slug, (counts.get(slug) ?? 0) + count);
  }
  counts.delete('null');
  const mostDone = [...counts].sort(([, a], [, b]) => b - a).slice(0, LOOKED_UP);
  const found = await Promise.all(
    mostDone.map(async ([slug, count]) => {
      // A member's own workout may be closed to the administrator, which costs none of the others.
      const workout = await findWorkoutBySlug(slug).catch(() => undefined);
      return workout ? [{ slug, count, workout, image: contentImageUrl(slug) }] : [];
    }),
  );
  return found.flat().slice(0, SHOWN);
}
