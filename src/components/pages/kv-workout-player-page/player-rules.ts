import type { WorkoutPlayerSliceState } from '../../../reducers/workout-player';

// What the player screen makes of the engine's snapshot.

type Snapshot = Partial<WorkoutPlayerSliceState>;

/** The lead-in before repetitions counts down like any timer. */
export const isRepExercise = ({ exerciseTimingStyle, timerType }: Snapshot): boolean =>
  exerciseTimingStyle === 'rep' && timerType !== 'lead-in';

/** How many rounds a circuit has; 0 for every other kind of workout. */
export const getCircuitCount = ({ workoutTimingStyle, circuitCount }: Snapshot): number =>
  workoutTimingStyle === 'circuit' ? (circuitCount ?? 0) : 0;

export const showsCircuitCounter = (snapshot: Snapshot): boolean =>
  getCircuitCount(snapshot) >= 2 && !snapshot.isCooldown;

/** A circuit counts its time up, everything else down. Nothing once the time is up and the last exercise runs over. */
export function titleClock(snapshot: Snapshot): string | undefined {
  const { workoutTimingStyle, totalTimeLogged, workoutTimeLeft, isLastExercise } = snapshot;
  if (workoutTimingStyle === 'circuit') return totalTimeLogged ?? '';
  // Cool-downs run over too, and others may follow.
  return workoutTimeLeft === '0:00' && isLastExercise ? undefined : (workoutTimeLeft ?? '');
}

/** The text key of the badge under the exercise's name. */
export function exerciseHint({ workoutStarted, isLastExercise, canChangeSides }: Snapshot): string | undefined {
  if (!workoutStarted) return undefined;
  if (isLastExercise) return 'FINISH_LAST_EXERCISE';
  return canChangeSides ? 'CHANGE_SIDES_HALF_WAY' : undefined;
}

/** A skip from here ends the workout. */
export const isLastExerciseOnCircuit = ({ workoutTimingStyle, currentExerciseIndex, exercises = [] }: Snapshot) =>
  workoutTimingStyle === 'circuit' && currentExerciseIndex === exercises.length - 1;

/** Nothing but a skip ends repetitions, which members are told until they have tried it. */
export const pointsAtSkip = ({ showNextTooltip, exerciseTimingStyle, timerType }: Snapshot): boolean =>
  !!showNextTooltip && exerciseTimingStyle === 'rep' && timerType === 'exercise';
