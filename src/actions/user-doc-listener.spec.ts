/*
 * Feeds snapshots of a member's document through receiveUserDoc and checks what reaches the store,
 * the content client, the player and the partner. The reducers and the thunk middleware are real,
 * while the player, the content client and the banner lookup are mocks. The tests share one store,
 * and receiveUserDoc remembers in its module whether a snapshot came before, so each test begins
 * from the sign-out and the empty settings of beforeEach.
 */
import { applyMiddleware, legacy_createStore as createStore } from 'redux';
import { thunk } from 'redux-thunk';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import type { StoredUserDoc } from '../global/user-doc/user-doc';
import { rootReducer } from '../reducers';
import { ActionType } from '../reducers/action-types';
import type { AppStore } from '../stores/app-store';
import { workoutSettingsStore } from '../stores/workout-settings';
import { getActiveChallengeBanner } from './challenge-banner';
import { receiveUserDoc } from './user-doc-listener';

const player = vi.hoisted(() => ({
  applyWorkoutSettings: vi.fn(),
  getGymPassId: vi.fn(() => 'gym-pass'),
  trackWellhubEvent: vi.fn(),
}));
const kvApi = vi.hoisted(() => ({ currentReleaseTimestamp: 0, changeEnvironment: vi.fn() }));

vi.mock('./workout-player', () => player);
vi.mock('./workout-player-analytics', () => player);
vi.mock('../global/content/content-client', () => ({ kvApi }));
vi.mock('../global/cloud/firebase', () => ({ firebaseAuth: undefined }));
vi.mock('../global/challenges/active-banner', () => ({
  findActiveChallengeBanner: async (environment: string) => ({ id: `banner of ${environment}` }),
}));
vi.mock('@ionic/core', () => ({}));

const store = createStore(rootReducer, undefined, applyMiddleware(thunk)) as AppStore;
const receive = (userDoc?: StoredUserDoc) => store.dispatch(receiveUserDoc(userDoc));

beforeEach(() => {
  store.dispatch({ type: ActionType.SIGN_OUT });
  // This uses up the first snapshot, which alone reports a sign-in to the partner. Clearing the
  // mocks afterwards drops that call and the settings handed over here.
  receive({ workoutSettings: {} });
  vi.clearAllMocks();
});

it('takes a record that is stored as null for one that the member doesn’t have', () => {
  receive({ integrations: { strava: { accessToken: 'token' } } });
  // Null must also wipe what the document before it brought: the strava token is gone afterwards,
  // and the plan still has its currentPlanSlug, as null.
  receive({ integrations: null, meta: null, entitlements: null, plan: null, account: null, profile: null } as never);
  const { integrations, meta, entitlements, plan } = store.getState().user;
  expect([integrations, meta, entitlements, plan]).toEqual([{}, {}, {}, { currentPlanSlug: null }]);
});

it('invites to the challenge of the account’s own environment, which only the document names', async () => {
  const early = store.dispatch(getActiveChallengeBanner());
  receive({ account: { env: 'beta' } });
  await early;
  // receiveUserDoc doesn't await the banner for the new environment, hence the polling.
  await vi.waitFor(() => expect(store.getState().challengeBanner.id).toBe('banner of beta'));
});

describe('a change of the member document', () => {
  const settings = { exerciseLength: 40, userWeightInLbs: 150 };

  it('hands its settings to the player, with the weight of the profile', () => {
    receive({ workoutSettings: settings, profile: { displayWeight: 180, weightType: 'lb' } });
    expect(player.applyWorkoutSettings).toHaveBeenCalledExactlyOnceWith({ ...settings, userWeightInLbs: 180 });
    expect(workoutSettingsStore.workoutSettings).toEqual(settings);
  });

  it('hands the weight on for a member who has never changed a setting', () => {
    receive({ profile: { displayWeight: 80, weightType: 'kg' } });
    // 80 kg are about 176.4 lb, and the player gets 176.
    expect(player.applyWorkoutSettings).toHaveBeenCalledExactlyOnceWith({ userWeightInLbs: 176 });
  });

  it.each([
    ['no document', undefined],
    ['emptied records', { account: null, profile: null } as unknown as StoredUserDoc],
    ['no environment and no profile', { account: { locale: 'de' }, workoutSettings: settings }],
  ])('with %s means the content of everybody', (_, userDoc) => {
    receive(userDoc);
    expect(kvApi.changeEnvironment).toHaveBeenCalledWith('prod');
    // The defaults must outlast the nulls: the environment falls back to prod, and the profile
    // keeps its displayWeight key.
    expect(store.getState().user).toMatchObject({ userLoaded: true, account: { env: 'prod' } });
    expect(store.getState().user.profile).toHaveProperty('displayWeight');
    // The partner heard of the member with the very first snapshot.
    expect(player.trackWellhubEvent).not.toHaveBeenCalled();
  });
});
