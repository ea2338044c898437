import type { CollectionItemReference, ContentDataType } from '../../packages/kv-api';
import type { ContentDocBase } from './content-doc';

export type CollectionItem = CollectionItemReference;

/** An ordered series of content. */
export interface CollectionDoc extends ContentDocBase {
  /** A key of `LEGACY_COLLECTION_TYPES`; members see a "challenge" with day numbers and ticks. */
  collectionType?: string;
  collectionItems?: CollectionItem[];
  /** These two follow from the items. */
  collectionDataTypes?: ContentDataType[];
  collectionItemSlugs?: string[];
}

/** A collection category, or a super category, whose members may be categories too. */
export interface CollectionCategoryDoc extends ContentDocBase {
  collectionSlugs?: string[];
}

export const LEGACY_COLLECTION_TYPES = {
  studio: 'Studio Workouts',
  plan: 'Plan',
  challenge: 'Challenge',
  meditation: 'Meditation',
  'learning-library': 'Learning Library',
  mixed: 'Mixed',
  kvworkout: 'Kavora Workouts',
};

/** Where items come from besides the workout library. A collection gives its items, never itself. */
export const COLLECTION_ITEM_SOURCE_TYPES = [
  'studioWorkouts',
  'meditations',
  'learningLibrary',
  'assessments',
  'collections',
] as const;

/** The items with the lists that follow from them. */
export const collectionItemFields = (collectionItems: CollectionItem[]) => ({
  collectionItems,
  collectionDataTypes: [...new Set(collectionItems.flatMap(({ dataType }) => dataType ?? []))],
  collectionItemSlugs: [...new Set(collectionItems.map(({ slug }) => slug))],
});
