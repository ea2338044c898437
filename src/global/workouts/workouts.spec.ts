/*
 * Checks the figures, texts, addresses and records that are derived from workouts, by fixed inputs
 * and the results expected of them. The content client and the collection completions are mocks,
 * so lookups and ticks meet just the answers given here. Phrases are set before each test, and
 * clock and spies are reset after it, which keeps the tests independent of their order.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { ContentWorkout } from '../../packages/kv-api';
import { setClock } from '../clock/clock';
import { assetsBaseUrl } from '../deployment/deployment';
import { phraseStore } from '../translations/translate';
import { meditationCalories, secondsToHalfMinutes, workoutCalories } from './calories';
import { toggleCollectionItemCompleted } from './collection-progress';
import { toCustomWorkoutPayload } from './custom-workout-payload';
import { approxDurationText, estimatedTimeText } from './durations';
import { CUSTOM_WORKOUT_IMAGE, contentImageUrl, logImageUrl } from './images';
import { findWorkoutBySlug, searchContentMany } from './lookups';
import { collectionRoute, isTodaysChallengeItem, monthChallengeSlug } from './slugs';

/**
 * Vitest moves `vi.mock` above the imports, so the object that its factory returns must be hoisted
 * too, or it wouldn't exist yet.
 */
const completions = vi.hoisted(() => ({
  markCollectionWorkoutCompleted: vi.fn(),
  markCollectionWorkoutIncomplete: vi.fn(),
}));
vi.mock('../workout-logs/collection-completions', () => completions);
// Two slugs stand for content that doesn't exist, `missing` for the search and `-Gone` for custom
// workouts. Every other one is found.
vi.mock('../content/content-client', () => ({
  kvApi: {
    search: (slug: string) => (slug === 'missing' ? undefined : { slug }),
    customWorkout: { get: async (id: string) => (id === '-Gone' ? undefined : { name: 'Mine' }) },
  },
}));

beforeEach(() => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  // Short phrases of the test's own keep the expected texts apart from the real translations.
  phraseStore.replace({
    ESTIMATED_TIME_HR_MIN_SEC: '%{hr} %{min} %{sec}',
    SMART_HR: '%{smart_count} h ',
    SMART_MIN: '%{smart_count} min ',
    SMART_SEC: '%{smart_count} s ',
  });
});
afterEach(() => {
  // The month challenge fixes the time, which must not carry over into later tests.
  setClock();
  vi.restoreAllMocks();
});

describe('calories and time', () => {
  // The last row expects a missing weight and difficulty to count as 150 lb and 2. Levels 1 and 3
  // lie about a quarter below and above that: 205 and 341 around 273.
  it.each([
    [150, 2, 273],
    [150, 1, 205],
    [150, 3, 341],
    [undefined, undefined, 273],
  ])('of half an hour at %s lb and difficulty %s', (weight, difficulty, calories) => {
    expect(workoutCalories(weight, 30, 8, difficulty)).toBe(calories);
  });

  it('of a meditation or a class count the weight in kilograms', () => {
    expect(meditationCalories(undefined, undefined, 600)).toBe(53);
    expect(meditationCalories(undefined, 1, 600)).toBe(13);
    // 176 lb are about 80 kg, and 80 × 5 × 0.75 hours gives 300.
    expect(meditationCalories(176, 5, 2700)).toBe(300);
    // A weight of 0 stays 0 and isn't replaced by the default that a missing one gets.
    expect(meditationCalories(0, 4, 600)).toBe(0);
  });

  it('round to half minutes', () => {
    // The nearest half minute counts: 44 s are 1.47 halves and give 0.5, while 45 s are 1.5 halves
    // and go up to 1.
    expect([0, 44, 45, 89].map(secondsToHalfMinutes)).toEqual([0, 0.5, 1, 1.5]);
  });

  it.each([
    ['5:00', '5 min'],
    ['1:00:30', '1 h 30 s'],
    ['45', '45 s'],
    ['', ''],
  ])('spell out %j', (clock, text) => {
    // Units of zero are left out, but the phrase keeps the spaces around them, so these are
    // squeezed before comparing.
    expect(estimatedTimeText(clock).replace(/\s+/g, ' ').trim()).toBe(text);
  });

  // Whole minutes are cut, not rounded: 150 s are 2.5 minutes and give 2, 3700 s are 61.7 and give
  // 61, with no change to hours.
  it.each([
    [35, '~ 30 s'],
    [36, '~ 1 min'],
    [150, '~ 2 min'],
    [3700, '~ 61 min'],
  ])('are rough for %s seconds', (seconds, text) => {
    expect(approxDurationText(seconds).trim()).toBe(text);
  });
});

it.each([
  ['recommended', '/my-kavora'],
  ['recent-workouts', '/my-kavora'],
  ['leaner-advanced', '/plans/leaner-advanced'],
  ['leaner', '/collections/leaner'],
  ['favorites', '/favorites'],
])('finds the page of the collection %s', (slug, route) => {
  expect(collectionRoute(slug)).toBe(route);
});

it('knows the day of a month challenge', () => {
  // Months count from 0 in `Date`, so this is 5 March, a minute before midnight in local time.
  // Items count from 0 as well, which makes 4 the one for day 5.
  setClock(() => new Date(2026, 2, 5, 23, 59).getTime());
  expect(monthChallengeSlug(2)).toBe('march-challenge');
  expect(isTodaysChallengeItem('2026-march-challenge', 4)).toBe(true);
  expect(isTodaysChallengeItem('march-challenge', 5)).toBe(false);
  expect(isTodaysChallengeItem('april-challenge', 4)).toBe(false);
  expect(isTodaysChallengeItem('morning-stretches', 4)).toBe(false);
});

it('finds pictures for content and for logs', () => {
  expect(contentImageUrl('-Mine', 'collections')).toBe(CUSTOM_WORKOUT_IMAGE);
  expect(contentImageUrl('sunrise', 'collections')).toBe(`${assetsBaseUrl}/images/series/sunrise.jpg`);
  expect(contentImageUrl('sunrise')).toBe(`${assetsBaseUrl}/images/workouts/sunrise.jpg`);
  // Pictures are chosen by rank: a slug wins over the log type, and that over the type.
  expect(logImageUrl({ slug: 'sunrise', logType: 'fitbit' })).toBe(`${assetsBaseUrl}/images/workouts/sunrise.jpg`);
  expect(logImageUrl({ logType: 'fitbit', type: 'yoga' })).toBe('/assets/img/apps/fitbit-icon.svg');
  expect(logImageUrl({ type: 'Power Yoga' })).toBe('/assets/img/category-yoga.jpg');
  expect(logImageUrl({ type: 'dancing' })).toBe(CUSTOM_WORKOUT_IMAGE);
  expect(logImageUrl({})).toBeUndefined();
});

it('looks content up, and custom workouts by their id', async () => {
  // What isn't found is dropped, and the rest keep the order asked for.
  expect(await searchContentMany(['b', 'missing', 'a'])).toEqual([{ slug: 'b' }, { slug: 'a' }]);
  // The mock's record has no slug, so the lookup must add the id it was asked for.
  expect(await findWorkoutBySlug('-Mine')).toEqual({ name: 'Mine', slug: '-Mine' });
  expect(await findWorkoutBySlug('-Gone')).toBeNull();
});

it('saves a workout as the member’s own', () => {
  const workout = {
    slug: 'sunrise',
    name: 'Sunrise',
    category: 'strength',
    allowShuffle: false,
    exercises: [
      { slug: 'squats', name: 'Squats', timing: 'rep', repCount: 8 },
      { slug: 'planks', name: 'Planks' },
    ],
  } as ContentWorkout;
  // Planks name no timing and get `default`. `toMatchObject` lets the payload hold further fields.
  expect(toCustomWorkoutPayload(workout)).toMatchObject({
    name: 'Sunrise',
    timingStyle: 'standard',
    allowShuffle: false,
    deleted: false,
    workout: ['squats', 'planks'],
    exercisesWithOptions: [
      { slug: 'squats', timing: 'rep', repCount: 8 },
      { slug: 'planks', timing: 'default' },
    ],
  });
});

it('ticks and unticks a workout of a collection', async () => {
  await toggleCollectionItemCompleted({ sunrise: true }, 'mornings', 'sunrise');
  await toggleCollectionItemCompleted({ sunrise: true }, 'mornings', 'sunset');
  await toggleCollectionItemCompleted({}, 'mornings', undefined);
  // Comparing whole call lists also proves that the toggle without a slug marked nothing.
  expect(completions.markCollectionWorkoutIncomplete.mock.calls).toEqual([['mornings', 'sunrise']]);
  expect(completions.markCollectionWorkoutCompleted.mock.calls).toEqual([['mornings', 'sunset']]);
});
