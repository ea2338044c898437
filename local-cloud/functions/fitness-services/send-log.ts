import { callable, Refusal } from '../cloud-function';
import { isService, readConnected } from './grants';

/**
 * Hands a log to a service, which here is a collection that no member can reach. The stored connection counts, not the
 * one in the request.
 */
export const sendLogToIntegration = callable(async ({ workoutLog, integrationSlug }, { uid }, { firestore }) => {
  if (!isService(integrationSlug) || typeof workoutLog !== 'object' || !workoutLog) {
    throw new Refusal('invalid-argument', 'Name a service and a workout log.');
  }
  await readConnected(firestore, uid, integrationSlug);
  await firestore.collection(`fitnessServices/${integrationSlug}/receivedWorkouts`).add({ uid, workoutLog });
  return { success: true };
});
