import { translate } from '../../../global/translations/translate';
import { workoutRoute } from '../../../global/workouts/slugs';
import type { ContentItem } from '../../../packages/kv-api';

export const NUTRITION_ROUTE = '/collections/nutrition-and-wellness';

interface Lessons {
  slug: string;
  /** An item that the content lacks leaves a hole. */
  collection?: (Pick<ContentItem, 'slug' | 'name'> | undefined)[];
}

/** What follows a lesson in its collection; after the last one, the collection about food. */
export function upNext(lessons: Lessons | undefined, watchedSlug: string): { name: string; href: string } {
  const items = lessons?.collection?.filter((item) => !!item) ?? [];
  const watched = items.findIndex(({ slug }) => slug === watchedSlug);
  const next = watched < 0 ? undefined : items[watched + 1];
  return lessons && next
    ? { name: next.name, href: workoutRoute(lessons.slug, next.slug) }
    : { name: translate('FINDING_HEALTHY_RECIPES'), href: NUTRITION_ROUTE };
}
