import { isPlanSlug, itemRoute, workoutRoute } from '../../../global/workouts/slugs';
import type { ContentMeditation, ContentWorkout, LearningLibraryItem, StudioWorkout } from '../../../packages/kv-api';

/** Whatever the page can show; `dataType` says which. */
export type ShownItem = Partial<ContentWorkout & StudioWorkout & ContentMeditation & LearningLibraryItem> & {
  /** A member's own workout, which its links still find. */
  deleted?: boolean;
};

export const isLesson = (item?: ShownItem | null) => item?.dataType === 'learningLibrary';

export const isArticle = (item?: ShownItem | null) => isLesson(item) && item?.mediaType === 'article';

/** Classes, meditations and lessons are recordings: there is nothing in them to rearrange. */
export const canCustomize = (item?: ShownItem | null): item is ContentWorkout =>
  !!item?.exercises && (item.dataType ?? 'workouts') === 'workouts';

export function selectLabelKey(item: ShownItem): string {
  if (isLesson(item)) return isArticle(item) ? 'MARK_AS_READ' : 'WATCH_VIDEO';
  return item.dataType === 'meditations' ? 'BEGIN_SESSION' : 'SELECT_WORKOUT';
}

/** Where the select button leads. An assessment is explained and begun on its own page. */
export const selectRoute = (collectionSlug: string, slug: string, item: ShownItem): string =>
  item.dataType === 'assessments'
    ? itemRoute(collectionSlug, { ...item, slug })
    : workoutRoute(collectionSlug, slug, getNextRoute(item));

/** The last part of the address that plays the item. */
function getNextRoute(item: ShownItem): string {
  if (item.dataType === 'meditations') return 'meditation-player';
  if (item.dataType === 'studioWorkouts') return 'studio-player';
  return isLesson(item) ? 'learning-library-player' : 'time-select';
}

/** What the select button does. A lesson is also logged as viewed, whichever it is. */
export function selectOutcome(
  item: ShownItem | null | undefined,
  collectionSlug: string,
  shouldShowPaywall: boolean,
): 'link' | 'paywall' | 'length-question' | 'stay' {
  if (isArticle(item)) return 'stay';
  if (shouldShowPaywall) return 'paywall';
  return isPlanSlug(collectionSlug) ? 'length-question' : 'link';
}

/** Pixels above and below what can be seen of the page. */
export interface ScrollPosition {
  above: number;
  below: number;
}

/**
 * A wide screen has the select button on the picture, so the footer comes when that has gone. A lesson, once the member
 * has begun to scroll, offers it at its end.
 */
export function showsFooter(item: ShownItem | null | undefined, isWide: boolean, scroll?: ScrollPosition): boolean {
  if (!scroll) return !isWide;
  if (isLesson(item)) return Math.abs(scroll.below) < 50;
  return !isWide || scroll.above > 100;
}
