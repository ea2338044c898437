import { formatDate } from '../translations/dates';
import { translate } from '../translations/translate';
import { searchContent } from '../workouts/lookups';
import { isCustomWorkoutId } from '../workouts/slugs';
import type { WorkoutLog } from './workout-log';
import { isContentWorkoutLog } from './workout-log-store';

/** In the member's language where the content or the activity is known, else as it was stored. */
export function logDisplayName(log: WorkoutLog): string | undefined {
  if (isContentWorkoutLog(log)) return contentName(log.slug) || log.name || translate('UNNAMED_WORKOUT');
  if (log.logType !== 'external-activity') return log.name;
  // An activity that the list didn't have is known by the member's own words.
  return (log.activityKey === 'unknown' && log.name) || translate(log.activityKey) || log.name;
}

/** In the member's language; nothing where the content lacks it. */
export function contentName(slug?: string | null): string | undefined {
  try {
    return slug ? searchContent(slug)?.name : undefined;
  } catch {
    // The content is still on its way.
    return undefined;
  }
}

/** Taken out of the content since. Nothing is known of members' own workouts, nor before the content is there. */
function isRemoved(slug: string): boolean {
  try {
    return !isCustomWorkoutId(slug) && searchContent(slug) === null;
  } catch {
    return false;
  }
}

export const logTimeText = ({ timestampMillis }: WorkoutLog): string | undefined =>
  formatDate(timestampMillis, 'MMM do - h:mm a');

/** Where what was played can be opened again. Activities outside the application and removed content have no page. */
export function workoutLogContentRoute({ logType, type, slug, collectionSlug }: WorkoutLog): string | undefined {
  if (!slug || isRemoved(slug)) return undefined;
  if (logType === 'assessment') return `/assessments/${slug}`;
  return `/collections/${type === 'custom' ? 'custom' : collectionSlug || 'recent-workouts'}/${slug}`;
}
