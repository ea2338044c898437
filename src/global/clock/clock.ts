/** What time it is: the one place to ask, so that a test or a demonstration can set it. */
let readClock: () => number = () => Date.now();

/** Milliseconds. */
export const now = (): number => readClock();

export const today = (): Date => new Date(now());

/** Replaces the clock; without an argument the device's own comes back. */
export function setClock(clock?: () => number) {
  readClock = clock ?? (() => Date.now());
}

const dayKey = () => today().toDateString();

/**
 * Calls back when another calendar day has begun: at midnight, or as soon as the page is looked at again after a night
 * in which timers slept. Returns the function that ends it.
 */
export function onDayChange(callback: () => void): () => void {
  let day = dayKey();
  let timer: ReturnType<typeof setTimeout>;

  const waitForMidnight = () => {
    const midnight = today();
    midnight.setHours(24, 0, 0, 0);
    timer = setTimeout(check, midnight.getTime() - now());
  };
  const check = () => {
    clearTimeout(timer);
    // First, so that a callback which ends the watch, or fails, finds the next timer set.
    waitForMidnight();
    if (dayKey() === day) return;
    day = dayKey();
    callback();
  };

  waitForMidnight();
  document.addEventListener('visibilitychange', check);
  return () => {
    clearTimeout(timer);
    document.removeEventListener('visibilitychange', check);
  };
}
