/*
 * Calls the milestone thunk with a bare dispatch and a state that holds only the modal flag, and
 * counts any dispatch as a celebration. The preferences are a map that is emptied before each
 * test, because a total noted in one would silence the next.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import type { RootState } from '../reducers/root-state';
import { checkIfMilestoneCompleted } from './milestones';

const preferences = vi.hoisted(() => new Map<string, string>());

vi.mock('./global-modal', () => ({ presentGlobalModal: vi.fn() }));
vi.mock('../stores/preferences', () => ({
  getPreference: async (key: string) => preferences.get(key),
  setPreference: async (key: string, value: string) => preferences.set(key, value),
}));

beforeEach(() => preferences.clear());

async function celebrates(before: number, after: number) {
  const dispatch = vi.fn();
  const getState = () => ({ ui: { globalModalShown: false } }) as RootState;
  await checkIfMilestoneCompleted(before, after)(dispatch, getState, undefined);
  return dispatch.mock.calls.length > 0;
}

// From 9 to 11 the count passes 10 without landing on it. 225 is neither a multiple of 50 nor an
// early milestone.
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
  expect(await celebrates(before, after)).toBe(expected);
});

it('celebrates a total once, however often it is reached', async () => {
  // The calls run in turn: the first notes 10, the second stops at it, and 20 is higher.
  expect([await celebrates(9, 10), await celebrates(9, 10), await celebrates(19, 20)]).toEqual([true, false, true]);
});
