/*
 * Links the workout player with the watch in both directions. initWatchCompanion registers a
 * handler through which the watch drives the player and reports heart rates to the store, then
 * opens the session with a first state. From then on updateWatchState sends each snapshot it is
 * given, until endWatchWorkout sends the totals and closes the session. Failures of the plugin are
 * logged and go no further, so a workout goes on without a watch.
 */
import { Capacitor } from '@capacitor/core';
import type { WorkoutPlayer, WorkoutPlayerState } from '../../packages/workout-engine';
import { today } from '../clock/clock';
import { translate } from '../translations/translate';
import type { WorkoutLog } from '../workout-logs/workout-log';
import { watchHeartRateStore } from './heart-rate';
import { AppleWatch, type WatchMessage } from './watch-plugin';

const isIos = () => Capacitor.getPlatform() === 'ios';

/** The watch follows a workout. */
let watchSessionActive = false;

/** Stands for the player that the watch drives. */
let companion: symbol | undefined;

/** Sends the watch its texts. */
export async function sendWatchTranslations(): Promise<void> {
  if (!isIos()) return;
  try {
    await AppleWatch.initWatchTranslations({
      translations: {
        intro: translate('CHOOSEWATCH'),
        congrats: translate('CONGRATS'),
        bpm: translate('BPM'),
        avgbpm: translate('AVGBPM'),
        peakbpm: translate('PEAKBPM'),
        minutes: translate('MINUTE', 2),
        calories: translate('CALORIES_BG'),
      },
    });
  } catch (error) {
    console.error('initWatchTranslations error', error);
  }
}

/** Lets the watch drive the player. `togglePlay` is the screen's own play button, with its check of the access. */
export async function initWatchCompanion(player: WorkoutPlayer, togglePlay: () => void): Promise<void> {
  if (!isIos()) return;
  // A new symbol for each call, so that even the same player, set up twice, obeys only its latest
  // handler. It is stored before the first await, which cuts off the earlier handler at once.
  const latest = Symbol('companion');
  companion = latest;
  try {
    // The plugin may keep the handlers of earlier players.
    await AppleWatch.initWatch({}, (message) => companion === latest && obeyWatch(player, togglePlay, message));
    // Not reached when initWatch fails, so that failure opens no session.
    await beginWatchWorkout(player);
  } catch (error) {
    console.debug('initWatch error', error);
  }
}

/** Shows the watch the player from now on. Needed for each workout, since the end of one closes the link. */
export async function beginWatchWorkout({ workout }: WorkoutPlayer): Promise<void> {
  if (!isIos()) return;
  // Set before the check for a workout: a player that has none yet still opens the session, and
  // later snapshots get through.
  watchSessionActive = true;
  if (!workout) return;
  try {
    await AppleWatch.syncWorkoutState({
      state: {
        activityType: workout.appleActivityHK ?? 'HKWorkoutActivityTypeFunctionalStrengthTraining',
        workoutState: 0,
        workoutName: workout.name,
        exerciseName: '',
        hasNextExercise: true,
        hasPreviousExercise: false,
        workoutComplete: false,
        workoutOver: false,
        avgHeartRate: 0,
        peakHeartRate: 0,
        minutesComplete: 0,
        caloriesBurned: 0,
        startDate: today(),
      },
    });
  } catch (error) {
    console.debug('beginWatchWorkout error', error);
  }
}

/**
 * Carries out one message. An unknown command does nothing, but its watchState is still read.
 */
function obeyWatch(player: WorkoutPlayer, togglePlay: () => void, { commandDict }: WatchMessage): void {
  console.debug('watch says', commandDict.commandName, commandDict.watchState);
  const { commandName, watchState, avgHeartRate = 0, heartRateSamples } = commandDict;
  switch (commandName) {
    case 'skip':
      player.skip();
      break;
    case 'back':
      player.previous();
      break;
    case 'toggleTimer':
      togglePlay();
      break;
    case 'avgHeartRate':
      watchHeartRateStore.avgHeartRate = avgHeartRate;
      break;
    case 'heartRateSamples':
      // Takes the newest sample, the last of the list. An empty list or a text that is no number
      // ends as 0, and the store rounds the rest.
      watchHeartRateStore.heartRate = Array.isArray(heartRateSamples) ? Number(heartRateSamples.at(-1)) || 0 : 0;
      break;
  }
  // Stands outside the switch because the connection may be told along with another command, such
  // as samples. Other values leave the flag as it was.
  if (watchState === 'regainedConnectivity') watchHeartRateStore.watchConnected = true;
  if (watchState === 'lostConnectivity') watchHeartRateStore.watchConnected = false;
}

/** Shows the watch the state of the workout. */
export async function updateWatchState(snapshot: WorkoutPlayerState): Promise<void> {
  // Needs no check of the platform, since only beginWatchWorkout sets the flag, after its own.
  if (!watchSessionActive) return;
  const { workoutStarted, hasWorkoutEnded, isPlaying, workoutName, exerciseName, currentExerciseIndex } = snapshot;
  // An ended workout is no longer under way, though workoutStarted may still be true. Under way,
  // the state is 3 while playing and 4 when paused; a named workout that is neither under way nor
  // playing is ready, 1.
  const isUnderWay = workoutStarted && !hasWorkoutEnded;
  const isReady = !!workoutName && !isPlaying;
  try {
    await AppleWatch.syncWorkoutState({
      state: {
        workoutState: isUnderWay ? (isPlaying ? 3 : 4) : isReady ? 1 : 3,
        workoutName: workoutName || '',
        exerciseName: exerciseName || '',
        hasNextExercise: true,
        hasPreviousExercise: currentExerciseIndex !== 0,
        workoutComplete: hasWorkoutEnded,
        workoutOver: hasWorkoutEnded,
      },
    });
  } catch (error) {
    console.debug('updateWatchState error', error);
  }
}

/** Shows the watch what the member has done. */
export async function endWatchWorkout({ minutesCompleted = 0, calories = 0 }: WorkoutLog): Promise<void> {
  // Looks at the platform and not at the session, so the totals go out even if none is open. A log
  // without minutes or calories shows 0.
  if (!isIos()) return;
  try {
    await AppleWatch.syncWorkoutState({
      state: {
        workoutState: 0,
        workoutComplete: true,
        workoutOver: true,
        minutesComplete: minutesCompleted,
        caloriesBurned: calories,
      },
    });
    // Comes after the final state has been sent, and keeps a late snapshot of the player from
    // replacing the totals on the watch. Only sending stops here: the handler stays, and commands
    // from the watch still reach the player.
    watchSessionActive = false;
  } catch (error) {
    console.debug('endWatchWorkout error', error);
  }
}
