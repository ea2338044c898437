import type { WriteOutcome } from '../global/cloud/settle-write';
import { connectedIntegrationsText } from '../global/integrations/connected-integrations';
import { setActivityAssignmentIds } from '../global/workout-logs/assignment-credit';
import { buildActivityLog, type EnteredActivity } from '../global/workout-logs/log-builders';
import { saveExternalActivityLog } from '../global/workout-logs/workout-log-store';
import type { Thunk } from './thunk';

/** Saves an activity outside the application as a log of the moment that the member chose, not of the moment of saving. */
export const createActivityLog =
  (activity: EnteredActivity): Thunk<Promise<WriteOutcome>> =>
  async (_dispatch, getState) => {
    const { user, userAssignments } = getState();
    const log = await buildActivityLog(activity, connectedIntegrationsText({ user }), user);
    setActivityAssignmentIds(userAssignments, log);
    return saveExternalActivityLog(log, user);
  };
