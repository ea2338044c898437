/*
 * Sends one list of actions, marked with the text SECRET, through both filters: first each action
 * alone, then the state that the reducer builds from them all. A slice that keeps its mark gives
 * itself away in the JSON.
 */
import { expect, it } from 'vitest';
import type { AuthUser } from '../global/auth/auth-user';
import type { CustomWorkoutDoc } from '../global/custom-workouts/custom-workout';
import { rootReducer } from '../reducers';
import { type Action, ActionType } from '../reducers/action-types';
import { recordedAction, recordedState } from './recorded-session';

it('shows the recorder neither tokens nor custom workouts', () => {
  const integrations = { fitbit: { access_token: 'SECRET' } };
  const workout = { id: '-a', name: 'SECRET', exercises: [] };
  const actions = [
    {
      type: ActionType.SIGN_IN,
      user: { uid: 'ada', accessToken: 'SECRET' } as unknown as AuthUser,
      oAuthInitiated: null,
    },
    { type: ActionType.SET_USER_DOC, userDoc: { integrations } },
    { type: ActionType.SET_USER_INTEGRATIONS, integrations },
    { type: ActionType.SET_CUSTOM_EDIT_WORKOUTS, customWorkouts: [workout as unknown as CustomWorkoutDoc] },
    { type: ActionType.SET_EDIT_WORKOUT, editWorkout: { name: 'SECRET' } },
    { type: ActionType.EDIT_WORKOUT_ADD_EXERCISES, slugs: ['SECRET'] },
    {
      type: ActionType.UPDATE_WORKOUT_PLAYER,
      workoutPlayerState: {
        workoutName: 'SECRET',
        exercises: [{ name: 'SECRET', url: '', isBreak: false, isDownloaded: true }],
      },
    },
  ] satisfies Action[];

  // Nothing but the type may stay: a payload stripped only in part fails as well.
  for (const action of actions) expect(recordedAction(action)).toEqual({ type: action.type });

  const state = actions.reduce(rootReducer, rootReducer(undefined, { type: ActionType.SIGN_OUT }));
  // Shows that the mark has reached the state at all. Without this, the next check would also pass
  // if the reducer had stored none of it.
  expect(JSON.stringify(state)).toContain('SECRET');
  expect(JSON.stringify(recordedState(state))).not.toContain('SECRET');
});
