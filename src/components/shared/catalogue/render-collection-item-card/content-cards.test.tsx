/*
 * Mounts the catalogue's cards and rows as real elements against a small fake content API and a
 * fixed clock, then reads the resulting DOM. The table runs one item through
 * renderCollectionItemCard under different types and options and compares link, badge and overlay
 * icon. The later tests cover lazy loading and replacement of pictures, and look-ups that finish
 * late, fail or find nothing. Elements render asynchronously, so the assertions poll until the
 * expected state appears.
 */
import { h, render } from '@stencil/vitest';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { allTypes } from '../../../../global/catalogue/testing/serve-content';
import { setClock } from '../../../../global/clock/clock';
import { setKvApi } from '../../../../global/content/content-client';
import { CUSTOM_WORKOUT_IMAGE } from '../../../../global/workouts/images';
import type { KvApi } from '../../../../packages/kv-api';
import '../kv-collection-item/kv-collection-item';
import '../kv-learning-library-card/kv-learning-library-card';
import '../kv-workout-card/kv-workout-card';
import '../kv-workout-item/kv-workout-item';
import { type CardItem, type CollectionItemCardOptions, renderCollectionItemCard } from './render-collection-item-card';

/**
 * Months count from zero in Date, so 4 is May. With the clock held here, index 4 of the May
 * challenge is day 5, today.
 */
const FIFTH_OF_MAY = new Date(2024, 4, 5).getTime();
/**
 * The previous sign-in at 100 is the dividing line for the NEW badge: the cases below use 200 for
 * a new release and 99 for an old one.
 */
const releaseData = { previousSignInTimestamp: 100, currentSignInTimestamp: FIFTH_OF_MAY };
const content: Record<string, object> = {
  abs: { slug: 'abs', name: 'Abs', dataType: 'workouts', category: 'strength', difficulty: 2 },
  calm: { slug: 'calm', name: 'Calm', dataType: 'meditations', category: 'meditation' },
};
/**
 * Answers look-ups of the slugs with a leading dash below. Each test queues its own single answer,
 * so it decides when and how that look-up ends.
 */
const getCustomWorkout = vi.fn();

beforeEach(() => {
  setClock(() => FIFTH_OF_MAY);
  // Reads the record at the moment of the call, so a test can add an entry later and have the next
  // look-up find it. An absent slug gives undefined.
  const search = (slug: string) => content[slug];
  const customWorkout = { get: getCustomWorkout };
  setKvApi({ ...allTypes, previousReleaseTimestamp: 0, search, customWorkout } as unknown as KvApi);
});
afterEach(() => setClock());

/**
 * Returns the root without waiting for the components to be ready, so callers must poll before
 * they read text or pictures.
 */
async function show<Tag extends HTMLElement>(element: Parameters<typeof render>[0]) {
  return (await render<Tag>(element, { waitForReady: false })).root;
}

const workout = { dataType: 'workouts', releaseTimestamp: 200 } as const;
const studioClass = { dataType: 'studioWorkouts', length: 20 } as const;
const meditation = { dataType: 'meditations', duration: '3' } as const;
const article = { dataType: 'learningLibrary', mediaType: 'article' } as const;
const assessment = { dataType: 'assessments', releaseTimestamp: 200 } as const;
/**
 * Called without a number it still marks a challenge but leaves the index undefined, the case in
 * which badgeOf gives no badge.
 */
const day = (index?: number) => ({ isChallengeCollection: true, index });
const PAGE = '/collections/may-challenge/it';
const CLASS_PAGE = '/studio-workouts/may-challenge/it';
const [TICK, LOCK] = ['CARD_DONE', 'CARD_LOCKED'];

// Each row ends with the expected href, badge text and icon label. Labels are compared as
// translation keys. A locked article loses its link but keeps its tick, because its branch passes
// completed on regardless of the lock. The assessment ignores both lock and day: its branch
// returns before either is applied, and badgeOf skips the day number for it.
it.each<[string, Partial<CardItem>, Partial<CollectionItemCardOptions>, (string | undefined)[]]>([
  ['a new workout', workout, {}, [PAGE, 'NEW', undefined]],
  ['an old workout', { ...workout, releaseTimestamp: 99 }, {}, [PAGE, undefined, undefined]],
  ["today's workout", workout, day(4), [PAGE, 'TODAY', TICK]],
  ["tomorrow's workout", workout, day(5), [PAGE, '6', TICK]],
  ['a workout without a day', workout, day(), [PAGE, undefined, TICK]],
  ['a locked workout', workout, { ...day(0), locked: true }, [undefined, '1', LOCK]],
  ['a class', studioClass, {}, [CLASS_PAGE, '20 MINS', undefined]],
  ['a class in a challenge', studioClass, day(5), [CLASS_PAGE, '6', TICK]],
  ['a meditation in a challenge', meditation, day(4), [PAGE, '3 MINS', TICK]],
  ['an article', article, {}, [PAGE, 'ARTICLE', TICK]],
  ['a locked article', article, { locked: true }, [undefined, 'ARTICLE', TICK]],
  ['an assessment', assessment, { ...day(4), locked: true }, ['/assessments/it', 'NEW', undefined]],
])('the card of %s has its link, badge and cover', async (_what, item, options, expected) => {
  // The item is marked completed in every case, so an undefined icon label means that the card
  // withheld the tick. A workout outside a challenge does so, since its completed flag also
  // requires isChallengeCollection.
  const card = await show(
    <div>
      {renderCollectionItemCard({
        workout: { slug: 'it', name: 'It', ...item },
        collectionSlug: 'may-challenge',
        releaseData,
        collectionWorkoutsCompleted: { it: true },
        ...options,
      })}
    </div>,
  );
  // Waiting for the label ensures that the card has rendered before its link, badge and overlay
  // are read once, without polling.
  await expect.poll(() => card.querySelector('.label')?.textContent).toBe('It');
  expect([
    card.querySelector('a')?.getAttribute('href'),
    card.querySelector('.badge')?.textContent,
    card.querySelector('.workout-completed-overlay ion-icon')?.getAttribute('aria-label'),
  ]).toEqual(expected);
});

it('a picture is fetched only as it comes near, and one that fails is replaced', async () => {
  const list = await show(
    <div>
      <kv-workout-card image="data:image/png,broken" />
      <div style={{ height: '20000px' }} />
      <kv-workout-card image="/far-away.jpg" />
    </div>,
  );
  // Reads the src attribute rather than the property, which would turn the relative path into a
  // full address.
  const sources = () => [...list.querySelectorAll('img')].map((image) => image.getAttribute('src'));
  await expect.poll(sources).toEqual([CUSTOM_WORKOUT_IMAGE, '/far-away.jpg']);
  // An empty currentSrc shows that the browser hasn't begun to load the second picture, though its
  // src is already set.
  expect(list.querySelectorAll('img')[1].currentSrc).toBe('');
  // Scrolling brings the second picture near enough to load. It fails as well, and its source is
  // swapped for the same replacement.
  list.lastElementChild?.scrollIntoView();
  await expect.poll(sources).toEqual([CUSTOM_WORKOUT_IMAGE, CUSTOM_WORKOUT_IMAGE]);
});

it("a workout's row shows its newest slug, however late or badly an earlier look-up ends", async () => {
  let answer = (_workout: object) => {};
  getCustomWorkout.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  const row = await show<HTMLKvWorkoutItemElement>(<kv-workout-item workoutSlug="-slow" />);
  await expect.poll(() => getCustomWorkout).toHaveBeenCalled();
  row.workoutSlug = 'abs';
  await expect.poll(() => row.textContent).toBe('AbsSTRENGTH - INTERMEDIATE');
  // The first look-up ends only now, after the slug has changed. The row must drop this answer,
  // because lookUp compares its slug with the current one after waiting.
  answer({ name: 'Slow' });
  // A timer runs after the pending promise callbacks, so the late answer has been handled by the
  // time the name is checked.
  await new Promise((resolve) => setTimeout(resolve));
  expect(row.workout?.name).toBe('Abs');

  // A failed look-up becomes undefined, not null, so the row empties without claiming that the
  // workout is unavailable. Only null, as for the slug "late" next, brings up that message.
  getCustomWorkout.mockRejectedValueOnce(new Error('offline'));
  row.workoutSlug = '-gone';
  await expect.poll(() => row.textContent).toBe('');
  row.workoutSlug = 'late';
  await expect.poll(() => row.textContent).toBe('WORKOUT_NOT_AVAILABLE');
  content.late = { slug: 'late', name: 'Late' };
  // The slug stays the same, so its watcher doesn't fire. The window event alone makes the row
  // look again and find the entry just added.
  window.dispatchEvent(new Event('kvApiDataRefresh'));
  await expect.poll(() => row.textContent).toBe('Late');
});

it('a row of any content shows what it finds, and empties for an unknown slug', async () => {
  const row = await show<HTMLKvCollectionItemElement>(<kv-collection-item collectionItemSlug="calm" />);
  await expect.poll(() => row.textContent).toBe('CalmMEDITATION');
  row.collectionItemSlug = 'unknown';
  await expect.poll(() => [row.textContent, row.querySelector('img')]).toEqual(['', null]);
});
