import { getRenderingRef } from '@stencil/core';
import { createStore } from '@stencil/store';

/** What time it is: the one place to ask, so that a test or a demonstration can set it. */
let readClock: () => number = () => Date.now();

/** Milliseconds. */
export const now = (): number => readClock();

/** Replaces the clock; without an argument the device's own comes back. */
export function setClock(clock?: () => number) {
  readClock = clock ?? (() => Date.now());
}

/** Has its readers drawn again when the day changes, or where it begins: after a flight the same date has other hours. */
const calendar = createStore({ dayStart: 0 });
const dayChanges = new EventTarget();
calendar.onChange('dayStart', () => dayChanges.dispatchEvent(new Event('change')));

let midnightTimer: ReturnType<typeof setTimeout> | undefined;

/**
 * Looks at the calendar now, at midnight, and as soon as the page is looked at again after a night in which timers
 * slept. Whoever asks for the day calls it anew, since midnight moves with the clock and its time zone.
 */
function followCalendar() {
  clearTimeout(midnightTimer);
  midnightTimer = setTimeout(followCalendar, new Date(now()).setHours(24, 0, 0, 0) - now());
  document.addEventListener('visibilitychange', followCalendar);
  calendar.state.dayStart = new Date(now()).setHours(0, 0, 0, 0);
}

/**
 * The date and time. A component that asks in `render` is drawn again as soon as another day has begun. What it works
 * out elsewhere stays as it is: that is for `onDayChange`, and for a query with a date in it `renewedDaily`.
 */
export function today(): Date {
  if (getRenderingRef()) {
    followCalendar();
    calendar.get('dayStart');
  }
  return new Date(now());
}

/** Calls back whenever another day has begun, or another time zone. Returns the function that ends it. */
export function onDayChange(callback: () => void): () => void {
  const tell = () => callback();
  followCalendar();
  dayChanges.addEventListener('change', tell);
  return () => dayChanges.removeEventListener('change', tell);
}

/** Begins a listener whose question names a day, and begins it anew each day. Returns the function that ends it. */
export function renewedDaily(listen: () => (() => void) | undefined): () => void {
  let stop = listen();
  const stopDays = onDayChange(() => {
    stop?.();
    stop = listen();
  });
  return () => {
    stopDays();
    stop?.();
  };
}
