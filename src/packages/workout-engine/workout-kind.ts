import type { WorkoutRecord } from './records';
import { boundLength } from './settings';

/** What kind of workout a record describes, and what its members may change. */
export interface WorkoutKind {
  /** "yoga", "circuit" and "seven" are made of rounds; every other style plays until the time is up. */
  timingStyle: string;
  isYogaSequence: boolean;
  isStretching: boolean;
  isPlan: boolean;
  isKids: boolean;
  isSevenMinute: boolean;
  /** Seconds. */
  defaultExerciseLength: number;
  defaultLeadInBreakLength: number;
  allowRestBreaks: boolean;
  allowShuffle: boolean;
  allowWarmup: boolean;
}

const isYoga = ({ category, isYogaSequence }: Partial<WorkoutRecord>) =>
  !!isYogaSequence || category === 'yoga' || category === 3;

const isSeven = ({ slug }: Partial<WorkoutRecord>) => !!slug?.startsWith('seven-');

/** The style that a workout plays in, which need not be the stored one. */
export function getTimingStyle(record: Partial<WorkoutRecord>): string {
  if (isYoga(record)) return 'yoga';
  return isSeven(record) ? 'seven' : (record.timingStyle ?? 'standard');
}

export function getWorkoutKind(record: WorkoutRecord): WorkoutKind {
  const isYogaSequence = isYoga(record);
  const isStretching = record.category === 'stretching' || record.category === 4;
  const isPlan = !!record.plan;
  const isSevenMinute = isSeven(record);
  const timingStyle = getTimingStyle(record);
  const hasFixedIntervals = timingStyle === 'seven';
  const isFree = !isPlan && !isYogaSequence && !isStretching && !isSevenMinute;
  return {
    timingStyle,
    isYogaSequence,
    isStretching,
    isPlan,
    isSevenMinute,
    isKids: !!record.isKids || record.exercises.some(({ slug }) => slug?.includes('-kids')),
    defaultExerciseLength: hasFixedIntervals ? 30 : (boundLength(record.defaultExerciseLength, 'seconds') ?? 30),
    defaultLeadInBreakLength: hasFixedIntervals ? 10 : 0,
    allowRestBreaks: record.allowRestBreaks ?? isFree,
    allowShuffle: record.allowShuffle ?? (!isPlan && !isYogaSequence),
    allowWarmup: record.allowWarmup ?? isFree,
  };
}

/** Ids of custom workouts begin with "-" and hold capital letters. */
export function getSlugType(slug: string | undefined) {
  if (!slug) {
    return undefined;
  }
  return slug.startsWith('-') && slug !== slug.toLowerCase() ? 'custom' : 'regular';
}
