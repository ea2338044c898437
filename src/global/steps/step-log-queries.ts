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
import { type Failed, listenToAll, listenToEach } from '../cloud/listen-to';
import { readFromCloudOrDevice } from '../cloud/read';
import type { StepLogDoc } from './step-log';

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
  return listenToEach(logs && query(logs, orderBy('stepDay', 'desc'), limit(count)), callback, failed, toStepLog);
}

/** An empty record for a day without steps. */
export async function getStepLogForDay(date: Date): Promise<Partial<StepLogDoc> | undefined> {
  const logs = stepLogsOf();
  return logs && ((await readFromCloudOrDevice<StepLogDoc>(doc(logs, toDayKey(date)))) ?? {});
}

/**
 * Calls back with the logs between two days ("yyyy-MM-dd"), both included, newest first: now and on every change. They are
 * the signed-in member's unless told whose.
 */
export function listenStepLogsInRange(
  from: string,
  to: string,
  callback: (logs: StepLogDoc[]) => void,
  failed?: Failed,
  uid?: string,
): Unsubscribe | undefined {
  const logs = stepLogsOf(uid);
  if (!logs) return undefined;
  const days = query(logs, where('stepDay', '>=', from), where('stepDay', '<=', to), orderBy('stepDay', 'desc'));
  return listenToAll<StepLogDoc>([logs.path, from, to].join('/'), days, callback, failed);
}
