import { translate } from '../translations/translate';
import type { WorkoutLog } from '../workout-logs/workout-log';
import { contentImageUrl } from '../workouts/images';
import { findWorkoutBySlug } from '../workouts/lookups';

/** A favourite with what the content knows of it. One that is gone or couldn't be loaded has only its slug, and keeps its place. */
export interface FavoriteWorkout {
  slug: string;
  name?: string;
  category?: string;
  dataType?: string;
}

/** Nothing while it may be on its way. Null when the look-up failed, which says nothing about whether it exists. */
export async function lookUpFavorite(slug: string): Promise<FavoriteWorkout | null | undefined> {
  try {
    const item = await findWorkoutBySlug(slug);
    if (!item) return item === null ? { slug } : undefined;
    const { name, category, dataType } = item as Partial<FavoriteWorkout>;
    return { slug, name: name || translate('UNNAMED_WORKOUT'), category, dataType };
  } catch (error) {
    console.error('error loading favorite', slug, error);
    return null;
  }
}

export const favoriteImageUrl = ({ slug, category, dataType }: FavoriteWorkout): string =>
  contentImageUrl(slug, category === 'nutrition' ? 'learningLibrary' : dataType);

export type SuggestedLog = WorkoutLog & { slug: string };

/** The newest log of each workout among `recent`, which is newest first. Outside activities can't be favourites. */
export function uniqueRecentWorkouts(recent: WorkoutLog[]): SuggestedLog[] {
  return recent
    .filter((log): log is SuggestedLog => !!log.slug && log.type !== 'external-activity')
    .filter(({ slug }, index, logs) => logs.findIndex((log) => log.slug === slug) === index);
}
