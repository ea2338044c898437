/** The workout figures of one period. Times in minutes. */
export interface PeriodStats {
  /**
   * Rounded to whole minutes, and 0 without sessions.
   */
  averageDuration: number;
  totalSessions: number;
  workoutTime: number;
  caloriesBurned: number;
  /**
   * A workout earns one medal at most: gold from 30 minutes, silver from 15, bronze from 5.
   */
  goldMedals: number;
  silverMedals: number;
  bronzeMedals: number;
  /**
   * Different calendar days, so two workouts on one day count once.
   */
  activeDays: number;
}

export interface UserStats {
  today: PeriodStats;
  week: PeriodStats;
  lastWeek: PeriodStats;
  month: PeriodStats;
  lastMonth: PeriodStats;
  year: PeriodStats;
  yearMonthStats: PeriodStats[];
}

/**
 * Makes a new object on each call, because the summing adds to it in place.
 */
export const emptyPeriodStats = (): PeriodStats => ({
  averageDuration: 0,
  totalSessions: 0,
  workoutTime: 0,
  caloriesBurned: 0,
  goldMedals: 0,
  silverMedals: 0,
  bronzeMedals: 0,
  activeDays: 0,
});

export const emptyUserStats = (): UserStats => ({
  today: emptyPeriodStats(),
  week: emptyPeriodStats(),
  month: emptyPeriodStats(),
  lastMonth: emptyPeriodStats(),
  lastWeek: emptyPeriodStats(),
  year: emptyPeriodStats(),
  yearMonthStats: [],
});
