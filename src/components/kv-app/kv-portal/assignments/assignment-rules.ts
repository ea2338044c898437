import { isPastDue } from '../../../../global/organizations/assignment-dates';
import type { EditedAssignment } from '../../../../global/organizations/assignments';
import type { Assignment, AssignmentStatus } from '../../../../global/organizations/organization';
import { translate } from '../../../../global/translations/translate';

export type Student = NonNullable<EditedAssignment['assignedMembers']>[number];

export const newAssignment = (orgId: string, groupId: string): EditedAssignment => ({
  orgId,
  groupId,
  title: '',
  description: '',
  assignDate: '',
  dueDate: '',
  class: '',
  category: '',
  goal: '',
  requiredMinutes: null,
  workouts: [],
  owners: [],
});

/** Nothing stores that an assignment is over. An overdue draft can still get another date while `keepsDrafts`. */
export function shownStatus(assignment: Assignment, keepsDrafts: boolean): AssignmentStatus | undefined {
  const isKept = keepsDrafts && assignment.status === 'draft';
  return isPastDue(assignment) && !isKept ? 'ended' : assignment.status;
}

/** Why it can't be assigned; empty when it can. A missing title is only mentioned beside another reason. */
export function assignWarnings({ dueDate, requiredMinutes, title, assignedMembers = [] }: EditedAssignment): string[] {
  const warnings: string[] = [];
  if (!dueDate) warnings.push(translate('ASSIGNMENT_NEEDS_DUE_DATE'));
  else if (!assignedMembers.length) warnings.push(translate('ASSIGNMENT_NEEDS_STUDENTS'));
  if (requiredMinutes === null || requiredMinutes === undefined) warnings.push(translate('ASSIGNMENT_NEEDS_MINUTES'));
  if (warnings.length && !title) warnings.push(translate('ASSIGNMENT_NEEDS_TITLE'));
  return warnings;
}

/** The colour of a student's minutes; nothing where they aren't shown. */
export function progressColor({ status, requiredMinutes }: EditedAssignment, { progressMinutes }: Student) {
  if (!status || status === 'draft' || progressMinutes === undefined) return undefined;
  if (progressMinutes >= (requiredMinutes ?? 0)) return 'success';
  return status === 'ended' ? 'danger' : 'warning';
}

/** The record to save: whoever had the assignment and is no longer among its students loses it. */
export const withStudents = (
  assignment: EditedAssignment,
  students: Student[],
  before: Student[],
): EditedAssignment => ({
  ...assignment,
  assignedMembers: students,
  assignedCount: students.length,
  removedUids: before.map(({ uid }) => uid).filter((uid) => !students.some((student) => student.uid === uid)),
});
