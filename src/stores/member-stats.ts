import { createStore } from '@stencil/store';
import { endOfDay, startOfDay } from 'date-fns';
import { today } from '../global/clock/clock';
import { isInIframe } from '../global/cloud/is-in-iframe';
import { getMemberStatsInRange } from '../global/statistics/activity-totals';
import type { StatsByMonth } from '../global/statistics/member-months';
import { metersToDistances } from '../global/steps/distances';

const store = createStore({
  memberStats: {} as StatsByMonth,
  /** The months are on their way, or who is signed in isn't known yet: the figures mean nothing. A framed page has none. */
  isLoading: !isInIframe(),
  /** The months couldn't be read, so the figures mean nothing. `listenToMemberStats` tries again. */
  hasFailed: false,
  distanceToday: { miles: 0, kilometers: 0 },
  stepsToday: 0,
  workoutMinutesToday: 0,
});

/** What the progress cards count from. Whoever shows them keeps `memberStats` filled; today's figures follow. */
export const memberStatsStore = store.state;

store.onChange('memberStats', (memberStats) => {
  const totals = getMemberStatsInRange(memberStats, startOfDay(today()), endOfDay(today()));
  memberStatsStore.distanceToday = metersToDistances(totals.distanceMeters);
  memberStatsStore.stepsToday = totals.stepCount;
  memberStatsStore.workoutMinutesToday = totals.workoutMinutes;
});
