import { countable } from '../utils/numbers';

/** The services and health platforms that workouts are exchanged with. */
export const INTEGRATION_LOG_TYPES = [
  'apple-health',
  'health-connect',
  'google-fit',
  'fitbit',
  'strava',
  'mfp',
] as const;

export type WorkoutLogType =
  'kvworkout' | 'studio' | 'assessment' | 'external-activity' | 'content' | (typeof INTEGRATION_LOG_TYPES)[number];

/**
 * One finished activity, users/{uid}/workoutLogs/{id}. Which fields a log has follows from who built it: `log-builders.ts`
 * or the workout engine. Not only the member gets them: the backend folds logs, their notes aside, into the months that
 * the organisation's reports read, the report on one member lists the logs themselves, and whoever opens a shared log has
 * all of it. `copyOfSharedLog` says what doesn't become part of their own.
 */
export interface WorkoutLog {
  /** Equals the document's key. */
  id?: string | null;
  logType?: WorkoutLogType;
  /** Category of the activity, "plan" or "custom". */
  type?: string;
  name?: string;
  /** Null for activities outside the application. */
  slug?: string | null;
  collectionSlug?: string | null;
  category?: string | null;
  activityKey?: string;
  minutesCompleted?: number;
  calories?: number;
  /** When the activity ended; every range and order uses this field. */
  timestampMillis?: number;
  /** "yyyy-MM-dd HH:mm:ss", local time. */
  createdOn?: string;
  /** The same moment in UTC. */
  utcCreated?: string;
  appVersion?: string;
  platform?: string;
  deviceType?: string;
  connectedApps?: string;
  heartRate?: string;
  note?: string | null;
  shouldSaveToHealth?: boolean;
  savedToHealth?: boolean;
  savedToHealthIntegrations?: string[];
  /** The record's id in the service that it was imported from. */
  externalUuid?: string | null;
  /** Taken from somebody's shared log, under the same id. */
  isCopy?: boolean;
  challengeIds?: string[];
  assignmentIds?: string[];
  groups?: string[];
  orgId?: string | null;
}

/** An article read or a video watched, users/{uid}/learningLibraryLogs/{id}: no exercise, so nothing of health. */
export type LearningLibraryLog = Omit<
  WorkoutLog,
  | 'activityKey'
  | 'calories'
  | 'connectedApps'
  | 'externalUuid'
  | 'heartRate'
  | 'note'
  | 'savedToHealth'
  | 'savedToHealthIntegrations'
  | 'shouldSaveToHealth'
>;

/** Shorter workouts are not kept. */
export const MINUTES_TO_SAVE = 1;

/** More than a day is a slip of the finger. */
export const MOST_MINUTES = 24 * 60;

/**
 * Members write their logs, and one that claims more than a day, or less than nothing, must not spoil everybody's figures.
 * The months count so; whoever sums the logs themselves does too, or a day would have more than its month.
 */
export const creditedMinutes = ({ minutesCompleted }: Pick<WorkoutLog, 'minutesCompleted'>): number =>
  Math.min(Math.max(countable(minutesCompleted), 0), MOST_MINUTES);

/** What ends sooner doesn't count as ended in the analytics. */
export const MINUTES_THAT_COUNT = 2;
