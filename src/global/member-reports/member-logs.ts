import { collection, orderBy, query, where } from 'firebase/firestore';
import { firestoreDb } from '../cloud/firebase';
import { readFromCloud } from '../cloud/read';
import type { LearningLibraryLog, WorkoutLog } from '../workout-logs/workout-log';

/** Makes the read of a member's logs between two moments, both included, newest first. */
const readerOf =
  <Log>(name: string) =>
  async (uid: string, fromMs: number, toMs: number): Promise<Log[]> => {
    if (!firestoreDb) return [];
    const inPeriod = [where('timestampMillis', '>=', fromMs), where('timestampMillis', '<=', toMs)];
    return readFromCloud<Log>(
      query(collection(firestoreDb, 'users', uid, name), ...inPeriod, orderBy('timestampMillis', 'desc')),
    );
  };

export const getMemberWorkoutLogs = readerOf<WorkoutLog>('workoutLogs');

export const getMemberLearningLibraryLogs = readerOf<LearningLibraryLog>('learningLibraryLogs');
