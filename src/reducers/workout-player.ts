/*
 * Keeps what the player screen shows. The engine's snapshots are merged in by
 * UPDATE_WORKOUT_PLAYER, which also derives the timer colours and the download share, while other
 * actions change the screen's own flags. LOAD_WORKOUT marks the workout as not ready,
 * KV_WORKOUT_READY brings its first data, and END_WORKOUT returns everything to the start.
 */
import type { TimerType, WorkoutPlayerState, WorkoutSettings } from '../packages/workout-engine';
import { type Action, ActionType } from './action-types';

/**
 * Lets every field be null as well; optional fields stay optional.
 */
type Unset<T> = { [Field in keyof T]: T[Field] | null };

/** The engine's latest snapshot with the player screen's own flags and colours. */
export interface WorkoutPlayerSliceState
  extends Omit<Partial<Unset<WorkoutPlayerState>>, 'exercises' | 'workoutSettings'> {
  /**
   * Left out of the mapped type above and declared again, so the list can be empty but never null.
   */
  exercises: WorkoutPlayerState['exercises'];
  timerType: TimerType | null;
  workoutSettings: Partial<Unset<WorkoutSettings>>;
  /** The explanation of the live camera mode was dismissed. */
  dismissedLive: boolean;
  /** The workout that was asked for last, when it could not be loaded. */
  failedSlug?: string;
  showPlaylist: boolean;
  showPreviewPanel: boolean;
  showNextTooltip: boolean;
  /** CSS colours. */
  totalWorkoutTimerColor: string | null;
  timerColor: string | null;
  playColor: string | null;
  /** Share of the exercises that lie on the device, from 0 to 1. */
  downloadProgress: number;
}

/**
 * Null stands for a setting without a value. A function gives each initial state an object of its
 * own.
 */
const unsetWorkoutSettings = () => ({
  userYogaRounds: null,
  userWorkoutLength: null,
  userCircuitRounds: null,
  breakFrequency: null,
  breakLength: null,
  exerciseLength: null,
  shouldShuffleExercises: null,
  shouldPlayExerciseNameAudio: null,
  shouldPlayNextExerciseAudio: null,
  shouldPerformWarmUp: null,
  shouldPlayRestBreaks: null,
  shouldPlayInstructionalCues: null,
  countdownAudioStyle: null,
  leadInBreakSeconds: null,
  trainerVoice: null,
  shouldPlayWelcomeAndCongratsAudio: null,
  poseLength: null,
});

export const initialWorkoutPlayerState = (): WorkoutPlayerSliceState => ({
  dismissedLive: false,
  workoutName: null,
  timerType: null,
  online: false,
  exerciseName: null,
  exercises: [],
  currentVideoPoster: null,
  workoutTimeLeft: null,
  isYoga: false,
  totalWorkoutTimerColor: null,
  totalWorkoutTimerPercentage: 100,
  exerciseTime: null,
  exerciseTotalTime: null,
  timerColor: null,
  playColor: null,
  showNextExercise: false,
  nextExerciseName: null,
  nextExerciseImage: null,
  showPlaylist: true,
  workoutStarted: false,
  currentVideoURL: null,
  isPlaying: false,
  workoutLength: null,
  kvWorkoutReady: false,
  workoutSlug: null,
  isTimerReset: false,
  currentExerciseIndex: 0,
  isPlan: false,
  currentWarmup: 0,
  warmUpCount: 0,
  currentCircuit: 0,
  circuitCount: 0,
  isWarmUp: false,
  isCooldown: false,
  firstCooldownExerciseName: null,
  firstCooldownExerciseImage: null,
  preloadError: false,
  hasWorkoutEnded: false,
  workoutTimingStyle: null,
  exerciseTimingStyle: null,
  workoutTime: null,
  totalTimeLogged: null,
  estimatedTotalTime: null,
  exerciseReps: null,
  allowRestBreaks: true,
  allowShuffle: true,
  allowWarmup: true,
  showNextTooltip: true,
  downloadProgress: 0,
  canChangeSides: false,
  exerciseSlug: null,
  showPreviewPanel: false,
  workoutSettings: unsetWorkoutSettings(),
});

export function workoutPlayerReducer(state = initialWorkoutPlayerState(), action: Action): WorkoutPlayerSliceState {
  switch (action.type) {
    case ActionType.UPDATE_WORKOUT_PLAYER:
      return withSnapshot(state, action.workoutPlayerState);
    case ActionType.LOAD_WORKOUT:
      // The old workout's other fields stay until new data overwrites them, so kvWorkoutReady
      // tells whether they belong to this slug.
      return { ...state, workoutSlug: action.workoutSlug, kvWorkoutReady: false, failedSlug: undefined };
    case ActionType.KV_WORKOUT_READY:
      // A plain merge: colours and downloadProgress are not derived here but with the next
      // UPDATE_WORKOUT_PLAYER.
      return { ...state, ...action.workoutPlayerState, kvWorkoutReady: true };
    case ActionType.SKIP_EXERCISE: {
      // Whoever skips a counted exercise has found the button that the tooltip points at.
      const foundButton = state.exerciseTimingStyle === 'rep' && state.timerType === 'exercise';
      // Once the tooltip is gone, further skips return the same object.
      return foundButton && state.showNextTooltip ? { ...state, showNextTooltip: false } : state;
    }
    case ActionType.TOGGLE_SHOW_PLAYLIST:
      return { ...state, showPlaylist: action.showPlaylist };
    case ActionType.TOGGLE_SHOW_PREVIEW_PANEL:
      return { ...state, showPreviewPanel: action.showPreviewPanel };
    case ActionType.END_WORKOUT:
      // The screen's flags go back too, so the playlist and the tooltip show again for the next
      // workout.
      return initialWorkoutPlayerState();
    default:
      return state;
  }
}

/**
 * Timer types without an entry fall back on a default in withSnapshot.
 */
const TIMER_COLORS: Partial<Record<TimerType, string>> = {
  'lead-in': 'var(--color-kv-feature-1)',
  'warm-up': 'var(--color-kv-feature-2)',
  exercise: 'var(--color-kv-orange)',
  cooldown: 'var(--color-kv-blue)',
};

/**
 * Fields that the snapshot lacks keep their old values. Nested ones such as workoutSettings are
 * replaced whole, not merged.
 */
function withSnapshot(
  state: WorkoutPlayerSliceState,
  snapshot: Partial<WorkoutPlayerSliceState>,
): WorkoutPlayerSliceState {
  // For 'cooldown' all three colours turn blue. If the next snapshot has no timerType, timerColor
  // and playColor turn orange, while totalWorkoutTimerColor stays blue.
  const color = snapshot.timerType ? TIMER_COLORS[snapshot.timerType] : undefined;
  const timerColor = color ?? 'var(--color-kv-orange)';
  // A snapshot without exercises is measured by the list already held, so the progress doesn't
  // drop to 0.
  const exercises = snapshot.exercises ?? state.exercises;
  // The derived fields come last so that they win over the snapshot's. With 3 of 4 exercises
  // downloaded the progress is 0.75; an empty list divides by 1 and gives 0 instead of NaN.
  return {
    ...state,
    ...snapshot,
    totalWorkoutTimerColor: color ?? state.totalWorkoutTimerColor,
    timerColor,
    playColor: timerColor,
    downloadProgress: exercises.filter(({ isDownloaded }) => isDownloaded).length / (exercises.length || 1),
  };
}
