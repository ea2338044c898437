/*
 * Checks the rules that staff screens apply to content: how slugs are made and kept unique, what a
 * list shows, and which activity fields a category brings. The slug rules compare documents with a
 * deployed build, which is set up anew before each test with one collection and one workout.
 * Stored workouts come from a mocked lookup instead of the database.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import type { KvApi } from '../../packages/kv-api';
import { matchSubsequence } from '../catalogue/match-subsequence';
import { setKvApi } from '../content/content-client';
import { categoryActivityDefaults } from './category-defaults';
import { matchesAdminListFilter } from './list-filter';
import { describeMissingSlugs, isFormerWorkoutSlug, isSlugTaken, sanitizeSlug, validateDeploymentSlugs } from './slugs';

/**
 * Mock factories are lifted above the imports, so the function they use has to be hoisted with
 * them.
 */
const { storedWithSlug } = vi.hoisted(() => ({ storedWithSlug: vi.fn() }));
vi.mock('./docs-by-type', () => ({ getWorkoutDocBySlug: storedWithSlug }));

beforeEach(() => {
  const searchKey: Record<string, object> = {
    yoga: { id: 'c1', slug: 'yoga', dataType: 'collections' },
    legs: { id: 'w1', slug: 'legs', dataType: 'workouts' },
  };
  setKvApi({ searchKey, search: (slug: string) => searchKey[slug] } as unknown as KvApi);
});

// Letters of any script and underscores stay, a run of other characters becomes one hyphen, and
// hyphens at either end go.
it.for([
  [' Full Body: HIIT #2 ', 'full-body-hiit-2'],
  ['Core Blast!', 'core-blast'],
  ['-Rücken & Po / 腰_1 --', 'rücken-po-腰_1'],
])('makes a slug of "%s"', ([text, slug]) => expect(sanitizeSlug(text)).toBe(slug));

it('a deployed slug is taken for everybody but its own document', () => {
  expect(isSlugTaken('legs', { id: 'w1', dataType: 'workouts' })).toBe(false);
  expect(isSlugTaken('legs', { id: 'w2', dataType: 'workouts' })).toBe(true);
  // The same id in another collection is another document, so id and data type must both agree.
  expect(isSlugTaken('legs', { id: 'w1', dataType: 'exercises' })).toBe(true);
  expect([isSlugTaken('legs'), isSlugTaken('arms')]).toEqual([true, false]);
});

it('a deployed workout slug can be taken back only when no stored workout is known to have it', async () => {
  storedWithSlug.mockResolvedValue(undefined);
  expect([await isFormerWorkoutSlug('legs'), await isFormerWorkoutSlug('yoga')]).toEqual([true, false]);
  // The first call finds a stored workout and the second fails. A failed lookup proves nothing, so
  // the slug isn't given back then either.
  storedWithSlug.mockResolvedValueOnce({ id: 'w1' }).mockRejectedValueOnce(new Error('offline'));
  expect([await isFormerWorkoutSlug('legs'), await isFormerWorkoutSlug('legs')]).toEqual([false, false]);
});

const flagged = (...slugs: (string | undefined)[]) =>
  slugs.map((slug, position) => ({ id: `w${position}`, slug, isAlpha: true }));

// In the first row "legs" has another id than the deployed workout, yet only a find in another
// data type is objected to. The second row's twin is flagged for prod alone and doesn't count for
// alpha. Three equal slugs name the slug twice, once for each repetition, and two missing slugs
// count as equal. UI translations are known by id, so they get undefined, not an empty text.
it.for([
  ['workouts', flagged('legs', 'arms'), ''],
  ['workouts', [...flagged('arms'), { slug: 'arms', isProd: true }], ''],
  ['workouts', flagged('arms', 'arms', 'arms'), 'Found duplicate slugs: arms,arms \n'],
  ['workouts', flagged('arms', undefined), ''],
  ['workouts', flagged(undefined, undefined), 'Found duplicate slugs:  \n'],
  ['workouts', flagged('yoga'), 'Change these slugs, they need to be unique: "yoga" found in collections\n  \n'],
  ['uiTranslations', flagged('yoga', 'yoga'), undefined],
] as const)('checks the slugs of %s %j', ([dataType, documents, objection]) => {
  expect(validateDeploymentSlugs('alpha', dataType, documents)).toBe(objection);
});

it('names what is deployed without a slug, and no drafts', () => {
  // A blank slug counts as none. The first document has no name and is called by its id, while the
  // draft is left out for want of a flag.
  const documents = [...flagged(undefined, 'arms'), { name: 'Core', slug: ' ', isAlpha: true }, { name: 'A draft' }];
  const names = describeMissingSlugs('alpha', 'workouts', documents);
  expect(names).toBe('Nobody can open these, which have no slug: "w0", "Core"');
  expect(describeMissingSlugs('alpha', 'uiTranslations', documents)).toBe('');
});

it('a list shows the hits that are flagged for the environment and the customer', () => {
  const documents = [
    { id: 'a', slug: 'squat', isAlpha: true, customKeys: ['kavora'], aliases: ['Knee bend'] },
    { id: 'b', slug: '', isProd: true, customKeys: ['kavora', 'norvale'] },
    { id: 'c', slug: '' },
  ];
  // The type drops the item from the filter's parameters, so the helper takes just the hits, the
  // environment and the customer.
  const shown = (
    ...filter: Parameters<typeof matchesAdminListFilter> extends [unknown, ...infer Rest] ? Rest : never
  ) => documents.filter((item) => matchesAdminListFilter(item, ...filter)).map(({ id }) => id);

  expect(shown(documents, 'all', 'all')).toEqual(['a', 'b', 'c']);
  expect(shown(documents, 'alpha', 'all')).toEqual(['a']);
  expect(shown(documents, 'all', 'norvale')).toEqual(['b']);
  // Neither a blank slug nor missing flags and customers hide an item while both filters are
  // "all".
  expect(shown([documents[2]], 'all', 'all')).toEqual(['c']);
  expect(shown(matchSubsequence(documents, ['slug', 'aliases'], 'knee'), 'all', 'all')).toEqual(['a']);
});

it("a category's defaults are a new record each time, and other categories have none", () => {
  // Takes GOAL_INJURY out of the first record. The next call must still have it, or one editor's
  // change would reach every later document of the category.
  categoryActivityDefaults('mobility').goals?.pop();
  expect(categoryActivityDefaults('mobility')).toMatchObject({
    appleActivityHK: 'HKWorkoutActivityTypeFunctionalStrengthTraining',
    goals: ['GOAL_HEALTH', 'GOAL_INJURY'],
  });
  // "constructor" is inherited by every plain object, so a bare lookup would find something there;
  // only the table's own keys count.
  expect(['meditation', 'constructor', undefined].map(categoryActivityDefaults)).toEqual([{}, {}, {}]);
});
