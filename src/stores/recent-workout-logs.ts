import { createStore } from '@stencil/store';
import { endOfWeek, isWithinInterval, startOfWeek } from 'date-fns';
import { now } from '../global/clock/clock';
import type { WorkoutLog } from '../global/workout-logs/workout-log';
import { dispatchWindowEvent } from './window-event';

interface RecentWorkoutLogsState {
  /** Newest first. */
  recent: WorkoutLog[];
  thisWeekCount: number;
}

const store = createStore<RecentWorkoutLogsState>({ recent: [], thisWeekCount: 0 });

/** The member's newest workouts of every kind. */
export const recentWorkoutLogsStore = store.state;

store.onChange('recent', (logs) => {
  console.debug('new recent workout logs', logs);
  dispatchWindowEvent('onWorkoutLogsRecentUpdate', logs);
  const week = { start: startOfWeek(now()), end: endOfWeek(now()) };
  recentWorkoutLogsStore.thisWeekCount = logs.filter(
    ({ timestampMillis }) => timestampMillis !== undefined && isWithinInterval(timestampMillis, week),
  ).length;
});
