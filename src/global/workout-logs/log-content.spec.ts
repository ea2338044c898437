/*
 * Runs sample logs through the functions that give a row its name, its page and its MET value. The
 * slugs choose the state of the content: listed, removed, or throwing as if it weren't there yet.
 * The content table and the two phrases are installed once, before the tests, and nothing puts
 * them back in between, so a case may only read them.
 */
import { expect, it } from 'vitest';
import type { KvApi } from '../../packages/kv-api';
import { allTypes } from '../catalogue/testing/serve-content';
import { setKvApi } from '../content/content-client';
import { phraseStore } from '../translations/translate';
import { logDisplayName, workoutLogContentRoute } from './log-content';
import { copyOfSharedLog, sharedActivityWeight } from './shared-log';
import type { WorkoutLog } from './workout-log';

const content: Record<string, object> = {
  ladder: { name: 'Leiter', activityWeight: 8, category: 'yoga' },
  flow: { activityWeight: 0, category: 'yoga' },
  water: { category: 'nutrition' },
};
/**
 * The throw has to end as a stored name, a kept route and the usual weight, not as an error in the
 * row.
 */
const search = (slug: string) => {
  if (slug === 'early') throw new Error('not ready');
  return content[slug];
};
setKvApi({ ...allTypes, search } as unknown as KvApi);

phraseStore.extend({ walking: 'Gehen', unknown: 'Aktivität' });

it.each<[WorkoutLog, string]>([
  [{ logType: 'kvworkout', slug: 'ladder' }, 'Leiter'],
  [{ logType: 'kvworkout', slug: 'removed' }, 'stored'],
  [{ logType: 'studio', slug: 'early' }, 'stored'],
  [{ logType: 'kvworkout', slug: '-Own', name: '' }, 'UNNAMED_WORKOUT'],
  [{ logType: 'external-activity', activityKey: 'walking' }, 'Gehen'],
  [{ logType: 'external-activity', activityKey: 'unknown' }, 'stored'],
  [{ logType: 'external-activity' }, 'stored'],
  [{ logType: 'fitbit', activityKey: 'walking' }, 'stored'],
])('the row of %j is called %s', (log, name) => {
  // The default goes first, so the row with an empty name keeps it and falls through to the
  // phrase's key.
  expect(logDisplayName({ name: 'stored', ...log })).toBe(name);
});

it.each<[WorkoutLog, string | undefined]>([
  [{ logType: 'assessment', slug: 'ladder', collectionSlug: 'assessments' }, '/assessments/ladder'],
  [{ type: 'custom', slug: '-own', collectionSlug: 'mornings' }, '/collections/custom/-own'],
  [{ slug: 'ladder', collectionSlug: 'strength' }, '/collections/strength/ladder'],
  [{ slug: 'ladder', collectionSlug: null }, '/collections/recent-workouts/ladder'],
  [{ slug: 'early', collectionSlug: 'strength' }, '/collections/strength/early'],
  [{ slug: 'removed', collectionSlug: 'strength' }, undefined],
  [{ type: 'external-activity', slug: null }, undefined],
])('%j leads to %s', (log, route) => {
  expect(workoutLogContentRoute(log)).toBe(route);
});

// Zero counts as no weight: flow falls to the 5 of yoga, while ladder's own 8 wins over it.
// Water's category has no entry, which leaves 6.
it.each<[WorkoutLog, number]>([
  [{ type: 'external-activity', activityKey: 'walking' }, 4],
  [{ type: 'external-activity', activityKey: 'levitating' }, 6],
  [{ slug: 'ladder' }, 8],
  [{ slug: 'flow' }, 5],
  [{ slug: 'water' }, 6],
  [{ slug: 'removed' }, 6],
  [{ slug: 'early' }, 6],
])('shared, %j counts as %d MET', async (log, weight) => {
  expect(await sharedActivityWeight(log)).toBe(weight);
});

it('a copy has its receiver’s calories and has reached none of their health platforms', () => {
  const log = { id: 'a', minutesCompleted: 30, calories: 99, savedToHealthIntegrations: ['apple-health'] };
  // Worked out anew from 30 minutes, 4 MET and 180 lbs; the 99 belongs to whoever logged it.
  expect(copyOfSharedLog(log, 4, 180)).toMatchObject({ id: 'a', calories: 164, savedToHealthIntegrations: [] });
});
