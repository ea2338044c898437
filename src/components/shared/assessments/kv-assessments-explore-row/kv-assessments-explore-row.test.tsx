/*
 * Renders the row before any content exists, then supplies one assessment and expects one card to
 * appear without a new mount.
 */
import { h, render } from '@stencil/vitest';
import { createStore } from 'redux';
import { expect, it } from 'vitest';
import { setKvApi } from '../../../../global/content/content-client';
import type { KvApi } from '../../../../packages/kv-api';
import { rootReducer } from '../../../../reducers';
import { type AppStore, appStore } from '../../../../stores/app-store';
import './kv-assessments-explore-row';

it('shows the assessments as soon as the content has come', async () => {
  appStore.setStore(createStore(rootReducer) as unknown as AppStore);
  // An empty client stands for content that has not come, so the row starts without cards.
  setKvApi({} as KvApi);
  const { root } = await render(<kv-assessments-explore-row />);
  const cards = () => root.querySelectorAll('kv-workout-card').length;
  expect(cards()).toBe(0);
  setKvApi({ assessments: { get: () => [{ slug: 'squats', name: 'Squats' }] } } as unknown as KvApi);
  // Sent after the client is replaced, so that whoever reads the content on this event finds the
  // squats.
  window.dispatchEvent(new Event('kvApiDataRefresh'));
  await expect.poll(cards).toBe(1);
});
