/*
 * Checks how chosen workouts turn into rows with headings and back, how week headings are counted
 * and what adding and removing does.
 */
import { expect, it } from 'vitest';
import { createOrderedSlugsAndKeys, type OrderRow } from '../../../../../global/challenges/dividers';
import {
  createChallengeFieldsFromSlugsAndDividers,
  weekDividers,
  withoutWorkout,
  withWorkoutsAdded,
} from './chosen-workouts';

const workout = (key: string): OrderRow => ({ kind: 'workout', key });
const divider = (key: string): OrderRow => ({ kind: 'divider', key });

// `core` is both a workout and a heading here, so only `kind` can tell the two rows apart. `gone`
// comes before the first heading and gets no entry.
it('keeps every workout through ordering, also one that no library holds or that is named like a heading', () => {
  const chosen = { workoutSlugs: ['gone', 'core', 'legs'], workoutSlugsWithDividers: { core: 'core', legs: 'core' } };
  const rows = createOrderedSlugsAndKeys(chosen);
  expect(rows).toEqual([workout('gone'), divider('core'), workout('core'), workout('legs')]);
  expect(createChallengeFieldsFromSlugsAndDividers(rows)).toEqual(chosen);
});

// Of four week headings in a row only `WEEK_4` stands directly over a workout, so the first three
// go, as does `Last` with nothing below it.
it('keeps only the headings that have workouts, and ends a section at an empty one', () => {
  const rows = [...weekDividers(4), workout('a'), divider(''), workout('b'), divider('Last')];
  const chosen = createChallengeFieldsFromSlugsAndDividers(rows);
  expect(chosen).toEqual({ workoutSlugs: ['a', 'b'], workoutSlugsWithDividers: { a: 'WEEK_4', b: '' } });
  expect(createOrderedSlugsAndKeys(chosen)).toEqual([divider('WEEK_4'), workout('a'), divider(''), workout('b')]);
});

it.each([
  [0, 0],
  [-1, 0],
  [1.5, 0],
  [Number.NaN, 0],
  [3, 3],
  [60, 60],
  [1e9, 999],
])('makes of %d weeks %d headings', (weeks, count) => {
  expect(weekDividers(weeks)).toHaveLength(count);
});

// Only `a` counts as a repeat in the first call, as it was chosen before; the second `c` is just
// left out. After its removal `a` is new again, even when given twice, and goes to the end.
it('adds no workout twice, and one that comes back under its old heading', () => {
  const start = { workoutSlugs: ['a', 'b'], workoutSlugsWithDividers: { a: 'WEEK_1' } };
  expect(withWorkoutsAdded(start, ['c', 'a', 'd', 'c'])).toMatchObject({
    chosen: { workoutSlugs: ['a', 'b', 'c', 'd'] },
    hadRepeats: true,
  });
  expect(withWorkoutsAdded(withoutWorkout(start, 'a'), ['a', 'a'])).toEqual({
    chosen: { workoutSlugs: ['b', 'a'], workoutSlugsWithDividers: { a: 'WEEK_1' } },
    hadRepeats: false,
  });
});
