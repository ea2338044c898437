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
import { addChanges } from '../cloud/changes';
import { getCurrentUid } from '../cloud/current-uid';
import { firestoreDb } from '../cloud/firebase';
import { type Failed, listenTo, UnknownOffline } from '../cloud/listen-to';
import type { Unsaved } from '../cloud/record-edit';
import { settleWrite, type WriteOutcome } from '../cloud/settle-write';
import { removeUndefinedDeep } from '../utils/records';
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
function toAssignment(stored: Assignment): Assignment {
  const { requiredMinutes, workouts = [] } = stored;
  const minutes = Number.parseFloat(String(requiredMinutes));
  return { ...stored, workouts, requiredMinutes: Number.isFinite(minutes) ? minutes : null };
}

/** These records name themselves, and are written back as they came: they get no `id`. */
const listen = <Item>(found: Query, callback: (items: Item[]) => void, failed?: Failed) =>
  listenTo(found, callback, failed, (entry) => entry.data() as Item);

export const subscribeOrgAssignments = (
  orgId: string,
  callback: (assignments: Assignment[]) => void,
  failed?: Failed,
): Unsubscribe | undefined =>
  firestoreDb &&
  listen<Assignment>(
    query(collection(firestoreDb, 'assignments'), where('orgId', '==', orgId)),
    (found) => callback(found.map(toAssignment)),
    failed,
  );

export const listenAssignmentMembers = (
  assignmentId: string,
  callback: (students: AssignmentMember[]) => void,
  failed?: Failed,
) => listen(collectionAt('assignments', assignmentId, 'assignmentMembers'), callback, failed);

/** Nothing when there is no such assignment. */
export const listenAssignment = (
  assignmentId: string,
  callback: (assignment: Assignment | undefined) => void,
  failed?: Failed,
) =>
  listenTo<Assignment>(
    documentAt('assignments', assignmentId),
    (stored) => callback(stored && toAssignment(stored)),
    failed,
  );

/** Calls back with the assignments of the signed-in student, drafts aside, each with the student's own entry. */
export function listenStudentAssignments(
  callback: (assignments: Assignment[]) => void,
  failed?: Failed,
): Unsubscribe | undefined {
  const db = firestoreDb;
  const uid = getCurrentUid();
  if (!db || !uid) return undefined;

  let entries: AssignmentMember[] = [];
  /** By id. An assignment is null where it can't be had, which costs none of the others. */
  const followed = new Map<string, { stop?: Unsubscribe; assignment?: Assignment | null }>();

  const report = () => {
    const found = entries.map((entry) => ({ entry, assignment: followed.get(entry.assignmentId)?.assignment }));
    if (found.some(({ assignment }) => assignment === undefined)) return;
    callback(
      found.flatMap(({ entry, assignment }) =>
        assignment && assignment.status !== 'draft' ? [{ ...entry, ...assignment }] : [],
      ),
    );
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
  const stopEntries = listen(
    query(collectionGroup(db, 'assignmentMembers'), where('uid', '==', uid)),
    hearEntries,
    failed,
  );
  return () => {
    stopEntries?.();
    for (const { stop } of followed.values()) stop?.();
  };
}

/** Saves an assignment and its students, all or nothing: a new one whole, and of a stored one the changes alone. */
export function saveAssignment(
  storedId: string | undefined,
  { changes, created }: Pick<Unsaved<EditedAssignment>, 'changes' | 'created'>,
  { added, removed }: StudentChanges,
): Promise<WriteOutcome> {
  const reference = storedId ? documentAt('assignments', storedId) : doc(collectionAt('assignments'));
  const assignmentId = reference.id;
  const entryOf = ({ uid }: OrgMember) => doc(reference, 'assignmentMembers', uid);
  const batch = writeBatch(database());

  if (created) batch.set(reference, removeUndefinedDeep({ ...created, assignmentId }));
  else addChanges(batch, reference, changes);
  for (const student of removed) batch.delete(entryOf(student));
  for (const student of added) {
    batch.set(entryOf(student), removeUndefinedDeep({ ...student, assignmentId }), { merge: true });
  }
  return settleWrite(batch.commit());
}
