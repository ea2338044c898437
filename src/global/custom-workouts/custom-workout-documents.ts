import { collection, doc, setDoc, type Unsubscribe } from 'firebase/firestore';
import { PushIdGenerator, withCustomWorkoutDefaults } from '../../packages/kv-api';
import { type Change, changedTogether, changesSince, saveChanges } from '../cloud/changes';
import { getCurrentUid } from '../cloud/current-uid';
import { firestoreDb } from '../cloud/firebase';
import { type Failed, listenToEach } from '../cloud/listen-to';
import { readFromCloudOrDevice } from '../cloud/read';
import type { WriteOutcome } from '../cloud/settle-write';
import { removeUndefinedDeep } from '../utils/records';
import type { CustomWorkoutDoc, CustomWorkoutDraft } from './custom-workout';

type Fields = Partial<CustomWorkoutDoc>;

/** Its ids grow with time and begin with the hyphen by which screens tell a custom workout. */
const CustomWorkoutIdGenerator = new PushIdGenerator();

function ownWorkouts() {
  const uid = getCurrentUid();
  return uid && firestoreDb ? collection(firestoreDb, 'users', uid, 'customWorkouts') : undefined;
}

const toList = (stored: Fields[]) =>
  stored.filter(({ deleted }) => !deleted).map((workout) => withCustomWorkoutDefaults(workout) as CustomWorkoutDoc);

/** Calls back with the member's own workouts now and on every change; deleted ones are left out. */
export function listenCustomWorkouts(
  callback: (workouts: CustomWorkoutDoc[]) => void,
  failed?: Failed,
): Unsubscribe | undefined {
  // A refused repair comes back as a change, which must not start the next one.
  const repaired = new Set<string>();
  const receive = (found: { id: string; stored: Fields }[]) => {
    callback(toList(found.map(({ id, stored }) => ({ ...stored, id }))));
    for (const { id, stored } of found) {
      if (stored.id === id || repaired.has(id)) continue;
      repaired.add(id);
      // Shared links find a workout by this field.
      updateCustomWorkoutDoc({ id, deleted: stored.deleted ?? false }, id)?.catch(console.warn);
    }
  };
  return listenToEach(ownWorkouts(), receive, failed, (found) => ({ id: found.id, stored: found.data() as Fields }));
}

/** The same list, once. */
export async function readCustomWorkouts(): Promise<CustomWorkoutDoc[]> {
  const workouts = ownWorkouts();
  return workouts ? toList(await readFromCloudOrDevice<Fields>(workouts)) : [];
}

/** What the member has changed of a workout since they opened it. Its exercises are one list, kept in two shapes. */
export function workoutChanges(opened: Partial<CustomWorkoutDraft>, draft: Partial<CustomWorkoutDraft>): Change[] {
  const { exercisesWithOptions, workout, ...others } = draft;
  return [
    ...changesSince(opened, { ...opened, ...others }),
    ...changedTogether(opened, { exercisesWithOptions, workout }),
  ];
}

/** Writes the changes, and nothing else, into a workout that exists. Without any there is nothing to write. */
export function changeCustomWorkoutDoc(id: string, changes: Change[]): Promise<WriteOutcome> {
  const workouts = ownWorkouts();
  return saveChanges(workouts && doc(workouts, id), changes);
}

/** Whether this member made the workout, be it deleted since. */
export async function isOwnWorkout(id: string): Promise<boolean> {
  const workouts = ownWorkouts();
  return !!workouts && !!(await readFromCloudOrDevice(doc(workouts, id)));
}

/** Writes a new workout. Returns the write, or nothing without a member. */
export function createCustomWorkoutDoc(fields: Fields): Promise<void> | undefined {
  const workouts = ownWorkouts();
  const id = CustomWorkoutIdGenerator.generate();
  return workouts && setDoc(doc(workouts, id), cleaned({ ...fields, id, deleted: false }));
}

/** Replaces the given fields. Returns the write, or nothing without a member. */
export function updateCustomWorkoutDoc(fields: Fields, id: string): Promise<void> | undefined {
  const workouts = ownWorkouts();
  return workouts && setDoc(doc(workouts, id), cleaned(fields), { merge: true });
}

/** A copy, since the fields may be the store's draft. */
const cleaned = (fields: Fields): Fields => removeUndefinedDeep(structuredClone(fields));
