import { translate } from '../translations/translate';
import type { PeriodStats } from './user-stats';

/** One bar of the year's activity graph; `value` is its height. */
export interface ActivityStatsCard {
  value: number;
  valueLabel: string;
  subValue: number;
  subValueLabel: string;
}

export const toActivityStatsCard = ({ activeDays, totalSessions }: PeriodStats): ActivityStatsCard => ({
  value: activeDays,
  valueLabel: translate('ACTIVE_DAYS'),
  subValue: totalSessions,
  subValueLabel: translate('WORKOUTS', totalSessions),
});
