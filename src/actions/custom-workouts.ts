import { AnalyticsEvent, trackEvent } from '../global/analytics/analytics';
import { attempt } from '../global/cloud/attempt';
import { createMemberListener } from '../global/cloud/member-listener';
import { settleWrite, type WriteOutcome } from '../global/cloud/settle-write';
import { type CustomWorkoutDoc, type CustomWorkoutDraft, orderAbove } from '../global/custom-workouts/custom-workout';
import {
  changeCustomWorkoutDoc,
  createCustomWorkoutDoc,
  listenCustomWorkouts,
  readCustomWorkouts,
  updateCustomWorkoutDoc,
  workoutChanges,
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

export interface SavedWorkout {
  outcome: WriteOutcome;
  /** It stands on top of the member's list, as another workout than the one that was edited. */
  isNew: boolean;
}

/**
 * Changes the workout of the id in what differs from how it was `opened`, or makes a new one on top of the list. A refusal
 * keeps the draft. A workout that was deleted elsewhere meanwhile stays deleted, and what the member has made of it becomes
 * a new one.
 */
export const saveCustomWorkout =
  (
    draft: Partial<CustomWorkoutDoc>,
    editedId?: string,
    opened: Partial<CustomWorkoutDraft> = {},
  ): Thunk<Promise<SavedWorkout>> =>
  async (dispatch, getState) => {
    const workout = { ...draft, name: draft.name?.trim() || null };
    const { customWorkoutsLoaded, customEditWorkoutsById } = getState().customWorkouts;
    const existingId = customWorkoutsLoaded && !customEditWorkoutsById[editedId ?? ''] ? undefined : editedId;
    const newOrder = async () => workout.order || orderAbove(await dispatch(knownWorkouts()));
    const { deleted: _, ...edited } = workout;
    const outcome = existingId
      ? await changeCustomWorkoutDoc(existingId, workoutChanges(opened, edited))
      : await settleWrite(createCustomWorkoutDoc({ ...workout, order: await newOrder() }));
    const isNew = !existingId;
    if (outcome === 'failed') return { outcome, isNew };
    clearEditor(dispatch);
    // The player may hold the workout as it was.
    if (existingId) await attempt('player', () => dispatch(cancelWorkout({ hasChanged: true })));
    else void trackEvent(AnalyticsEvent.created_custom_workout);
    return { outcome, isNew };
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
