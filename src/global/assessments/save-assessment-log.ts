/*
 * Turns the end of an assessment into a log record and, for a signed-in member, adds it to their
 * `assessmentLogs` collection. The record is complete before the sign-in is looked at, so a
 * visitor's caller gets the same shape back.
 */
import { addDoc, collection } from 'firebase/firestore';
import { getCurrentUid } from '../cloud/current-uid';
import { firestoreDb } from '../cloud/firebase';
import { settleWrite } from '../cloud/settle-write';
import { kvApi } from '../content/content-client';
import { appVersionWithBuild, platform } from '../environment/environment';
import { showErrorToast } from '../toast/toast';
import { translate } from '../translations/translate';
import { formatLogDateTime, formatUtcLogDateTime } from '../workout-logs/log-times';
import type { AssessmentEnd, AssessmentLog } from './assessment-logs';

/** Keeps the repetitions of a finished assessment. A visitor's record is built but not stored. */
export async function saveAssessmentLog(
  { assessmentSlug: slug, results }: AssessmentEnd,
  timestampMillis: number,
): Promise<AssessmentLog> {
  // All times in the record come from this one moment, so they agree with `timestampMillis`. The
  // name falls back to the slug when the content has no entry for it.
  const date = new Date(timestampMillis);
  const log: AssessmentLog = {
    platform,
    results,
    slug,
    name: kvApi.assessments?.get(slug)?.name ?? slug,
    appVersion: appVersionWithBuild,
    createdOn: formatLogDateTime(date),
    timestampMillis,
    utcCreated: formatUtcLogDateTime(date),
  };
  const uid = getCurrentUid();
  if (uid && firestoreDb) {
    // `addDoc` picks a new id for each call, so saving the same end twice leaves two records.
    const write = addDoc(collection(firestoreDb, 'users', uid, 'assessmentLogs'), log);
    await settleWrite(write, {
      onRefused: () => showErrorToast(translate('ASSESSMENT_LOG_NOT_SAVED')),
      // The end page says it of the session.
      onPending: () => {},
    });
  }
  return log;
}
