/*
 * Feeds the shared store of recent logs from a subscription, and passes each list that arrives on
 * to the health sync.
 */
import type { Unsubscribe } from 'firebase/firestore';
import { createMemberListener } from '../global/cloud/member-listener';
import { writeRecentLogsToHealth } from '../global/health/health-sync';
import type { WorkoutLog } from '../global/workout-logs/workout-log';
import { subscribeNewestWorkoutLogs } from '../global/workout-logs/workout-log-store';
import { recentWorkoutLogsStore } from '../stores/recent-workout-logs';

/**
 * Has to stay at 5 or more: `checkShowYearInReview` counts the stored list and shows nothing below
 * that.
 */
const RECENT_LOGS = 25;

const switchListener = createMemberListener();

/** Keeps the recent logs equal to the member's newest ones, or stops doing so. */
export const subscribeRecentWorkoutLogs = (on: boolean): Unsubscribe | undefined =>
  switchListener(
    on,
    (failed) => subscribeNewestWorkoutLogs(RECENT_LOGS, receiveLogs, failed),
    () => receiveLogs([]),
  );

function receiveLogs(logs: WorkoutLog[]) {
  recentWorkoutLogsStore.recent = [...logs];
  // Not awaited: the store already has the list, and a rejected sync is only logged. Emptying the
  // list comes through here too, so the sync also gets an empty one.
  writeRecentLogsToHealth(logs).catch((error) => console.error('error syncing to health', error));
}
