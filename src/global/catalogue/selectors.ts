import type {
  ContentCategory,
  ContentCollection,
  ContentItem,
  ContentWorkout,
  IndexedItem,
} from '../../packages/kv-api';
import { contentOf } from '../content/content';
import { byName, oncePerContentLoad } from './content-lists';

// The home page loads this file at the start, so the searches and their libraries stay out of it.

const LIBRARY_TYPES = ['workouts', 'meditations', 'studioWorkouts'] as const;

/** A workout, a meditation or a studio class of the library. */
export type LibraryItem = Extract<IndexedItem, { dataType: (typeof LIBRARY_TYPES)[number] }> & {
  /** The name of its collection, by which it can be found too. */
  tags?: string[];
  source?: { key?: string; hideInLibrary?: boolean };
};

/** The values that occur in a list, each in the order of its first appearance. */
export interface LibraryFacets {
  categories: string[];
  equipment: string[];
  timingStyles: string[];
}

const NEWEST_COUNT = 12;

function copyOf<Item extends { slug: string }>(items: readonly Item[], slug: string | undefined): Item | undefined {
  const found = items.find((item) => item.slug === slug);
  return found && { ...found };
}

/** An empty record for an unknown slug; nothing while the categories haven't loaded. */
export function getCollectionCategory(slug: string): Partial<ContentCategory> | undefined {
  const categories = contentOf('collectionCategories');
  return categories && (copyOf(categories, slug) ?? {});
}

/** Nothing while it may be on its way, and null when there is none. */
export function getCategoryOrSuperCategory(slug?: string): ContentCategory | null | undefined {
  const lists = [contentOf('collectionCategories'), contentOf('superCategories')];
  return (
    copyOf(
      lists.flatMap((list) => list ?? []),
      slug,
    ) ?? (lists.every(Boolean) ? null : undefined)
  );
}

export const getAllCollections = (): ContentCollection[] => [...(contentOf('collections') ?? [])];

/** Throws for an unknown slug; nothing while the collections haven't loaded. */
export function getCollectionBySlug(slug: string): ContentCollection | undefined {
  const collections = contentOf('collections');
  const collection = copyOf(collections ?? [], slug);
  if (collections && !collection) throw new Error(`${slug} collection not found`);
  return collection;
}

export const findCollectionContaining = (slug: string): ContentCollection | undefined =>
  contentOf('collections')?.find(({ collectionItemSlugs }) => collectionItemSlugs?.includes(slug));

function belongsInLibrary(item: LibraryItem): boolean {
  const isOfPlan = (item.dataType === 'workouts' && item.plan) || item.source?.key === 'plan';
  return !isOfPlan && !item.source?.hideInLibrary && !item.slug.includes('monthly');
}

/** Of several collections that hold an item, the last one tags it. */
function tagsBySlug(): Map<string, string[]> {
  return new Map(
    getAllCollections().flatMap(({ name, collectionItems }) =>
      (collectionItems ?? []).map(({ slug }) => [slug, name ? [name.toLowerCase()] : []]),
    ),
  );
}

const libraryItems = oncePerContentLoad([...LIBRARY_TYPES, 'collections'], () => {
  const tags = tagsBySlug();
  return LIBRARY_TYPES.flatMap((dataType) =>
    (contentOf(dataType) ?? []).map((item) => ({ ...item, dataType, tags: tags.get(item.slug) }) as LibraryItem),
  )
    .filter(belongsInLibrary)
    .sort(byName);
});

/** What members can browse, by name. Everybody gets the same list until new content arrives. */
export const getWorkoutLibraryItems = async (): Promise<readonly LibraryItem[]> => libraryItems();

/** What the library page lists: the library's items, followed by the assessments. */
export const getLibraryWithAssessments = oncePerContentLoad<ContentItem>(
  [...LIBRARY_TYPES, 'collections', 'assessments'],
  () => [
    ...libraryItems(),
    ...(contentOf('assessments') ?? []).map((assessment) => ({ ...assessment, dataType: 'assessments' as const })),
  ],
);

export async function getNewestWorkouts(): Promise<ContentWorkout[]> {
  return [...(contentOf('workouts') ?? [])]
    .sort((a, b) => (b.releaseTimestamp ?? 0) - (a.releaseTimestamp ?? 0))
    .slice(0, NEWEST_COUNT);
}

const distinct = (values: (string | undefined)[]) => [...new Set(values.filter((value): value is string => !!value))];

export function getLibraryFacets(
  items: readonly Pick<ContentWorkout, 'category' | 'equipmentTypes' | 'timingStyle'>[],
): LibraryFacets {
  return {
    categories: distinct(items.map(({ category }) => category)),
    equipment: distinct(items.flatMap(({ equipmentTypes }) => equipmentTypes)),
    timingStyles: distinct(items.map(({ timingStyle }) => timingStyle)),
  };
}
