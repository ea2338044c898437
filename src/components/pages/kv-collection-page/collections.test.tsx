/*
 * Mounts the collection page, the scrolling row and the list modal in a DOM and checks what they
 * show as content, ticks, clock and member change. A fake content client and a fresh store are set
 * before each test, while completion listeners are caught in a map, through which the tests send
 * ticks by hand. Rendering is asynchronous, so most expectations poll; those without a poll check
 * what must already hold at that moment.
 */
import { modalController } from '@ionic/core';
import { h, render } from '@stencil/vitest';
import { legacy_createStore as createStore } from 'redux';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { allTypes } from '../../../global/catalogue/testing/serve-content';
import { setClock } from '../../../global/clock/clock';
import { setKvApi } from '../../../global/content/content-client';
import { trackSupportEventAndTouch } from '../../../global/support-chat/support-chat';
import { presentModal } from '../../../global/ui/modals';
import type { ContentCollection, KvApi } from '../../../packages/kv-api';
import { rootReducer } from '../../../reducers';
import { ActionType } from '../../../reducers/action-types';
import { initialAuthState } from '../../../reducers/auth';
import { type AppStore, appStore } from '../../../stores/app-store';
import '../../shared/recommendations/kv-collection-list/kv-collection-list';
import '../../shared/catalogue/kv-row-scrollable-collection/kv-row-scrollable-collection';
import '../../shared/lists/kv-searchbar/kv-searchbar';
import '../../shared/catalogue/kv-workout-card/kv-workout-card';
import { startUiKit } from '../../shared/testing/ui-kit';
import './disclaimers/kv-msk-disclaimer';
import './disclaimers/kv-pt-disclaimer';
import './kv-collection-page';

/** The running listeners, by collection. */
const listeners = vi.hoisted(() => new Map<string, (records: object[]) => void>());

// Subscribing stores the callback under its slug and the returned function deletes it, so the
// map's size tells whether a component ended what it began. The factory is hoisted above the
// imports, which is why the map comes from vi.hoisted.
vi.mock('../../../global/workout-logs/collection-completions', () => ({
  subscribeCollectionCompletions: (slug: string, callback: (records: object[]) => void) => {
    listeners.set(slug, callback);
    return () => listeners.delete(slug);
  },
  markCollectionWorkoutCompleted: vi.fn(),
  markCollectionWorkoutIncomplete: vi.fn(),
  resetCollectionCompletions: vi.fn(),
}));
vi.mock('../../../global/support-chat/support-chat', () => ({
  trackSupportEvent: vi.fn(),
  trackSupportEventAndTouch: vi.fn(),
}));

startUiKit();

const workout = (slug: string) => ({ slug, name: slug, dataType: 'workouts' as const, exercises: [] });

/**
 * The two entries name different headings, so each makes a group of its own. Without a
 * collectionType the result is a plain collection, with no days or ticks.
 */
const collectionOf = (slug: string, collectionType?: string): ContentCollection => ({
  id: slug,
  slug,
  name: `The ${slug}`,
  description: 'Day by day',
  collectionType,
  collectionItems: [
    { slug: 'abs', dataType: 'workouts', subcollectionTranslationKey: 'WEEK_1' },
    { slug: 'legs', dataType: 'workouts', subcollectionTranslationKey: 'WEEK_2' },
  ],
  collection: [workout('abs'), workout('legs')],
});

const [challenge, plain] = [collectionOf('may-challenge', 'challenge'), collectionOf('basics')];
const collections = [challenge, plain];

/**
 * Hands over the whole list of completed workouts, not one more: after tick('abs', 'legs'), a
 * tick('abs') leaves legs open. It does nothing while no listener runs for the challenge.
 */
const tick = (...slugs: string[]) =>
  listeners.get(challenge.slug)?.(slugs.map((workoutSlug) => ({ workoutSlug, completed: true })));
const textsOf = (root: Element, selector: string) => [...root.querySelectorAll(selector)].map((at) => at.textContent);
const ticksOf = (root: Element) => root.querySelectorAll('.workout-completed-overlay').length;
const signIn = () =>
  appStore
    .getStore()
    ?.dispatch({ type: ActionType.SIGN_IN, user: { ...initialAuthState().user, uid: 'robin' }, oAuthInitiated: null });

async function show<Tag extends HTMLElement>(element: Parameters<typeof render>[0]) {
  return (await render<Tag>(element, { waitForReady: false })).root;
}

beforeEach(() => {
  // Months count from 0, so this is the first of June, a day on which the May challenge marks none
  // of its days as today.
  setClock(() => new Date(2024, 5, 1).getTime());
  appStore.setStore(createStore(rootReducer) as unknown as AppStore);
  // Like the two uses in the components, it gives one collection for a slug, or undefined if there
  // is none, and the whole list without a slug.
  const get = (slug?: string) => (slug ? collections.find((found) => found.slug === slug) : collections);
  setKvApi({ language: 'en', collections: { get }, search: workout } as unknown as KvApi);
});

afterEach(() => {
  setClock();
  // Taking the elements out runs their disconnectedCallback, which ends their listeners. The map
  // is shared by all tests here, so a listener left over would spoil the later counts.
  for (const stage of document.querySelectorAll('kv-collection-page, kv-row-scrollable-collection')) stage.remove();
});

describe('the page of a collection', () => {
  const open = (slug: string) => show<HTMLKvCollectionPageElement>(<kv-collection-page collectionSlug={slug} />);

  it('counts days on across headings, waits for the member, and congratulates while all is ticked', async () => {
    const page = await open(challenge.slug);
    // Each heading has one entry. The second group starts at position 1, so its badge says 2 and
    // not 1 again.
    await expect.poll(() => textsOf(page, '.badge')).toEqual(['1', '2']);
    signIn();
    tick('abs', 'legs');
    await expect.poll(() => textsOf(page, '.introduction')).toEqual(['COMPLETED_CHALLENGE']);
    // Two records for a challenge of two entries, but one belongs to no entry. Comparing the
    // numbers would congratulate here; looking up each entry finds legs open.
    tick('abs', 'no-longer-in-it');
    await expect.poll(() => textsOf(page, '.introduction')).toEqual(['Day by day']);
    appStore.getStore()?.dispatch({ type: ActionType.SIGN_OUT });
    await expect.poll(() => ticksOf(page)).toBe(0);
  });

  it('neither shows nor counts what the content lacks, and keeps the days of the others', async () => {
    const search = (slug: string) => (slug === 'abs' ? undefined : workout(slug));
    // The types spread in here make the difference to the next test: abs counts as lacking, not as
    // still to come, so its card is left out instead of being held by a placeholder.
    const api = { ...allTypes, language: 'en', collections: { get: () => challenge }, search };
    setKvApi(api as unknown as KvApi);
    signIn();
    const page = await open(challenge.slug);
    await expect.poll(() => textsOf(page, '.badge')).toEqual(['2']);
    // The group of abs has no card left, and so its heading goes too.
    expect(textsOf(page, 'kv-collection-divider')).toHaveLength(1);
    // Legs alone completes the challenge, as an entry known to be lacking is passed over. It keeps
    // day 2 all the same.
    tick('legs');
    await expect.poll(() => textsOf(page, '.introduction')).toEqual(['COMPLETED_CHALLENGE']);
  });

  it('keeps the places of lessons that have yet to come', async () => {
    let hasLessons = false;
    const search = (slug: string) => (slug === 'abs' && !hasLessons ? undefined : workout(slug));
    const api = { language: 'en', collections: { get: () => challenge }, search };
    setKvApi(api as unknown as KvApi);
    const page = await open(challenge.slug);
    // The empty label is that of the hidden placeholder card, which holds the first place until
    // abs arrives.
    await expect.poll(() => textsOf(page, 'kv-workout-card .label')).toEqual(['', 'legs']);
    hasLessons = true;
    window.dispatchEvent(new Event('kvApiDataRefresh'));
    await expect.poll(() => textsOf(page, 'kv-workout-card .label')).toEqual(['abs', 'legs']);
    expect(page.querySelector('kv-workout-card[aria-hidden]')).toBeNull();
  });

  it('waits for collections that come after the start', async () => {
    // The object is kept in a variable because its collections are filled in later, after the page
    // has opened.
    const api = { language: 'en', collections: undefined as unknown, search: workout };
    setKvApi(api as unknown as KvApi);
    const page = await open(plain.slug);
    // Placeholder cards, and no zero state, show that the page takes the missing collections as
    // pending and not as absent.
    await expect.poll(() => page.querySelectorAll('[aria-hidden] > kv-workout-card').length).toBeGreaterThan(0);
    expect(page.querySelector('kv-zero-state')).toBeNull();
    api.collections = { get: () => plain };
    window.dispatchEvent(new Event('kvApiDataRefresh'));
    await expect.poll(() => textsOf(page, 'kv-workout-card .label')).toEqual(['abs', 'legs']);
  });

  it('follows its address to another collection, also to one that the content lacks', async () => {
    signIn();
    const page = await open(challenge.slug);
    await expect.poll(() => textsOf(page, 'h1')).toEqual([challenge.name]);
    // No collection has this slug, but it is one of the categories that have a title of their own.
    page.collectionSlug = 'strength';
    await expect.poll(() => textsOf(page, 'h1')).toEqual(['CATEGORY_WORKOUTS']);
    await expect.poll(() => textsOf(page, 'kv-zero-state')).toEqual(['TO_THE_START']);
    expect(page.querySelector('.kv-skeleton')).toBeNull();
    // The challenge's listener must be gone, or its ticks would still reach a page that shows
    // something else.
    expect([...listeners.keys()]).toEqual(['strength']);
    expect(trackSupportEventAndTouch).not.toHaveBeenCalled();
    page.collectionSlug = 'pre-and-post-pregnancy-workouts';
    // No poll is needed: the watcher of the property runs within the assignment.
    expect(trackSupportEventAndTouch).toHaveBeenCalledWith('viewed_pregnancy_workouts');
  });

  it.each([
    ['physical-therapy', 'PT_DISCLAIMER'],
    ['msk', 'MSK_DISCLAIMER'],
  ])('shows the notice of %s until it has been accepted', async (slug, notice) => {
    // The fake content has no collection for either slug. The notice comes nevertheless, since it
    // depends on the slug and the stored flag alone.
    const page = await open(slug);
    await expect.poll(() => textsOf(document.body, 'ion-modal p')).toEqual([notice]);
    document.querySelector<HTMLElement>('ion-modal ion-button')?.click();
    await expect.poll(() => document.querySelector('ion-modal')).toBeNull();
    // The spy may still hold calls from the previous row of the table, so they are cleared before
    // counting.
    const create = vi.spyOn(modalController, 'create').mockClear();
    // Leaving and coming back makes the slug change twice. Setting the same slug again would not
    // run the watcher.
    page.collectionSlug = plain.slug;
    page.collectionSlug = slug;
    expect(create).not.toHaveBeenCalled();
  });
});

describe('the row of a collection', () => {
  const open = () =>
    show<HTMLKvRowScrollableCollectionElement>(<kv-row-scrollable-collection collectionObject={challenge} />);

  it('ends its listener when it gets a collection that needs none, and when it leaves', async () => {
    signIn();
    const row = await open();
    await expect.poll(() => listeners.size).toBe(1);
    tick('abs');
    await expect.poll(() => ticksOf(row)).toBe(1);
    row.collectionObject = plain;
    // Checked at once, as the old listener has to end with the change itself. The plain collection
    // starts none.
    expect(listeners.size).toBe(0);
    row.collectionObject = challenge;
    // The tick from before doesn't come back with the challenge: a new listener has begun and has
    // reported nothing yet.
    await expect.poll(() => ticksOf(row)).toBe(0);
    row.remove();
    expect(listeners.size).toBe(0);
  });

  it('moves today on when it is looked at again after a night', async () => {
    signIn();
    // The first of May is day 1 of the challenge. A day later, day 2 is today and the first badge
    // falls back to its number.
    setClock(() => new Date(2024, 4, 1).getTime());
    const row = await open();
    await expect.poll(() => textsOf(row, '.badge')).toEqual(['TODAY', '2']);
    setClock(() => new Date(2024, 4, 2).getTime());
    document.dispatchEvent(new Event('visibilitychange'));
    await expect.poll(() => textsOf(row, '.badge')).toEqual(['1', 'TODAY']);
  });
});

it('the list of collections is sorted, narrows with the search and answers with the tapped one', async () => {
  // Not awaited here, because the promise settles only with the answer of the modal, at the end of
  // the test.
  const answer = presentModal('kv-collection-list');
  const modal = await vi.waitUntil(() => document.querySelector('ion-modal'), 10_000);
  const search = (key: string, text = key) =>
    modal.querySelector('kv-search-field')?.dispatchEvent(new CustomEvent('kvSearch', { detail: { key, text } }));
  // The content gives the challenge first, so this order comes from the list and not from the
  // source.
  await expect.poll(() => textsOf(modal, 'ion-label')).toEqual([plain.name, challenge.name]);
  await expect.poll(() => modal.querySelector('kv-search-field')).not.toBeNull();
  search('nothing');
  await expect.poll(() => textsOf(modal, 'ion-label')).toEqual([]);
  search('daybydai', 'Day by day');
  // Neither name contains these words; both collections match by their description.
  await expect.poll(() => textsOf(modal, 'ion-label')).toHaveLength(2);
  search('maych');
  await expect.poll(() => textsOf(modal, 'ion-label')).toEqual([challenge.name]);

  const late = collectionOf('may-choir');
  setKvApi({ language: 'en', collections: { get: () => [...collections, late] } } as unknown as KvApi);
  window.dispatchEvent(new Event('kvApiDataRefresh'));
  // The search for maych still stands when the content is refreshed, so the newcomer is filtered
  // with it and basics stays out.
  await expect.poll(() => textsOf(modal, 'ion-label')).toEqual([late.name, challenge.name]);
  modal.querySelector<HTMLElement>('ion-item')?.click();
  // The answer is the very object from the content, not a copy or a slug.
  expect(await answer).toBe(late);
});
