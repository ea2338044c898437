import { endOfDay, startOfDay } from 'date-fns';
import {
  arrayUnion,
  collection,
  collectionGroup,
  deleteDoc,
  doc,
  documentId,
  limit,
  orderBy,
  type Query,
  query,
  setDoc,
  startAfter,
  type Unsubscribe,
  updateDoc,
  type WriteBatch,
  where,
  writeBatch,
} from 'firebase/firestore';
import { appStore } from '../../stores/app-store';
import { followState } from '../../stores/follow-state';
import { memberOf, whenMemberKnown } from '../../stores/member';
import { userChallengeIds } from '../challenges/user-challenge-ids';
import { toDayKey } from '../clock/days';
import { callCloudFunction } from '../cloud/call-cloud-function';
import { getCurrentUid } from '../cloud/current-uid';
import { firestoreDb } from '../cloud/firebase';
import type { WithId } from '../cloud/firestore-documents';
import { type Failed, listenToAll, listenToEach } from '../cloud/listen-to';
import { readFromCloud, readFromCloudOrDevice } from '../cloud/read';
import { QUIETLY, settleWrite, type WriteOptions, type WriteOutcome } from '../cloud/settle-write';
import type { UserDoc, UserIntegrations } from '../user-doc/user-doc';
import { deepEqual, removeUndefinedDeep } from '../utils/records';
import { setActivityAssignmentIds, setLogAssignmentIds } from './assignment-credit';
import { soundLog } from './sound-log';
import { INTEGRATION_LOG_TYPES, type LearningLibraryLog, MINUTES_TO_SAVE, type WorkoutLog } from './workout-log';

type Member = Partial<Pick<UserDoc, 'account' | 'challenges'>>;
type LogCollection = 'workoutLogs' | 'learningLibraryLogs';

export const LOGS_PER_PAGE = 100;

/** Whose name the lists take from the content. */
export const isContentWorkoutLog = ({ logType }: WorkoutLog): boolean =>
  logType === 'kvworkout' || logType === 'studio' || logType === 'assessment';

/** The member's logs, or nothing when nobody is signed in. */
function logsOf(name: LogCollection, uid = getCurrentUid()) {
  return uid && firestoreDb ? collection(firestoreDb, 'users', uid, name) : undefined;
}

/**
 * Completes a finished workout's log in place, its id among the rest, and adds it to the batch unless it took less
 * than a minute. Says whether it did.
 */
export function addWorkoutLog(batch: WriteBatch, log: WorkoutLog, user?: Member | null): boolean {
  setLogAssignmentIds(appStore.getState()?.userAssignments, log);
  log.logType ||= 'kvworkout';
  Object.assign(log, membershipOf(user));
  const logs = logsOf('workoutLogs');
  if (!logs) return false;

  const importedId = isImported(log) ? log.externalUuid : undefined;
  const knownId = importedId || log.id;
  log.id = knownId || doc(logs).id;
  log.calories = Math.round(log.calories || 0);
  // Written so that what has no number of minutes isn't kept either.
  if (!((log.minutesCompleted ?? 0) >= MINUTES_TO_SAVE)) {
    console.debug('workout log shorter than 1 minute, did not save to firestore');
    return false;
  }
  // A known id may have been saved before, and got a note since.
  batch.set(doc(logs, log.id), knownId ? keepingWhatIsStored(log) : log, { merge: true });
  creditOnceKnown('workoutLogs', log, setLogAssignmentIds);
  return true;
}

/** Saves a log that comes from elsewhere, such as a health platform or a companion. Players call `keepWorkoutLog`. */
export async function saveWorkoutLog(
  log: WorkoutLog,
  user?: Member | null,
  options?: WriteOptions,
): Promise<WriteOutcome> {
  const batch = firestoreDb && writeBatch(firestoreDb);
  return batch && addWorkoutLog(batch, log, user) ? settleWrite(batch.commit(), options) : undefined;
}

/** Whether the member has a log of this id. Rejects where that is unknown. */
export async function hasWorkoutLog(id: string): Promise<boolean> {
  const logs = logsOf('workoutLogs');
  return !!logs && !!(await readFromCloudOrDevice(doc(logs, id)));
}

/** Saves that an article was read or a video watched, however short. */
export async function saveLearningLibraryLog(log: LearningLibraryLog, user?: Member | null): Promise<WriteOutcome> {
  if (!log) throw new Error('no nutrition log found');
  log.logType ||= 'content';
  Object.assign(log, membershipOf(user));
  const logs = logsOf('learningLibraryLogs');
  if (!logs) return undefined;

  log.id ||= doc(logs).id;
  const written = settleWrite(setDoc(doc(logs, log.id), removeUndefinedDeep(log)));
  creditOnceKnown('learningLibraryLogs', log);
  return written;
}

/** Saves an activity that the member entered by hand. */
export async function saveExternalActivityLog(log: WorkoutLog, user?: Member | null): Promise<WriteOutcome> {
  const logs = logsOf('workoutLogs');
  if (!logs) return undefined;
  log.logType = 'external-activity';
  Object.assign(log, membershipOf(user));
  log.id = doc(logs).id;
  const written = settleWrite(setDoc(doc(logs, log.id), log));
  creditOnceKnown('workoutLogs', log, setActivityAssignmentIds);
  return written;
}

/**
 * After a start on a bad line, a log may be written before the member's record and assignments have come. It goes out at
 * once, and what it counts for is added when they do.
 */
function creditOnceKnown(name: LogCollection, log: WorkoutLog, setAssignments?: typeof setLogAssignmentIds) {
  const add = (fields: object) => {
    const logs = logsOf(name);
    if (logs) void settleWrite(updateDoc(doc(logs, log.id!), fields), QUIETLY);
  };
  if (!memberOf(appStore.getState())) {
    whenMemberKnown((member) => {
      const { orgId, groups, challengeIds } = log;
      const membership = membershipOf(member);
      if (deepEqual({ orgId, groups, challengeIds }, membership)) return;
      Object.assign(log, membership);
      add(membership);
    });
  }

  const known = () => appStore.getState()?.userAssignments;
  const uid = getCurrentUid();
  if (!setAssignments || known()?.isLoaded) return;
  const stop = followState(
    ({ userAssignments }) => userAssignments.isLoaded,
    () => {
      stop();
      if (getCurrentUid() !== uid) return;
      const credited: WorkoutLog = { slug: log.slug };
      setAssignments(known(), credited);
      if (credited.assignmentIds?.length) add({ assignmentIds: arrayUnion(...credited.assignmentIds) });
    },
  );
}

/** Reports are made of the organisation and the classes that the member belonged to at the time, challenges likewise. */
const membershipOf = (user?: Member | null): Pick<WorkoutLog, 'orgId' | 'groups' | 'challengeIds'> => ({
  ...(user?.account && { orgId: user.account.orgId ?? null, groups: user.account.groups ?? [] }),
  challengeIds: userChallengeIds(user),
});

const isImported = ({ logType }: WorkoutLog): boolean => INTEGRATION_LOG_TYPES.some((type) => type === logType);

/** The log as a merge in which nothing empty replaces what is stored. The fields of the reports are always there. */
function keepingWhatIsStored(log: WorkoutLog) {
  const fields = Object.entries(log)
    .filter(([, value]) => (value ?? '') !== '')
    // A union with nothing leaves a stored list alone and makes a missing one.
    .map(([name, value]) => [name, Array.isArray(value) && !value.length ? arrayUnion() : value]);
  return { ...Object.fromEntries(fields), orgId: log.orgId, groups: log.groups };
}

/**
 * A hundred logs, newest first, from the start or after the last log of the page before. Fails when the cloud doesn't
 * answer: the device's copy has gaps, and a short page says that the list has ended.
 */
export async function fetchWorkoutLogPage(
  last?: Pick<WorkoutLog, 'id' | 'timestampMillis'>,
): Promise<WithId<WorkoutLog>[]> {
  const logs = logsOf('workoutLogs');
  if (!logs) return [];
  // Logs of the same moment are told apart by their ids.
  const newestFirst = query(logs, orderBy('timestampMillis', 'desc'), orderBy(documentId(), 'desc'));
  const rest = last ? query(newestFirst, startAfter(last.timestampMillis, last.id)) : newestFirst;
  return readFromCloud<WorkoutLog>(query(rest, limit(LOGS_PER_PAGE)));
}

/** The member's logs between two moments in milliseconds, both included, newest first. */
function logsInRange(from: number, to: number): Query | undefined {
  const logs = logsOf('workoutLogs');
  return (
    logs &&
    query(
      logs,
      where('timestampMillis', '>=', from),
      where('timestampMillis', '<=', to),
      orderBy('timestampMillis', 'desc'),
    )
  );
}

export const subscribeWorkoutLogsInRange = (
  from: number,
  to: number,
  callback: (logs: WorkoutLog[]) => void,
  failed?: Failed,
): Unsubscribe | undefined => listenToEach<WorkoutLog>(logsInRange(from, to), callback, failed);

/** Calls back with all that the member has logged for a day, now and on every change: its figures are made of it. */
export function listenAllLogsOfDay(
  day: Date,
  callback: (logs: WorkoutLog[]) => void,
  failed?: Failed,
): Unsubscribe | undefined {
  const name = `users/${getCurrentUid()}/workoutLogs/${toDayKey(day)}`;
  return listenToAll<WorkoutLog>(name, logsInRange(+startOfDay(day), +endOfDay(day)), callback, failed);
}

/** Calls back with the member's newest logs now and on every change. */
export function subscribeNewestWorkoutLogs(
  count: number,
  callback: (logs: WorkoutLog[]) => void,
  failed?: Failed,
): Unsubscribe | undefined {
  const logs = logsOf('workoutLogs');
  return listenToEach<WorkoutLog>(
    logs && query(logs, orderBy('timestampMillis', 'desc'), limit(count)),
    callback,
    failed,
  );
}

/** The log of any member that was shared by its id. Nothing when there is none; rejects while that is unknown. */
export async function findWorkoutLogById(logId: string): Promise<WorkoutLog | undefined> {
  if (!getCurrentUid() || !firestoreDb) return undefined;
  // The access rules give out one at a time, and the first may only claim to be that log, or be somebody's copy of it,
  // whose note is for nobody else.
  const matches = query(collectionGroup(firestoreDb, 'workoutLogs'), where('id', '==', logId), limit(1));
  const first = async (candidates: Query) => (await readFromCloudOrDevice(candidates, (log) => log))[0];
  let found = await first(matches);
  while (found && !(found.id === logId && found.ref.path.startsWith('users/') && !found.get('isCopy'))) {
    found = await first(query(matches, startAfter(found)));
  }
  return found && soundLog(found.data() as WorkoutLog);
}

/** The member's last log of one piece of content: one or none. Rejects where that is unknown. */
export async function getLatestLogForSlug(slug: string, collectionName: string): Promise<WithId<WorkoutLog>[]> {
  if (collectionName !== 'workoutLogs' && collectionName !== 'learningLibraryLogs') return [];
  const logs = logsOf(collectionName);
  if (!logs) return [];
  return readFromCloudOrDevice<WorkoutLog>(
    query(logs, where('slug', '==', slug), orderBy('timestampMillis', 'desc'), limit(1)),
  );
}

/** Changes the given fields of a log. One that was deleted meanwhile refuses them: they would bring a fragment back. */
export async function updateWorkoutLog(
  logId: string,
  patch: Partial<{ [Field in keyof WorkoutLog]: unknown }>,
  options?: WriteOptions,
): Promise<WriteOutcome> {
  const logs = logsOf('workoutLogs');
  return logs && settleWrite(updateDoc(doc(logs, logId), patch), options);
}

export async function deleteWorkoutLog(logId: string): Promise<WriteOutcome> {
  const logs = logsOf('workoutLogs');
  return logs && settleWrite(deleteDoc(doc(logs, logId)));
}

/** Sends a log to a connected fitness service. */
export const sendWorkoutLogToIntegration = (
  integrations: UserIntegrations,
  workoutLog: WorkoutLog,
  integrationSlug: 'strava' | 'mfp' | 'fitbit',
): Promise<unknown> => callCloudFunction('sendLogToIntegration', { integrations, workoutLog, integrationSlug });
