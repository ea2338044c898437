/*
 * Runs two pure functions through tables of cases: the cutting of a collection into headed groups,
 * and the reading of a link from a setting.
 */
import { expect, it } from 'vitest';
import { groupCollectionItems } from './collection-groups';
import { parseLinkSetting } from './kv-youth-banner/youth-links';

// Only the entry directly before counts, so in AABA the last A opens a third group. An entry
// without a heading joins the group above it, as the dash in A-B does.
it.each([
  { keys: 'AABA', groups: ['A:01', 'B:2', 'A:3'] },
  { keys: 'A-B', groups: ['A:01', 'B:2'] },
  { keys: '---', groups: ['-:012'] },
  { keys: '--A', groups: ['-:01', 'A:2'] },
])('entries under the headings $keys stand as $groups', ({ keys, groups }) => {
  const collectionItems = [...keys].map((key, position) => ({
    slug: String(position),
    subcollectionTranslationKey: key === '-' ? undefined : key,
  }));
  const found = groupCollectionItems([], { collectionItems });
  expect(found.map(({ key = '-', items }) => `${key}:${items.map(({ slug }) => slug).join('')}`)).toEqual(groups);
});

it.each([
  ['{"url": "https://kavora.example/youth"}', 'https://kavora.example/youth'],
  ['{"url": " JavaScript:alert(1)"}', undefined],
  ['{"url": "data:text/html,hello"}', undefined],
  ['{}', undefined],
  ['no JSON', undefined],
  [null, undefined],
])('the setting %s links to %s', (setting, link) => {
  expect(parseLinkSetting(setting)).toBe(link);
});
