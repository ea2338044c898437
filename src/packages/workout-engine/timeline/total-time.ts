import { TimerType } from '../records';
import type { TimelineSecond } from './timeline-second';

/** Tells every second how much workout lies before it, and adds up what the time is spent on. */
export function indexTotalTime(seconds: TimelineSecond[]) {
  let total = 0;
  let activity: TimerType = TimerType.warmUp;
  const estimates: Partial<Record<TimerType, number>> = {};
  for (const second of seconds) {
    second.totalTimeIndex = total;
    // A transition counts towards the activity that it follows.
    if (second.timerType !== TimerType.leadIn && second.timerType !== TimerType.leadOut) {
      activity = second.timerType;
    }
    if (second.isLoggable) {
      total += 1;
      estimates[activity] = (estimates[activity] ?? 0) + 1;
    }
  }
  return { total, estimates };
}
