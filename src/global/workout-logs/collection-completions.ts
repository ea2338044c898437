import {
  collection,
  doc,
  getDocs,
  onSnapshot,
  type Query,
  query,
  setDoc,
  type Unsubscribe,
  where,
} from 'firebase/firestore';
import { now, today } from '../clock/clock';
import { firestoreDb } from '../cloud/firebase';
import { settleWrite } from '../cloud/settle-write';
import { getCurrentUid } from '../user-doc/user-doc-writes';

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

/** Month challenges come again: their ticks belong to the year. */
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

async function mergeCompletion(
  collectionSlug: string,
  workoutSlug: string,
  change: Partial<CollectionWorkoutCompletion>,
): Promise<void> {
  const all = completions();
  if (!all) return;
  const key = `${toYearCollectionSlug(collectionSlug)}-${workoutSlug}`;
  await settleWrite(setDoc(doc(all, key), change, { merge: true }));
}

/** Ticks a workout: by hand with the two slugs, or with the log that says so. A log without a collection ticks nothing. */
export async function markCollectionWorkoutCompleted(
  collectionSlug: string | null | undefined,
  workoutSlug: string | null | undefined,
  workoutLogId?: string | null,
  minutes?: number,
): Promise<void> {
  if (!collectionSlug || !workoutSlug) return;
  if (typeof minutes === 'number' && minutes <= MINUTES_TOO_FEW) return;
  await mergeCompletion(collectionSlug, workoutSlug, {
    completed: true,
    collectionSlug: toYearCollectionSlug(collectionSlug),
    workoutSlug,
    ...(workoutLogId && { workoutLogId }),
    timestamp: now(),
  });
}

export const markCollectionWorkoutIncomplete = (collectionSlug: string, workoutSlug: string): Promise<void> =>
  mergeCompletion(collectionSlug, workoutSlug, { completed: false });

/** Calls back with the collection's ticks now and on every change. */
export function subscribeCollectionCompletions(
  collectionSlug: string,
  callback: (completions: CollectionWorkoutCompletion[]) => void,
): Unsubscribe | undefined {
  const found = completionsOf(collectionSlug);
  return (
    found && onSnapshot(found, ({ docs }) => callback(docs.map((entry) => entry.data() as CollectionWorkoutCompletion)))
  );
}

/** Takes every tick of the collection away. */
export async function resetCollectionCompletions(collectionSlug: string): Promise<void> {
  const found = completionsOf(collectionSlug);
  if (!found) return;
  const { docs } = await getDocs(found);
  await Promise.all(
    docs.map((entry) => markCollectionWorkoutIncomplete(collectionSlug, entry.get('workoutSlug') as string)),
  );
}
