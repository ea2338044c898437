import { createStore } from '@stencil/store';
import { endOfWeek, isWithinInterval, startOfWeek } from 'date-fns';
import { today } from '../global/clock/clock';
import type { WorkoutLog } from '../global/workout-logs/workout-log';
import { dispatchWindowEvent } from './window-event';

const store = createStore({ recent: [] as WorkoutLog[] });

/** The member's newest workouts of every kind, newest first. */
export const recentWorkoutLogsStore = store.state;

store.onChange('recent', (logs) => {
  console.debug('new recent workout logs', logs);
  dispatchWindowEvent('onWorkoutLogsRecentUpdate', logs);
});

/** How many of them are of this week. */
export function workoutsThisWeek(): number {
  const week = { start: startOfWeek(today()), end: endOfWeek(today()) };
  return recentWorkoutLogsStore.recent.filter(
    ({ timestampMillis }) => timestampMillis !== undefined && isWithinInterval(timestampMillis, week),
  ).length;
}
