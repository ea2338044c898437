/*
 * Builds sample workout and step logs in memory, dated by how many days ago they happened, so that
 * they stay recent whenever they are made. atTime turns such a number into a local time, and
 * logStamp derives the time fields of a log from it. sampleWorkoutLog adds the id, the calories
 * and neutral values for the rest.
 */
import { min } from 'date-fns';
import { toDayKey } from '../../src/global/clock/days';
import type { StepLogDoc } from '../../src/global/steps/step-log';
import { formatLogDateTime, formatUtcLogDateTime } from '../../src/global/workout-logs/log-times';
import type { WorkoutLog } from '../../src/global/workout-logs/workout-log';
import { activityKeyForCategory, metForCategory } from '../../src/packages/kv-api/option-tables';

/** A workout that was played. */
interface PlayedWorkout {
  slug: string;
  name: string;
  category: string;
  collectionSlug: string;
  daysAgo: number;
  minutes: number;
}

const WEIGHT_IN_KG = 80;

/**
 * MET times kilograms times hours: a MET of 1 for 3 minutes gives 80 * 3 / 60 = 4.
 */
export const caloriesOf = (met: number, minutes: number): number => Math.round((met * WEIGHT_IN_KG * minutes) / 60);

/** When and where a log was written: at half past seven in the morning or, before that hour, just now. */
export function logStamp(daysAgo: number) {
  // Before half past seven a log of today would otherwise lie in the future.
  const end = min([atTime(daysAgo, 7, 30), new Date()]);
  return {
    timestampMillis: end.getTime(),
    createdOn: formatLogDateTime(end),
    utcCreated: formatUtcLogDateTime(end),
    appVersion: '1.0.0',
    platform: 'web',
  };
}

/** The log that the player would have written. */
export function sampleWorkoutLog({
  slug,
  name,
  category,
  collectionSlug,
  daysAgo,
  minutes,
}: PlayedWorkout): WorkoutLog {
  // The id takes its day from this same stamp. Two logs of one slug on one day would share an id.
  const stamp = logStamp(daysAgo);
  return {
    ...stamp,
    id: `sample-${toDayKey(stamp.timestampMillis)}-${slug}`,
    logType: 'kvworkout',
    type: category,
    name,
    slug,
    collectionSlug,
    activityKey: category === 'strength' ? 'strength_training' : activityKeyForCategory(category),
    minutesCompleted: minutes,
    calories: caloriesOf(metForCategory(category), minutes),
    deviceType: 'Chrome',
    connectedApps: '[]',
    heartRate: '{average: false, peak: false}',
    shouldSaveToHealth: true,
    savedToHealth: false,
    savedToHealthIntegrations: [],
    externalUuid: null,
    challengeIds: [],
    assignmentIds: [],
    groups: [],
    orgId: null,
  };
}

/** Steps for today and the days before, more on some than on others. */
export function sampleStepLogs(days: number): StepLogDoc[] {
  return Array.from({ length: days }, (_, daysAgo) => {
    // Scattered but repeatable, from 5200 to 12199: today has 5200 steps, yesterday 7911, the day
    // before 10622.
    const stepCount = 5200 + ((daysAgo * 2711) % 7000);
    return {
      stepDay: toDayKey(atTime(daysAgo, 12)),
      stepCount,
      distanceMeters: Math.round(stepCount * 0.74),
      source: 'apple-health',
      lastSyncTimestampMillis: atTime(daysAgo, 0).getTime(),
    };
  });
}

function atTime(daysAgo: number, hours: number, minutes = 0): Date {
  const date = new Date();
  // setDate counts calendar days in local time, so a change of the clocks doesn't shift the hour,
  // and a day below 1 runs back into the month before.
  date.setDate(date.getDate() - daysAgo);
  date.setHours(hours, minutes, 0, 0);
  return date;
}
