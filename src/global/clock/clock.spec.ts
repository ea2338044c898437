/*
 * Checks when a change of day is signalled: at midnight by a timer, or when the page becomes
 * visible again. Time starts at 23:00 on 14 January 2025, one hour before the first midnight.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { onDayChange, setClock } from './clock';

const HOUR = 60 * 60 * 1000;
const lookAtPage = () => document.dispatchEvent(new Event('visibilitychange'));

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2025, 0, 14, 23) });
  // A bare EventTarget is enough of a document, as the tests only send it visibilitychange.
  vi.stubGlobal('document', new EventTarget());
});

afterEach(() => {
  setClock();
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.unstubAllEnvs();
});

it('signals each midnight once, until it is ended', () => {
  const dayChanged = vi.fn();
  const end = onDayChange(dayChanged);

  vi.advanceTimersByTime(HOUR - 1);
  lookAtPage();
  expect(dayChanged).not.toHaveBeenCalled();
  // The first millisecond reaches midnight and the 24 hours after it the next one, hence two
  // signals.
  vi.advanceTimersByTime(1 + 24 * HOUR);
  expect(dayChanged).toHaveBeenCalledTimes(2);

  end();
  vi.advanceTimersByTime(24 * HOUR);
  lookAtPage();
  expect(dayChanged).toHaveBeenCalledTimes(2);
});

it('signals the new day when the page is looked at after a night in which timers slept', () => {
  const dayChanged = vi.fn();
  onDayChange(dayChanged);

  // Moves the clock without running any timer, as after sleep. Only the look at the page can
  // notice the new day, and the second look must not repeat it.
  setClock(() => new Date(2025, 0, 15, 7).getTime());
  lookAtPage();
  lookAtPage();
  expect(dayChanged).toHaveBeenCalledOnce();
});

it('signals a flight at whose end it is still the same date', () => {
  vi.stubEnv('TZ', 'Europe/Berlin');
  // 09:00 UTC is 10:00 in Berlin and 04:00 in New York, both on 15 January, so comparing dates
  // alone would miss the flight.
  setClock(() => Date.UTC(2025, 0, 15, 9));
  const dayChanged = vi.fn();
  onDayChange(dayChanged);

  vi.stubEnv('TZ', 'America/New_York');
  lookAtPage();
  lookAtPage();
  expect(dayChanged).toHaveBeenCalledOnce();
});

it('can be ended by the one who is told, who keeps it from nobody else', () => {
  const first = vi.fn(() => end());
  const second = vi.fn();
  const end = onDayChange(first);
  onDayChange(second);

  // These 25 hours contain two midnights. The first listener ends itself during the first one,
  // while the second still hears both.
  vi.advanceTimersByTime(HOUR + 24 * HOUR);
  expect([first.mock.calls.length, second.mock.calls.length]).toEqual([1, 2]);
});
