import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { PlayedTime } from './played-time';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

describe('played time', () => {
  it('counts while the player plays, however often that says so', () => {
    const played = new PlayedTime();
    vi.advanceTimersByTime(5000);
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

  it.each([true, false])('ends once, and for good (started: %s)', (hasStarted) => {
    const played = new PlayedTime();
    played.setPlaying(hasStarted);
    expect([played.end(), played.end()]).toEqual([true, false]);
    played.setPlaying(true);
    expect(vi.getTimerCount()).toBe(0);
  });
});
