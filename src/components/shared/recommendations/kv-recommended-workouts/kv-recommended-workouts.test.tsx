/*
 * Checks that a second delivery of content with the same slugs but other names relabels the cards
 * without moving them.
 */
import { expect, h, it, render } from '@stencil/vitest';
import { setKvApi } from '../../../../global/content/content-client';
import { integerRange } from '../../../../global/utils/lists';
import type { KvApi } from '../../../../packages/kv-api';
import { startTestStore } from '../../../../stores/testing/test-store';
import './kv-recommended-workouts';

/** Content arrives with new records each time. */
function publish(names: string[]) {
  // Slugs come from the position, so both deliveries hold w0 to w11 and only the names differ.
  const workouts = names.map((name, position) => ({ slug: `w${position}`, name, releaseTimestamp: position + 1 }));
  setKvApi({ language: 'en', workouts: { get: () => workouts } } as unknown as KvApi);
  window.dispatchEvent(new CustomEvent('kvApiDataRefresh'));
}

it('keeps its order while late content names the same workouts, and shows what is new about them', async () => {
  startTestStore();
  const names = (word: string) => integerRange(1, 12).map((number) => `${word} ${number}`);
  publish(names('Workout'));
  const { root } = await render(<kv-recommended-workouts />);
  const row = () => [...root.querySelectorAll('kv-workout-card')].map((card) => card.getAttribute('aria-label'));
  // The row is filled asynchronously, hence the polling.
  await expect.poll(() => row().length).toBe(12);
  const before = row();
  publish(names('Übung'));
  // Wait for the new names first, or the old row could still be the one compared.
  await expect.poll(() => row()[0]).toContain('Übung');
  // Comparing whole labels in order catches both a shuffle and a stale name.
  expect(row()).toEqual(before.map((name) => name?.replace('Workout', 'Übung')));
});
