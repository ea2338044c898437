/*
 * Ends a workout: opens the end page, lets the screen sleep, reports the end and saves the log if
 * it is long enough. The page doesn't wait for the save, which may take long offline. Two flags on
 * the player keep the same workout from being saved twice.
 */
import { endWatchWorkout } from '../global/apple-watch/apple-watch';
import { goTo } from '../global/routing/go-to';
import { keepWorkoutLog } from '../global/workout-logs/keep-workout-log';
import { MINUTES_TO_SAVE, type WorkoutLog } from '../global/workout-logs/workout-log';
import { workoutRoute } from '../global/workouts/slugs';
import type { EngineWorkoutLog, WorkoutPlayer } from '../packages/workout-engine';
import { ActionType } from '../reducers/action-types';
import type { Thunk } from './thunk';
import { trackWorkoutEnded } from './workout-player-analytics';
import { letScreenSleep } from './workout-player-screen';

/** The member finished a workout, or ended it early. */
export const finishWorkout =
  (player: WorkoutPlayer, engineLog: EngineWorkoutLog): Thunk =>
  (dispatch) => {
    // No copy is made, so whatever the save writes into the log also shows in the one that the end
    // page was given.
    const log: WorkoutLog = engineLog;
    console.debug('Workout Ended', log);
    void goToEndWorkoutPage(log);
    letScreenSleep();
    trackWorkoutEnded(log);

    const isKept = (log.minutesCompleted ?? 0) >= MINUTES_TO_SAVE;
    if (isKept && !player.hasWorkoutLogSaved && !player.workoutLogIsSaving) {
      const { workout } = player;
      player.workoutLogIsSaving = true;
      // Offline the save may take until long after the next workout has begun, whose own log is not saved yet.
      const isStillLoaded = () => player.workout === workout && player.hasWorkoutEnded;
      void keepWorkoutLog(log).then((outcome) => {
        // Marking a later workout as saved would make the check above skip its own log. Neither a
        // failed outcome nor a missing one counts as saved.
        if (outcome && outcome !== 'failed' && isStillLoaded()) player.registerWorkoutSaved();
      });
    }

    dispatch({ type: ActionType.END_WORKOUT });
    void endWatchWorkout(log);
  };

export const goToEndWorkoutPage = (log: WorkoutLog): Promise<void> =>
  goTo(
    workoutRoute(log.collectionSlug!, log.slug!, 'end-workout', log.calories ?? 0, log.minutesCompleted ?? 0),
    'root',
    {
      name: log.name,
      workoutLog: log,
    },
  );
