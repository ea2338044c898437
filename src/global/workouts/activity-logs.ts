/*
 * Turns a finished meditation, or an article or video, into a log record, without storing it. Both
 * builders take the end moment as one `Date` and derive the local text, the UTC text and the
 * milliseconds from it, so the three agree. They are async because the device model has to be
 * awaited.
 */
import { collection, doc } from 'firebase/firestore';
import type { ContentMeditation, LearningLibraryItem } from '../../packages/kv-api';
import { firestoreDb } from '../cloud/firebase';
import { getDeviceModel } from '../environment/device';
import { appVersionWithBuild, platform } from '../environment/environment';
import { formatLogDateTime, formatUtcLogDateTime } from '../workout-logs/log-times';
import type { WorkoutLog } from '../workout-logs/workout-log';
import { meditationCalories, secondsToHalfMinutes } from './calories';

/** A new document's id, made on the device; null in a framed page, which has no database. */
const newDocumentId = (): string | null => (firestoreDb ? doc(collection(firestoreDb, 'workoutLogs')).id : null);

export async function buildMeditationLog(
  meditation: ContentMeditation,
  collectionSlug: string,
  date: Date,
  seconds: number,
  weightInLbs: number | undefined,
  connectedApps: string,
): Promise<WorkoutLog> {
  // Calories and minutes both come from the seconds played, but are rounded separately. With no
  // known weight, 175 pounds is assumed: 600 seconds at an activity weight of 4 give 53 calories
  // and 10 minutes, while 100 seconds count as 1.5 minutes.
  return {
    id: newDocumentId(),
    activityKey: meditation.activityKey,
    appVersion: appVersionWithBuild,
    platform,
    calories: meditationCalories(weightInLbs, meditation.activityWeight, seconds),
    connectedApps,
    createdOn: formatLogDateTime(date),
    heartRate: '',
    slug: meditation.slug,
    minutesCompleted: secondsToHalfMinutes(seconds),
    deviceType: await getDeviceModel(),
    name: meditation.name,
    collectionSlug,
    timestampMillis: date.getTime(),
    type: 'meditation',
    utcCreated: formatUtcLogDateTime(date),
    shouldSaveToHealth: true,
    savedToHealth: false,
    savedToHealthIntegrations: [],
    category: meditation.category,
    logType: 'kvworkout',
    externalUuid: null,
    assignmentIds: [],
  };
}

/** For an article read or a video watched. */
export async function buildLearningLibraryLog(
  item: LearningLibraryItem,
  collectionSlug: string,
  date: Date,
  minutes: number,
): Promise<WorkoutLog> {
  // The minutes are taken as given, with no rounding here, and the item's category fills both
  // `type` and `category`.
  return {
    id: newDocumentId(),
    appVersion: appVersionWithBuild,
    platform,
    createdOn: formatLogDateTime(date),
    slug: item.slug,
    minutesCompleted: minutes,
    deviceType: await getDeviceModel(),
    name: item.name,
    collectionSlug,
    timestampMillis: date.getTime(),
    type: item.category,
    utcCreated: formatUtcLogDateTime(date),
    category: item.category,
    logType: 'content',
    assignmentIds: [],
  };
}
