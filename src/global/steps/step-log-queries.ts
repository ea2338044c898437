import { subDays } from 'date-fns';
import {
  collection,
  doc,
  limit,
  orderBy,
  type QueryDocumentSnapshot,
  query,
  type Unsubscribe,
  where,
} from 'firebase/firestore';
import { renewedDaily, today } from '../clock/clock';
import { toDayKey } from '../clock/days';
import { getCurrentUid } from '../cloud/current-uid';
import { firestoreDb } from '../cloud/firebase';
import { type Failed, listenTo, listenToAll } from '../cloud/listen-to';
import { readFromCloud, readFromCloudOrDevice } from '../cloud/read';
import { type StepLogDoc, type StepTotals, sumSteps } from './step-log';

const stepLogsOf = (uid = getCurrentUid()) =>
  uid && firestoreDb ? collection(firestoreDb, 'users', uid, 'stepLogs') : undefined;

const toStepLog = (day: QueryDocumentSnapshot) => day.data() as StepLogDoc;

/** Calls back with the member's logs of today and the six days before, newest first, now and on every change. */
export function listenRecentStepLogs(callback: (logs: StepLogDoc[]) => void, failed?: Failed): Unsubscribe | undefined {
  const logs = stepLogsOf();
  if (!logs) return undefined;
  return renewedDaily(() => {
    const recent = query(logs, where('stepDay', '>=', toDayKey(subDays(today(), 6))), orderBy('stepDay', 'desc'));
    return listenToAll<StepLogDoc>(logs.path, recent, callback, failed);
  });
}

/** Calls back with the member's newest logs, now and on every change. */
export function listenNewestStepLogs(
  count: number,
  callback: (logs: StepLogDoc[]) => void,
  failed?: Failed,
): Unsubscribe | undefined {
  const logs = stepLogsOf();
  return listenTo(logs && query(logs, orderBy('stepDay', 'desc'), limit(count)), callback, failed, toStepLog);
}

/** An empty record for a day without steps. */
export async function getStepLogForDay(date: Date): Promise<Partial<StepLogDoc> | undefined> {
  const logs = stepLogsOf();
  return logs && ((await readFromCloudOrDevice<StepLogDoc>(doc(logs, toDayKey(date)))) ?? {});
}

/** The logs between two days ("yyyy-MM-dd"), both included, newest first. */
function stepLogsInRange(from: string, to: string, uid?: string) {
  const logs = stepLogsOf(uid);
  return logs && query(logs, where('stepDay', '>=', from), where('stepDay', '<=', to), orderBy('stepDay', 'desc'));
}

/** Calls back with the signed-in member's logs of these days, now and on every change. */
export const listenStepLogsInRange = (
  from: string,
  to: string,
  callback: (logs: StepLogDoc[]) => void,
  failed?: Failed,
): Unsubscribe | undefined =>
  listenToAll<StepLogDoc>([stepLogsOf()?.path, from, to].join('/'), stepLogsInRange(from, to), callback, failed);

/** What was walked on these days: by the signed-in member unless told by whom. */
export async function sumStepsInRange(from: string, to: string, uid?: string): Promise<StepTotals> {
  const logs = stepLogsInRange(from, to, uid);
  return sumSteps(logs ? await readFromCloud<StepLogDoc>(logs) : []);
}
