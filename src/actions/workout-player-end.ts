import { AnalyticsEvent, trackEvent } from '../global/analytics/analytics';
import { endWatchWorkout } from '../global/apple-watch/apple-watch';
import { userChallengeIds } from '../global/challenges/user-challenge-ids';
import { callCloudFunction } from '../global/cloud/call-cloud-function';
import { kvApi } from '../global/content/content-client';
import { goToPage } from '../global/routing/go-to';
import { sleep } from '../global/utils/sleep';
import { markCollectionWorkoutCompleted } from '../global/workout-logs/collection-completions';
import { MINUTES_TO_SAVE, type WorkoutLog } from '../global/workout-logs/workout-log';
import { saveWorkoutLog } from '../global/workout-logs/workout-log-store';
import type { EngineWorkoutLog, WorkoutPlayer } from '../packages/workout-engine';
import { ActionType } from '../reducers/action-types';
import { recentWorkoutLogsStore } from '../stores/recent-workout-logs';
import type { Thunk } from './thunk';
import { trackWorkoutEnded } from './workout-player-analytics';
import { letScreenSleep } from './workout-player-screen';

/** Long enough for the save, and for the recent logs to tell of it. */
const BACKUP_DELAY = 10_000;

/** The member finished a workout, or ended it early. */
export const finishWorkout =
  (player: WorkoutPlayer, engineLog: EngineWorkoutLog): Thunk =>
  (dispatch, getState) => {
    const log: WorkoutLog = engineLog;
    console.debug('Workout Ended', log);
    void goToEndWorkoutPage(log);
    letScreenSleep();
    trackWorkoutEnded(log);

    const isKept = (log.minutesCompleted ?? 0) >= MINUTES_TO_SAVE;
    if (isKept && !player.hasWorkoutLogSaved && !player.workoutLogIsSaving) {
      const { user } = getState();
      const { workout } = player;
      log.challengeIds = userChallengeIds(user);
      player.workoutLogIsSaving = true;
      // Offline the save may take until long after the next workout has begun, whose own log is not saved yet.
      const isStillLoaded = () => player.workout === workout && player.hasWorkoutEnded;
      void saveWorkoutLog(log, user, () => isStillLoaded() && player.registerWorkoutSaved());
      void markCollectionWorkoutCompleted(log.collectionSlug, log.slug, log.id, log.minutesCompleted);
      void backupWorkoutLogIfMissing(kvApi.uid, log);
    }

    dispatch({ type: ActionType.END_WORKOUT });
    void endWatchWorkout(log);
  };

export const goToEndWorkoutPage = (log: WorkoutLog): Promise<void> =>
  goToPage('kv-end-workout-page', {
    // Texts, since they become parts of the address.
    caloriesBurned: String(log.calories ?? 0),
    minutesCompleted: String(log.minutesCompleted ?? 0),
    collectionSlug: log.collectionSlug,
    workoutSlug: log.slug,
    name: log.name,
    workoutLog: log,
  });

/** Sends the log a second way when it hasn't shown up among the member's logs. */
export async function backupWorkoutLogIfMissing(uid: string | undefined, log: WorkoutLog): Promise<void> {
  await sleep(BACKUP_DELAY);
  console.debug('checking for saved workout log');
  const { recent } = recentWorkoutLogsStore;
  if (!recent.length) return;
  if (recent.some((saved) => isSameLog(saved, log))) {
    console.debug('log found! already saved successfully');
    return;
  }

  console.debug('saving log because its not here after 10 seconds');
  try {
    const answer = await callCloudFunction<{ workoutLogSaved?: boolean }>('saveWorkoutLogBackup', { uid, log });
    if (answer?.workoutLogSaved) {
      void trackEvent(AnalyticsEvent.saved_workout_log_via_cf);
      console.debug('workout log saved via cloud function');
    } else {
      console.debug('workout already log saved');
    }
  } catch (error) {
    console.error('error sending log to firestore', error);
  }
}

/** The id tells a workout from the same one played the day before. */
const isSameLog = (a: WorkoutLog, b: WorkoutLog): boolean =>
  a.id === b.id &&
  a.collectionSlug === b.collectionSlug &&
  a.slug === b.slug &&
  a.minutesCompleted === b.minutesCompleted &&
  a.calories === b.calories;
