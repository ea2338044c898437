import { type Firestore, writeBatch } from 'firebase/firestore';
import { appStore } from '../../stores/app-store';
import { AnalyticsEvent, trackEvent } from '../analytics/analytics';
import { callCloudFunction } from '../cloud/call-cloud-function';
import { getCurrentUid } from '../cloud/current-uid';
import { firestoreDb } from '../cloud/firebase';
import { QUIETLY, settleWrite, type WriteOutcome } from '../cloud/settle-write';
import { showErrorToast } from '../toast/toast';
import { translate } from '../translations/translate';
import { addTickOfLog } from './collection-completions';
import { type LogSave, logSaveOf, setLogSave } from './log-saves';
import { MINUTES_TO_SAVE, type WorkoutLog } from './workout-log';
import { addWorkoutLog } from './workout-log-store';

/** A write that is unconfirmed for so long may be stuck while other requests get through. */
const BACKUP_DELAY_MS = 10_000;

/** Whether what was played leaves a log behind. */
export const isLogKept = (minutesCompleted = 0): boolean => minutesCompleted >= MINUTES_TO_SAVE && !!getCurrentUid();

/**
 * Saves what a player has played and ticks its collection, both or neither. A log that is refused, or stays
 * unconfirmed, is sent a second way; the member is told when it is lost. The log has its id before the first wait, and
 * `logSaveOf` follows it from then on, so no screen needs to wait for the answer.
 */
export async function keepWorkoutLog(log: WorkoutLog): Promise<WriteOutcome> {
  const db = firestoreDb;
  const uid = getCurrentUid();
  if (!db || !isLogKept(log.minutesCompleted)) return undefined;

  const sessionsBefore = appStore.getState()?.user.allTimeStats?.totalSessions ?? 0;
  const write = writeWithTick(db, log);
  const logId = log.id as string;
  const state = () => logSaveOf(logId)?.state;
  const report = (next: LogSave['state']) =>
    state() !== 'written' && setLogSave(logId, { state: next, sessionsBefore });
  report('saving');

  const backUp = async () => {
    // The backend would file it with whoever is signed in by now.
    if (state() !== 'written' && getCurrentUid() === uid && (await backupWorkoutLogIfMissing(uid, log)))
      report('written');
    return state() === 'written';
  };
  const backupTimer = setTimeout(backUp, BACKUP_DELAY_MS);

  const ending = write
    .finally(() => clearTimeout(backupTimer))
    .then(
      () => report('written'),
      async (error) => {
        console.error('workout log not saved', error);
        if (!(await backUp())) throw error;
        // The tick was refused with the log.
        if (getCurrentUid() === uid) void settleWrite(writeTick(db, log), QUIETLY);
      },
    );
  return settleWrite(ending, {
    onRefused: () => {
      report('failed');
      void showErrorToast(translate('LOG_NOT_SAVED'));
    },
    // The end page says it.
    onPending: () => report('pending'),
  });
}

async function writeWithTick(db: Firestore, log: WorkoutLog): Promise<void> {
  const batch = writeBatch(db);
  addWorkoutLog(batch, log, appStore.getState()?.user);
  addTickOfLog(batch, log);
  await batch.commit();
}

async function writeTick(db: Firestore, log: WorkoutLog): Promise<void> {
  const batch = writeBatch(db);
  addTickOfLog(batch, log);
  await batch.commit();
}

/** Whether the backend has the log now. It leaves one alone that it had before. */
async function backupWorkoutLogIfMissing(uid: string | undefined, log: WorkoutLog): Promise<boolean> {
  try {
    const answer = await callCloudFunction<{ workoutLogSaved?: boolean }>('saveWorkoutLogBackup', { uid, log });
    if (answer?.workoutLogSaved) void trackEvent(AnalyticsEvent.saved_workout_log_via_cf);
    return !!answer;
  } catch (error) {
    console.error('error sending log to firestore', error);
    return false;
  }
}
