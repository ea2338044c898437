/*
 * Decides from the number of workouts and the date of the last question whether to ask a member
 * for an opinion, and then records that it asked. The answers run later, from the buttons of the
 * alert, and don't change what is recorded.
 */
import { Capacitor } from '@capacitor/core';
import { millisecondsInDay } from 'date-fns/constants';
import { now } from '../global/clock/clock';
import { attempt } from '../global/cloud/attempt';
import { openPlayStoreReview, requestAppReview } from '../global/support-chat/app-review';
import { openSupportMessenger } from '../global/support-chat/support-chat';
import { translate } from '../global/translations/translate';
import { presentAlert } from '../global/ui/alert';
import { markEnjoyingWorkoutsAsked } from '../global/user-doc/user-doc-writes';
import type { WorkoutLog } from '../global/workout-logs/workout-log';
import type { Thunk } from './thunk';

/**
 * Matched exactly, whatever the last date; only above the highest does the pause decide. So 19
 * workouts bring no question, while 21 do if the last one was 126 days ago.
 */
const ASK_AT_COUNTS = [5, 10, 20];
const PAUSE_MS = 125 * millisecondsInDay;

/** At three of the first workouts, and from then on about three times a year. */
const isTimeToAsk = (count: number, lastAsked: number): boolean =>
  ASK_AT_COUNTS.includes(count) || (count > Math.max(...ASK_AT_COUNTS) && now() - lastAsked > PAUSE_MS);

/** Asks whether the member likes the workouts: who does is led to the store, who doesn't to us. */
export const checkIfPromptToRateKavora =
  (recent: WorkoutLog[] = []): Thunk<Promise<void>> =>
  async (_dispatch, getState) => {
    const { ui, auth, user } = getState();
    if (ui.globalModalShown || !auth.isAuthenticated) return;
    // A missing date counts as 0, so for a member who was never asked the pause is long over.
    if (!isTimeToAsk(recent.length, user.meta?.lastEnjoyingWorkoutsAsked ?? 0)) return;
    await presentAlert({
      header: translate('ENJOYING_WORKOUTS'),
      buttons: [
        { text: translate('SEND_FEEDBACK'), handler: () => void openSupportMessenger('enjoying-workout') },
        { text: translate('YES'), handler: () => void askForReview() },
      ],
    });
    // Comes after the alert: if presenting that fails, nothing is recorded.
    await attempt('rating prompt', markEnjoyingWorkoutsAsked);
  };

/**
 * iOS gets the review request at once, Android a second alert first; on any other platform a yes
 * has no further effect.
 */
async function askForReview() {
  const platform = Capacitor.getPlatform();
  if (platform === 'ios') await requestAppReview();
  if (platform !== 'android') return;
  await presentAlert({
    header: translate('PLEASE_REVIEW'),
    buttons: [
      { text: translate('NO_THANKS'), role: 'cancel' },
      { text: translate('RATE_KAVORA_GOOGLE_PLAY'), handler: () => void openPlayStoreReview() },
    ],
  });
}
