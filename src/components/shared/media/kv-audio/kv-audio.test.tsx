/*
 * Plays real, silent sounds through a rendered kv-audio and checks their order, the way past a
 * sound that fails or hangs, and the effect of pausing, stopping and the device settings. Each
 * test gets a fresh store and element, and `heard` collects the name of a sound whenever the
 * element reports that it is playing. A test asks for sounds, disturbs the element or calls the
 * player's methods, and then looks at what is heard next.
 */
import { describe, expect, h, it, render } from '@stencil/vitest';
import { createStore } from 'redux';
import { afterEach, beforeEach, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { duckingLevel } from '../../../../global/music/ducking';
import { rootReducer } from '../../../../reducers';
import { ActionType } from '../../../../reducers/action-types';
import { type AppStore, appStore } from '../../../../stores/app-store';
import './kv-audio';
import { silentSound } from './testing/silent-sound';

/** A silent sound; the name tells the sounds apart. */
const sound = (name: string, seconds = 0.02) => `${silentSound(seconds)}#${name}`;

/** Outlasts any test, unless it is wound to its end. */
const longSound = () => sound('long', 120);

describe('kv-audio', () => {
  let player: HTMLKvAudioElement;
  let audio: HTMLAudioElement;
  let heard: string[];

  beforeEach(async () => {
    // Browsers let a page sound once somebody has touched it.
    await userEvent.click(document.body);
    // Comes before the render, because the component binds itself to the store as soon as it is
    // connected.
    appStore.setStore(createStore(rootReducer) as unknown as AppStore);
    const { root } = await render(<kv-audio />);
    player = root as HTMLKvAudioElement;
    audio = player.querySelector('audio')!;
    heard = [];
    // The name is what follows the # in the address, so "...#squat" is noted as "squat". A sound
    // that goes on after a pause is noted again.
    audio.addEventListener('playing', () => heard.push(audio.src.split('#')[1]));
    vi.spyOn(console, 'error').mockImplementation(() => {});
  });

  afterEach(() => vi.restoreAllMocks());

  it('plays the requests one after another, and skips empty entries', async () => {
    const first = player.playAudio([sound('next'), '', sound('squat')]);
    const second = player.playAudio(sound('countdown'));
    const third = player.playAudio(sound('begin'));
    // None of the three was awaited when it was asked for, so the order comes from the player's
    // queue alone.
    await Promise.all([first, second, third]);
    expect(heard).toEqual(['next', 'squat', 'countdown', 'begin']);
    // The address is taken away before the request settles, so it is already gone here.
    expect(audio.hasAttribute('src')).toBe(false);
  });

  it('drops the rest of a list whose sound fails, and goes on with the next request', async () => {
    const broken = player.playAudio(['data:audio/mp3,broken', sound('never')]);
    // The broken request resolves too: its error is caught and logged inside its own turn, which
    // ends the loop before "never" is reached.
    await Promise.all([broken, player.playAudio(sound('begin'))]);
    expect(heard).toEqual(['begin']);
    expect(console.error).toHaveBeenCalledWith('error loading & playing audio', expect.anything());
  });

  it('frees the queue when the browser refuses to play', async () => {
    // Only the first call is refused; the next sound uses the real play again.
    vi.spyOn(audio, 'play').mockRejectedValueOnce(new DOMException('no gesture yet', 'NotAllowedError'));
    await player.playAudio(sound('refused'));
    await player.playAudio(sound('begin'));
    expect(heard).toEqual(['begin']);
  });

  it('goes on with the next request when a phone call has paused a sound', async () => {
    void player.playAudio([longSound(), sound('rest of the list')]);
    await expect.poll(() => heard).toEqual(['long']);
    // Pausing the element itself, not through pauseAudio, leaves isHeld false, which is how the
    // player tells an outside interruption from its own pause.
    audio.pause();
    await player.playAudio(sound('begin'));
    expect(heard).toEqual(['long', 'begin']);
  });

  it('goes on with the next request when a sound does not arrive', async () => {
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    // This promise never settles, so nothing but the player's timeout can end the sound.
    vi.spyOn(audio, 'play').mockReturnValueOnce(new Promise(() => {}));
    const silent = player.playAudio(sound('silent'));
    // The request starts its sound a little later. The address and the timeout are set in one go,
    // so once there is an address the clock may be moved.
    await vi.waitUntil(() => audio.src);
    vi.advanceTimersByTime(5000);
    vi.useRealTimers();
    await silent;
    await player.playAudio(sound('begin'));
    expect(heard).toEqual(['begin']);
  });

  it('goes on with the next request when the rest of a sound does not arrive', async () => {
    void player.playAudio(longSound());
    await expect.poll(() => heard).toEqual(['long']);
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    // At rate 0 the position stands still although the element isn't paused, just as when data
    // runs out. The waiting event makes the player note that position and compare it 5000 ms
    // later.
    audio.playbackRate = 0;
    audio.dispatchEvent(new Event('waiting'));
    vi.advanceTimersByTime(5000);
    vi.useRealTimers();
    await player.playAudio(sound('begin'));
    expect(heard).toEqual(['long', 'begin']);
  });

  it('holds the queue while paused', async () => {
    void player.playAudio(longSound());
    const waiting = player.playAudio(sound('begin'));
    await expect.poll(() => heard).toEqual(['long']);
    await player.pauseAudio();
    expect([audio.paused, audio.src]).toEqual([true, expect.stringContaining('#long')]);
    // Winds the 120 seconds to about 119.98, so that the held sound ends soon after it resumes.
    audio.currentTime = audio.duration - 0.02;
    await player.resumeAudio();
    await waiting;
    // Only the last entry counts, since resuming may note "long" a second time.
    expect(heard.at(-1)).toBe('begin');
  });

  it('forgets the current sound and those that wait when it is stopped, and plays the next request', async () => {
    void player.playAudio([longSound(), sound('rest of the list')]);
    void player.playAudio(sound('waiting'));
    await expect.poll(() => heard).toEqual(['long']);
    await player.pauseAudio();
    await player.clearAudio();
    await player.resumeAudio();
    // Stopping has cleared `fail`, and without it resumeAudio starts nothing, although the element
    // still has its old address.
    expect(audio.paused).toBe(true);
    await player.playAudio(sound('congratulation'));
    await player.playAudio(sound('begin'));
    expect(heard).toEqual(['long', 'congratulation', 'begin']);
  });

  // The second entries are functions because the table is built before beforeEach has set `player`
  // and `audio`.
  it.each<[string, () => unknown]>([
    ['has ended', () => (audio.currentTime = audio.duration)],
    ['is paused', () => player.pauseAudio()],
  ])('keeps the music low until the cue %s', async (_name, silence) => {
    void player.playAudio(longSound());
    await expect.poll(() => heard).toEqual(['long']);
    await expect.poll(duckingLevel).toBeLessThan(0.5);
    silence();
    await expect.poll(duckingLevel).toBe(1);
  });

  it('follows the volume and the mute of the device settings', async () => {
    const store = appStore.getStore()!;
    store.dispatch({ type: ActionType.SET_VOLUME, volume: 0 });
    store.dispatch({ type: ActionType.SET_MUTE, muted: true });
    await expect.poll(() => [audio.volume, audio.muted]).toEqual([0, true]);
    store.dispatch({ type: ActionType.SET_VOLUME, volume: 40 });
    // The settings count from 0 to 100 and the element from 0 to 1, so 40 becomes 0.4.
    await expect.poll(() => audio.volume).toBeCloseTo(0.4);
  });
});
