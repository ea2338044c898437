import { userChallengeIds } from '../challenges/user-challenge-ids';
import { today } from '../clock/clock';
import { getDeviceModel } from '../environment/device';
import { appVersionWithBuild, platform } from '../environment/environment';
import type { UserDoc } from '../user-doc/user-doc';
import { formatLogDateTime, formatUtcLogDateTime } from './log-times';
import type { WorkoutLog } from './workout-log';

type Played = Required<Pick<WorkoutLog, 'name' | 'calories' | 'slug' | 'minutesCompleted'>>;
type Member = Partial<Pick<UserDoc, 'challenges'>>;

/** The log of a camera assessment that has just ended. */
export async function buildAssessmentLog(played: Played, user?: Member): Promise<WorkoutLog> {
  return { ...(await buildLog(played, user)), collectionSlug: 'assessments', type: 'cardio', logType: 'assessment' };
}

/** The log of a studio class that has just ended. */
export async function buildStudioLog(
  { type, collectionSlug, ...played }: Played & Pick<WorkoutLog, 'collectionSlug' | 'type'>,
  user?: Member,
): Promise<WorkoutLog> {
  return { ...(await buildLog(played, user)), collectionSlug, type, logType: 'studio' };
}

async function buildLog({ name, calories, slug, minutesCompleted }: Played, user?: Member): Promise<WorkoutLog> {
  const deviceType = await getDeviceModel();
  const end = today();
  return {
    activityKey: 'interval_training',
    appVersion: appVersionWithBuild,
    platform,
    calories,
    connectedApps: '[]',
    createdOn: formatLogDateTime(end),
    utcCreated: formatUtcLogDateTime(end),
    heartRate: '',
    slug,
    minutesCompleted,
    deviceType,
    name,
    timestampMillis: end.getTime(),
    shouldSaveToHealth: true,
    savedToHealth: false,
    savedToHealthIntegrations: [],
    category: null,
    challengeIds: userChallengeIds(user),
    externalUuid: null,
    assignmentIds: [],
  };
}
