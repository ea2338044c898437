import {
  collection,
  doc,
  type Query,
  query,
  type Unsubscribe,
  type WriteBatch,
  where,
  writeBatch,
} from 'firebase/firestore';
import { now, today } from '../clock/clock';
import { getCurrentUid } from '../cloud/current-uid';
import { firestoreDb } from '../cloud/firebase';
import { type Failed, listenToEach, UnknownOffline } from '../cloud/listen-to';
import { readFromCloudOrDevice } from '../cloud/read';
import { settleWrite, type WriteOutcome } from '../cloud/settle-write';
import { showErrorToast } from '../toast/toast';
import { translate } from '../translations/translate';
import type { WorkoutLog } from './workout-log';

/** The tick beside a workout of a collection, users/{uid}/collectionWorkoutsCompleted/{collectionSlug}-{workoutSlug}. */
export interface CollectionWorkoutCompletion {
  completed: boolean;
  /** With the year in front for the month challenges. */
  collectionSlug: string;
  workoutSlug: string;
  /** Absent when the member ticked it by hand. */
  workoutLogId?: string;
  /** Milliseconds. */
  timestamp: number;
}

const MONTH_CHALLENGE =
  /^(january|february|march|april|may|june|july|august|september|october|november|december)-challenge$/;

/** Shorter workouts are logged, yet tick nothing. */
const MINUTES_TOO_FEW = 1;

/** Month challenges come again every year, and begin without ticks. */
const toYearCollectionSlug = (slug: string): string =>
  MONTH_CHALLENGE.test(slug) ? `${today().getFullYear()}-${slug}` : slug;

/** The member's ticks, or nothing when nobody is signed in. */
function completions() {
  const uid = getCurrentUid();
  return uid && firestoreDb ? collection(firestoreDb, 'users', uid, 'collectionWorkoutsCompleted') : undefined;
}

function completionsOf(collectionSlug: string): Query | undefined {
  const all = completions();
  return all && query(all, where('collectionSlug', '==', toYearCollectionSlug(collectionSlug)));
}

function addChange(
  batch: WriteBatch,
  collectionSlug: string,
  workoutSlug: string,
  change: Partial<CollectionWorkoutCompletion>,
) {
  const all = completions();
  if (all) batch.set(doc(all, `${toYearCollectionSlug(collectionSlug)}-${workoutSlug}`), change, { merge: true });
}

async function saveChanges(addChanges: (batch: WriteBatch) => void): Promise<WriteOutcome> {
  if (!firestoreDb || !getCurrentUid()) return undefined;
  const batch = writeBatch(firestoreDb);
  addChanges(batch);
  return settleWrite(batch.commit());
}

/** Adds the tick that a log earns. One without a collection earns none. */
export function addTickOfLog(batch: WriteBatch, { collectionSlug, slug, id, minutesCompleted }: WorkoutLog): void {
  if (!collectionSlug || !slug) return;
  if (typeof minutesCompleted === 'number' && minutesCompleted <= MINUTES_TOO_FEW) return;
  addChange(batch, collectionSlug, slug, {
    completed: true,
    collectionSlug: toYearCollectionSlug(collectionSlug),
    workoutSlug: slug,
    ...(id && { workoutLogId: id }),
    timestamp: now(),
  });
}

/** Ticks a workout: by hand with the two slugs, or with a log that is saved already. */
export const markCollectionWorkoutCompleted = (
  collectionSlug: string | null | undefined,
  slug: string | null | undefined,
  id?: string | null,
  minutesCompleted?: number,
): Promise<WriteOutcome> => saveChanges((batch) => addTickOfLog(batch, { collectionSlug, slug, id, minutesCompleted }));

export const markCollectionWorkoutIncomplete = (collectionSlug: string, workoutSlug: string): Promise<WriteOutcome> =>
  saveChanges((batch) => addChange(batch, collectionSlug, workoutSlug, { completed: false }));

/** Calls back with the collection's ticks now and on every change. */
export function subscribeCollectionCompletions(
  collectionSlug: string,
  callback: (completions: CollectionWorkoutCompletion[]) => void,
  failed?: Failed,
): Unsubscribe | undefined {
  return listenToEach<CollectionWorkoutCompletion>(completionsOf(collectionSlug), callback, failed);
}

/** Takes every tick of the collection away. The member is told when that can't be done now. */
export async function resetCollectionCompletions(collectionSlug: string): Promise<WriteOutcome> {
  const found = completionsOf(collectionSlug);
  if (!found) return undefined;
  try {
    const ticked = await readFromCloudOrDevice<CollectionWorkoutCompletion>(found);
    return await saveChanges((batch) => {
      for (const { workoutSlug } of ticked) addChange(batch, collectionSlug, workoutSlug, { completed: false });
    });
  } catch (error) {
    console.error('ticks not taken away', error);
    void showErrorToast(error instanceof UnknownOffline ? translate('NO_CONNECTION') : undefined);
    return 'failed';
  }
}
