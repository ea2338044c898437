import { showCoachingToast } from '../../../global/assessments/coaching-toast';
import type { ExerciseEmitter } from '../../../packages/pose-library';

interface ExerciseDisplay {
  repCount: number;
  /** From 0 to 100. */
  progressBar: number;
  readonly isPlaying: boolean;
}

/** Shows, beeps and coaches what one exercise reports. The listeners end with the exercise. */
export function followExercise(events: ExerciseEmitter, display: ExerciseDisplay, beep: () => void) {
  let currentPosition: string | undefined;
  display.repCount = 0;
  display.progressBar = 0;

  events.on('event-count', (count) => (display.repCount = count));
  // Whoever has paused may sit as they like.
  events.on('coaching', (hint) => display.isPlaying && showCoachingToast(hint));
  events.on('threshold', ({ position, countPosition }) => {
    if (position !== currentPosition && (position === countPosition || countPosition === 'any')) beep();
    currentPosition = position;
  });
  events.on('exercise-meter', ({ countSidesSeparately, type, meter }) => {
    // Where the sides take turns, the one that moves is the fuller one.
    if (type === (countSidesSeparately ? 'max' : 'body-part')) display.progressBar = meter;
  });
}
