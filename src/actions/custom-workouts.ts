import { createMemberListener } from '../global/cloud/member-listener';
import type { CustomWorkoutDoc } from '../global/custom-workouts/custom-workout';
import { listenCustomWorkouts } from '../global/custom-workouts/listen-custom-workouts';
import { ActionType } from './action-types';
import type { Thunk } from './thunk';

const switchListener = createMemberListener();

/** Keeps the store equal to the workouts that the member made, or stops doing so. */
export const subscribeToCustomEditWorkouts =
  (on: boolean): Thunk<Promise<void>> =>
  async (dispatch) => {
    const setWorkouts = (customWorkouts: CustomWorkoutDoc[]) =>
      dispatch({ type: ActionType.SET_CUSTOM_EDIT_WORKOUTS, customWorkouts });
    switchListener(
      on,
      () => listenCustomWorkouts(setWorkouts),
      () => setWorkouts([]),
    );
  };
