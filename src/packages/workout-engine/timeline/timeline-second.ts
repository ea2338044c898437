import type { TimerType } from '../records';

/** Why the trainer speaks. */
type AudioTimingType =
  | 'begin'
  | 'instructional-cue'
  | 'exercise-name'
  | 'next-exercise'
  | 'countdown'
  | 'break'
  | 'change-sides'
  | 'change-sides-begin'
  | 'last-round'
  | 'last-few-seconds';

/** One second of a workout: what the clocks show, and what begins to be seen and heard. */
export interface TimelineSecond {
  /** What the timer shows, from `maxSeconds` down to 1. */
  seconds: number;
  maxSeconds: number;
  timerType: TimerType;
  isTimerReset: boolean;
  /** Counts as workout time. */
  isLoggable: boolean;
  slug?: string;
  timeRemainingAtExerciseEnd?: number;
  /** Workout time before this second, in workouts made of rounds. */
  totalTimeIndex?: number;
  videoUrl?: string;
  videoTimingType?: 'start' | 'change-sides';
  /** Remote addresses of one file, or of several to be played in order. */
  audioUrl?: string | string[];
  audioTimingType?: AudioTimingType;
  /** Time to load the files of the next item. */
  preload?: boolean;
  workoutExerciseBegin?: boolean;
  changeSides?: boolean;
  nextExercisePreview?: boolean;
  nextExercisePreviewUrl?: string;
  cooldownNextPreview?: boolean;
  /** Time to build the seconds of the next item. */
  calculateNext?: boolean;
}
