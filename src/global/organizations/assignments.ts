import {
  collection,
  collectionGroup,
  type Query,
  query,
  setDoc,
  type Unsubscribe,
  type WriteBatch,
  where,
} from 'firebase/firestore';
import { getCurrentUid } from '../cloud/current-uid';
import { firestoreDb } from '../cloud/firebase';
import { type Failed, listenTo, listenToEach, UnknownOffline } from '../cloud/listen-to';
import { settleWrite, type WriteOptions, type WriteOutcome } from '../cloud/settle-write';
import { removeUndefinedDeep } from '../utils/records';
import { byDueDate } from './assignment-dates';
import { collectionAt, database, documentAt } from './org-documents';
import type { OrgMember } from './org-members';
import type { Assignment } from './organization';

/** A student of an assignment, assignments/{assignmentId}/assignmentMembers/{uid}. */
export interface AssignmentMember extends OrgMember {
  assignmentId: string;
  /** Minutes toward the assignment, counted by the backend. */
  progressMinutes?: number;
}

/** An assignment as the editor holds it, without an id while it is new. */
export type EditedAssignment = Partial<Assignment> & Pick<Assignment, 'workouts'>;

/** What a teacher has changed of an assignment's students. */
export interface StudentChanges {
  added: OrgMember[];
  /** Their entries go, with their minutes. */
  removed: OrgMember[];
}

/** An old record may lack the list, and holds the minutes as they were typed. */
export function toAssignment<Stored extends EditedAssignment>(stored: Stored): Stored {
  const { requiredMinutes, workouts = [] } = stored;
  const minutes = Number.parseFloat(String(requiredMinutes));
  return { ...stored, workouts, requiredMinutes: Number.isFinite(minutes) ? minutes : null };
}

/** These records name themselves, and are written back as they came: they get no `id`. */
const listen = <Item>(found: Query, callback: (items: Item[]) => void, failed?: Failed) =>
  listenToEach(found, callback, failed, (entry) => entry.data() as Item);

export const subscribeOrgAssignments = (
  orgId: string,
  callback: (assignments: Assignment[]) => void,
  failed?: Failed,
): Unsubscribe | undefined =>
  firestoreDb &&
  listen<Assignment>(
    query(collection(firestoreDb, 'assignments'), where('orgId', '==', orgId)),
    (found) => callback(found.map(toAssignment).sort(byDueDate)),
    failed,
  );

export const listenAssignmentMembers = (
  assignmentId: string,
  callback: (students: AssignmentMember[]) => void,
  failed?: Failed,
) => listen(collectionAt('assignments', assignmentId, 'assignmentMembers'), callback, failed);

/** Nothing when there is no such assignment. */
const listenAssignment = (
  assignmentId: string,
  callback: (assignment: Assignment | undefined) => void,
  failed?: Failed,
) =>
  listenTo<Assignment>(
    documentAt('assignments', assignmentId),
    (stored) => callback(stored && toAssignment(stored)),
    failed,
  );

/** The student's entries, across all classes. */
const subscribeMemberAssignments = (uid: string, callback: (entries: AssignmentMember[]) => void, failed?: Failed) =>
  listen(query(collectionGroup(database(), 'assignmentMembers'), where('uid', '==', uid)), callback, failed);

/** Calls back with the assignments of the signed-in student, also drafts, each with the student's own entry. */
export function listenStudentAssignments(
  callback: (assignments: Assignment[]) => void,
  failed?: Failed,
): Unsubscribe | undefined {
  const uid = getCurrentUid();
  if (!firestoreDb || !uid) return undefined;

  let entries: AssignmentMember[] = [];
  /** By id. An assignment is null where it can't be had, which costs none of the others. */
  const followed = new Map<string, { stop?: Unsubscribe; assignment?: Assignment | null }>();

  const report = () => {
    const found = entries.map((entry) => ({ entry, assignment: followed.get(entry.assignmentId)?.assignment }));
    if (found.some(({ assignment }) => assignment === undefined)) return;
    const assignments = found.flatMap(({ entry, assignment }) => (assignment ? [{ ...entry, ...assignment }] : []));
    callback(assignments.sort(byDueDate));
  };
  const follow = (assignmentId: string) => {
    const hear = (assignment: Assignment | null) => {
      followed.set(assignmentId, { ...followed.get(assignmentId), assignment });
      report();
    };
    const stop = listenAssignment(
      assignmentId,
      (assignment) => hear(assignment ?? null),
      (error) => {
        if (error instanceof UnknownOffline) return failed?.(error);
        console.warn('assignment left out', assignmentId, error);
        hear(null);
      },
    );
    followed.set(assignmentId, { stop });
  };
  const hearEntries = (newest: AssignmentMember[]) => {
    entries = newest;
    const ids = new Set(entries.map(({ assignmentId }) => assignmentId));
    for (const [id, { stop }] of followed) {
      if (ids.has(id)) continue;
      stop?.();
      followed.delete(id);
    }
    for (const id of ids) if (!followed.has(id)) follow(id);
    report();
  };
  const stopEntries = subscribeMemberAssignments(uid, hearEntries, failed);
  return () => {
    stopEntries?.();
    for (const { stop } of followed.values()) stop?.();
  };
}

/** Makes the assignment. Its students are written after it: the rules read there whose it is. */
export const createAssignmentDoc = (assignment: Assignment, options?: WriteOptions): Promise<WriteOutcome> =>
  settleWrite(setDoc(documentAt('assignments', assignment.assignmentId), removeUndefinedDeep(assignment)), options);

const entryOf = (assignmentId: string, { uid }: OrgMember) =>
  documentAt('assignments', assignmentId, 'assignmentMembers', uid);

export const saveAssignmentMember = (batch: WriteBatch, student: OrgMember, assignmentId: string) =>
  batch.set(entryOf(assignmentId, student), removeUndefinedDeep({ ...student, assignmentId }), { merge: true });

export const removeAssignmentMember = (batch: WriteBatch, student: OrgMember, assignmentId: string) =>
  batch.delete(entryOf(assignmentId, student));
