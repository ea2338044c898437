/*
 * Stores a workout log under the caller's own user, and answers whether it was new.
 */
import type { WorkoutLog } from '../../src/global/workout-logs/workout-log';
import { isDocumentId } from '../read-by-id';
import { callable, Refusal } from './cloud-function';

/** Saves a finished workout that hasn't reached the member's logs; one that has stays as it is. */
export const saveWorkoutLogBackup = callable(async ({ log }, { uid }, { firestore }) => {
  if (!isWorkoutLog(log)) throw new Refusal('invalid-argument', 'A backup needs a workout log.');
  const logs = firestore.collection(`users/${uid}/workoutLogs`);
  // The log's own id names the document, so sending the same log again finds it and answers false.
  // Without an id, a new one is made.
  const document = log.id ? logs.doc(log.id) : logs.doc();
  const workoutLogSaved = await firestore.runTransaction(async (transaction) => {
    if ((await transaction.get(document)).exists) return false;
    // The id comes after the spread, so the stored log carries its document's id even if it came
    // without one.
    transaction.create(document, { ...log, id: document.id });
    return true;
  });
  return { workoutLogSaved };
});

function isWorkoutLog(value: unknown): value is WorkoutLog {
  if (typeof value !== 'object' || value === null) return false;
  const { id, minutesCompleted, timestampMillis } = value as WorkoutLog;
  return (!id || isDocumentId(id)) && typeof minutesCompleted === 'number' && typeof timestampMillis === 'number';
}
