import type { ContentWorkout } from '../../../packages/kv-api';
import { getTimingStyle, LONGEST, lengthKind } from '../../../packages/workout-engine';

/** What a workout's length is counted in. */
interface LengthUnit {
  name: 'minutes' | 'rounds';
  maximum: number;
  step: number;
}

export const MINUTES: LengthUnit = { name: 'minutes', maximum: LONGEST.minutes, step: 5 };
export const ROUNDS: LengthUnit = { name: 'rounds', maximum: LONGEST.rounds, step: 1 };

/** Of the style that a workout plays in. */
export const lengthUnit = (timingStyle: string | null | undefined): LengthUnit =>
  lengthKind(timingStyle).unit === 'rounds' ? ROUNDS : MINUTES;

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
  Pick<ContentWorkout, 'slug' | 'category' | 'timingStyle' | 'recommendedWorkoutLengths' | 'recommendedCircuits'>
>;

/** The lengths that the trainers recommend, from the easiest on. */
export function recommendations(workout: Recommending = {}): Recommendation[] {
  const unit = lengthUnit(getTimingStyle(workout));
  const lengths = unit === MINUTES ? workout.recommendedWorkoutLengths : workout.recommendedCircuits;
  return LEVELS.flatMap((level) => (lengths?.[level] ? { level, length: lengths[level], unit } : []));
}
