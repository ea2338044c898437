import type { WorkoutSettings } from './records';

/** What a workout's length is counted in, and the setting that keeps the member's usual one. */
interface LengthKind {
  unit: 'minutes' | 'rounds';
  setting: keyof Pick<WorkoutSettings, 'userWorkoutLength' | 'userCircuitRounds' | 'userYogaRounds'>;
}

const MINUTES: LengthKind = { unit: 'minutes', setting: 'userWorkoutLength' };
const ROUNDS: LengthKind = { unit: 'rounds', setting: 'userCircuitRounds' };
const YOGA_ROUNDS: LengthKind = { unit: 'rounds', setting: 'userYogaRounds' };

/** It follows from the style that a workout plays in (`getTimingStyle`), and from nothing else. */
export function lengthKind(timingStyle: string | null | undefined): LengthKind {
  if (timingStyle === 'yoga') return YOGA_ROUNDS;
  return timingStyle === 'circuit' || timingStyle === 'seven' ? ROUNDS : MINUTES;
}
