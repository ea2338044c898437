/** The makers of a log, one for each kind. What was played with the workout engine is written up by `WorkoutLogCalculator`. */
import { collection, doc } from 'firebase/firestore';
import type { ContentMeditation, LearningLibraryItem } from '../../packages/kv-api';
import { userChallengeIds } from '../challenges/user-challenge-ids';
import { today } from '../clock/clock';
import { firestoreDb } from '../cloud/firebase';
import { getDeviceModel } from '../environment/device';
import { appVersionWithBuild, platform } from '../environment/environment';
import type { UserDoc } from '../user-doc/user-doc';
import { meditationCalories, secondsToHalfMinutes } from '../workouts/calories';
import { formatLogDateTime, formatUtcLogDateTime } from './log-times';
import type { WorkoutLog } from './workout-log';

type Member = Partial<Pick<UserDoc, 'challenges'>>;
type Played = Required<Pick<WorkoutLog, 'name' | 'calories' | 'slug' | 'minutesCompleted'>>;

/** What a member says about an activity outside the application. */
export interface EnteredActivity {
  activityKey: string;
  name: string;
  timestampMillis: number;
  minutesCompleted: number;
  calories: number;
  note: string;
  shouldSaveToHealth: boolean;
}

/** The log of a camera assessment that has just ended. */
export async function buildAssessmentLog(played: Played, user?: Member): Promise<WorkoutLog> {
  return {
    ...(await buildPlayedLog(played, user)),
    collectionSlug: 'assessments',
    type: 'cardio',
    logType: 'assessment',
  };
}

/** The log of a studio class that has just ended. */
export async function buildStudioLog(
  { type, collectionSlug, ...played }: Played & Pick<WorkoutLog, 'collectionSlug' | 'type'>,
  user?: Member,
): Promise<WorkoutLog> {
  return { ...(await buildPlayedLog(played, user)), collectionSlug, type, logType: 'studio' };
}

async function buildPlayedLog({ name, calories, slug, minutesCompleted }: Played, user?: Member): Promise<WorkoutLog> {
  return {
    ...(await buildExerciseLog(today())),
    activityKey: 'interval_training',
    connectedApps: '[]',
    name,
    calories,
    slug,
    minutesCompleted,
    category: null,
    challengeIds: userChallengeIds(user),
  };
}

export async function buildMeditationLog(
  { activityKey, activityWeight, slug, name, category }: ContentMeditation,
  collectionSlug: string,
  date: Date,
  seconds: number,
  weightInLbs: number | undefined,
  connectedApps: string,
): Promise<WorkoutLog> {
  return {
    ...(await buildExerciseLog(date)),
    id: newDocumentId(),
    activityKey,
    calories: meditationCalories(weightInLbs, activityWeight, seconds),
    connectedApps,
    slug,
    minutesCompleted: secondsToHalfMinutes(seconds),
    name,
    collectionSlug,
    type: 'meditation',
    category,
    logType: 'kvworkout',
  };
}

/** For an article read or a video watched. */
export async function buildLearningLibraryLog(
  { slug, name, category }: LearningLibraryItem,
  collectionSlug: string,
  date: Date,
  minutesCompleted: number,
): Promise<WorkoutLog> {
  return {
    ...(await buildLog(date)),
    id: newDocumentId(),
    slug,
    minutesCompleted,
    name,
    collectionSlug,
    type: category,
    category,
    logType: 'content',
  };
}

/** The log of an activity outside the application, at the moment that the member chose. */
export async function buildActivityLog(
  activity: EnteredActivity,
  connectedApps: string,
  user?: Member,
): Promise<WorkoutLog> {
  return {
    ...(await buildExerciseLog(new Date(activity.timestampMillis))),
    ...activity,
    note: activity.note || null,
    type: 'external-activity',
    logType: 'external-activity',
    slug: null,
    collectionSlug: null,
    category: null,
    connectedApps,
    challengeIds: userChallengeIds(user),
  };
}

/** A new document's id, made on the device; null in a framed page, which has no database. */
const newDocumentId = (): string | null => (firestoreDb ? doc(collection(firestoreDb, 'workoutLogs')).id : null);

/** What the health platforms take. */
const buildExerciseLog = async (end: Date): Promise<WorkoutLog> => ({
  ...(await buildLog(end)),
  heartRate: '',
  shouldSaveToHealth: true,
  savedToHealth: false,
  savedToHealthIntegrations: [],
  externalUuid: null,
});

/** What every log says. */
const buildLog = async (end: Date): Promise<WorkoutLog> => ({
  appVersion: appVersionWithBuild,
  platform,
  deviceType: await getDeviceModel(),
  createdOn: formatLogDateTime(end),
  utcCreated: formatUtcLogDateTime(end),
  timestampMillis: end.getTime(),
  assignmentIds: [],
});
