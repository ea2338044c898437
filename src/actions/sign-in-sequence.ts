import { Capacitor } from '@capacitor/core';
import { onIdTokenChanged, type User } from 'firebase/auth';
import {
  AnalyticsEvent,
  identifySignedInUser,
  logFirebaseEvent,
  trackEvent,
  trackPixelRegistration,
} from '../global/analytics/analytics';
import { type AuthClaims, toAuthUser } from '../global/auth/auth-user';
import { attempt } from '../global/cloud/attempt';
import { callCloudFunction } from '../global/cloud/call-cloud-function';
import { getCurrentUid } from '../global/cloud/current-uid';
import { getSignInProvider } from '../global/cloud/device-services';
import { firebaseAuth } from '../global/cloud/firebase';
import { QUIETLY } from '../global/cloud/settle-write';
import { kvApi } from '../global/content/content-client';
import { appVersion } from '../global/environment/environment';
import { identifySessionUser } from '../global/environment/session-recorder';
import { KavoraMobile } from '../global/native/kavora-mobile';
import { rememberPartner } from '../global/partners/code-sign-in';
import { configurePurchases } from '../global/purchases/app-stores';
import { bootSupportChat } from '../global/support-chat/support-chat';
import { startCustomerSurvey } from '../global/surveys/customer-survey';
import { isSupportedLanguage } from '../global/translations/languages';
import { markFeatureAnnouncementsSeen } from '../global/user-doc/feature-announcements';
import { hasVisited } from '../global/user-doc/release-data';
import { fillMissingNames } from '../global/user-doc/user-doc-writes';
import { ActionType } from '../reducers/action-types';
import { whenMemberKnown } from '../stores/member';
import { getPreference, setPreference } from '../stores/preferences';
import { setUserAssignments } from './assignments';
import { subscribeFavorites } from './favorites';
import { checkEmailVerificationRequired } from './global-modal';
import { subscribeRecentWorkoutLogs } from './recent-workout-logs';
import { checkActiveSubscription } from './subscription';
import type { Thunk } from './thunk';
import { loadLanguage, updateUserAccount } from './user';
import { subscribeUserDoc } from './user-doc-listener';

/**
 * Binds the application to the member who signed in, by whatever road. No page that needs a member shows before
 * `SIGN_IN`, so nothing on the way there may fail or wait for long.
 */
export const signInUser =
  (user: User): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const token = await attempt('ID token', () => user.getIdTokenResult());
    await attempt('content client', () => followIdToken(user, token?.token));
    await attempt('sign-in partner', rememberPartner);
    await attempt('native sign-in', () => ensureNativeFirebaseSignIn(user.uid));
    if (hasLeft(user)) return;
    void attempt('new account', () => dispatch(setUpNewUser(user)));
    const createdAt = Date.parse(user.metadata.creationTime ?? '') / 1000;
    void attempt('support chat', () => bootSupportChat(user, createdAt));
    void attempt('customer survey', () => startCustomerSurvey(user.email, user.uid, createdAt));
    void attempt('session recorder', () => identifySessionUser(user));
    void attempt('product analytics', () => identifySignedInUser(user, user.metadata.creationTime, getState()));
    void configurePurchases(user.uid);

    await attempt('language', () => dispatch(followAccountLanguage()));
    await attempt('recent logs', () => subscribeRecentWorkoutLogs(true));
    await attempt('member document', () => dispatch(subscribeUserDoc(true)));
    await attempt('favorites', () => dispatch(subscribeFavorites(true)));
    await attempt('assignments', () => dispatch(setUserAssignments()));
    fillNamesFromDisplayName(user);

    await dispatch(signIn(user, token?.claims));
    if (hasLeft(user)) return;
    // Both look at what `SIGN_IN` brought.
    void attempt('subscription', () => dispatch(checkActiveSubscription()));
    void attempt('e-mail gate', () => dispatch(checkEmailVerificationRequired()));
    if (!token) void refreshOnceOnline(() => dispatch(refreshUserAuth()));
  };

/** Whoever signs in on a new device reads on in the language of the account, which at later starts the device knows. */
const followAccountLanguage = (): Thunk => (dispatch, getState) => {
  if (getState().user.account.locale) return;
  whenMemberKnown(({ account: { locale } }) => {
    if (!locale || locale === kvApi.language || !isSupportedLanguage(locale)) return;
    void loadLanguage(locale).then(() => {
      // The store holds what the subscription is called.
      dispatch({ type: ActionType.SET_SUBSCRIPTION, subscription: getState().user.currentAccountStatus });
    });
  });
};

/** Refreshes what the member may do, after the backend changed it or an address was confirmed. */
export const refreshUserAuth = (): Thunk<Promise<void>> => async (dispatch) => {
  const user = firebaseAuth?.currentUser;
  if (!user) return;
  // Without it the account goes on saying that its address is not confirmed.
  await user.reload();
  const { claims } = await user.getIdTokenResult(true);
  await dispatch(signIn(user, claims));
};

const signIn =
  (user: User, claims?: AuthClaims): Thunk<Promise<void>> =>
  async (dispatch) => {
    const oAuthInitiated = (await attempt('sign-in partner', () => getPreference('oauth-login'))) ?? null;
    if (!hasLeft(user)) dispatch({ type: ActionType.SIGN_IN, user: toAuthUser(user), claims, oAuthInitiated });
  };

/** A sign-out may overtake a slow answer, which then must not bring the member back. */
const hasLeft = ({ uid }: User): boolean => getCurrentUid() !== uid;

const ONE_MINUTE = 60_000;

/** Tries now when the network is only slow, then with its return and every minute, until it has worked. */
async function refreshOnceOnline(refresh: () => Promise<void>): Promise<void> {
  for (;;) {
    try {
      if (navigator.onLine) return await refresh();
    } catch (error) {
      console.warn('claims not refreshed yet', error);
    }
    await onlineOrAfter(ONE_MINUTE);
  }
}

const onlineOrAfter = (milliseconds: number) =>
  new Promise<void>((resolve) => {
    const end = () => {
      clearTimeout(timer);
      window.removeEventListener('online', end);
      resolve();
    };
    const timer = setTimeout(end, milliseconds);
    window.addEventListener('online', end);
  });

/** The content client writes with the member's token, which changes every hour. */
function followIdToken(user: User, token = '') {
  kvApi.signIn(user.uid, token);
  if (!firebaseAuth) return;
  onIdTokenChanged(firebaseAuth, async (current) => {
    if (current?.uid !== user.uid) return;
    const newToken = await attempt('ID token', () => current.getIdToken());
    if (newToken) kvApi.restfire?.updateToken(newToken);
  });
}

/** The native layer of the phone has a sign-in of its own. */
async function ensureNativeFirebaseSignIn(uid: string): Promise<void> {
  if (!Capacitor.isNativePlatform()) return;
  const { authorized } = await KavoraMobile.isLoggedInNativeFirebase({ uid });
  if (authorized) return;
  const answer = await callCloudFunction<{ token: string }>('fetchCustomTokenCallable');
  if (!answer) return;
  const { success } = await KavoraMobile.logInToFirebaseWithCustomToken({ customToken: answer.token });
  console.debug('native sign-in', success);
}

/**
 * Finds out whether the member has just signed up. An account that the backend has prepared, for a partner or an
 * organisation, is older than its first sign-in: there the record says whether anybody has been here.
 */
const setUpNewUser =
  (user: User): Thunk<Promise<void>> =>
  async (dispatch) => {
    // The two times stay equal until the member signs in again by hand.
    if (await getPreference('account-created')) return;
    const { creationTime, lastSignInTime } = user.metadata;
    if (creationTime === lastSignInTime) return dispatch(beginAccount(user, kvApi.language));
    whenMemberKnown(({ account, meta }) => {
      if (hasVisited(meta)) return;
      void attempt('new account', () => dispatch(beginAccount(user, account.locale ?? kvApi.language)));
    });
  };

/** What happens once in the life of an account: it gets the language in which the member signed up. */
const beginAccount =
  (user: User, locale: string): Thunk<Promise<void>> =>
  async (dispatch) => {
    // The home page looks for news as soon as it knows the member.
    dispatch({ type: ActionType.SET_USER_JUST_SIGNED_UP });
    const details = { auth_provider: getSignInProvider(user) };
    logFirebaseEvent('kv_fa_create_account', details);
    void trackEvent(AnalyticsEvent.create_account, details);
    void attempt('locale', () => dispatch(updateUserAccount({ locale }, QUIETLY)));
    // The home page does this too, but a restart on the way there forgets that the member is new.
    void attempt('announcements seen', () => markFeatureAnnouncementsSeen(appVersion));
    trackPixelRegistration();
    await setPreference('account-created', 'true');
  };

/**
 * Providers know their members by one name; accounts made here are named by the sign-up itself. The store is not asked
 * what is missing: it may remember names whose write a restart cut off. Nor is the database before all of the record has
 * come: an answer of the questionnaire would pass for it, and lacks every name.
 */
function fillNamesFromDisplayName({ displayName }: User): void {
  if (displayName) whenMemberKnown(() => void attempt('names', () => fillMissingNames(displayName)));
}
