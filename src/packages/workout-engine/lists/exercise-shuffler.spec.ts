/*
 * Shuffles fixed lists with seeded chances and checks what must hold for every order, since no
 * single order is expected. Slugs joined into one text let patterns find neighbours, and the last
 * tests cover lists that can't be sorted or are missing.
 */
import { describe, expect, it } from 'vitest';
import { exercise, exercises, slugs } from '../testing/sample-workout';
import { ExerciseShuffler } from './exercise-shuffler';

/** A small generator of chances, so that many different shuffles can be repeated. */
function chances(seed: number) {
  let state = seed;
  return () => {
    // The seed must not be 0, which would stay 0 for ever. From 1 on the result lies strictly
    // between 0 and 1, as `Math.random` callers expect.
    state = (state * 16807) % 2147483647;
    return state / 2147483647;
  };
}

const pushup = (slug: string) => exercise(slug, { isPushup: true });

describe('shuffling exercises', () => {
  it('keeps both sides together, push-ups apart, and loses nothing', () => {
    const list = [
      ...exercises('plank-left', 'squats', 'lunge-right', 'jumps', 'plank-right', 'crunches', 'lunge-left', 'bridge'),
      pushup('wide'),
      pushup('narrow'),
    ];
    const orders = new Set<string>();
    let clumps = 0;
    for (let seed = 1; seed <= 300; seed += 1) {
      // `shuffle` changes the list it gets, so each seed receives a copy and starts from the same
      // order.
      const shuffled = ExerciseShuffler.shuffle([...list], 'exerciseList', chances(seed));
      expect(new Set(shuffled)).toEqual(new Set(list));
      const order = slugs(shuffled);
      expect(order).toMatch(/plank-left plank-right|plank-right plank-left/);
      expect(order).toMatch(/lunge-left lunge-right|lunge-right lunge-left/);
      clumps += /wide narrow|narrow wide/.test(order) ? 1 : 0;
      orders.add(order);
    }
    expect(orders.size).toBeGreaterThan(250);
    expect(clumps).toBe(0);
  });

  it('comes to an end when push-ups can’t be parted', () => {
    const shuffled = ExerciseShuffler.shuffle([pushup('a'), pushup('b'), pushup('c')], 'exerciseList', chances(5));
    expect(shuffled).toHaveLength(3);
    // Two items never restart the pass: after five tries at index 1 the sixth visit moves on.
    expect(ExerciseShuffler.shuffle([pushup('a'), pushup('b')], 'exerciseList', chances(5))).toHaveLength(2);
  });

  it('names the list that is missing', () => {
    expect(() => ExerciseShuffler.shuffle(undefined, 'availableCooldowns')).toThrow(
      'Missing data for availableCooldowns',
    );
  });
});
