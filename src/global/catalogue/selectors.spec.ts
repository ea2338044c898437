/*
 * Checks how collections, categories and the library are read from served content. Each test
 * serves its own records and then calls the selectors, which read what is loaded at that moment.
 * The checks tell copies from originals, missing from not yet loaded, and a remembered list from
 * one made anew.
 */
import { describe, expect, it } from 'vitest';
import {
  findCollectionContaining,
  getAllCollections,
  getCategoryOrSuperCategory,
  getCollectionBySlug,
  getCollectionCategory,
  getLibraryFacets,
  getLibraryWithAssessments,
  getNewestWorkouts,
  getWorkoutLibraryItems,
} from './selectors';
import { serveContent } from './testing/serve-content';

const named = (name: string, fields: object = {}) => ({ slug: name.toLowerCase(), name, ...fields });
const slugsOf = (items: readonly { slug: string }[]) => items.map(({ slug }) => slug);

describe('collections and categories', () => {
  it('come as copies', () => {
    // Two collections hold "sun" and the first in content order is returned. "Empty" has no list
    // of slugs and must be passed over without an error.
    const mornings = named('Mornings', { collectionItemSlugs: ['sun'] });
    const client = serveContent({
      collections: [named('Empty'), mornings, named('Later', { collectionItemSlugs: ['sun'] })],
      collectionCategories: [named('Calm')],
      superCategories: [named('Calm', { description: 'second' }), named('Mind')],
    });
    expect(getCollectionBySlug('mornings')).toEqual(mornings);
    expect(getCollectionBySlug('mornings')).not.toBe(mornings);
    expect(() => getCollectionBySlug('nights')).toThrow('nights collection not found');
    expect(getAllCollections()).not.toBe(client.collections?.get());
    expect(findCollectionContaining('sun')?.slug).toBe('mornings');
    expect(['calm', 'mind'].map(getCollectionCategory)).toEqual([named('Calm'), {}]);
    // "calm" is in both lists and the collection category wins, as its list is searched first.
    // Null for "other" is a firm answer, given only because both lists are loaded.
    expect(['calm', 'mind', 'other'].map(getCategoryOrSuperCategory)).toEqual([named('Calm'), named('Mind'), null]);
  });

  it('are missing, not wrong, before they have loaded', () => {
    serveContent({});
    expect(getAllCollections()).toEqual([]);
    for (const select of [getCollectionBySlug, getCollectionCategory, getCategoryOrSuperCategory]) {
      expect(select('calm')).toBeUndefined();
    }
  });
});

describe('the library', () => {
  // Each item that must stay out has one reason of its own: a plan, "monthly" in the slug, a
  // hidden source or a source that is a plan. "easy" is in two collections, so the later one
  // replaces its tag.
  const content = () => ({
    workouts: [named('easy'), named('Zumba'), named('Week', { plan: 'leaner' }), named('May-Monthly')],
    meditations: [named('Breath'), named('Hidden', { source: { hideInLibrary: true } })],
    studioWorkouts: [named('Class'), named('Planned', { source: { key: 'plan' } })],
    assessments: [named('Assessment')],
    collections: [
      named('First', { collectionItems: [{ slug: 'easy' }, { slug: 'class' }] }),
      named('Last One', { collectionItems: [{ slug: 'easy' }] }),
    ],
  });

  it('holds what can be browsed, capitals first, tagged by its last collection, and leaves the content alone', async () => {
    const served = content();
    serveContent(served);
    expect((await getWorkoutLibraryItems()).map(({ slug, dataType, tags }) => [slug, dataType, tags])).toEqual([
      ['breath', 'meditations', undefined],
      ['class', 'studioWorkouts', ['first']],
      ['zumba', 'workouts', undefined],
      ['easy', 'workouts', ['last one']],
    ]);
    // The assessments are appended after sorting, so "assessment" comes last although its name
    // would sort first.
    expect(slugsOf(getLibraryWithAssessments())).toEqual(['breath', 'class', 'zumba', 'easy', 'assessment']);
    expect(served).toEqual(content());
  });

  it('is made once until one of its data types is loaded again', async () => {
    const client = serveContent(content());
    const first = await getWorkoutLibraryItems();
    expect(await getWorkoutLibraryItems()).toBe(first);

    // Replacing one data type is enough to make the whole list again, and the new item is sorted
    // in with the old ones.
    Object.assign(client, { meditations: { get: () => [named('Atem')] } });
    expect(slugsOf(await getWorkoutLibraryItems())).toEqual(['atem', 'class', 'zumba', 'easy']);
  });

  it('names each of its facets once', () => {
    // The empty timing style and the missing equipment are dropped and do not become facets.
    expect(
      getLibraryFacets([
        { category: 'yoga', equipmentTypes: ['chair', 'band'], timingStyle: '' },
        { category: 'cardio', timingStyle: 'seven' },
        { category: 'yoga', equipmentTypes: ['band'] },
      ]),
    ).toEqual({ categories: ['yoga', 'cardio'], equipment: ['chair', 'band'], timingStyles: ['seven'] });
  });
});

it('the newest workouts are the twelve latest', async () => {
  // Undated counts as 0, like day 0. Days 12 to 1 fill the twelve places, so both fall off the
  // end. "undated" must still be first in the served list afterwards, which sorting it in place
  // would change.
  const workouts = [
    named('Undated'),
    ...Array.from({ length: 13 }, (_, day) => named(`${day}`, { releaseTimestamp: day })),
  ];
  serveContent({ workouts });
  expect(slugsOf(await getNewestWorkouts()).join(' ')).toBe('12 11 10 9 8 7 6 5 4 3 2 1');
  expect(workouts[0].slug).toBe('undated');
});
