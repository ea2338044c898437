/*
 * Checks that a loading cover which never arrives neither blocks the work nor stands in the way of
 * the next cover.
 */
import { expect, it, vi } from 'vitest';
import { presentLoading, whileLoading } from './loading';

const create = vi.hoisted(() => vi.fn());
vi.mock('@ionic/core', () => ({ loadingController: { create } }));
vi.mock('./overlays', () => ({ uncoverPage: () => {} }));

it('does the work without a cover whose code never comes, and tries again the next time', async () => {
  vi.useFakeTimers();
  create.mockReturnValueOnce(new Promise(() => {}));
  const work = whileLoading(() => 'done');
  // Lets the wait for the cover run out; `create` itself never settles here.
  await vi.runAllTimersAsync();
  expect(await work).toBe('done');

  const present = vi.fn();
  // A dismissal that never comes keeps this cover standing.
  create.mockResolvedValueOnce({ present, onWillDismiss: () => new Promise(() => {}) });
  await presentLoading();
  expect(present).toHaveBeenCalledOnce();
});
