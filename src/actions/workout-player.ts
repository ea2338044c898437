import { beginWatchWorkout, initWatchCompanion, updateWatchState } from '../global/apple-watch/apple-watch';
import { kvApi } from '../global/content/content-client';
import { assetsBaseUrl } from '../global/deployment/deployment';
import { getDeviceModel } from '../global/environment/device';
import { appVersionWithBuild, platform } from '../global/environment/environment';
import { connectedIntegrationsText } from '../global/integrations/connected-integrations';
import { showSubscribeModal } from '../global/paywall/paywall';
import { translate } from '../global/translations/translate';
import { confirmAction } from '../global/ui/alert';
import { deepEqual } from '../global/utils/records';
import type { ContentWorkout } from '../packages/kv-api';
import {
  boundLength,
  boundSettings,
  lengthKind,
  WorkoutPlayer,
  type WorkoutSettings,
} from '../packages/workout-engine';
import { ActionType } from '../reducers/action-types';
import type { RootState } from '../reducers/root-state';
import type { Thunk } from './thunk';
import { getGymPassId, trackWellhubEvent, trackWorkoutStarted } from './workout-player-analytics';
import { pauseWorkoutAudio, queueAndPlayAudio, resumeWorkoutAudio, stopWorkoutAudio } from './workout-player-audio';
import { finishWorkout } from './workout-player-end';
import { currentPlayer, loadedPlayer, setCurrentPlayer } from './workout-player-instance';
import { createNativePreloaders } from './workout-player-preloaders';
import { showPreloadingError } from './workout-player-preloading-error';
import { keepScreenAwake, letScreenSleep, pauseActiveVideo, playActiveVideo } from './workout-player-screen';

/** The screen draws first; then the rest of the workout's files may load. */
const PRELOAD_ALL_DELAY = 333;

type Load = (player: WorkoutPlayer) => void;

/** Loads the workout that the member opened last. */
let latestLoad: Load | undefined;

/** A load that found no player, or lost it to a cancel: the next player takes it. */
let waitingLoad: Load | undefined;

/** The member's document of the loaded workout as it was then, when the workout is their own. */
let loadedOwnWorkout: object | undefined;

/** The content that the loaded workout was made of: another language brings other names, and another voice. */
let loadedContent: object | undefined;

/** Creates the player, and loads a workout into it when one is named, with its length as for `loadWorkout`. */
export const initKvWorkout =
  (collectionSlug?: string, workoutSlug?: string, length?: number): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const player = new WorkoutPlayer({
      api: kvApi,
      appVersion: appVersionWithBuild,
      platform,
      deviceType: await getDeviceModel(),
      connectedApps: connectedIntegrationsText(getState()),
      preload: createNativePreloaders(),
      assetsBaseUrl,
      videoType: 'ios',
    });
    void initWatchCompanion(player, () => dispatch(toggleWorkout()));
    console.debug('initiated');

    player.setEvents({
      onWorkoutBegin: () => {
        trackWorkoutStarted(player);
        keepScreenAwake();
        void trackWellhubEvent(getGymPassId(getState().user), 'video');
      },
      onWorkoutCancel: (log) => {
        letScreenSleep();
        kvApi.analytics?.workout.cancel(log.slug ?? '');
      },
      onWorkoutEnd: (log) => dispatch(finishWorkout(player, log)),
      onReady: () => dispatch(markWorkoutReady(player)),
      onLoadError: (failedSlug) => {
        if (currentPlayer() !== player) return;
        dispatch({ type: ActionType.UPDATE_WORKOUT_PLAYER, workoutPlayerState: { failedSlug } });
      },
    });
    player.setUI({
      stateChanged: (snapshot) => {
        // Files of a cancelled workout may still arrive: its player no longer speaks for the screens.
        if (currentPlayer() !== player) return;
        dispatch({ type: ActionType.UPDATE_WORKOUT_PLAYER, workoutPlayerState: { ...snapshot } });
        void updateWatchState(snapshot);
      },
      playActiveVideo,
      pauseActiveVideo,
      queueAndPlayAudio,
      pauseAudio: pauseWorkoutAudio,
      resumeAudio: resumeWorkoutAudio,
      stopAudio: stopWorkoutAudio,
    });
    setCurrentPlayer(player);

    const { ui, user } = getState();
    player.online = ui.online;
    const { weightInLbs } = user.profile ?? {};
    applyWorkoutSettings(
      user.workoutSettings && { ...user.workoutSettings, ...(weightInLbs && { userWeightInLbs: weightInLbs }) },
    );

    if (waitingLoad) waitingLoad(player);
    else if (workoutSlug) void dispatch(loadWorkout(collectionSlug, workoutSlug, null, length));
    waitingLoad = undefined;
  };

/**
 * Loads a workout, with its length in minutes or rounds when it is not to be the member's own. Does nothing for the
 * workout that is already loaded, or being loaded, and not over, unless it has changed before it began: by the member, by
 * the friend whose workout it is, or with all content.
 */
export const loadWorkout =
  (
    collectionSlug?: string | null,
    workoutSlug?: string | null,
    workout?: ContentWorkout | null,
    length?: number | string | null,
  ): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const loaded = getState().workoutPlayer;
    const player = currentPlayer();
    const hasFailed = player && !player.currentLoad && (!player.isReady || player.preloadError);
    if (!collectionSlug || !workoutSlug) return;
    const ownWorkout = getState().customWorkouts.customEditWorkoutsById[workoutSlug];
    // Of what somebody else has changed nobody knows but the page, which has just fetched it.
    const record = player?.workout?.slug === workoutSlug ? player.workout.workoutObject : undefined;
    const isOther = !!workout && !!record && !deepEqual(workout, record);
    const hasChanged = isOther || kvApi.workouts !== loadedContent || !deepEqual(ownWorkout, loadedOwnWorkout);
    const isOutdated = player && !player.hasPlayedBefore && hasChanged;
    if (loaded.workoutSlug === workoutSlug && !loaded.hasWorkoutEnded && !hasFailed && !isOutdated) {
      // Many collections share a workout. It is ticked off in the one that the member starts it from.
      if (player?.playable && !player.hasPlayedBefore) player.playable.collectionSlug = collectionSlug;
      return;
    }

    loadedOwnWorkout = ownWorkout;
    loadedContent = kvApi.workouts;
    dispatch({ type: ActionType.LOAD_WORKOUT, collectionSlug, workoutSlug });
    console.debug('load workout', collectionSlug, workoutSlug);
    // Plans have no usual length: who plays such a workout again gets the one that they chose for it.
    const before = player?.workout;
    const lengthBefore = before?.isPlan && before.slug === workoutSlug ? before.workoutLength : undefined;
    latestLoad = (player) => void player.loadWorkout(workout ?? workoutSlug, collectionSlug, length ?? lengthBefore);
    if (player) latestLoad(player);
    else waitingLoad = latestLoad;
  };

/** The player's first files have arrived. */
export const markWorkoutReady =
  (player: WorkoutPlayer): Thunk =>
  (dispatch) => {
    if (currentPlayer() !== player) return;
    dispatch({
      type: ActionType.KV_WORKOUT_READY,
      workoutPlayerState: player.workoutSettings.shouldPerformWarmUp
        ? { totalWorkoutTimerColor: 'var(--color-kv-feature-2)' }
        : {},
    });
    void beginWatchWorkout(player);
    setTimeout(() => preloadOthers(player), PRELOAD_ALL_DELAY);
  };

export function preloadOthers(player?: WorkoutPlayer): void {
  player?.preloadAllWorkoutAssets().catch((error) => console.debug('some files will be loaded when needed', error));
}

export const playWorkout = (): Thunk<Promise<void>> => async (_dispatch, getState) => {
  const { subscription, workoutPlayer } = getState();
  if (!subscription.canPlayWorkout) await showSubscribeModal();
  else if (workoutPlayer.preloadError) await showPreloadingError();
  else loadedPlayer()?.play();
};

export const pauseWorkout = (): Thunk<Promise<void>> => async (dispatch) => {
  const player = currentPlayer();
  if (player?.isPlaying) player.pause();
  dispatch({ type: ActionType.PAUSE_WORKOUT });
};

/** What every play button does, on the screen and on the watch. */
export const toggleWorkout = (): Thunk<Promise<void>> => (dispatch, getState) =>
  dispatch(getState().workoutPlayer.isPlaying ? pauseWorkout() : playWorkout());

/** A skip can end a workout too, so moving needs the same access as the play button. */
const movablePlayer = ({ subscription }: RootState): WorkoutPlayer | undefined =>
  subscription.canPlayWorkout || loadedPlayer()?.hasPlayedBefore ? loadedPlayer() : undefined;

export const skipExercise = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  dispatch({ type: ActionType.SKIP_EXERCISE });
  movablePlayer(getState())?.skip();
};

export const previousExercise = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  movablePlayer(getState())?.previous();
  dispatch({ type: ActionType.PREVIOUS_EXERCISE });
};

export const playExerciseIndex =
  (index: number): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    movablePlayer(getState())?.playExercise(index);
    dispatch({ type: ActionType.PLAY_EXERCISE_INDEX });
  };

export const endWorkout = (): Thunk<Promise<void>> => async () => {
  loadedPlayer()?.end();
};

/** Pauses, and asks before it ends the workout. */
export const confirmEndWorkout = (): Thunk<Promise<void>> => async (dispatch) => {
  // The button is still there while the end page slides in.
  if (!loadedPlayer()?.playable) return;
  await dispatch(pauseWorkout());
  const isWanted = await confirmAction({
    header: translate('CONFIRM_END_WORKOUT'),
    message: translate('CONFIRM_END_WORKOUT_DESC'),
    confirm: translate('END_WORKOUT'),
  });
  if (isWanted) await dispatch(endWorkout());
};

/**
 * Drops the workout without saving it, and loads it afresh for another try: as long as the member chose it to be, unless
 * the workout itself has changed, whose length may be counted in something else now.
 */
export const cancelWorkout =
  ({ hasChanged = false } = {}): Thunk<Promise<void>> =>
  async (dispatch) => {
    const player = loadedPlayer();
    if (!player?.workout) return;
    const { slug, collectionSlug, workoutLength } = player.workout;
    // The page that the member leaves for may already have asked for its own workout.
    if (player.currentLoad) waitingLoad = latestLoad;
    stopWorkoutAudio();
    const cancelled = player.cancel();
    // From here on a workout that the member opens waits for the next player.
    setCurrentPlayer(undefined);
    await cancelled;
    dispatch({ type: ActionType.CANCEL_WORKOUT });
    await dispatch(initKvWorkout(collectionSlug, slug, hasChanged ? undefined : workoutLength));
  };

/** Minutes, or rounds where the workout is made of rounds; as typed, so it is brought within bounds. */
export const setWorkoutLength =
  (length: number | string): Thunk<Promise<void>> =>
  async (_dispatch, getState) => {
    const player = loadedPlayer();
    const bounded = boundLength(length, lengthKind(player?.workout?.timingStyle).unit);
    if (bounded && bounded !== getState().workoutPlayer.workoutLength) await player?.setWorkoutLength(bounded);
  };

/**
 * Seconds of a yoga pose, for the loaded workout. The member's document can't carry this choice alone: the number may be
 * the one it holds already, while the workout plays by its own.
 */
export const setPoseLength =
  (seconds: number): Thunk =>
  () =>
    loadedPlayer()?.setPoseLength(seconds);

export const toggleShowPlaylist =
  (showPlaylist: boolean): Thunk<Promise<void>> =>
  async (dispatch) => {
    dispatch({ type: ActionType.TOGGLE_SHOW_PLAYLIST, showPlaylist });
  };

export const toggleShowPreviewPanel =
  (showPreviewPanel: boolean): Thunk<Promise<void>> =>
  async (dispatch) => {
    dispatch({ type: ActionType.TOGGLE_SHOW_PREVIEW_PANEL, showPreviewPanel });
  };

/** The explanation of the live camera mode need not show again. */
export const dismissedLiveExplanation = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  // An update without the kind of timer would turn the ring orange.
  const { timerType } = getState().workoutPlayer;
  dispatch({ type: ActionType.UPDATE_WORKOUT_PLAYER, workoutPlayerState: { dismissedLive: true, timerType } });
};

/**
 * Hands the member's preferences to the player. A workout that has begun takes only what was chosen on this device: the
 * rest may be meant for another workout, and holds from the next one on.
 */
export function applyWorkoutSettings(settings?: Partial<WorkoutSettings> | null, { isChosenHere = false } = {}): void {
  const player = currentPlayer();
  if (!settings || !player) return;
  const bounded = boundSettings(settings);
  const workout = player.isReady && (isChosenHere ? !player.isPlaying : !player.hasPlayedBefore) && player.playable;
  if (!workout) {
    console.debug(':::setWorkoutSettings', settings);
    player.setWorkoutSettings(bounded, kvApi.language);
  } else if (!isPartOf(isChosenHere ? workout.workoutSettings : player.workoutSettings, bounded)) {
    // The player builds its workout anew for them, and the exercise begins again.
    console.debug(':::updateWorkoutSettings', settings);
    player.updateWorkoutSettings(bounded);
  }
}

const isPartOf = (all: WorkoutSettings, some: Partial<WorkoutSettings>) => deepEqual({ ...all, ...some }, all);

/** The network came or went. A workout whose first files didn't arrive without it can be played now. */
export function setPlayerOnline(online: boolean): void {
  kvApi?.restfire?.toggleOnline(online);
  const player = currentPlayer();
  player?.toggleOnline(online);
  if (!online) return;
  if (player?.preloadError) latestLoad?.(player);
  else preloadOthers(player);
}

/** Loads the first files of the loaded workout, if there is one. */
export const preloadWorkoutAssets = (): Promise<void> | undefined => loadedPlayer()?.preloadAssets();

/** Room for the playlist and the panels beside the video. */
export const isLargeScreen = (): boolean => window.innerWidth >= 576 && window.innerHeight >= 576;
