import { collection, onSnapshot, type Unsubscribe } from 'firebase/firestore';
import { firestoreDb } from '../cloud/firebase';
import { getCurrentUid } from '../user-doc/user-doc-writes';
import type { CustomWorkoutDoc } from './custom-workout';

/** Calls back with the member's own workouts now and on every change; deleted ones are left out. */
export function listenCustomWorkouts(callback: (workouts: CustomWorkoutDoc[]) => void): Unsubscribe | undefined {
  const uid = getCurrentUid();
  if (!uid || !firestoreDb) return undefined;
  return onSnapshot(collection(firestoreDb, 'users', uid, 'customWorkouts'), ({ docs }) => {
    const workouts = docs.map((entry) => ({ ...(entry.data() as CustomWorkoutDoc), id: entry.id }));
    callback(workouts.filter(({ deleted }) => !deleted));
  });
}
