import { describe, expect, it } from 'vitest';
import { ContentBuilds } from './builds';
import type { StoredContentItem } from './content-list';
import { versionAtStart } from './versions';

const item = (id: string, fields: object = {}, translations: StoredContentItem['translations'] = {}) => ({
  document: { id, slug: id, name: id, isProd: true, isAlpha: true, customKeys: ['kavora'], ...fields },
  translations,
});

describe('builds', () => {
  const prod = { customer: 'kavora', environment: 'prod' };

  it('hold what is released for the environment and the customer', () => {
    const builds = new ContentBuilds();
    const items = [
      item('everywhere', { customKeys: ['kavora', 'norvale'] }),
      item('alpha-only', { isProd: false }),
      item('norvale-only', { customKeys: ['norvale'] }),
      item('unreleased', { isProd: undefined, isAlpha: undefined }),
    ];
    const slugsFor = (customer: string, environment: string) => {
      builds.add('workouts', { customer, environment }, 1, items);
      return builds.get('workouts', { customer, environment }, 1, 'en')?.map(({ id }) => id);
    };
    expect(slugsFor('kavora', 'prod')).toEqual(['everywhere']);
    expect(slugsFor('kavora', 'alpha')).toEqual(['everywhere', 'alpha-only']);
    expect(slugsFor('norvale', 'prod')).toEqual(['everywhere', 'norvale-only']);
  });

  it('lay the translation over the document, and leave English where there is none', () => {
    const builds = new ContentBuilds();
    const german = {
      id: 'de',
      language: 'de',
      name: 'Kniebeuge',
      description: '',
      translationSource: { name: 'human' },
    };
    const english = { language: 'en', name: 'An older name' };
    builds.add('exercises', prod, 1, [
      item('squat', { name: 'Squat', description: 'Down and up.' }, { de: german, en: english }),
      item('plank', { name: 'Plank' }),
    ]);
    const texts = (language: string) =>
      builds.get('exercises', prod, 1, language)?.map((entry) => [entry.id, entry.name, entry.description]);
    expect(texts('de')).toEqual([
      ['squat', 'Kniebeuge', 'Down and up.'],
      ['plank', 'Plank', undefined],
    ]);
    expect(texts('en')?.[0]).toEqual(['squat', 'Squat', 'Down and up.']);
  });

  it('answer with the newest one up to the version', () => {
    const builds = new ContentBuilds();
    for (const version of [7, 3, 5]) builds.add('workouts', prod, version, [item(`of-${version}`)]);
    const idAt = (version: number) => builds.get('workouts', prod, version, 'en')?.[0].id;
    expect([idAt(2), idAt(3), idAt(6), idAt(100)]).toEqual([undefined, 'of-3', 'of-5', 'of-7']);
  });
});

it('keeps a version for the same content, and raises it for any other', () => {
  const files = 1_700_000_000_900;
  const cases: [string, Parameters<typeof versionAtStart>, number][] = [
    ['the first start', [undefined, 'a', files], 1_700_000_000],
    ['nothing changed, though the files were copied', [{ version: 50, digest: 'a' }, 'a', files], 50],
    ['an edit', [{ version: 50, digest: 'a' }, 'b', files], 1_700_000_000],
    ['an edit after many builds', [{ version: 1_800_000_000, digest: 'a' }, 'b', files], 1_800_000_001],
    [
      'a build of staff, whose documents are gone',
      [{ version: 1_800_000_000, digest: null }, 'a', files],
      1_800_000_001,
    ],
  ];
  for (const [name, args, version] of cases) expect(versionAtStart(...args), name).toBe(version);
});
