/*
 * Drives the music thunks through the player's own code down to a fake audio element. The
 * browser's Audio, fetch and timeouts are replaced, and so are the cloud and the toasts. A test
 * reads the outcome in two places: music() is what the slice believes, sounding() is what the
 * elements really play. The player's events arrive by timeout, so work has to pass through
 * settled() before the two can be expected to agree.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { duckMusic } from '../global/music/ducking';
import type { RadioStation } from '../global/music/local-radio';
import { ActionType } from '../reducers/action-types';
import type { AppStore } from '../stores/app-store';
import { startTestStore } from '../stores/testing/test-store';
import { adjustMusicVolume, changeMusicStation, initMusic, pauseMusic, playMusic, skipMusic, stopMusic } from './music';

vi.mock('../global/cloud/firebase', () => ({}));
vi.mock('../global/toast/toast');

/** Reports as a browser's element does: some time after the call. */
class FakeAudio extends EventTarget {
  /**
   * Shows how many players were made, and lets a test reach into the one in use.
   */
  static made: FakeAudio[] = [];
  src = '';
  volume = 1;
  paused = true;
  ended = false;
  refuses = false;

  constructor() {
    super();
    FakeAudio.made.push(this);
  }

  async play() {
    // Thrown before paused changes, so a refused element doesn't count as sounding.
    if (this.refuses) throw new DOMException('no tap', 'NotAllowedError');
    Object.assign(this, { paused: false, ended: false });
    this.report('playing');
  }

  pause() {
    this.paused = true;
    this.report('pause');
  }

  finishSong() {
    // Set before the pause is reported, as in a browser, where a song that runs out sends a pause
    // event first and then ended. A listener can tell this pause from a real one by the flag.
    this.ended = true;
    this.pause();
    this.report('ended');
  }

  removeAttribute() {
    this.src = '';
  }

  /**
   * Falls silent without a pause event, unlike pause().
   */
  load() {
    this.paused = true;
  }

  private report(event: string) {
    setTimeout(() => this.dispatchEvent(new Event(event)));
  }
}

/**
 * The second track has neither artist nor release, so the slice must replace the first one's
 * values with null.
 */
const station = (id: string, name: string): RadioStation => ({
  id,
  name,
  options: { s_id: name },
  tracks: [
    { title: `${name} one`, artist: 'Band', release: 'Album', file: `${name}-1.mp3` },
    { title: `${name} two`, file: `${name}-2.mp3` },
  ],
});

/**
 * Builds a new Response for each call, because a body can be read only once.
 */
const fetchStations = vi.fn(async () => Response.json([station('1', 'rock'), station('2', 'kids-pop')]));

let store: AppStore;

const music = () => store.getState().musicPlayer;
const sounding = () => FakeAudio.made.filter(({ paused }) => !paused).map(({ src }) => src.split('/').at(-1));

/** Waits for the work, and for the player's events that follow from it. */
async function settled(...work: unknown[]) {
  // Values that are no promises pass through as well, so callers can hand in a dispatch that may
  // not happen, or a method that returns nothing.
  await Promise.all(work);
  await vi.runAllTimersAsync();
}

const tap = (stationId: string) => settled(store.dispatch(changeMusicStation(stationId)));

beforeEach(() => {
  FakeAudio.made = [];
  // Only the timeouts are faked; everything else about time stays real.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  vi.stubGlobal('Audio', FakeAudio);
  vi.stubGlobal('fetch', fetchStations);
  store = startTestStore();
});

afterEach(() => {
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

it('makes one player, however early and often it is asked for', async () => {
  // Sent off without waiting in between, so they meet a player that is still being made. The
  // volume finds no player yet and is only stored; the setup applies it at its end, and 70 becomes
  // 0.7.
  const early = [initMusic(), initMusic(), adjustMusicVolume(70), playMusic()];
  await settled(...early.map((asking) => store.dispatch(asking)));
  await settled(store.dispatch(initMusic()));
  expect(FakeAudio.made).toMatchObject([{ volume: 0.7, paused: false }]);
  expect(music().feedFMstations.map(({ image }) => image?.split('/images/')[1])).toEqual([
    'music/rock.png',
    'music/kids-pop.png',
  ]);
});

it('does nothing offline, and tries again after a failure', async () => {
  store = startTestStore({ ui: { online: false } });
  const verbs = [initMusic, playMusic, pauseMusic, skipMusic, stopMusic];
  await settled(...verbs.map((verb) => store.dispatch(verb())));
  store.dispatch({ type: ActionType.TOGGLE_ONLINE, online: true });
  // Holds for one request only. The next tap gets the stations again and must start a new attempt.
  fetchStations.mockResolvedValueOnce(new Response(null, { status: 503 }));
  await tap('1');
  expect(music()).toMatchObject({ musicInitialized: false, isPlaying: false });

  await tap('1');
  expect(sounding()).toEqual(['rock-1.mp3']);
});

it('plays a station, pauses it on the second tap, and goes on with others and their next songs', async () => {
  await tap('1');
  expect(music()).toMatchObject({ isPlaying: true, showMusicPlayer: true, activeStationId: '1', stationName: 'rock' });
  expect(music()).toMatchObject({ songName: 'rock one', artistName: 'Band', albumName: 'Album' });
  await tap('1');
  expect([music().isPlaying, sounding()]).toEqual([false, []]);
  await tap('1');
  await tap('2');
  expect([music().activeStationId, sounding()]).toEqual(['2', ['kids-pop-1.mp3']]);

  await settled(FakeAudio.made[0].finishSong());
  expect(music()).toMatchObject({ isPlaying: true, songName: 'kids-pop two', artistName: null, albumName: null });
  await settled(store.dispatch(pauseMusic()));
  await settled(store.dispatch(skipMusic()));
  // A station has two songs, so skipping the second leads back to the first. Skipping also starts
  // music that was paused.
  expect(music()).toMatchObject({ isPlaying: true, songName: 'kids-pop one' });

  // With no workout running, the music would pause at the next song; the skip takes that back
  // through prepareToPlay.
  store.dispatch({ type: ActionType.END_WORKOUT });
  await settled(store.dispatch(skipMusic()));
  expect(music()).toMatchObject({ isPlaying: true, songName: 'kids-pop two' });
  store.dispatch({ type: ActionType.TOGGLE_ONLINE, online: false });
  await settled(store.dispatch(skipMusic()));
  expect(music()).toMatchObject({ isPlaying: true, songName: 'kids-pop two' });
});

it('shows no music playing when the browser refuses it', async () => {
  await settled(store.dispatch(initMusic()));
  FakeAudio.made[0].refuses = true;
  await tap('1');
  expect(music().isPlaying).toBe(false);
});

// The song that comes next is noted in every row, even where it is paused at once, so the name
// contains "two" throughout.
it.each([
  ['pauses with the next song', undefined, false],
  ['goes on when it is started again', playMusic(), true],
  ['goes on when another station is chosen', changeMusicStation('2'), true],
])('after a workout the music %s', async (_, wish, isPlaying) => {
  await tap('1');
  store.dispatch({ type: ActionType.END_WORKOUT });
  await settled(wish && store.dispatch(wish));
  await settled(FakeAudio.made[0].finishSong());
  expect(music()).toMatchObject({ isPlaying, songName: expect.stringContaining('two') });
  expect(sounding()).toHaveLength(Number(isPlaying));
});

it('plays the same station again after a stop, and never two players at once', async () => {
  await tap('1');
  await settled(store.dispatch(stopMusic()));
  expect([music().isPlaying, music().showMusicPlayer, sounding()]).toEqual([false, false, []]);
  await tap('1');
  await settled(store.dispatch(initMusic()));
  expect(sounding()).toEqual(['rock-1.mp3']);
  await settled(store.dispatch(pauseMusic()));
  expect(sounding()).toEqual([]);
});

// Zero is a real choice and must stay silent, so a check for truthiness wouldn't do. Values that
// aren't finite fall back to 100, which is 1 on the element.
it.each([
  [0, 0],
  [undefined, 1],
  [Number.NaN, 1],
])('a stored volume of %s sounds at %s', async (musicVolume, volume) => {
  store = startTestStore({ localSettings: { musicVolume } });
  await settled(store.dispatch(initMusic()));
  expect(FakeAudio.made[0].volume).toBe(volume);
});

it('stays low from one cue to the next, and comes back to the volume that the member has by then', async () => {
  await tap('1');
  const [audio] = FakeAudio.made;
  await settled(duckMusic(true));
  // Not awaited: 200 ms after the cue the music is still at 0.12, which is 0.3 of the stored 40,
  // so a cue that follows soon finds it low.
  duckMusic(false);
  await vi.advanceTimersByTimeAsync(200);
  expect(audio.volume).toBeCloseTo(0.12);
  expect(store.getState().localSettings.musicVolume).toBe(40);

  // A volume chosen during a cue is lowered too, 0.3 of 80 being 0.24, and is heard in full only
  // after the cue.
  await settled(duckMusic(true), store.dispatch(adjustMusicVolume(80)));
  expect(audio.volume).toBeCloseTo(0.24);
  await settled(duckMusic(false));
  expect(audio.volume).toBe(0.8);
});

it("lists only children's stations for members of the youth programme", async () => {
  store = startTestStore({ subscription: { source: 'kavora-youth' } });
  await settled(store.dispatch(initMusic()));
  expect(music().feedFMstations.map(({ name }) => name)).toEqual(['kids-pop']);
});
