import { appStore } from '../../stores/app-store';
import { followState } from '../../stores/follow-state';
import { createMemberListener } from '../cloud/member-listener';
import {
  type AssessmentLog,
  assessmentLogsStore,
  FIRST_ASSESSMENT_MILLIS,
  listenAssessmentLogs,
} from './assessment-logs';

const listener = createMemberListener();
let member: string | undefined;
let stopWatchingMember: (() => void) | undefined;

const signedInMember = (state = appStore.getState()) => state?.auth.user.uid ?? undefined;
const keep = (logs: AssessmentLog[]) => (assessmentLogsStore.assessmentLogs = logs);

/**
 * For screens that show personal bests. From the first call on, `assessmentLogsStore` holds the logs of whoever is
 * signed in, those still to be written too.
 */
export function followAssessmentLogs() {
  stopWatchingMember ??= followState(signedInMember, followAssessmentLogs);
  if (member && member !== signedInMember()) keep([]);
  member = signedInMember();
  listener(!!member, (failed) => listenAssessmentLogs(FIRST_ASSESSMENT_MILLIS, Number.MAX_SAFE_INTEGER, keep, failed));
}
