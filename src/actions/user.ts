import { Capacitor } from '@capacitor/core';
import { AnalyticsEvent, trackEvent } from '../global/analytics/analytics';
import type { WriteOptions, WriteOutcome } from '../global/cloud/settle-write';
import { kvApi } from '../global/content/content-client';
import { trackSupportEvent } from '../global/support-chat/support-chat';
import { whileLoading } from '../global/ui/loading';
import type { UserAccount, UserIntegrations } from '../global/user-doc/user-doc';
import {
  saveUserIntegrations,
  saveWorkoutSettingsDoc,
  updateUserAccountDoc,
  updateUserProfile,
} from '../global/user-doc/user-doc-writes';
import { within } from '../packages/kv-api';
import type { WorkoutSettings } from '../packages/workout-engine';
import { type Action, ActionType } from '../reducers/action-types';
import type { Thunk } from './thunk';
import { applyWorkoutSettings } from './workout-player';

/** Changes fields of the member's account, in the store at once. */
export const updateUserAccount =
  (account: Partial<UserAccount>, options?: WriteOptions): Thunk<Promise<WriteOutcome>> =>
  async (dispatch) => {
    dispatch({ type: ActionType.SET_USER_ACCOUNT, account });
    return updateUserAccountDoc(account, options);
  };

export const updateUserIntegrations =
  (integrations?: UserIntegrations): Thunk<Promise<void>> =>
  async (dispatch) => {
    if (!integrations) return;
    void saveUserIntegrations(integrations);
    dispatch({ type: ActionType.SET_USER_INTEGRATIONS, integrations });
  };

/** Gets texts, content and voice in another language. What is drawn already stays as it was. */
export async function loadLanguage(locale: string): Promise<void> {
  if (Capacitor.isNativePlatform()) await removeVoiceCues();
  await kvApi.changeLanguage(locale);
}

/** The page is covered meanwhile, and the device remembers the choice too. */
const LANGUAGE_PATIENCE_MS = 5000;

/** Changes the language of texts, content and voice, which takes a reload. */
export const setUserLocale =
  (locale: string): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const before = getState().user.account.locale;
    const isChanged = await whileLoading(async () => {
      dispatch({ type: ActionType.SET_USER_LOCALE, locale });
      const outcome = await dispatch(updateUserAccount({ locale }, { patienceMs: LANGUAGE_PATIENCE_MS }));
      if (outcome === 'failed') return false;
      // What hasn't come by then comes after the reload.
      await within(LANGUAGE_PATIENCE_MS, loadLanguage(locale));
      return true;
    });
    if (isChanged) window.location.reload();
    else dispatch({ type: ActionType.SET_USER_ACCOUNT, account: { locale: before } });
  };

/** They are fetched again in the new language. */
async function removeVoiceCues() {
  try {
    const { Directory, Filesystem } = await import('@capacitor/filesystem');
    await Filesystem.rmdir({ path: '/voices', directory: Directory.Data, recursive: true });
  } catch (error) {
    console.debug('err removing dir', error);
  }
}

/** Takes a JPEG data URL. */
export const updateProfilePhoto =
  (photo: string): Thunk<Promise<void>> =>
  async (dispatch) => {
    dispatch({ type: ActionType.USER_PROFILE_PHOTO_UPLOADING, photo });
    await updateUserProfile({ photo });
    dispatch({ type: ActionType.USER_PROFILE_PHOTO_UPLOADED });
  };

/** What the member chose on this device. The store learns of it from their document. */
export const updateUserWorkoutSettings =
  (settings?: Partial<WorkoutSettings>): Thunk<Promise<void>> =>
  async () => {
    if (!settings) return;
    applyWorkoutSettings(settings, { isChosenHere: true });
    void saveWorkoutSettingsDoc(settings);
  };

/** Counts a session ahead of the backend. Given the total from before its save, it can't count one twice. */
export const increaseSessionCount = (sessionsBefore?: number): Action<ActionType.INCREASE_SESSION_COUNT> => ({
  type: ActionType.INCREASE_SESSION_COUNT,
  sessionsBefore,
});

export const exitBeta = (): Thunk<Promise<void>> => async (dispatch) => {
  trackSupportEvent('exit_beta');
  void trackEvent(AnalyticsEvent.exit_beta);
  await dispatch(updateUserAccount({ env: 'prod' }));
};
