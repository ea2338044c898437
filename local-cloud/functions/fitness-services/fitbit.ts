import { randomUUID } from 'node:crypto';
import { eachDayOfInterval, subDays } from 'date-fns';
import type { Firestore } from 'firebase-admin/firestore';
import { toDayKey } from '../../../src/global/clock/days';
import type { StepLogDoc } from '../../../src/global/steps/step-log';
import { writeDocuments } from '../../documents';
import { sampleWorkoutLog } from '../../members/sample-logs';
import { chanceFor } from '../../pictures/chance';
import { callable, Refusal } from '../cloud-function';
import { exchangeCode, readConnected } from './grants';

const METERS_A_STEP = 0.74;
/** How far back the made-up tracker remembers. */
const RECORDED_DAYS = 400;

/** Exchanges the code of the caller's visit at Fitbit for a token. */
export const fitbitAuth = callable(async ({ code, redirectUri }, { uid }, { firestore }) => ({
  success: await exchangeCode(firestore, String(code), { service: 'fitbit', uid, redirectUri: String(redirectUri) }),
}));

/** Brings in the steps of a period, without one those of the last week, if Fitbit is what counts the member's steps. */
export const fitbitGetAllSteps = callable(async ({ startDate, endDate }, { uid }, { firestore }) => {
  if (!isTimeOrNone(startDate) || !isTimeOrNone(endDate)) throw new Refusal('invalid-argument', 'Name a period in ms.');
  const { stepSource } = await readConnected(firestore, uid, 'fitbit');
  if (stepSource === 'fitbit') await importSteps(firestore, uid, startDate, endDate);
});

/** Brings in the last week's steps and the latest workout, as far as the member has chosen them. */
export const fitbitSyncAll = callable(async (_data, { uid }, { firestore }) => {
  const { integrations, stepSource } = await readConnected(firestore, uid, 'fitbit');
  if (stepSource === 'fitbit') await importSteps(firestore, uid);
  if (integrations.fitbit?.readWorkoutsFrom) await importYesterdaysWalk(firestore, uid);
});

const isTimeOrNone = (value: unknown): value is number | undefined => value === undefined || Number.isFinite(value);

async function importSteps(firestore: Firestore, uid: string, from = +subDays(Date.now(), 6), to = Date.now()) {
  const now = Date.now();
  const [start, end] = [Math.max(from, +subDays(now, RECORDED_DAYS)), Math.min(to, now)];
  if (start > end) return;
  const logs = eachDayOfInterval({ start, end }).map((day): StepLogDoc => {
    const stepDay = toDayKey(day);
    // The same with every sync.
    const stepCount = Math.round(chanceFor(`${stepDay} ${uid}`).between(4000, 13_000));
    const distanceMeters = Math.round(stepCount * METERS_A_STEP);
    return { stepDay, stepCount, distanceMeters, source: 'fitbit', lastSyncTimestampMillis: now };
  });
  await writeDocuments(firestore, new Map(logs.map((log) => [`users/${uid}/stepLogs/${log.stepDay}`, log])));
}

async function importYesterdaysWalk(firestore: Firestore, uid: string) {
  const kind = { name: 'Walk', slug: 'walking', category: 'cardio', collectionSlug: 'cardio' };
  const walk = sampleWorkoutLog({ ...kind, daysAgo: 1, minutes: 35 });
  const logs = firestore.collection(`users/${uid}/workoutLogs`);
  const imported = logs.where('logType', '==', 'fitbit').where('timestampMillis', '==', walk.timestampMillis);
  // An id opens a shared log, so it can't be made from the day.
  const id = randomUUID();
  await firestore.runTransaction(async (transaction) => {
    if (!(await transaction.get(imported)).empty) return;
    transaction.create(logs.doc(id), {
      ...walk,
      id,
      externalUuid: id,
      logType: 'fitbit',
      type: 'external-activity',
      activityKey: 'walking',
      slug: null,
      collectionSlug: null,
      shouldSaveToHealth: false,
    });
  });
}
