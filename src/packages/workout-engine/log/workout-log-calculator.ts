import type { EngineWorkoutLog, WorkoutSettings } from '../records';
import type { Workout } from '../workout';
import type { WorkoutConfig } from '../workout-config';
import { logDateUtil } from '../workout-util';
import { removeUnsetFields } from './remove-unset-fields';

const POUNDS_PER_KILOGRAM = 2.2;

/** Counts what a member has done in one workout and writes it up as a log. */
export class WorkoutLogCalculator {
  calories = 0;
  /** A text, as every stored log has it. */
  heart_rate = '{average: false, peak: false}';
  /** In steps of half a minute. */
  minutes_completed = 0;
  totalTimeCompleted = 0;
  breakSeconds = 0;
  connected_apps?: string;
  app_version?: string;
  device_type?: string;
  platform?: string;
  type?: string;
  note?: string;

  constructor(
    public config: WorkoutConfig,
    public workoutSettings: WorkoutSettings,
    public workout: Workout,
  ) {
    this.connected_apps = config.connectedApps;
    this.app_version = config.appVersion;
    this.device_type = config.deviceType;
    this.platform = config.platform;
  }

  updateTotalTimeCompleted(seconds: number) {
    this.totalTimeCompleted = seconds;
  }

  addBreakSecond() {
    this.breakSeconds += 1;
  }

  /** Brings calories and minutes up to date; done whenever an item is completed. Breaks take time but burn nothing. */
  add() {
    const activeHours = (this.totalTimeCompleted - this.breakSeconds) / 3600;
    this.calories = Math.round(this.workout.activityWeight * this.weight() * activeHours);
    this.minutes_completed = Math.round((this.totalTimeCompleted / 60) * 2) / 2;
  }

  timeCompleted() {
    return this.minutes_completed;
  }

  /** Kilograms. */
  weight() {
    return (this.workoutSettings.userWeightInLbs ?? 150) / POUNDS_PER_KILOGRAM;
  }

  getLog(): EngineWorkoutLog {
    const dates = logDateUtil.getLogDates(new Date(this.config.now()));
    return removeUnsetFields({
      shouldSaveToHealth: true,
      calories: this.calories,
      connectedApps: this.connected_apps,
      appVersion: this.app_version,
      platform: this.platform,
      activityKey: this.workout.activityKey,
      createdOn: dates.created_on,
      deviceType: this.device_type,
      heartRate: this.heart_rate,
      minutesCompleted: this.minutes_completed,
      timestampMillis: dates.now.getTime(),
      type: this.type,
      utcCreated: dates.utc_created,
      slug: this.workout.slug,
      savedToHealth: false,
      name: this.workout.name,
      collectionSlug: this.workout.collectionSlug,
      note: this.note,
    });
  }
}
