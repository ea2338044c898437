/*
 * Checks that the ducking choice reaches the store only when the native call has resolved.
 */
import { expect, it, vi } from 'vitest';
import { KavoraMobile } from '../global/native/kavora-mobile';
import { configureAppStore } from '../stores/configure-app-store';
import { setAudioDucking } from './local-settings';

vi.mock('../global/native/kavora-mobile', () => ({ KavoraMobile: { duckAudioToggle: vi.fn() } }));
vi.mock('../stores/preferences', () => ({ getPreference: async () => undefined }));

it('ducking is what the device accepted', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const { dispatch, getState } = await configureAppStore();
  vi.mocked(KavoraMobile.duckAudioToggle).mockRejectedValueOnce(new Error('not implemented'));
  await dispatch(setAudioDucking(false));
  // The rejection came before the dispatch, so the value is still the one the store began with;
  // the next call resolves and stores false.
  expect(getState().localSettings.duckBackgroundAudio).toBe(true);
  await dispatch(setAudioDucking(false));
  expect(getState().localSettings.duckBackgroundAudio).toBe(false);
});
