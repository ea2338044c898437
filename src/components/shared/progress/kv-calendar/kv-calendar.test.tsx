/*
 * Drives the calendar by taps under a fixed clock, and compares the days it shows with the ranges
 * it announces. showCalendar starts each test on the evening of 30 September 2025 and returns the
 * readers and the recorded ranges. Later days and other time zones are simulated by changing the
 * clock or the browser's zone and then sending visibilitychange.
 */
import { h, render } from '@stencil/vitest';
import { afterEach, expect, it } from 'vitest';
import { cdp } from 'vitest/browser';
import { setClock } from '../../../../global/clock/clock';
import { toDayKey } from '../../../../global/clock/days';
import type { CalendarChangeDetail } from './calendar-days';
import './kv-calendar';

afterEach(() => setClock());

async function showCalendar(workoutDates: string[] = []) {
  // Months count from 0, so 8 is September. The date is built inside the function, so each call
  // means 23:00 in the time zone then in force.
  setClock(() => +new Date(2025, 8, 30, 23));
  const { root } = await render(<kv-calendar workoutDates={workoutDates} />, { waitForReady: false });
  const ranges: string[] = [];
  root.addEventListener('calendarChange', (change) => {
    const { start, end } = (change as CustomEvent<CalendarChangeDetail>).detail;
    ranges.push(`${toDayKey(start)} ${toDayKey(end)}`);
  });
  const title = () => root.querySelector('h2')?.textContent;
  await expect.poll(title).toBe('September 2025');
  const tap = (selector: string) => root.querySelector<HTMLElement>(selector)?.click();
  // Returns a reader, to be polled or called at once.
  const days = (selector: string) => () => [...root.querySelectorAll(selector)].map((day) => day.textContent);
  return { ranges, title, tap, days };
}

it('joins active days, narrows to a tapped day of the month before, and widens again', async () => {
  const { ranges, title, tap, days } = await showCalendar(['2025-08-31', '2025-09-01', '2025-09-02', '2025-09-04']);
  // Marks are withheld for 350 ms after a month appears, hence the poll. Only the 1st has an
  // active day on both sides.
  await expect.poll(days('.active')).toEqual(['31', '1', '2', '4']);
  expect(days('.active.before.after')()).toEqual(['1']);

  tap('.day');
  await expect.poll(title).toBe('Aug 31 - Sep 6, 2025');
  expect(days('.week:not(.collapsed) .day')()).toHaveLength(7);
  tap('[aria-label=PREVIOUS]');
  tap('[aria-label=SHOW_WHOLE_MONTH]');
  // PREVIOUS announced nothing, as a selected day blocks it. 31 August lies in September's grid,
  // so widening returns to September.
  expect(ranges).toEqual(['2025-08-31 2025-08-31', '2025-08-31 2025-10-04']);
});

it('stops at this month, until midnight brings the next', async () => {
  const { ranges, title, tap, days } = await showCalendar();
  tap('[aria-label=NEXT]');
  expect(ranges).toEqual([]);

  setClock(() => +new Date(2025, 9, 1, 7));
  document.dispatchEvent(new Event('visibilitychange'));
  await expect.poll(title).toBe('October 2025');
  expect(days('.today')()).toEqual(['1']);
  // October 2025 runs from a Wednesday to a Friday, so its full weeks reach from 28 September to 1
  // November.
  expect(ranges).toEqual(['2025-09-28 2025-11-01']);
});

it('shows the week of a day that was tapped while its month was on the way out', async () => {
  const { tap, days } = await showCalendar();
  tap('[aria-label=PREVIOUS]');
  // Follows without a wait, so the tap still hits September's buttons although August is already
  // set.
  tap('.today');
  await expect.poll(days('.week:not(.collapsed) .day')).toEqual(['28', '29', '30', '1', '2', '3', '4']);
});

it('stays on the tapped day after a flight', async () => {
  const session = cdp() as unknown as { send(method: string, options: object): Promise<void> };
  const land = async (timezoneId: string) => {
    await session.send('Emulation.setTimezoneOverride', { timezoneId });
    document.dispatchEvent(new Event('visibilitychange'));
  };
  await land('Europe/Berlin');
  const { ranges, tap, days } = await showCalendar();
  tap('.today');
  await land('America/New_York');
  await expect.poll(days('.selected-day.day')).toEqual(['30']);
  // Midnight in Berlin is 18:00 of the 29th in New York. The day is kept by name, so the second
  // announcement, made on landing, still says the 30th.
  expect(ranges).toEqual(['2025-09-30 2025-09-30', '2025-09-30 2025-09-30']);
  await land('');
});
