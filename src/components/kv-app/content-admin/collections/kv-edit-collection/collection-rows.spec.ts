/*
 * Checks the conversion between a flat list of items and rows with headers, writing both sides as
 * compact strings.
 */
import { expect, it } from 'vitest';
import { type CollectionRow, itemsOf, regrouped, rowsOf, withoutHeader } from './collection-rows';

/** "a:X" is the item a under the header X, "a:" has the empty key and "a" none. */
const items = (list: string) =>
  list.split(' ').map((item) => {
    const [slug, key] = item.split(':');
    // Without a colon the property is left out altogether, because toStrictEqual below tells a
    // missing key from an undefined one.
    return key === undefined ? { slug } : { slug, subcollectionTranslationKey: key };
  });

const shown = (rows: CollectionRow[]) =>
  rows.map((row) => ('headerItem' in row ? row.headerItem : row.collectionItem.slug)).join(' ');

it.each([
  ['a:X b:X c d:Y', 'X a b c Y d'],
  ['a:X b:Y c:X', 'X a Y b X c'],
  ['a: b:X c: d:X', 'a X b c X d'],
])('shows %s as %s', (list, rows) => {
  expect(shown(rowsOf(items(list)))).toBe(rows);
});

it('gives every item the header above it after a move', () => {
  const [x, a, b, c, y, d] = rowsOf(items('a:X b:X c d:Y'));
  // c now stands above the first header, so it gets the empty key.
  expect(itemsOf(regrouped([c, x, a, b, y, d]))).toEqual(items('c: a:X b:X d:Y'));
  // X has no items left below it and disappears, while b and c come under Y.
  expect(itemsOf(regrouped([a, x, y, b, c, d]))).toEqual(items('a: b:Y c:Y d:Y'));
});

it.each([
  ['X', 'a:X b:Y c:X', 'a b:Y c:Y'],
  ['Y', 'a:X b:Y c:Y d:Z', 'a:X b:X c:X d:Z'],
  ['Y', 'a:X b c:Y', 'a:X b c'],
])('removing the header %s of %s leaves %s', (header, before, after) => {
  expect(withoutHeader(items(before), header)).toStrictEqual(items(after));
});
