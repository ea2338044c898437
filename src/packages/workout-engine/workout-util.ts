import { format } from 'date-fns';

/** Clock texts and the dates of a workout log. */
export class WorkoutUtil {
  /** 65 gives "1:05", 3725 gives "1:02:05". */
  secondsToHms(seconds: number) {
    const whole = Math.max(0, Math.floor(seconds));
    const hours = Math.floor(whole / 3600);
    const minutes = Math.floor((whole % 3600) / 60);
    const rest = String(whole % 60).padStart(2, '0');
    return hours > 0 ? `${hours}:${String(minutes).padStart(2, '0')}:${rest}` : `${minutes}:${rest}`;
  }

  /** The given moment as a log stores it: on the member's clock and on the UTC clock. */
  getLogDates(now = new Date()) {
    return {
      now,
      created_on: this.js_yyyy_mm_dd_hh_mm_ss(now),
      // Not by way of a local date: where clocks are put forward, one hour of the year has none.
      utc_created: now.toISOString().slice(0, 19).replace('T', ' '),
    };
  }

  js_yyyy_mm_dd_hh_mm_ss(date: Date) {
    return format(date, 'yyyy-MM-dd HH:mm:ss');
  }
}

/** The one that the workout logs take their dates from. */
export const logDateUtil = new WorkoutUtil();
