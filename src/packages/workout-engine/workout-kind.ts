import type { WorkoutRecord } from './records';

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

export function getWorkoutKind(record: WorkoutRecord): WorkoutKind {
  const isYogaSequence = !!record.isYogaSequence || record.category === 'yoga' || record.category === 3;
  const isStretching = record.category === 'stretching' || record.category === 4;
  const isPlan = !!record.plan;
  const isSevenMinute = !!record.slug?.startsWith('seven-');
  const timingStyle = isYogaSequence ? 'yoga' : isSevenMinute ? 'seven' : (record.timingStyle ?? 'standard');
  const isSeven = timingStyle === 'seven';
  const isFree = !isPlan && !isYogaSequence && !isStretching && !isSevenMinute;
  return {
    timingStyle,
    isYogaSequence,
    isStretching,
    isPlan,
    isSevenMinute,
    isKids: !!record.isKids || record.exercises.some(({ slug }) => slug?.includes('-kids')),
    defaultExerciseLength: isSeven ? 30 : (record.defaultExerciseLength ?? 30),
    defaultLeadInBreakLength: isSeven ? 10 : 0,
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
