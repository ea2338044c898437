import type { ContentWorkout } from '../../../packages/kv-api';
import type { WorkoutPlayerSliceState } from '../../../reducers/workout-player';

/** What a workout's length is counted in. */
export interface LengthUnit {
  name: 'minutes' | 'rounds';
  maximum: number;
  step: number;
}

export const MINUTES: LengthUnit = { name: 'minutes', maximum: 60, step: 5 };
export const ROUNDS: LengthUnit = { name: 'rounds', maximum: 12, step: 1 };

type Timing = Pick<WorkoutPlayerSliceState, 'workoutTimingStyle' | 'isYoga'>;

const isCircuit = ({ workoutTimingStyle: style }: Timing) => style === 'circuit' || style === 'seven';

export const lengthUnit = (timing: Timing): LengthUnit => (isCircuit(timing) || timing.isYoga ? ROUNDS : MINUTES);

/** The member has a usual length for each kind of workout. */
export function lengthSetting(timing: Timing) {
  if (timing.workoutTimingStyle === 'yoga') return 'userYogaRounds';
  return isCircuit(timing) ? 'userCircuitRounds' : 'userWorkoutLength';
}

/** Short lengths grow one by one, so that each of them can be reached. */
export const longer = (length: number, { maximum, step }: LengthUnit): number =>
  Math.min(maximum, length + (length < step ? 1 : step));

export const shorter = (length: number, { step }: LengthUnit): number =>
  Math.max(1, length - (length <= step ? 1 : step));

const LEVELS = ['beginner', 'intermediate', 'advanced'] as const;

export type Level = (typeof LEVELS)[number];

export interface Recommendation {
  level: Level;
  length: number;
  unit: LengthUnit;
}

export type Recommending = Partial<
  Pick<ContentWorkout, 'timingStyle' | 'recommendedWorkoutLengths' | 'recommendedCircuits'>
>;

/** The lengths that the trainers recommend, from the easiest on. */
export function recommendations(workout: Recommending = {}): Recommendation[] {
  const unit = workout.timingStyle === 'standard' ? MINUTES : ROUNDS;
  const lengths = unit === MINUTES ? workout.recommendedWorkoutLengths : workout.recommendedCircuits;
  return LEVELS.flatMap((level) => (lengths?.[level] ? { level, length: lengths[level], unit } : []));
}
