/*
 * Turns the player and its workout into the flat record that screens read. emptyPlayerState builds
 * a fresh starting record with its own copy of the default settings, and getState later overwrites
 * that kind of record in place from the current item, the next item and the current second.
 * Because the object stays the same, whoever needs an earlier state has to copy it.
 * getPlayerExercises supplies the playlist inside it.
 */
import { keepIfEqual } from '../keep-if-equal';
import { type PlaylistEntry, TimerType, type WorkoutPlayerState } from '../records';
import { DEFAULT_WORKOUT_SETTINGS } from '../settings';
import type { TimelineSecond } from '../timeline/timeline-second';
import type { WorkoutExercise } from '../workout-exercise';
import type { WorkoutPlayer } from './workout-player';

/** What the screens see before a workout is loaded. */
export const emptyPlayerState = (): WorkoutPlayerState => ({
  workoutName: 'Kvworkout',
  exerciseName: 'Kavora',
  canChangeSides: false,
  exercises: [],
  currentVideoPoster: '',
  workoutTimeLeft: '0',
  isYoga: false,
  totalWorkoutTimerPercentage: 100,
  exerciseTime: undefined,
  exerciseTotalTime: undefined,
  showNextExercise: false,
  showCooldownNext: false,
  showLeadOut: false,
  nextExerciseName: 'Kavora',
  nextExerciseImage: '',
  currentVideoURL: '',
  isPlaying: false,
  workoutLength: 5,
  shouldDisableWarmUps: false,
  kvWorkoutReady: false,
  workoutSlug: '',
  workoutStarted: false,
  workoutSettings: { ...DEFAULT_WORKOUT_SETTINGS },
  currentExerciseIndex: 0,
  isPlan: false,
  online: true,
  preloadError: false,
  hasWorkoutEnded: false,
  currentWarmup: 0,
  warmUpCount: 0,
  currentCooldown: 0,
  cooldownCount: 0,
  isWarmUp: false,
  isTimerReset: false,
  workoutTime: '0',
  totalTimeLogged: '0',
  estimatedTotalTime: '0',
  exerciseTimingStyle: 'default',
  workoutTimingStyle: 'standard',
  workoutLogIsSaving: false,
  isLastExercise: false,
  isCooldown: false,
});

/**
 * Undefined while the item's seconds haven't been built, and for a position outside the list;
 * getState has a fallback for both cases.
 */
export const getSecond = (item: WorkoutExercise, position: number): TimelineSecond | undefined =>
  item.secondsList?.[position];

/**
 * False just past the last second, which lets a caller tell that the item is over.
 */
export const secondExists = (item: WorkoutExercise, position: number): boolean => !!getSecond(item, position);

/** Brings the player's one snapshot up to date. Without a workout it stays as it is. */
export function getState(player: WorkoutPlayer): WorkoutPlayerState {
  const { workout, util, workoutPlayerState: state } = player;
  // While the next workout is being looked up, the one before it has nothing to say any more.
  if (!workout || (player.currentLoad && !player.playable)) return state;

  const item = player.currentExercise();
  const next = player.nextExercise();
  const second = getSecond(item, workout.currentExerciseSecond);
  // Set only in circuits, where time is read from the position in the whole timeline instead of
  // the player's totals. At index 100 of 315 seconds, the clock shows 100 played and 215 left. If
  // it is undefined, both figures fall back to the totals.
  const roundSeconds = workout.isCircuitStyle ? second?.totalTimeIndex : undefined;
  const isLast = workout.isOnLastExercise;
  // A missing number of seconds counts as 0.
  const clock = (seconds = 0) => util.secondsToHms(seconds);

  // The values are worked out before any is assigned, so timeEstimates can still be compared with
  // the estimate of the previous call. Fields that aren't named here keep what they had. The two
  // previews exclude each other: the next exercise shows only before the last one, the cool-down
  // only on it. isTimerReset depends on previousSecondNumber still belonging to the second before;
  // once playSecond has stored the current number, the comparison gives false.
  Object.assign(state, {
    workoutName: workout.name,
    exerciseName: item.name,
    exerciseSlug: item.slug,
    canChangeSides: !player.onBreak && item.canChangeSides(),
    exercises: getPlayerExercises(player),
    currentVideoPoster: item.imageUrl('standard', 'first-frame'),
    workoutTimeLeft: clock(
      roundSeconds === undefined ? player.totalTime : (workout.totalCircuitSeconds ?? 0) - roundSeconds,
    ),
    workoutTime: clock(roundSeconds ?? player.totalTimeCompleted),
    estimatedTotalTime: clock(player.totalTimeEstimate),
    totalTimeLogged: clock(player.totalTimeCompleted),
    isYoga: workout.isYogaSequence,
    totalWorkoutTimerPercentage: player.percentageLeft,
    timerType: second?.timerType ?? TimerType.exercise,
    exerciseTime: second?.seconds,
    exerciseTotalTime: second?.maxSeconds,
    showLeadOut: second?.timerType === TimerType.leadOut,
    showNextExercise: !isLast && !!second?.nextExercisePreview,
    nextExerciseName: next.name,
    nextExerciseImage: next.imageUrl('standard', 'middle-frame'),
    showCooldownNext: isLast && !!second?.cooldownNextPreview,
    currentVideoURL: item.videoUrl(),
    isPlaying: player.isPlaying,
    workoutLength: workout.workoutLength,
    kvWorkoutReady: player.isReady,
    workoutSlug: workout.slug,
    workoutStarted: player.hasPlayedBefore,
    workoutSettings: workout.workoutSettings,
    currentExerciseIndex: workout.currentExerciseIndex,
    isPlan: workout.isPlan,
    online: player.online,
    preloadError: player.preloadError,
    hasWorkoutEnded: player.hasWorkoutEnded,
    warmUpCount: workout.warmupCount,
    currentWarmup: workout.currentExerciseIndex + 1,
    cooldownCount: workout.cooldownCount,
    currentCooldown: item.isWorkoutCooldown ? player.estimateRemainingCooldowns() : 0,
    circuitCount: workout.workoutLength,
    currentCircuit: item.currentCircuit,
    exerciseReps: item.repCount,
    isWarmUp: !!item.isWorkoutWarmupExercise,
    isCooldown: !!item.isWorkoutCooldown,
    timeEstimates: keepIfEqual(state.timeEstimates, player.estimateTotalTime()),
    isTimerReset: (second?.seconds ?? 0) > player.previousSecondNumber,
    workoutTimingStyle: workout.timingStyle,
    exerciseTimingStyle: item.timing,
    customTiming: workout.hasCustomTiming,
    allowRestBreaks: workout.allowRestBreaks,
    allowShuffle: workout.allowShuffle,
    allowWarmup: workout.allowWarmup,
    hasWorkoutLogSaved: player.hasWorkoutLogSaved,
    workoutLogIsSaving: player.workoutLogIsSaving,
    isLastExercise: isLast,
  } satisfies Partial<WorkoutPlayerState>);

  // The empty list stands in when there are no cool-downs, so that firstCooldown is undefined and
  // the block below is passed over.
  const [firstCooldown] = workout.hasCooldowns ? workout.staticCooldowns : [];
  if (firstCooldown) {
    state.firstCooldownExerciseName = firstCooldown.name;
    state.firstCooldownExerciseImage = firstCooldown.imageUrl('standard', 'middle-frame');
  }

  // Logs a copy, since the state itself goes on changing and a console that shows objects live
  // would display later values.
  if (player.config.debug) console.debug('getState', { ...state });
  return state;
}

/** The playlist: the same list while nothing in it changed, so that screens see that they need not draw it again. */
export const getPlayerExercises = ({ workout }: WorkoutPlayer): PlaylistEntry[] => workout?.getPlaylistEntries() ?? [];
