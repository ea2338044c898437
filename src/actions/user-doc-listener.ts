import { firebaseAuth } from '../global/cloud/firebase';
import { createMemberListener } from '../global/cloud/member-listener';
import { kvApi } from '../global/content/content-client';
import { accountEnvironment, contentEnvironmentFor } from '../global/environment/environment';
import { refreshReleaseData } from '../global/user-doc/release-data';
import type { StoredUserDoc } from '../global/user-doc/user-doc';
import { listenUserDoc, withWeightInLbs } from '../global/user-doc/user-doc-writes';
import { sleep } from '../global/utils/sleep';
import type { WorkoutSettings } from '../packages/workout-engine';
import { ActionType } from '../reducers/action-types';
import { workoutSettingsStore } from '../stores/workout-settings';
import { getActiveChallengeBanner } from './challenge-banner';
import { checkEmailVerificationRequired } from './global-modal';
import type { Thunk } from './thunk';
import { applyWorkoutSettings } from './workout-player';
import { getGymPassId, trackWellhubEvent } from './workout-player-analytics';

const switchListener = createMemberListener();

/** Feeds every change of the member's document into the application, or stops doing so. */
export const subscribeUserDoc =
  (on: boolean): Thunk<Promise<void>> =>
  async (dispatch) => {
    switchListener(on, (failed) => {
      console.debug('subscribe to user doc listener');
      let latest: StoredUserDoc | undefined;
      let isOn = true;
      const stop = listenUserDoc(async (userDoc) => {
        const isGone = Boolean(latest && !userDoc);
        latest = userDoc;
        // A new member has no record yet. Where there was one, the account may be gone: what is written now would stay.
        if (isGone && !(await isAccountThere())) return;
        if (isOn && latest === userDoc) dispatch(receiveUserDoc(userDoc));
      }, failed);
      if (!stop) return undefined;
      return () => {
        console.debug('unsubscribe from user doc listener');
        isOn = false;
        stop();
      };
    });
  };

/** Deleting an account takes its record first, or last. */
const DELETION_MS = 3000;

/** Asks the authentication service, which ends the session of an account that is gone. */
async function isAccountThere(): Promise<boolean> {
  await sleep(DELETION_MS);
  try {
    await firebaseAuth?.currentUser?.reload();
    return true;
  } catch (error) {
    console.warn('the record of the member is gone', error);
    return false;
  }
}

/** The partner hears of a member once for each start of the application. */
let isFirstSnapshot = true;

/** Handles a snapshot of the member's document; the steps build on each other. */
export const receiveUserDoc =
  (userDoc: StoredUserDoc = {}): Thunk =>
  (dispatch, getState) => {
    const formerEnvironment = accountEnvironment(getState());
    dispatch({ type: ActionType.SET_USER_DOC, userDoc });
    if (accountEnvironment(getState()) !== formerEnvironment) void dispatch(getActiveChallengeBanner());
    void dispatch(checkEmailVerificationRequired());
    workoutSettingsStore.workoutSettings = { ...userDoc.workoutSettings };
    refreshReleaseData(userDoc.meta?.releaseData, kvApi.currentReleaseTimestamp).catch((error) =>
      console.error('release data not saved', error),
    );
    if (isFirstSnapshot) void trackWellhubEvent(getGymPassId(getState().user), 'signin');
    void kvApi.changeEnvironment(contentEnvironmentFor(accountEnvironment(getState())));

    applyWorkoutSettings(settingsForPlayer(userDoc));
    isFirstSnapshot = false;
  };

/** The member's settings with the weight of the profile, which the calories are worked out from. */
function settingsForPlayer({ workoutSettings, profile }: StoredUserDoc): Partial<WorkoutSettings> {
  const { weightInLbs } = withWeightInLbs({ ...profile });
  return weightInLbs ? { ...workoutSettings, userWeightInLbs: weightInLbs } : { ...workoutSettings };
}
