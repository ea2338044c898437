import type { Firestore } from 'firebase-admin/firestore';
import { json } from '../server/http';
import type { CloudFunction } from './cloud-function';

export async function findCustomWorkout(firestore: Firestore, id: string) {
  const found = await firestore.collectionGroup('customWorkouts').where('id', '==', id).get();
  // Whoever knows an id can write it into a workout of their own; the link stays with the one that had it first.
  const [original] = found.docs
    .filter((document) => document.id === id)
    .sort((a, b) => a.createTime.valueOf().localeCompare(b.createTime.valueOf()));
  return original?.data();
}

/** A member's custom workout, for everybody who was given its id. */
export const getCustomWorkout: CloudFunction = async ({ query }, { firestore }) => {
  const workout = await findCustomWorkout(firestore, query.get('id') ?? '');
  return workout ? json(workout) : json({ error: 'There is no such workout.' }, 404);
};
