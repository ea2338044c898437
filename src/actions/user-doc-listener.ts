import { createMemberListener } from '../global/cloud/member-listener';
import { kvApi } from '../global/content/kv-api';
import { accountEnvironment, contentEnvironmentFor } from '../global/environment/environment';
import { recordsEqual } from '../global/organizations/org-access';
import { refreshReleaseData } from '../global/user-doc/release-data';
import type { StoredUserDoc } from '../global/user-doc/user-doc';
import { listenUserDoc, withWeightInLbs } from '../global/user-doc/user-doc-writes';
import type { WorkoutSettings } from '../packages/workout-engine';
import { workoutSettingsStore } from '../stores/workout-settings';
import { ActionType } from './action-types';
import { checkEmailVerificationRequired } from './global-modal';
import type { Thunk } from './thunk';
import { applyWorkoutSettings, getGymPassId, trackWellhubEvent } from './workout-player';

const switchListener = createMemberListener();

/** Feeds every change of the member's document into the application, or stops doing so. */
export const subscribeUserDoc =
  (on: boolean): Thunk<Promise<void>> =>
  async (dispatch) => {
    switchListener(on, () => listenUserDoc((userDoc) => dispatch(receiveUserDoc(userDoc))));
  };

/** The partner hears of a member once for each start of the application. */
let isFirstSnapshot = true;

/** What the player was last given: by its creation, from the store, or by a snapshot that it took. */
let acceptedSettings: Partial<WorkoutSettings> | undefined;

/** Handles a snapshot of the member's document; the steps build on each other. */
export const receiveUserDoc =
  (userDoc: StoredUserDoc = {}): Thunk =>
  (dispatch, getState) => {
    acceptedSettings ??= settingsForPlayer(getState().user);
    dispatch({ type: ActionType.SET_USER_DOC, userDoc });
    void dispatch(checkEmailVerificationRequired());
    workoutSettingsStore.workoutSettings = { ...userDoc.workoutSettings };
    refreshReleaseData(userDoc.meta?.releaseData, kvApi.currentReleaseTimestamp).catch((error) =>
      console.error('release data not saved', error),
    );
    if (isFirstSnapshot) void trackWellhubEvent(getGymPassId(getState().user), 'signin');
    void kvApi.changeEnvironment(contentEnvironmentFor(accountEnvironment(getState())));

    const settings = settingsForPlayer(userDoc);
    // While a workout plays the player refuses new settings; a later snapshot brings them again.
    const isRefused = getState().workoutPlayer.isPlaying;
    if (userDoc.workoutSettings && !isRefused && !recordsEqual(settings, acceptedSettings)) {
      acceptedSettings = settings;
      applyWorkoutSettings({ ...settings });
    }
    isFirstSnapshot = false;
  };

/** The member's settings with the weight of the profile, which the calories are worked out from. */
function settingsForPlayer({ workoutSettings, profile }: StoredUserDoc): Partial<WorkoutSettings> {
  const { weightInLbs } = withWeightInLbs({ ...profile });
  return weightInLbs ? { ...workoutSettings, userWeightInLbs: weightInLbs } : { ...workoutSettings };
}
