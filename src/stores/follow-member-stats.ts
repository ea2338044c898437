import { subYears } from 'date-fns';
import { onDayChange, today } from '../global/clock/clock';
import { getCurrentUid } from '../global/cloud/current-uid';
import { logFailure } from '../global/cloud/listen-to';
import { listenMonthlyStats } from '../global/statistics/member-months';
import { memberStatsStore } from './member-stats';

const YEARS_KEPT = 3;

const screens = new Set<symbol>();
let owner: string | undefined;
let stopListening: (() => void) | undefined;
let stopWaitingForMidnight: (() => void) | undefined;

/**
 * Keeps `memberStatsStore` filled, from one listener however many screens ask, and over midnight. A screen asks again
 * when the member changes. Returns the function with which it lets go.
 */
export function followMemberStats(): () => void {
  if (!screens.size) stopWaitingForMidnight = onDayChange(listenToMemberStats);
  if (!screens.size || owner !== getCurrentUid() || memberStatsStore.hasFailed) listenToMemberStats();
  const screen = Symbol();
  screens.add(screen);
  return () => {
    if (!screens.delete(screen) || screens.size) return;
    stopListening?.();
    stopWaitingForMidnight?.();
  };
}

/** Begins anew, for the screens that follow. */
export function listenToMemberStats() {
  stopListening?.();
  const isSameMember = owner === getCurrentUid();
  if (!isSameMember) memberStatsStore.isLoading = Boolean(getCurrentUid());
  // Nobody is to see the figures of the member before; a new day has its own, also while the cloud is silent.
  memberStatsStore.memberStats = isSameMember ? { ...memberStatsStore.memberStats } : {};
  owner = getCurrentUid();
  memberStatsStore.hasFailed = false;
  stopListening = listenMonthlyStats(
    subYears(today(), YEARS_KEPT),
    today(),
    (months) => {
      memberStatsStore.isLoading = false;
      memberStatsStore.hasFailed = false;
      memberStatsStore.memberStats = months;
    },
    (error) => {
      logFailure(error);
      memberStatsStore.hasFailed = true;
    },
  );
}
