import { goTo } from '../global/routing/go-to';
import { workoutRoute } from '../global/workouts/slugs';
import type { Thunk } from './thunk';
import { loadWorkout, setWorkoutLength } from './workout-player';

/** A workout of a goal plan has its length asked on the spot, so the time-select page is left out. */
export const playPlanWorkout =
  (collectionSlug: string, workoutSlug: string, minutes: number): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    // One of the two takes effect: the workout is either loaded already or not yet.
    await dispatch(loadWorkout(collectionSlug, workoutSlug, null, minutes));
    await dispatch(setWorkoutLength(minutes));
    const step = getState().auth.isAuthenticated ? ['music-select'] : ['player', minutes];
    await goTo(workoutRoute(collectionSlug, workoutSlug, ...step));
  };
