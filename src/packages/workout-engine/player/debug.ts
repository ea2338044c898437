/*
 * Turns timeline seconds into coloured terminal text and writes single seconds to the console.
 * Colours are escape codes that hold until a reset, so each coloured piece ends with one. The
 * trace functions read the player when called, so their totals depend on the moment within the
 * second.
 */
import { GRAPH_COLORS } from '../graph-colors';
import type { TimelineSecond } from '../timeline/timeline-second';
import type { WorkoutExercise } from '../workout-exercise';
import type { WorkoutPlayer } from './workout-player';

const color = (code: number) => `\u001b[${code}m`;
const RESET = color(GRAPH_COLORS.reset);

/** Draws the played seconds as bars in the colour of their kind, with a heading over each new timer. */
export function drawSeconds(seconds: TimelineSecond[]): string {
  let previous = 0;
  let graph = '';
  for (const second of seconds) {
    // Timers count down, so a rise marks a new one: 3, 2, 1, 30 gets headings over 3 and 30.
    if (second.seconds > previous) {
      graph += `${color(GRAPH_COLORS.bold)}${second.slug || second.timerType}${RESET}\n`;
      graph += ` remaining: ${second.timeRemainingAtExerciseEnd}s\n`;
    }
    const bar = color(GRAPH_COLORS[second.timerType] ?? GRAPH_COLORS.other);
    // One sign per second left, as in `=== 3s`. The number must not be negative, or `repeat`
    // throws.
    graph += `${bar}${'='.repeat(second.seconds)} ${second.seconds}s${RESET}\n`;
    previous = second.seconds;
  }
  return graph;
}

/** One played second on the console. */
export function traceSecond(player: WorkoutPlayer, item: WorkoutExercise, second: TimelineSecond): void {
  const { workout, totalTime, totalTimeCompleted } = player;
  console.debug('--------------------------------');
  // The fields of `second` are spread last and win over those of the same name.
  console.debug(item.name, {
    totalTime,
    totalTimeCompleted,
    position: workout?.currentExerciseSecond,
    remaining: workout?.totalTimeRemaining,
    isOnLastExercise: workout?.isOnLastExercise,
    isCooldown: !!item.isWorkoutCooldown,
    ...second,
  });
  console.debug('--------------------------------');
}

export function traceTime(label: string, player: WorkoutPlayer, second: TimelineSecond): void {
  const { workout, totalTimeCompleted } = player;
  const slug = player.currentExercise().slug;
  console.debug(
    `${label} totalTimeCompleted: ${totalTimeCompleted} exercise: ${slug}, current exercise second ${workout?.currentExerciseSecond}`,
    JSON.stringify(second),
  );
}
