import {
  collection,
  collectionGroup,
  doc,
  type Query,
  query,
  type Unsubscribe,
  where,
  writeBatch,
} from 'firebase/firestore';
import { now } from '../clock/clock';
import { getCurrentUid } from '../cloud/current-uid';
import { firestoreDb } from '../cloud/firebase';
import { type Failed, listenTo, UnknownOffline } from '../cloud/listen-to';
import { readFromCloud, whenBack } from '../cloud/read';
import { settleWrite, type WriteOutcome } from '../cloud/settle-write';
import { removeUndefinedDeep } from '../utils/records';
import { collectionAt, database, documentAt, readDocument } from './org-documents';
import type { OrgMember } from './org-members';
import type { Assignment } from './organization';

/** A student of an assignment, assignments/{assignmentId}/assignmentMembers/{uid}. */
export interface AssignmentMember extends OrgMember {
  assignmentId: string;
  /** Minutes toward the assignment, counted by the backend. */
  progressMinutes?: number;
  /** Students listen to their own entries only: by this they hear that a draft was assigned, or a date has moved. */
  savedOn?: number;
}

/** An assignment as the editor holds it: with its students, and without an id while it is new. */
export type EditedAssignment = Partial<Omit<Assignment, 'assignedMembers'>> &
  Pick<Assignment, 'workouts'> & {
    /** The students who get or keep it. */
    assignedMembers?: (OrgMember & Partial<AssignmentMember>)[];
    /** The students whom the teacher took off it. Their entries go, with their minutes. */
    removedUids?: string[];
  };

/** These records name themselves, and are written back as they came: they get no `id`. */
const listen = <Item>(found: Query, callback: (items: Item[]) => void, failed?: Failed) =>
  listenTo(found, callback, failed, (entry) => entry.data() as Item);

export const subscribeOrgAssignments = (
  orgId: string,
  callback: (assignments: Assignment[]) => void,
  failed?: Failed,
): Unsubscribe | undefined =>
  firestoreDb && listen(query(collection(firestoreDb, 'assignments'), where('orgId', '==', orgId)), callback, failed);

export const getAssignment = (assignmentId: string) => readDocument<Assignment>('assignments', assignmentId);

export const getAssignmentMembers = (assignmentId: string): Promise<AssignmentMember[]> =>
  readFromCloud(
    collectionAt('assignments', assignmentId, 'assignmentMembers'),
    (entry) => entry.data() as AssignmentMember,
  );

/** Calls back with the assignments of the signed-in student, drafts aside, each with the student's own entry, whenever such an entry changes. */
export function listenStudentAssignments(
  callback: (assignments: Assignment[]) => void,
  failed?: Failed,
): Unsubscribe | undefined {
  const db = firestoreDb;
  const uid = getCurrentUid();
  if (!db || !uid) return undefined;

  const readAssignment = async (entry: AssignmentMember): Promise<Assignment[]> => {
    try {
      const assignment = await getAssignment(entry.assignmentId);
      return assignment?.status === 'draft' ? [] : [{ workouts: [], ...entry, ...assignment }];
    } catch (error) {
      // Without a network the last list stands. An entry that leads nowhere costs none of the others.
      if (error instanceof UnknownOffline) throw error;
      console.warn('assignment left out', entry.assignmentId, error);
      return [];
    }
  };
  let newest: AssignmentMember[] = [];
  let stopWaiting: Unsubscribe | undefined;
  const hear = async (entries: AssignmentMember[]) => {
    newest = entries;
    stopWaiting?.();
    try {
      const assignments = (await Promise.all(entries.map(readAssignment))).flat();
      // A slow read may end after that of a later change, or after the listener.
      if (newest === entries) callback(assignments);
    } catch (error) {
      if (newest !== entries) return;
      if (error instanceof UnknownOffline) stopWaiting = whenBack(error, () => hear(entries));
      // This listener goes on by itself, and there is nothing else to wait for.
      failed?.(new UnknownOffline());
    }
  };
  const stop = listen(query(collectionGroup(db, 'assignmentMembers'), where('uid', '==', uid)), hear, failed);
  return () => {
    newest = [];
    stopWaiting?.();
    stop?.();
  };
}

/**
 * Saves the assignment and its students, all or nothing, and answers the record without them, under its id. The minutes
 * are the backend's: those that the editor read when it opened are not written back.
 */
export async function saveAssignment({
  assignedMembers = [],
  removedUids = [],
  ...fields
}: EditedAssignment): Promise<{ assignment: Assignment; outcome: WriteOutcome }> {
  const reference = fields.assignmentId
    ? documentAt('assignments', fields.assignmentId)
    : doc(collectionAt('assignments'));
  const assignmentId = reference.id;
  const assignment = removeUndefinedDeep({ ...fields, assignmentId });
  const entryOf = (uid: string) => doc(reference, 'assignmentMembers', uid);

  const batch = writeBatch(database()).set(reference, assignment, { merge: true });
  for (const uid of removedUids) {
    if (!assignedMembers.some((member) => member.uid === uid)) batch.delete(entryOf(uid));
  }
  for (const { progressMinutes: _counted, ...member } of assignedMembers) {
    batch.set(entryOf(member.uid), removeUndefinedDeep({ ...member, assignmentId, savedOn: now() }), { merge: true });
  }
  return { assignment, outcome: await settleWrite(batch.commit()) };
}
