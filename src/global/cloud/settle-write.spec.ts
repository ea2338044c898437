/*
 * Drives settleWrite with promises that settle at chosen moments of a fake clock, and checks the
 * outcome and the toasts. A test goes offline by changing onLine on the shared network object,
 * which takes the place of the browser's navigator and is set back before each test.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { showErrorToast, showToast } from '../toast/toast';
import { heard, QUIETLY, settleWrite } from './settle-write';

vi.mock('../toast/toast', () => ({ showErrorToast: vi.fn(), showToast: vi.fn() }));

const network = { onLine: true };

beforeEach(() => {
  vi.clearAllMocks();
  vi.useFakeTimers();
  vi.stubGlobal('navigator', network);
  network.onLine = true;
  vi.spyOn(console, 'error').mockImplementation(() => {});
});
// Runs out whatever still waits before the real clock returns. The module outlives a test, and a
// leftover sentence timer would mute the pending toast of a later one.
afterEach(() => {
  vi.runAllTimers();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const refused = () => Promise.reject(new Error('permission-denied'));
const after = (milliseconds: number) => new Promise<void>((resolve) => setTimeout(resolve, milliseconds));

// Each write is made by a function, so that it begins inside its test, after the clock and the
// mocks are in place.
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

it('waits for a slow answer, and for as many as keep coming', async () => {
  // Answers come at 6000, 12000 and so on up to 120000 ms, while patience lasts 10000. The second
  // write survives because the first answer, at 6000, moves its end to 16000.
  const twentyAnswers = Array.from({ length: 20 }, (_, place) => (place + 1) * 6000);
  const inParts = () => settleWrite(Promise.all(twentyAnswers.map((moment) => heard(after(moment)))));
  const settled = Promise.all(twentyAnswers.map((moment) => settleWrite(after(moment))));
  await vi.advanceTimersByTimeAsync(120_000);
  expect(new Set(await settled)).toEqual(new Set(['written']));

  // Begun only now, as its requests would otherwise renew the patience of the writes above.
  const inOne = inParts();
  await vi.advanceTimersByTimeAsync(120_000);
  expect(await inOne).toBe('written');
  expect(showToast).not.toHaveBeenCalled();
});

it('goes on soon without a network, says once that it will be sent, and still tells of a refusal', async () => {
  network.onLine = false;
  const settled = Promise.all([
    settleWrite(after(60_000).then(refused)),
    settleWrite(after(60_000)),
    settleWrite(after(60_000), QUIETLY),
  ]);
  await vi.advanceTimersByTimeAsync(4000);
  expect(await settled).toEqual(['pending', 'pending', 'pending']);
  expect(showToast).toHaveBeenCalledOnce();
  expect(showErrorToast).not.toHaveBeenCalled();
  // The first write is refused at 60000 ms. Its promise has already resolved to 'pending', so only
  // the toast tells of it.
  await vi.advanceTimersByTimeAsync(60_000);
  expect(showErrorToast).toHaveBeenCalledOnce();
});

it('stops waiting for a database that is silent although there is a network', async () => {
  const onWritten = vi.fn();
  const settled = settleWrite(after(60_000), { onWritten });
  await vi.advanceTimersByTimeAsync(10_000);
  expect(await settled).toBe('pending');
  expect(onWritten).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(50_000);
  expect(onWritten).toHaveBeenCalledOnce();
});
