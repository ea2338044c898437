/** A collection as staff order it. Headers aren't stored: each item carries the key of the one that it stands under. */
import type { CollectionItem } from '../../../../../global/content-administration/collection-doc';

export type CollectionRow = { headerItem: string } | { collectionItem: CollectionItem };

/** A header begins each run of items with the same key. */
export const rowsOf = (items: readonly CollectionItem[]): CollectionRow[] =>
  items.flatMap((collectionItem, position) => {
    const key = collectionItem.subcollectionTranslationKey;
    const beginsRun = key && key !== items[position - 1]?.subcollectionTranslationKey;
    return beginsRun ? [{ headerItem: key }, { collectionItem }] : [{ collectionItem }];
  });

export const itemsOf = (rows: readonly CollectionRow[]): CollectionItem[] =>
  rows.flatMap((row) => ('collectionItem' in row ? row.collectionItem : []));

/** Nobody else knows of them: a colleague's items don't take them away. */
export const emptyHeadersOf = (rows: readonly CollectionRow[]): CollectionRow[] =>
  rows.filter((row, at) => 'headerItem' in row && !('collectionItem' in (rows[at + 1] ?? row)));

/** After a move: every item takes the key of the nearest header above it, the empty text without one. */
export function regrouped(rows: readonly CollectionRow[]): CollectionRow[] {
  let key = '';
  return rows.map((row) => {
    if ('collectionItem' in row) return { collectionItem: { ...row.collectionItem, subcollectionTranslationKey: key } };
    key = row.headerItem;
    return row;
  });
}

/** The items under a header, wherever it stands, join the group before them. */
export function withoutHeader(items: readonly CollectionItem[], header: string): CollectionItem[] {
  let carried: string | undefined;
  return items.map(({ subcollectionTranslationKey: key, ...item }) => {
    if (key !== header) carried = key;
    return carried === undefined ? item : { ...item, subcollectionTranslationKey: carried };
  });
}
