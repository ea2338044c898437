import type { ContentExercise } from '../../packages/kv-api';
import type { ContentDocBase } from './content-doc';

/** exercises/{id} */
export interface ExerciseDoc extends ContentDocBase, Omit<ContentExercise, keyof ContentDocBase> {
  isActive?: boolean;
  /** How to use the harder and the easier exercises. */
  progressions?: string;
  regressions?: string;
  /** As typed, so not all are web addresses. */
  links?: string[];
}

/** The two times of a held position as far as they were typed. */
export type HoldTimes = readonly (number | undefined)[];

/** One time without the other would stop the video on one side only, so half a pair is stored as none. */
export const toVideoTiming = ([pauseAt, playAgainAt]: HoldTimes): number[] =>
  typeof pauseAt === 'number' && typeof playAgainAt === 'number' ? [pauseAt, playAgainAt] : [];
