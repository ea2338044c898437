/*
 * Checks that played time counts neither pauses nor jumps, recovers what a sleeping timer missed,
 * and ends once. Fake timers drive both the ticks and the clock, so the two can be moved apart.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { PlayedTime } from './played-time';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

describe('played time', () => {
  it('counts while the player plays, however often that says so', () => {
    const played = new PlayedTime();
    vi.advanceTimersByTime(5000);
    // The repeated start must not restart the timer: 1500 + 1500 ms give 3 ticks, the pause none,
    // and the last 2000 ms give 2.
    for (const [isPlaying, milliseconds] of [
      [true, 1500],
      [true, 1500],
      [false, 300_000],
      [true, 2000],
    ] as const) {
      played.setPlaying(isPlaying);
      vi.advanceTimersByTime(milliseconds);
    }
    expect(played.seconds).toBe(5);
  });

  it('makes up for what the timer slept through, as far as the media has moved', () => {
    const played = new PlayedTime();
    played.setPlaying(true);
    let position = 0;
    for (const [slept, moved] of [
      [0, 1],
      [600, 601],
      // The laptop was closed, and the class stood still with it.
      [30_000, 1],
      // A jump.
      [0, 121],
      // One from the locked screen.
      [60, 71],
    ]) {
      // Moves the clock without firing the timer, as sleep does.
      vi.setSystemTime(Date.now() + slept * 1000);
      vi.advanceTimersByTime(1000);
      position += moved;
      played.reached(position);
    }
    // The steps add 1, 601, 1, 1 and 61: the last moved 71 seconds, but only 61 had passed.
    expect(played.seconds).toBe(665);
    // It was paused there, and ends before the next tick.
    vi.setSystemTime(Date.now() + 30_000);
    played.setPlaying(false);
    played.reached(position + 20);
    expect(played.seconds).toBe(685);
  });

  it.each([true, false])('ends once, and for good (started: %s)', (hasStarted) => {
    const played = new PlayedTime();
    played.setPlaying(hasStarted);
    expect([played.end(), played.end()]).toEqual([true, false]);
    played.setPlaying(true);
    expect(vi.getTimerCount()).toBe(0);
  });
});
