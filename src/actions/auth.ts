import { Capacitor } from '@capacitor/core';
import { onAuthStateChanged, sendEmailVerification as sendVerification } from 'firebase/auth';
import { accountMergeEnded } from '../global/auth/account-merge';
import { attempt } from '../global/cloud/attempt';
import { firebaseAuth } from '../global/cloud/firebase';
import { clearDeviceCopy, hasUnsentWrites } from '../global/cloud/unsent-writes';
import { answerOtherTabs, isAnotherTabAtWork } from '../global/environment/other-tabs';
import { KavoraMobile } from '../global/native/kavora-mobile';
import { showAddress } from '../global/routing/go-to';
import { shutdownSupportChat, trackSupportEvent } from '../global/support-chat/support-chat';
import { showErrorToast } from '../global/toast/toast';
import { translate } from '../global/translations/translate';
import { confirmAction } from '../global/ui/alert';
import { isAnythingAtStake } from '../global/ui/ask-before-discarding';
import { presentLoading, whileLoading } from '../global/ui/loading';
import { isVirginPulseOnlyUser } from '../global/user-doc/user-doc-writes';
import { ActionType } from '../reducers/action-types';
import { loadAppState, saveDeviceSettings } from '../stores/persisted-state';
import { clearPreferences, getPreference, setPreference } from '../stores/preferences';
import { setUserAssignments } from './assignments';
import { subscribeToCustomEditWorkouts } from './custom-workouts';
import { subscribeFavorites } from './favorites';
import { subscribeRecentWorkoutLogs } from './recent-workout-logs';
import { forgetDetour } from './sign-in-first';
import { signInUser } from './sign-in-sequence';
import type { Thunk } from './thunk';
import { subscribeUserDoc } from './user-doc-listener';

export { refreshUserAuth } from './sign-in-sequence';

/** Whose page this is. It never becomes another member's: it reloads instead. */
let pageMember: string | undefined;

/** Nothing is the page's business any more: it is about to be loaded anew. */
let isLeaving = false;

/** Follows who is signed in, in this tab and in the others. Started once. */
export const watchAuthState = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  if (!firebaseAuth) return;
  answerOtherTabs(async () => isAnythingAtStake() || hasUnsentWrites());
  onAuthStateChanged(firebaseAuth, async (user) => {
    if (isLeaving) return;
    const member = user && !isVirginPulseOnlyUser(user) ? user : undefined;
    if (pageMember && pageMember !== member?.uid) {
      // Somebody else came in, another tab signed out, or the account is gone. Nobody's data may land in another's.
      await dispatch(forgetMember());
      // Whose session has ended by itself comes back to what was never sent.
      if (member) await attempt('copy of the database', () => clearDeviceCopy());
      await accountMergeEnded();
      window.location.reload();
    } else if (!member && getState().user.hasSignedIn) {
      // The session of the last run has ended by itself. Whoever came by a partner may come back by it.
      await dispatch(forgetMember('oauth-login'));
      if (!(await loadAppState())?.user?.hasSignedIn) window.location.reload();
    } else if (!member) {
      dispatch({ type: ActionType.SIGN_OUT });
      forgetDetour();
    } else if (!pageMember) {
      pageMember = member.uid;
      await dispatch(signInUser(member));
    }
  });
};

/** Signs out everywhere on this device and starts afresh, at the address if one is given. The member may stay after all. */
export const signOut =
  (address?: string): Thunk<Promise<void>> =>
  async (dispatch) => {
    if (!(await mayEndSession())) return;
    if (address) showAddress(address);
    await dispatch(endSession());
    window.location.reload();
  };

/** The way out of a partner's sign-in: the device forgets the partner, who would otherwise stand in for "/login". */
export const chooseSignInMethod = (): Thunk<Promise<void>> => async (dispatch) => {
  if (!(await mayEndSession())) return;
  await dispatch(endSession());
  window.location.replace('/login');
};

/** Asks while something that the member did has yet to be sent. */
async function mayEndSession(): Promise<boolean> {
  const [isUnsent, isLeftElsewhere] = await whileLoading(() => Promise.all([hasUnsentWrites(), isAnotherTabAtWork()]));
  const isSure = (header: string, message: string) =>
    confirmAction({
      header,
      message,
      confirm: translate('SIGN_OUT'),
      cancel: translate('STAY_SIGNED_IN'),
      isDestructive: true,
    });
  if (isLeftElsewhere && !(await isSure(translate('SIGN_OUT_OTHER_TAB'), translate('SIGN_OUT_OTHER_TAB_DESC'))))
    return false;
  if (!isUnsent) return true;
  return isSure(translate('SIGN_OUT_UNSENT'), translate('SIGN_OUT_UNSENT_LOST'));
}

/** For what was written while the member was asked, or without asking, as on the first moments of a visit. */
const LAST_WRITES_MS = 1000;

/** No step that fails keeps the next from happening. The page must be loaded anew afterwards. */
const endSession = (): Thunk<Promise<void>> => async (dispatch) => {
  isLeaving = true;
  // The reload takes it away.
  await attempt('loading', () => presentLoading());
  await attempt('support event', () => trackSupportEvent('signed_out'));
  await attempt('support chat', () => shutdownSupportChat());
  await dispatch(stopMemberListeners());
  await attempt('last writes', () => hasUnsentWrites(LAST_WRITES_MS));
  await attempt('cloud sign-out', () => firebaseAuth?.signOut());
  await attempt('sign-in widget', () => document.querySelector('kv-firebase-ui-wrapper')?.reset());
  if (Capacitor.isNativePlatform()) await attempt('native sign-out', () => KavoraMobile.signOutNativeFirebase());
  await dispatch(forgetMember());
  await attempt('copy of the database', () => clearDeviceCopy());
};

/**
 * Takes from page and device what tells of the member: all but the database's copy, the device's own settings and one
 * preference, if named. However a session ends, this follows, and the page must be loaded anew afterwards.
 */
const forgetMember =
  (spared?: string): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    isLeaving = true;
    await dispatch(stopMemberListeners());
    await attempt('state', () => dispatch({ type: ActionType.SIGN_OUT }));
    // From here on nothing may be dispatched: it would store the former member's state again.
    await attempt('preferences', () => clearPreferences(spared));
    await attempt('device settings', () => saveDeviceSettings(getState()));
  };

const stopMemberListeners = (): Thunk<Promise<void>> => async (dispatch) => {
  await attempt('member document', () => dispatch(subscribeUserDoc(false)));
  await attempt('favorites', () => dispatch(subscribeFavorites(false)));
  await attempt('custom workouts', () => dispatch(subscribeToCustomEditWorkouts(false)));
  await attempt('recent logs', () => subscribeRecentWorkoutLogs(false));
  await attempt('assignments', () => dispatch(setUserAssignments(false)));
};

const CONFIRMATION_SENT_TO = 'confirmation-sent-to';

/** For a member who is told to look for the mail: nobody has sent one with the sign-up. */
export const ensureVerificationSent = (): Thunk<Promise<void>> => async (dispatch) => {
  const sentTo = await attempt('confirmation', () => getPreference(CONFIRMATION_SENT_TO));
  if (sentTo !== firebaseAuth?.currentUser?.email) await dispatch(sendEmailVerification());
};

/** Sends the signed-in member the mail that confirms the address. Resolves to whether it went; if not, it says so. */
export const sendEmailVerification = (): Thunk<Promise<boolean>> => async (dispatch, getState) => {
  const user = firebaseAuth?.currentUser;
  // The flag is down while a mail is on its way, so a second tap sends none.
  if (!user || !getState().auth.verifyEmailSent) return false;
  dispatch({ type: ActionType.SET_VERIFY_EMAIL_SENT, verifyEmailSent: false });
  try {
    await sendVerification(user);
    await attempt('confirmation', () => setPreference(CONFIRMATION_SENT_TO, user.email ?? ''));
    return true;
  } catch (error) {
    console.warn('confirmation mail not sent', error);
    void showErrorToast(translate('CONFIRM_EMAIL_NOT_SENT'));
    return false;
  } finally {
    dispatch({ type: ActionType.SET_VERIFY_EMAIL_SENT, verifyEmailSent: true });
  }
};
