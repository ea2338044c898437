import { AnalyticsEvent, trackEvent } from '../global/analytics/analytics';
import { attempt } from '../global/cloud/attempt';
import { createMemberListener } from '../global/cloud/member-listener';
import { settleWrite, type WriteOutcome } from '../global/cloud/settle-write';
import { type CustomWorkoutDoc, orderAbove } from '../global/custom-workouts/custom-workout';
import {
  createCustomWorkoutDoc,
  listenCustomWorkouts,
  readCustomWorkouts,
  updateCustomWorkoutDoc,
} from '../global/custom-workouts/custom-workout-documents';
import { ActionType } from '../reducers/action-types';
import { resetEditWorkoutState } from './edit-workout';
import { clearExerciseFilters } from './library';
import type { Dispatch, Thunk } from './thunk';
import { cancelWorkout } from './workout-player';

const switchListener = createMemberListener();

/**
 * Keeps the store equal to the workouts that the member made, or stops doing so. Any page may start it; only the
 * sign-out stops it, because other pages and the player go on reading the list.
 */
export const subscribeToCustomEditWorkouts =
  (on: boolean): Thunk<Promise<void>> =>
  async (dispatch) => {
    const setWorkouts = (customWorkouts: CustomWorkoutDoc[]) =>
      dispatch({ type: ActionType.SET_CUSTOM_EDIT_WORKOUTS, customWorkouts });
    switchListener(
      on,
      (failed) => listenCustomWorkouts(setWorkouts, failed),
      () => setWorkouts([]),
    );
  };

/**
 * Changes the workout of the id, or makes a new one on top of the list. A refusal keeps the draft. A workout that was
 * deleted elsewhere meanwhile stays deleted, and what the member has made of it becomes a new one.
 */
export const saveCustomWorkout =
  (workout: Partial<CustomWorkoutDoc>, editedId?: string): Thunk<Promise<WriteOutcome>> =>
  async (dispatch, getState) => {
    const { customWorkoutsLoaded, customEditWorkoutsById } = getState().customWorkouts;
    const existingId = customWorkoutsLoaded && !customEditWorkoutsById[editedId ?? ''] ? undefined : editedId;
    const newOrder = async () => workout.order || orderAbove(await dispatch(knownWorkouts()));
    const outcome = await settleWrite(
      existingId
        ? updateCustomWorkoutDoc({ ...workout, deleted: undefined }, existingId)
        : createCustomWorkoutDoc({ ...workout, order: await newOrder() }),
    );
    if (outcome === 'failed') return outcome;
    clearEditor(dispatch);
    // The player may hold the workout as it was.
    if (existingId) await attempt('player', () => dispatch(cancelWorkout({ hasChanged: true })));
    else void trackEvent(AnalyticsEvent.created_custom_workout);
    return outcome;
  };

/** The document stays, for the logs and links that name it. */
export const deleteCustomWorkout =
  (id: string): Thunk<Promise<WriteOutcome>> =>
  async (dispatch) => {
    const outcome = await settleWrite(updateCustomWorkoutDoc({ deleted: true }, id));
    if (outcome !== 'failed') clearEditor(dispatch);
    return outcome;
  };

/** A shared workout can be saved before any page has asked for the member's list. */
const knownWorkouts = (): Thunk<Promise<CustomWorkoutDoc[]>> => async (_dispatch, getState) => {
  const { customWorkoutsLoaded, customEditWorkoutsById } = getState().customWorkouts;
  if (customWorkoutsLoaded) return Object.values(customEditWorkoutsById);
  return (await attempt('custom workouts', readCustomWorkouts)) ?? [];
};

function clearEditor(dispatch: Dispatch) {
  dispatch(clearExerciseFilters());
  dispatch(resetEditWorkoutState());
}
