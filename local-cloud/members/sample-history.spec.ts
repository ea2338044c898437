/*
 * Checks the sample history against the content files in the repository, so that a renamed or
 * removed slug shows up here. One history, built at load, serves both tests.
 */
import { expect, it } from 'vitest';
import { CONTENT_DATA_TYPES } from '../../src/packages/kv-api/records';
import { contentFolder } from '../content/read-content';
import { allTimeStats } from '../effects/member-totals';
import { readContentFiles } from '../published-content/content-files';
import { sampleHistory } from './sample-history';

const { items } = readContentFiles(new Date(), contentFolder);
const history = sampleHistory({ itemsOf: (dataType) => items[dataType] }, 'works', { slug: '-mine', name: 'Mine' });
const logs = [...history.workoutLogs, ...history.learningLibraryLogs];

it('names only content that exists, but for a custom workout and one that was removed', () => {
  const known = new Set(CONTENT_DATA_TYPES.flatMap((dataType) => items[dataType].map(({ document }) => document.slug)));
  const slugs = new Set(logs.flatMap(({ slug, collectionSlug }) => [slug, collectionSlug]));
  // Logs without a collection have null there, which the filter drops.
  expect([...slugs].filter((slug) => slug && !known.has(slug)).sort()).toEqual([
    '-mine',
    'assessments',
    'summer-shape-up',
  ]);
});

it('gives each log a document of its own, and a streak that began after the holiday', () => {
  expect(new Set(logs.map(({ id }) => id)).size).toBe(logs.length);
  // The first training day after the holiday lies 122 days back, in the 18th or 19th calendar week
  // depending on today's weekday.
  expect(allTimeStats(history).workoutStreakWeeks).toBeOneOf([18, 19]);
});
