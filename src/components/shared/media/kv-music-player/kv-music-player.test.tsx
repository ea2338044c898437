/*
 * Drives the music player from both sides: store updates must change the text it shows, and taps
 * must dispatch the right music actions. The mocked actions do nothing but note themselves in
 * `calls`.
 */
import { expect, h, it, render } from '@stencil/vitest';
import { vi } from 'vitest';
import { ActionType } from '../../../../reducers/action-types';
import { startTestStore } from '../../../../stores/testing/test-store';
import './kv-music-player';

/**
 * Hoisted, because vi.mock is lifted above ordinary declarations and its factory uses this list.
 */
const calls = vi.hoisted((): unknown[] => []);
vi.mock('../../../../actions/music', () => ({
  initMusic: () => () => calls.push('init'),
  playMusic: () => () => calls.push('play'),
  pauseMusic: () => () => calls.push('pause'),
  skipMusic: () => () => calls.push('skip'),
  adjustMusicVolume: (volume: number) => () => calls.push(volume),
}));

it('names the song, and lets the member play, pause, skip and turn it down', async () => {
  const store = startTestStore();
  const { root } = await render(<kv-music-player showVolume />, { waitForReady: false });
  const text = () => root.querySelector('p')?.textContent;
  // A button that isn't found is passed over silently, and shows only as a gap in `calls` at the
  // end.
  const tap = (label: string) => root.querySelector<HTMLElement>(`[aria-label=${label}]`)?.click();
  await expect.poll(text).toBe('CHOOSE_MUSIC');
  tap('PLAY_MUSIC');

  const musicPlayerState = { isPlaying: true, songName: 'Run', artistName: 'Band', albumName: 'Miles' };
  store.dispatch({ type: ActionType.MUSIC_UPDATE_STATE, musicPlayerState });
  await expect.poll(text).toBe('RunBand - Miles');
  tap('PAUSE_MUSIC');
  tap('SKIP_SONG');
  root.querySelector('ion-range')?.dispatchEvent(new CustomEvent('ionInput', { detail: { value: 15 } }));
  // "init" comes first without any tap: the component asks for it itself.
  expect(calls).toEqual(['init', 'play', 'pause', 'skip', 15]);
});
