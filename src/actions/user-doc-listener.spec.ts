import { applyMiddleware, legacy_createStore as createStore } from 'redux';
import { thunk } from 'redux-thunk';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import type { StoredUserDoc } from '../global/user-doc/user-doc';
import { rootReducer } from '../reducers';
import type { AppStore } from '../stores/app-store';
import { workoutSettingsStore } from '../stores/workout-settings';
import { ActionType } from './action-types';
import { receiveUserDoc } from './user-doc-listener';

const player = vi.hoisted(() => ({
  applyWorkoutSettings: vi.fn(),
  getGymPassId: vi.fn(() => 'gym-pass'),
  trackWellhubEvent: vi.fn(),
}));
const kvApi = vi.hoisted(() => ({ currentReleaseTimestamp: 0, changeEnvironment: vi.fn() }));

vi.mock('./workout-player', () => player);
vi.mock('../global/content/kv-api', () => ({ kvApi }));
vi.mock('../global/cloud/firebase', () => ({ firebaseAuth: undefined }));
vi.mock('@ionic/core', () => ({}));

const store = createStore(rootReducer, undefined, applyMiddleware(thunk)) as AppStore;
const receive = (userDoc?: StoredUserDoc) => store.dispatch(receiveUserDoc(userDoc));

beforeEach(() => {
  vi.clearAllMocks();
});

describe('a change of the member document', () => {
  const settings = { exerciseLength: 40, userWeightInLbs: 150 };
  const profile = { displayWeight: 180, weightType: 'lb' as const };

  it('hands new settings to the player once, with the weight of the profile', () => {
    receive({ workoutSettings: settings, profile });
    expect(player.applyWorkoutSettings).toHaveBeenCalledExactlyOnceWith({ ...settings, userWeightInLbs: 180 });
    expect(workoutSettingsStore.workoutSettings).toEqual(settings);

    // Whatever else changes must not start a paused workout again.
    receive({
      workoutSettings: settings,
      profile: { ...profile, firstName: 'Anna' },
      plan: { currentPlanSlug: 'fitter' },
    });
    expect(player.applyWorkoutSettings).toHaveBeenCalledOnce();
  });

  it('brings settings again that came while a workout played', () => {
    const changed = { ...settings, exerciseLength: 20 };
    store.dispatch({ type: ActionType.UPDATE_WORKOUT_PLAYER, workoutPlayerState: { isPlaying: true } });
    receive({ workoutSettings: changed, profile });
    expect(player.applyWorkoutSettings).not.toHaveBeenCalled();

    store.dispatch({ type: ActionType.UPDATE_WORKOUT_PLAYER, workoutPlayerState: { isPlaying: false } });
    receive({ workoutSettings: changed, profile });
    expect(player.applyWorkoutSettings).toHaveBeenCalledExactlyOnceWith({ ...changed, userWeightInLbs: 180 });
  });

  it.each([
    ['no document', undefined],
    ['no environment and no profile', { account: { locale: 'de' }, workoutSettings: settings }],
  ])('with %s means the content of everybody', (_, userDoc) => {
    receive(userDoc);
    expect(kvApi.changeEnvironment).toHaveBeenCalledWith('prod');
    expect(store.getState().user).toMatchObject({ userLoaded: true, account: { env: 'prod' } });
  });
});
