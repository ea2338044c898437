import type {
  ContentCategory,
  ContentCollection,
  ContentItem,
  ContentWorkout,
  IndexedItem,
} from '../../packages/kv-api';
import { kvApi } from '../content/content-client';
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

function copyOf<Item extends { slug: string }>(items: Item[], slug: string | undefined): Item | undefined {
  const found = items.find((item) => item.slug === slug);
  return found && { ...found };
}

/** An empty record for an unknown slug; nothing while the categories haven't loaded. */
export function getCollectionCategory(slug: string): Partial<ContentCategory> | undefined {
  const categories = kvApi.collectionCategories?.get();
  return categories && (copyOf(categories, slug) ?? {});
}

export function getCategoryOrSuperCategory(slug?: string): ContentCategory | undefined {
  const { collectionCategories, superCategories } = kvApi;
  if (!slug || !collectionCategories || !superCategories) return undefined;
  return copyOf([...collectionCategories.get(), ...superCategories.get()], slug);
}

export const getAllCollections = (): ContentCollection[] => [...(kvApi.collections?.get() ?? [])];

/** Throws for an unknown slug; nothing while the collections haven't loaded. */
export function getCollectionBySlug(slug: string): ContentCollection | undefined {
  if (!kvApi.collections) return undefined;
  const collection = copyOf(kvApi.collections.get(), slug);
  if (!collection) throw new Error(`${slug} collection not found`);
  return collection;
}

export const findCollectionContaining = (slug: string): ContentCollection | undefined =>
  kvApi.collections?.get().find(({ collectionItemSlugs }) => collectionItemSlugs?.includes(slug));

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
    (kvApi[dataType]?.get() ?? []).map((item) => ({ ...item, dataType, tags: tags.get(item.slug) }) as LibraryItem),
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
    ...(kvApi.assessments?.get() ?? []).map((assessment) => ({ ...assessment, dataType: 'assessments' as const })),
  ],
);

export async function getNewestWorkouts(): Promise<ContentWorkout[]> {
  return [...(kvApi.workouts?.get() ?? [])]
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
