import { collection, getCountFromServer } from 'firebase/firestore';
import { firestoreDb } from '../cloud/firebase';
import { readFromCloud } from '../cloud/read';
import type { MonthlyStatsDoc } from '../statistics/member-months';
import { type StepTotals, sumSteps } from '../steps/step-log';
import { sumOf } from '../utils/numbers';
import { dayOf } from './tally';

export interface AllTimeTotals extends StepTotals {
  /** Days with a workout. */
  activeDays: number;
  workoutCount: number;
  workoutMinutes: number;
}

/** From the member's months. Their own document has these totals ready, but also what no employer may read. */
export async function readAllTimeTotals(uid: string): Promise<AllTimeTotals | undefined> {
  if (!firestoreDb) return undefined;
  const [months, counted] = await Promise.all([
    readFromCloud<Partial<MonthlyStatsDoc>>(collection(firestoreDb, 'users', uid, 'stats')),
    getCountFromServer(collection(firestoreDb, 'users', uid, 'workoutLogs')),
  ]);
  const logs = months.flatMap((month) => Object.values(month.workoutLogs ?? {}));
  return {
    ...sumSteps(months.flatMap((month) => Object.values(month.stepLogs ?? {}))),
    activeDays: new Set(logs.map(dayOf)).size,
    workoutCount: counted.data().count,
    workoutMinutes: sumOf(logs, (log) => log.minutesCompleted),
  };
}
