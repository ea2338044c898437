/*
 * Combines two sources into a member's lifetime figures. The month documents give steps, active
 * days and minutes, while the number of workouts is counted on the server over the single logs.
 * Every answer of the listener on the months starts a new count, and the callback runs only when
 * that count is back.
 */
import { collection, getCountFromServer, type Unsubscribe } from 'firebase/firestore';
import { firestoreDb } from '../cloud/firebase';
import { type Failed, listenToAll, logFailure } from '../cloud/listen-to';
import type { MonthlyStatsDoc } from '../statistics/member-months';
import { type StepTotals, sumSteps } from '../steps/step-log';
import { sumOf } from '../utils/numbers';
import { dayOf } from './tally';

type Month = Partial<MonthlyStatsDoc>;

export interface AllTimeTotals extends StepTotals {
  /** Days with a workout. */
  activeDays: number;
  workoutCount: number;
  workoutMinutes: number;
}

/**
 * Calls back with a member's totals, now and whenever one of their months changes. Their own document has these ready, but
 * also what no employer may read.
 */
export function listenAllTimeTotals(
  uid: string,
  callback: (totals: AllTimeTotals) => void,
  failed: Failed = logFailure,
): Unsubscribe | undefined {
  // Without a database the callback never runs and there is nothing to unsubscribe from.
  if (!firestoreDb) return undefined;
  const [months, logs] = ['stats', 'workoutLogs'].map((name) => collection(firestoreDb!, 'users', uid, name));
  let newest: Month[];
  const answered = async (found: Month[]) => {
    newest = found;
    try {
      const counted = await getCountFromServer(logs);
      // The months may change again during the count. Comparing the arrays by identity drops the
      // older answer, so it can't overwrite newer totals.
      if (newest === found) callback({ ...totalsOf(found), workoutCount: counted.data().count });
    } catch (error) {
      failed(error);
    }
  };
  return listenToAll<Month>(`${months.path}/all`, months, answered, failed);
}

function totalsOf(months: Month[]): Omit<AllTimeTotals, 'workoutCount'> {
  // Two logs on one day make one active day; days with steps alone add none.
  const logs = months.flatMap((month) => Object.values(month.workoutLogs ?? {}));
  return {
    ...sumSteps(months.flatMap((month) => Object.values(month.stepLogs ?? {}))),
    activeDays: new Set(logs.map(dayOf)).size,
    workoutMinutes: sumOf(logs, (log) => log.minutesCompleted),
  };
}
