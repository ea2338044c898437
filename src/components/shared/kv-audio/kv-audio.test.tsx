/*
 * Plays short silent sounds through a real audio element and checks in which order the player's
 * queue lets them sound. Each test gets a new store and a new player. The fragment after # names a
 * sound, and a listener adds that name to the shared list of heard sounds, which most assertions
 * read.
 */
import { describe, expect, h, it, render } from '@stencil/vitest';
import { createStore } from 'redux';
import { afterEach, beforeEach, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { ActionType } from '../../../actions/action-types';
import { rootReducer } from '../../../reducers';
import { type AppStore, appStore } from '../../../stores/app-store';
import './kv-audio';
import { silentSound } from './testing/silent-sound';

/** A short silent sound; the name tells the sounds apart. */
const sound = (name: string) => `${silentSound(0.02)}#${name}`;

describe('kv-audio', () => {
  let player: HTMLKvAudioElement;
  let audio: HTMLAudioElement;
  let heard: string[];

  beforeEach(async () => {
    // Browsers let a page sound once somebody has touched it.
    await userEvent.click(document.body);
    // The store is replaced before the player is rendered, so volume and mute set by one test
    // don't reach the next.
    appStore.setStore(createStore(rootReducer) as unknown as AppStore);
    const { root } = await render(<kv-audio />);
    player = root as HTMLKvAudioElement;
    audio = player.querySelector('audio')!;
    heard = [];
    // The browser fires "playing" again after a pause, so a resumed sound may be listed twice. The
    // pause tests therefore look at the last name or at missing names, not at the whole list.
    audio.addEventListener('playing', () => heard.push(audio.src.split('#')[1]));
    vi.spyOn(console, 'error').mockImplementation(() => {});
  });

  afterEach(() => vi.restoreAllMocks());

  it('plays the requests one after another, and skips empty entries', async () => {
    // None of the three is awaited here, so the later requests arrive while the first is still
    // under way.
    const first = player.playAudio([sound('next'), '', sound('squat')]);
    const second = player.playAudio(sound('countdown'));
    const third = player.playAudio(sound('begin'));
    await Promise.all([first, second, third]);
    expect(heard).toEqual(['next', 'squat', 'countdown', 'begin']);
    expect(audio.hasAttribute('src')).toBe(false);
  });

  it('drops the rest of a list whose sound fails, and goes on with the next request', async () => {
    // Promise.all would reject if the broken request did, so a failed sound has to settle its
    // promise normally.
    const broken = player.playAudio(['data:audio/mp3,broken', sound('never')]);
    await Promise.all([broken, player.playAudio(sound('begin'))]);
    expect(heard).toEqual(['begin']);
    expect(console.error).toHaveBeenCalledWith('error loading & playing audio', expect.anything());
  });

  it('frees the queue when the browser refuses to play', async () => {
    vi.spyOn(audio, 'play').mockRejectedValueOnce(new DOMException('no gesture yet', 'NotAllowedError'));
    await player.playAudio(sound('refused'));
    await player.playAudio(sound('begin'));
    expect(heard).toEqual(['begin']);
  });

  it('holds the queue while paused', async () => {
    const paused = player.playAudio(sound('squat'));
    const waiting = player.playAudio(sound('begin'));
    // A set src shows that the first sound has been taken from the queue, so the pause meets it
    // and not an idle player.
    await vi.waitFor(() => expect(audio.hasAttribute('src')).toBe(true));
    await player.pauseAudio();
    await new Promise((resolve) => setTimeout(resolve, 50));
    expect(heard).not.toContain('begin');
    await player.resumeAudio();
    await Promise.all([paused, waiting]);
    expect(heard.at(-1)).toBe('begin');
  });

  it('forgets what waits when it is stopped, and plays the next request at once', async () => {
    void player.playAudio([sound('long'), sound('rest of the list')]);
    void player.playAudio(sound('waiting'));
    await vi.waitFor(() => expect(audio.hasAttribute('src')).toBe(true));
    // Pausing first makes this stricter: if clearing left the pause in place, the next request
    // would wait and the test would time out.
    await player.pauseAudio();
    await player.clearAudio();
    await player.playAudio(sound('congratulation'));
    await new Promise((resolve) => setTimeout(resolve, 50));
    expect(heard.at(-1)).toBe('congratulation');
    expect(heard).not.toContain('rest of the list');
    expect(heard).not.toContain('waiting');
  });

  it('follows the volume and the mute of the device settings', async () => {
    const store = appStore.getStore()!;
    // Zero is a real volume here. The store counts to 100 and the element to 1, so 40 becomes 0.4.
    store.dispatch({ type: ActionType.SET_VOLUME, volume: 0 });
    store.dispatch({ type: ActionType.SET_MUTE, muted: true });
    await vi.waitFor(() => expect([audio.volume, audio.muted]).toEqual([0, true]));
    store.dispatch({ type: ActionType.SET_VOLUME, volume: 40 });
    await vi.waitFor(() => expect(audio.volume).toBeCloseTo(0.4));
  });
});
