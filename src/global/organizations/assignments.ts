import {
  collection,
  collectionGroup,
  doc,
  type FirestoreError,
  getDoc,
  type Query,
  query,
  setDoc,
  type Unsubscribe,
  where,
} from 'firebase/firestore';
import { firestoreDb } from '../cloud/firebase';
import { type Failed, listenTo } from '../cloud/listen-to';
import { settleWrite } from '../cloud/settle-write';
import { getCurrentUid } from '../user-doc/user-doc-writes';
import type { Assignment } from './organization';

/** A student of an assignment, assignments/{assignmentId}/assignmentMembers/{uid}. */
export interface AssignmentMember {
  uid: string;
  assignmentId: string;
  orgId?: string;
  /** Minutes toward the assignment, counted by the backend. */
  progressMinutes?: number;
  [field: string]: unknown;
}

/** An assignment as the editor holds it: with its students, and without an id while it is new. */
export type EditedAssignment = Partial<Assignment> &
  Pick<Assignment, 'workouts'> & { assignedMembers?: Omit<AssignmentMember, 'assignmentId'>[] };

/** These records name themselves, and are written back as they came: they get no `id`. */
const listen = <Item>(found: Query, callback: (items: Item[]) => void, failed?: Failed) =>
  listenTo(found, callback, failed, (entry) => entry.data() as Item);

export const listenOrgAssignments = (
  orgId: string,
  callback: (assignments: Assignment[]) => void,
  failed?: Failed,
): Unsubscribe | undefined =>
  firestoreDb && listen(query(collection(firestoreDb, 'assignments'), where('orgId', '==', orgId)), callback, failed);

export const listenAssignedMembers = (
  assignmentId: string,
  callback: (members: AssignmentMember[]) => void,
  failed?: Failed,
): Unsubscribe | undefined =>
  firestoreDb && listen(collection(firestoreDb, 'assignments', assignmentId, 'assignmentMembers'), callback, failed);

/** Calls back with the assignments of the signed-in student, each with the student's own entry, whenever one is given or taken. */
export function listenStudentAssignments(
  callback: (assignments: Assignment[]) => void,
  failed?: Failed,
): Unsubscribe | undefined {
  const db = firestoreDb;
  const uid = getCurrentUid();
  if (!db || !uid) return undefined;

  const readAssignment = async (entry: AssignmentMember): Promise<Assignment[]> => {
    try {
      const assignment = await getDoc(doc(db, 'assignments', entry.assignmentId));
      return [{ workouts: [], ...entry, ...assignment.data() }];
    } catch (error) {
      // Without a network the last list stands. An entry that leads nowhere costs none of the others.
      if ((error as FirestoreError).code === 'unavailable') throw error;
      console.warn('assignment left out', entry.assignmentId, error);
      return [];
    }
  };
  let newest: AssignmentMember[] = [];
  const stop = listen<AssignmentMember>(
    query(collectionGroup(db, 'assignmentMembers'), where('uid', '==', uid)),
    async (entries) => {
      newest = entries;
      try {
        const assignments = (await Promise.all(entries.map(readAssignment))).flat();
        // A slow read may end after that of a later change, or after the listener.
        if (newest === entries) callback(assignments);
      } catch (error) {
        console.error('assignments not read', error);
      }
    },
    failed,
  );
  return () => {
    newest = [];
    stop?.();
  };
}

/** Saves the assignment and its students, and answers the record without them, under its id. */
export function saveAssignment({ assignedMembers = [], ...fields }: EditedAssignment): Assignment {
  const db = firestoreDb;
  if (!db) return { assignmentId: '', ...fields };
  const reference = fields.assignmentId
    ? doc(db, 'assignments', fields.assignmentId)
    : doc(collection(db, 'assignments'));
  const assignment = { ...fields, assignmentId: reference.id };
  const writes = [
    setDoc(reference, assignment, { merge: true }),
    ...assignedMembers.map((member) =>
      setDoc(
        doc(reference, 'assignmentMembers', member.uid as string),
        { ...member, assignmentId: reference.id },
        { merge: true },
      ),
    ),
  ];
  void settleWrite(Promise.all(writes));
  return assignment;
}
