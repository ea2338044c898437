/*
 * Pins down the rules by which the page treats its items, as tables of cases. The first table
 * takes label and route together, the second what a selection leads to, the third when the footer
 * shows. The rows lie on both sides of each limit or precedence, so a changed order of checks or
 * comparison fails here.
 */
import { expect, it } from 'vitest';
import { type ShownItem, selectLabelKey, selectOutcome, selectRoute, showsFooter } from './shown-item';

/**
 * The three samples share no slug; the tests pass slugs separately where needed.
 */
const workout: ShownItem = { dataType: 'workouts' };
const video: ShownItem = { dataType: 'learningLibrary', mediaType: 'video' };
const article: ShownItem = { dataType: 'learningLibrary', mediaType: 'article' };

// `{}` is expected to act as a workout, because `dataType` may be missing. The assessment is the
// one row whose route leaves out the collection.
it.each<[ShownItem, string, string]>([
  [workout, 'SELECT_WORKOUT', '/collections/mornings/one/time-select'],
  [{}, 'SELECT_WORKOUT', '/collections/mornings/one/time-select'],
  [{ dataType: 'studioWorkouts' }, 'SELECT_WORKOUT', '/collections/mornings/one/studio-player'],
  [{ dataType: 'meditations' }, 'BEGIN_SESSION', '/collections/mornings/one/meditation-player'],
  [video, 'WATCH_VIDEO', '/collections/mornings/one/learning-library-player'],
  [{ dataType: 'assessments', slug: 'one' }, 'SELECT_WORKOUT', '/assessments/one'],
])('sends %j by %s to %s', (item, label, route) => {
  expect([selectLabelKey(item), selectRoute('mornings', 'one', item)]).toEqual([label, route]);
});

// Two orders matter: an article stays before access is asked for, and the paywall comes before a
// plan's question about length.
it.each<[string, ShownItem, string, boolean, string]>([
  ['a workout', workout, 'mornings', false, 'link'],
  ["a plan's workout", workout, 'fitter-beginner', false, 'length-question'],
  ["a plan's workout without access", workout, 'fitter-beginner', true, 'paywall'],
  ['a video without access', video, 'nutrition', true, 'paywall'],
  ['an article without access', article, 'nutrition', true, 'stay'],
])('knows what selecting %s does', (_what, item, collectionSlug, paywall, outcome) => {
  expect(selectOutcome(item, collectionSlug, paywall)).toBe(outcome);
});

// On a wide screen a workout's footer starts past 100 pixels, so 100 hides it and 101 shows it. A
// lesson needs fewer than 50 left below: 50 hides, 49 shows.
it.each([
  { item: workout, isWide: false, scroll: { above: 10, below: 900 }, shows: true },
  { item: workout, isWide: true, scroll: undefined, shows: false },
  { item: workout, isWide: true, scroll: { above: 100, below: 900 }, shows: false },
  { item: workout, isWide: true, scroll: { above: 101, below: 900 }, shows: true },
  { item: article, isWide: false, scroll: undefined, shows: true },
  { item: article, isWide: false, scroll: { above: 300, below: 50 }, shows: false },
  { item: article, isWide: true, scroll: { above: 300, below: 49 }, shows: true },
])('shows the footer of $item.dataType (wide: $isWide) at $scroll: $shows', ({ item, isWide, scroll, shows }) => {
  expect(showsFooter(item, isWide, scroll)).toBe(shows);
});
