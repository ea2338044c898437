import { userChallengeIds } from '../global/challenges/user-challenge-ids';
import type { WriteOutcome } from '../global/cloud/settle-write';
import { getDeviceModel } from '../global/environment/device';
import { appVersionWithBuild, platform } from '../global/environment/environment';
import { connectedIntegrationsText } from '../global/integrations/connected-integrations';
import { setActivityAssignmentIds } from '../global/workout-logs/assignment-credit';
import { formatLogDateTime, formatUtcLogDateTime } from '../global/workout-logs/log-times';
import type { WorkoutLog } from '../global/workout-logs/workout-log';
import { saveExternalActivityLog } from '../global/workout-logs/workout-log-store';
import type { Thunk } from './thunk';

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

/** Saves it as a log of the moment that the member chose, not of the moment of saving. */
export const createActivityLog =
  (activity: EnteredActivity): Thunk<Promise<WriteOutcome>> =>
  async (_dispatch, getState) => {
    const deviceType = await getDeviceModel();
    const { user, userAssignments } = getState();
    const moment = new Date(activity.timestampMillis);
    const log: WorkoutLog = {
      ...activity,
      note: activity.note || null,
      type: 'external-activity',
      logType: 'external-activity',
      slug: null,
      collectionSlug: null,
      category: null,
      createdOn: formatLogDateTime(moment),
      utcCreated: formatUtcLogDateTime(moment),
      appVersion: appVersionWithBuild,
      platform,
      deviceType,
      connectedApps: connectedIntegrationsText({ user }),
      heartRate: '',
      savedToHealth: false,
      savedToHealthIntegrations: [],
      externalUuid: null,
      challengeIds: userChallengeIds(user),
    };
    setActivityAssignmentIds(userAssignments, log);
    return saveExternalActivityLog(log, user);
  };
