import { now, today } from '../global/clock/clock';
import { attempt } from '../global/cloud/attempt';
import { appVersion } from '../global/environment/environment';
import { scheduleNextOnboardingPrompt, unansweredStep } from '../global/recommendations/onboarding-prompt';
import { goTo } from '../global/routing/go-to';
import { showOffer } from '../global/toast/toast';
import { translate } from '../global/translations/translate';
import { presentStackModal } from '../global/ui/modals';
import {
  type FeatureAnnouncement,
  getFeatureAnnouncements,
  markFeatureAnnouncementsSeen,
} from '../global/user-doc/feature-announcements';
import { markYearInReviewShareAsked } from '../global/user-doc/user-doc-writes';
import { memberOf } from '../stores/member';
import { getPreference, setPreference } from '../stores/preferences';
import { recentWorkoutLogsStore } from '../stores/recent-workout-logs';
import { holdBackPrompts, presentGlobalModal } from './global-modal';
import type { Thunk } from './thunk';

// What a member may be told or asked on reaching the home page. A mark that isn't saved only brings a prompt back.

/**
 * The answers come late on a slow line: who has gone on by then is not to be taken away from a workout. The questions are
 * no way that the member chose.
 */
const isHomeLeft = () => !/^\/(onboarding\/.*)?$/.test(window.location.pathname);

const markAnnouncementsSeen = () => void attempt('announcements seen', () => markFeatureAnnouncementsSeen(appVersion));

/** To somebody who has just signed up, nothing is news. */
export const checkForNewFeatures = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  const { auth, user } = getState();
  if (!auth.isAuthenticated) return console.debug('not logged in');
  if (user.userJustSignedUp) return markAnnouncementsSeen();
  const features = await attempt('announcements', () => getFeatureAnnouncements(user, appVersion));
  if (features?.length && !isHomeLeft()) await dispatch(showFeatureAnnouncements(features));
};

const showFeatureAnnouncements = (features: FeatureAnnouncement[]) =>
  presentGlobalModal(
    { component: 'kv-feature-modal', componentProps: { features }, cssClass: 'feature-modal', backdropDismiss: false },
    markAnnouncementsSeen,
  );

const VERIFY_EMAIL_ASKED = 'verify-email-asked';
const LAUNCHES_BEFORE_ASKING = 4;
const WEEK_MS = 7 * 24 * 60 * 60 * 1000;

const isVerifyEmailPromptDue = (lastAsked?: string): boolean => !lastAsked || now() - Number(lastAsked) > WEEK_MS;

export const checkIfPromptToVerifyEmail = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  const { ui, auth, localSettings, subscription } = getState();
  if (ui.globalModalShown || !auth.shouldShowVerifyEmail || localSettings.launchCount < LAUNCHES_BEFORE_ASKING) return;
  if (!auth.isAuthenticated) return console.debug('not logged in');
  if (subscription.source === 'kavora-youth') return;
  const isDue = isVerifyEmailPromptDue(await getPreference(VERIFY_EMAIL_ASKED));
  // Another prompt may have come meanwhile, this very one included.
  if (isDue && !getState().ui.globalModalShown) await dispatch(holdBackPrompts(showVerifyEmailToast));
};

/** Resolves when the toast has gone. One that can't come asks at another start, and holds no other prompt back. */
async function showVerifyEmailToast() {
  const toast = await showOffer({
    message: translate('VERIFY_EMAIL_DESC'),
    color: 'danger',
    buttons: [
      { side: 'end', text: translate('DISMISS'), role: 'cancel' },
      { side: 'end', text: translate('VERIFY'), handler: () => void openEditProfileModal() },
    ],
  });
  if (toast) await Promise.all([toast.onDidDismiss(), setPreference(VERIFY_EMAIL_ASKED, String(now()))]);
}

const openEditProfileModal = () => presentStackModal('kv-edit-profile-page', undefined, { backdropDismiss: false });

const DECEMBER = 11;
const LOGS_WORTH_A_REVIEW = 5;

/** Waits for the member's document: another device may have shown this year's already. */
export const checkShowYearInReview = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  const { ui, auth, user } = getState();
  if (ui.globalModalShown || isHomeLeft()) return;
  if (!auth.isAuthenticated) return console.debug('not logged in');
  if (!memberOf({ user }) || recentWorkoutLogsStore.recent.length < LOGS_WORTH_A_REVIEW) return;
  const year = today().getFullYear();
  if (today().getMonth() !== DECEMBER || (user.meta?.lastShareYearInReviewAsked ?? 0) >= year) return;
  await dispatch(showYearInReview(year));
};

const showYearInReview = (year: number) =>
  presentGlobalModal(
    { component: 'kv-year-in-review-page', componentProps: { year }, cssClass: 'kv-small-modal' },
    () => void attempt('year in review seen', markYearInReviewShareAsked),
  );

/** Once a week, takes a member to the questions that they haven't answered. */
export const checkOnboarding = (): Thunk<Promise<void>> => async (_dispatch, getState) => {
  const { user } = getState();
  if (isHomeLeft() || (user.account.nextOnboardingPrompt ?? 0) >= now()) return;
  void attempt('next onboarding prompt', () => scheduleNextOnboardingPrompt(1, 'weeks'));
  const step = unansweredStep(user);
  if (step) await goTo(step);
};
