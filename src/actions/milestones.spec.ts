import { expect, it, vi } from 'vitest';
import type { RootState } from '../reducers/root-state';
import { checkIfMilestoneCompleted } from './milestones';

vi.mock('@ionic/core', () => ({}));

it.each([
  [2, 3, true],
  [0, 3, false],
  [9, 11, false],
  [74, 75, true],
  [199, 200, true],
  [224, 225, false],
  [249, 250, true],
  [60, 50, false],
])('from %i to %i workouts there is a celebration: %s', async (before, after, expected) => {
  const dispatch = vi.fn();
  await checkIfMilestoneCompleted(before, after)(
    dispatch,
    () => ({ ui: { globalModalShown: false } }) as RootState,
    undefined,
  );
  expect(dispatch).toHaveBeenCalledTimes(expected ? 1 : 0);
});
