/*
 * Checks which start date `showDatePopover` hands to the picker, and which date its callback then
 * gets, with the popover replaced by a mock. The time zone and the clock are fixed, so the
 * expected texts hold on every machine.
 */
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import { setClock } from '../clock/clock';
import { showDatePopover } from './date-popover';
import { presentPopover } from './popover';

vi.mock('./popover', () => ({ presentPopover: vi.fn() }));

beforeAll(() => {
  vi.stubEnv('TZ', 'America/New_York');
  // Noon UTC is 08:00 in New York's summer time, where the last two rows begin.
  setClock(() => Date.UTC(2024, 5, 1, 12));
});
afterAll(() => {
  vi.unstubAllEnvs();
  setClock();
});

it.each([
  ['2024-05-01', '2024-05-01T00:00:00-04:00'],
  ['2024-05-01T22:00:00Z', '2024-05-01T18:00:00-04:00'],
  [Date.UTC(2024, 4, 1, 22), '2024-05-01T18:00:00-04:00'],
  ['someday', '2024-06-01T08:00:00-04:00'],
  [undefined, '2024-06-01T08:00:00-04:00'],
])('%s opens the picker at %s, in local time', async (date, dateString) => {
  let data: string | undefined;
  vi.mocked(presentPopover).mockImplementation(async (...[, , look]) => {
    // The callback runs only after a dismissal, so without this call `pick` would never settle.
    look?.onDismiss?.();
    return data;
  });

  const pick = () => new Promise<Date>((resolve) => showDatePopover(date, resolve));
  expect(await pick()).toEqual(new Date(dateString));
  expect(presentPopover).toHaveBeenLastCalledWith('kv-date', { dateString }, expect.anything());
  data = '2024-05-03T09:30:00';
  expect(await pick()).toEqual(new Date(2024, 4, 3, 9, 30));
});
