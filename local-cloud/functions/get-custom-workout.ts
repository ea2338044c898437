import { json } from '../server/http';
import type { HttpFunction } from './function-types';

/** A member's custom workout, for everybody who was given its id. */
export const getCustomWorkout: HttpFunction = async ({ query }, { firestore }) => {
  const id = query.get('id') ?? '';
  const found = await firestore.collectionGroup('customWorkouts').where('id', '==', id).limit(1).get();
  return found.empty ? json({ error: 'There is no such workout.' }, 404) : json(found.docs[0].data());
};
