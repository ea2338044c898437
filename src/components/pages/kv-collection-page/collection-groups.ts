import type { CollectionItemReference, ContentCollection, IndexedItem } from '../../../packages/kv-api';

/** An entry of a collection with what the content knows of it: without a data type, nothing. */
type GroupedItem = CollectionItemReference & Partial<IndexedItem>;

/** Null where the content has nothing for the entry, and nothing while that may be on its way. */
export type FoundItem = IndexedItem | null | undefined;

interface ItemGroup {
  /** The text key of the heading; entries before the first heading have none. */
  key?: string;
  /** Position of the group's first item in the collection, so that a challenge's days count on across headings. */
  start: number;
  items: GroupedItem[];
}

/** Cuts a collection where its entries name another heading. `items` holds what was found for each entry. */
export function groupCollectionItems(
  items: FoundItem[],
  { collectionItems = [] }: Pick<ContentCollection, 'collectionItems'>,
): ItemGroup[] {
  const groups: ItemGroup[] = [];
  collectionItems.forEach((entry, position) => {
    const key = entry.subcollectionTranslationKey || undefined;
    const isNewHeading = key && key !== collectionItems[position - 1]?.subcollectionTranslationKey;
    if (position === 0 || isNewHeading) groups.push({ key, start: position, items: [] });
    // An entry names its type itself, also where the member's language lacks the item.
    groups[groups.length - 1].items.push({ ...entry, dataType: undefined, ...items[position] } as GroupedItem);
  });
  return groups;
}
