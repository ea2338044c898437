/*
 * Plays the administrator against stubbed dialogs: each case fills `answers`, and the stubs for
 * action sheet, picker and alert reply from it. What is checked is the period that comes back,
 * whether the alert would have stayed open, and which objections were shown.
 */
import type { ActionSheetButton, AlertButton } from '@ionic/core';
import { beforeEach, expect, it, vi } from 'vitest';
import { showAlert } from '../ui/alert';
import { chooseReportDateRange } from './choose-date-range';
import { customRange, monthRange } from './date-range';

/** What the administrator does in each dialog. An alert that stays open is then cancelled. */
const answers = vi.hoisted(() => ({ tapped: '', month: undefined as string | undefined, days: {}, stayedOpen: false }));

vi.mock('../ui/alert', () => ({
  showAlert: vi.fn(),
  presentAlert: async ({ buttons: [, confirm] }: { buttons: AlertButton[] }) => {
    // A handler that returns false keeps an Ionic alert open. The stub calls it once and then
    // resolves, which leaves the former period in place, as cancelling does.
    answers.stayedOpen = confirm.handler?.(answers.days) === false;
  },
}));
vi.mock('../ui/action-sheet', () => ({
  // The cancel button carries no data and the backdrop matches no button, so both give undefined.
  presentActionSheet: async ({ buttons }: { buttons: ActionSheetButton[] }) =>
    buttons.find(({ text }) => text === answers.tapped)?.data,
}));
vi.mock('../ui/date-popover', () => ({ pickDate: async () => answers.month }));

const current = monthRange(new Date(2024, 4, 20));

beforeEach(() => {
  // Without this, objections shown in one case would still be counted in the next.
  vi.clearAllMocks();
});

it.each(['CANCEL', 'the backdrop'])('answers a tap on %s with the period that it was given', async (tapped) => {
  answers.tapped = tapped;
  expect(await chooseReportDateRange(current)).toBe(current);
});

// Read as a moment, the first value is still 31 December in zones west of +14:00; cut to "2024-01"
// it stays January. Without an answer the month of the current start, May, is taken.
it.each([
  ['2024-01-01T00:00:00+14:00', new Date(2024, 0)],
  [undefined, new Date(2024, 4)],
])('takes the month as the picker writes it: %s', async (month, expected) => {
  Object.assign(answers, { tapped: 'MONTHLY_STATS', month });
  expect(await chooseReportDateRange(current)).toEqual(monthRange(expected));
});

// The year 2023 has exactly the 365 days allowed. Four years pass only without the limit.
it.each([
  ['2023-03-01', '2023-03-01', false],
  ['2023-01-01', '2023-12-31', false],
  ['2020-01-01', '2023-12-31', true],
])('accepts the days from %s to %s (without limit: %s)', async (start, end, noLimit) => {
  Object.assign(answers, { tapped: 'CUSTOM_DATE_RANGE', days: { start, end } });
  expect(await chooseReportDateRange(current, { noLimit })).toEqual(customRange(start, end));
  expect(answers.stayedOpen).toBe(false);
});

// An empty end makes no range, so the alert stays open without a word. From 1 January 2023 to 1
// January 2024 both ends count, which makes 366 days, one too many.
it.each([
  ['2023-03-01', '', []],
  ['2023-03-02', '2023-03-01', ['END_DATE_AFTER_START_DATE']],
  ['2023-01-01', '2024-01-01', ['CUSTOM_DATE_RANGE_DESC_365']],
])('stays open for the days from "%s" to "%s"', async (start, end, objections) => {
  Object.assign(answers, { tapped: 'CUSTOM_DATE_RANGE', days: { start, end } });
  expect(await chooseReportDateRange(current)).toBe(current);
  expect(answers.stayedOpen).toBe(true);
  expect(vi.mocked(showAlert).mock.calls.flat()).toEqual(objections);
});
