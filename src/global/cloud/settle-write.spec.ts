import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { showErrorToast } from '../toast/toast';
import { QUIETLY, settleWrite } from './settle-write';

vi.mock('../toast/toast', () => ({ showErrorToast: vi.fn() }));

beforeEach(() => {
  vi.clearAllMocks();
  vi.useFakeTimers();
  vi.spyOn(console, 'error').mockImplementation(() => {});
});
afterEach(() => void vi.useRealTimers());

const refused = () => Promise.reject(new Error('permission-denied'));

it.each([
  ['confirmed', () => settleWrite(Promise.resolve()), 'written', 0],
  ['refused', () => settleWrite(refused()), 'failed', 1],
  ['refused, which nobody asked for', () => settleWrite(refused(), QUIETLY), 'failed', 0],
  ['that could not begin', () => settleWrite(undefined), 'failed', 1],
])('says how a write ended: %s', async (_, settle, outcome, toasts) => {
  expect(await settle()).toBe(outcome);
  expect(showErrorToast).toHaveBeenCalledTimes(toasts);
  expect(vi.getTimerCount()).toBe(0);
});

it('goes on without an answer, and still tells of a refusal that comes later', async () => {
  const settled = settleWrite(new Promise((resolve) => setTimeout(resolve, 60_000)).then(refused));
  await vi.advanceTimersByTimeAsync(4000);
  expect(await settled).toBe('pending');
  expect(showErrorToast).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(60_000);
  expect(showErrorToast).toHaveBeenCalledOnce();
});
