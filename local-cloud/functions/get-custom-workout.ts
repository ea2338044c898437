import { json } from '../server/http';
import type { HttpFunction } from './function-types';

/** A member's custom workout, for everybody who was given its id. */
export const getCustomWorkout: HttpFunction = async ({ query }, { firestore }) => {
  const id = query.get('id') ?? '';
  const found = await firestore.collectionGroup('customWorkouts').where('id', '==', id).get();
  // Whoever knows an id can write it into a workout of their own; the link stays with the one that had it first.
  const [original] = found.docs
    .filter((document) => document.id === id)
    .sort((a, b) => a.createTime.valueOf().localeCompare(b.createTime.valueOf()));
  return original ? json(original.data()) : json({ error: 'There is no such workout.' }, 404);
};
