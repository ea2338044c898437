/*
 * Joins two live queries on one member, workouts and learning library, into a single result.
 * `listenIn` prepares a listener for one collection but starts nothing until it is given its
 * callbacks. The two prepared listeners go to `listenTogether` under the keys of `MemberLogs`, and
 * its return value ends the listening.
 */
import { collection, orderBy, type QueryDocumentSnapshot, query, type Unsubscribe, where } from 'firebase/firestore';
import { firestoreDb } from '../cloud/firebase';
import type { WithId } from '../cloud/firestore-documents';
import { type Failed, listenToAll, withId } from '../cloud/listen-to';
import { listenTogether } from '../cloud/listen-together';
import type { ReportDateRange } from '../date-range/date-range';
import { soundLog } from '../workout-logs/sound-log';
import type { LearningLibraryLog, WorkoutLog } from '../workout-logs/workout-log';

/** What a member did in a period, newest first. */
export interface MemberLogs {
  workouts: WorkoutLog[];
  articles: LearningLibraryLog[];
}

/** Calls back with all of a member's logs of a period, now and on every change. */
export function listenMemberLogs(
  uid: string,
  { startDate, endDate }: ReportDateRange,
  callback: (logs: MemberLogs) => void,
  failed?: Failed,
): Unsubscribe {
  const listenIn =
    <Log extends WorkoutLog>(name: string) =>
    (answered: (logs: Log[]) => void, failed?: Failed) => {
      if (!firestoreDb) return undefined;
      const logs = collection(firestoreDb, 'users', uid, name);
      // Both ends are included. Firestore leaves out documents without this field, so a log
      // without a moment is missing here.
      const inPeriod = [where('timestampMillis', '>=', +startDate), where('timestampMillis', '<=', +endDate)];
      const newestFirst = query(logs, ...inPeriod, orderBy('timestampMillis', 'desc'));
      // The path is the same for every period, so the two bounds in milliseconds are what tells
      // one period's listener from another's.
      const period = [logs.path, +startDate, +endDate].join('/');
      const toItem = (found: QueryDocumentSnapshot) => soundLog(withId(found) as WithId<Log>);
      return listenToAll<Log>(period, newestFirst, answered, failed, { toItem });
    };
  const questions = {
    workouts: listenIn<WorkoutLog>('workoutLogs'),
    articles: listenIn<LearningLibraryLog>('learningLibraryLogs'),
  };
  return listenTogether<MemberLogs>(questions, callback, failed);
}
