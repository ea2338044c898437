/*
 * Renders the music page against a test store, with the actions, the app launcher and the in-app
 * browser replaced by mocks. Most of the mocks write a name or an address into one shared list, so
 * a test can check both what was called and in which order. The tests cover the lists for adults
 * and children, the credit, the opening of playlists, the modal and the return of the connection.
 */
import { Capacitor } from '@capacitor/core';
import { expect, h, it, render } from '@stencil/vitest';
import { afterEach, vi } from 'vitest';
import type { MusicPlaylist } from '../../../global/music/music-records';
import { phraseStore } from '../../../global/translations/translate';
import { ActionType } from '../../../reducers/action-types';
import { type StateChanges, startTestStore } from '../../../stores/testing/test-store';
import './kv-music-playlist-page';

/**
 * Vitest moves vi.mock calls above the imports, so what their factories use has to be created in
 * vi.hoisted. `call('init')` gives an action creator whose thunk adds 'init' to the list when it
 * is dispatched.
 */
const { calls, call, launcher } = vi.hoisted(() => {
  const calls: string[] = [];
  const call = (name: string) => () => async () => calls.push(name);
  return { calls, call, launcher: { canOpenUrl: vi.fn(), openUrl: vi.fn() } };
});
vi.mock('@capacitor/app-launcher', () => ({ AppLauncher: launcher }));
// This action leaves no trace in the list, so the expected calls don't mention it.
vi.mock('../../../actions/local-settings', () => ({ getMusicPlaylists: () => () => {} }));
vi.mock('../../../actions/music', () => ({
  initMusic: call('init'),
  changeMusicStation: call('change'),
  stopMusic: call('stop'),
}));
vi.mock('../../../actions/workout-player', () => ({ loadWorkout: call('load'), playWorkout: call('play') }));
vi.mock('../../../global/analytics/analytics', () => ({ trackEvent: vi.fn() }));
vi.mock('../../../global/environment/environment', () => ({ openInAppBrowser: (url: string) => calls.push(url) }));

// The list is emptied in place, because the mocks keep a reference to this very array.
afterEach(() => {
  calls.length = 0;
  vi.restoreAllMocks();
});

const station = (id: string, name: string) => ({ id, name, options: { s_id: name } });
/**
 * The names are deliberately out of alphabetical order: the adults' case expects jazz, kids-pop,
 * rock.
 */
const STATIONS = [station('9', 'rock'), station('10', 'kids-pop'), station('11', 'jazz')];

const playlist = (name: string, listenText: string): MusicPlaylist => ({
  name,
  listenText,
  image: `data:,${name}`,
  musicIcon: 'data:,',
  launchiOS: 'ios',
  launchAndroid: 'android',
  launchDefault: `site of ${name}`,
});
const PLAYLISTS = [playlist('runs', 'On SPOTIFY'), playlist('kids-songs', 'On Apple Music')];

/**
 * The given state is spread over the defaults one top-level key at a time: a test that passes
 * `musicPlayer` replaces the stations and the playlists together.
 */
async function open(props: { isModal?: boolean; collectionSlug?: string; workoutSlug?: string }, state?: StateChanges) {
  const store = startTestStore({ musicPlayer: { feedFMstations: STATIONS, musicPlaylists: PLAYLISTS }, ...state });
  const { root, waitForChanges } = await render(<kv-music-playlist-page {...props} />, { waitForReady: false });
  await expect.poll(() => root.querySelector('main')).toBeTruthy();
  return {
    root,
    store,
    rows: () => [...root.querySelectorAll('ion-item h2')].map(({ textContent }) => textContent),
    async choose(value: string) {
      // The segment's change event is sent by hand, with the value where the page reads it, in
      // `detail`.
      root.querySelector('ion-segment')?.dispatchEvent(new CustomEvent('ionChange', { detail: { value } }));
      await waitForChanges();
    },
  };
}

const FOR_KIDS = ['kids-pop', 'kids-songs'];

// Each row gives the props, the state changes, the expected names and whether the source tabs are
// visible. With `slice(1)` two stations remain, and neither rows nor tabs are expected.
it.each([
  ['adults', {}, {}, ['jazz', 'kids-pop', 'rock'], true],
  ['two stations', {}, { musicPlayer: { feedFMstations: STATIONS.slice(1) } }, [], false],
  ["a children's workout", { workoutSlug: 'jump-kids' }, {}, FOR_KIDS, false],
  ["the children's collection", { collectionSlug: 'kids-workouts' }, {}, FOR_KIDS, false],
  ['the youth programme', {}, { subscription: { source: 'kavora-youth' } }, FOR_KIDS, false],
])('lists the music for %s', async (_, props, state, names, hasTabs) => {
  const { root, rows } = await open(props, state);
  // The segment stays in the page even when its toolbar is hidden, so the selector checks the
  // parent and not just the segment's presence.
  expect([rows(), !!root.querySelector(':not([hidden]) > ion-segment')]).toEqual([names, hasTabs]);
});

it("credits the service in harmless markup, and not under another service's playlists", async () => {
  // The phrase mixes an allowed tag with a script and a click handler; the credit must keep the
  // tag and lose the other two.
  phraseStore.extend({ POWERED_BY_FEED_FM: '<u onclick="steal()">music</u><script>steal()</script>' });
  const { root, rows, choose } = await open({});
  expect(root.querySelector('.credit')?.innerHTML).toBe('<u>music</u>');
  await choose('spotify');
  expect([rows(), root.querySelector('.credit:not([hidden])')]).toEqual([['runs'], null]);
});

it.each([
  ['web', true, 'site of runs'],
  ['ios', true, 'ios'],
  ['ios', false, 'site of runs'],
  ['android', true, 'android'],
  ['android', false, 'site of runs'],
])('on %s (app installed: %s) a playlist stops the station and opens %s', async (platform, hasApp, opened) => {
  const { root, choose } = await open({});
  vi.spyOn(Capacitor, 'getPlatform').mockReturnValue(platform);
  launcher.canOpenUrl.mockResolvedValue({ value: hasApp });
  launcher.openUrl.mockImplementation(async ({ url }) => {
    // Opening fails when the app is absent, as the reply of canOpenUrl says, so the address in the
    // list must then come from the in-app browser.
    if (!hasApp) throw new Error('no such app');
    calls.push(url);
    return { completed: true };
  });
  await choose('spotify');
  root.querySelector('ion-item')?.click();
  // The order counts: the station is stopped before anything is opened.
  await expect.poll(() => calls).toEqual(['init', 'stop', opened]);
});

it('in a modal has the music bar, and neither loads nor begins a workout', async () => {
  // Both slugs are set, so that `isModal` alone can be what keeps the workout from loading.
  const { root } = await open({ isModal: true, collectionSlug: 'yoga', workoutSlug: 'flow' });
  root.dispatchEvent(new Event('ionViewWillEnter'));
  expect(calls).toEqual(['init']);
  expect(root.querySelector('kv-music-player')).not.toBeNull();
  expect(root.textContent).not.toContain('BEGIN_WORKOUT');
});

it('offline says why there is no music, and asks again once the connection is back', async () => {
  const { root, store } = await open({}, { musicPlayer: {}, ui: { online: false } });
  expect(root.textContent).toMatch(/MUSIC_NEEDS_CONNECTION.*BEGIN_WORKOUT/);
  // Drops the 'init' of the first load, so that the check below sees just the one caused by the
  // connection.
  calls.length = 0;
  // Nothing is awaited between the dispatch and the check, so the page has to ask again while the
  // store is still notifying it.
  store.dispatch({ type: ActionType.TOGGLE_ONLINE, online: true });
  expect(calls).toEqual(['init']);
});
