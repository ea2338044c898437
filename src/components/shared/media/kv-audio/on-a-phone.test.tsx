/*
 * Renders kv-audio with the platform mocked as ios and checks which options reach the native
 * volume call after the store changes.
 */
import { expect, h, it, render } from '@stencil/vitest';
import { createStore } from 'redux';
import { vi } from 'vitest';
import { KavoraMobile } from '../../../../global/native/kavora-mobile';
import { rootReducer } from '../../../../reducers';
import { ActionType } from '../../../../reducers/action-types';
import { type AppStore, appStore } from '../../../../stores/app-store';
import './kv-audio';

vi.mock('../../../../global/environment/environment', () => ({ platform: 'ios' }));
vi.mock('../../../../global/native/kavora-mobile', () => ({ KavoraMobile: { setAudioVolume: vi.fn(async () => {}) } }));

it('tells the phone a new volume, or a mute, in a way that its bridge can carry', async () => {
  const store = createStore(rootReducer) as unknown as AppStore;
  appStore.setStore(store);
  await render(<kv-audio />);
  store.dispatch({ type: ActionType.SET_VOLUME, volume: 40 });
  const told = () => vi.mocked(KavoraMobile.setAudioVolume).mock.lastCall?.[0];
  // Cloning throws on a DOM element, so options that carried the audio element would fail here, as
  // they would on the bridge.
  await expect.poll(() => structuredClone(told())).toEqual({ volume: 40 });
  store.dispatch({ type: ActionType.SET_MUTE, muted: true });
  // The stored volume is still 40; the mute alone turns it into 0.
  await expect.poll(() => structuredClone(told())).toEqual({ volume: 0 });
});
