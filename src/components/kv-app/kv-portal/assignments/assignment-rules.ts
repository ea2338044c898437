import { isPastDue } from '../../../../global/organizations/assignment-dates';
import type { AssignmentMember, EditedAssignment, StudentChanges } from '../../../../global/organizations/assignments';
import type { OrgMember } from '../../../../global/organizations/org-members';
import type { Assignment, AssignmentStatus } from '../../../../global/organizations/organization';
import { translate } from '../../../../global/translations/translate';

/** One who was only picked has no minutes yet. */
export type Student = OrgMember & Partial<AssignmentMember>;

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
export function assignWarnings({ dueDate, requiredMinutes, title }: EditedAssignment, students: Student[]): string[] {
  const warnings: string[] = [];
  if (!dueDate) warnings.push(translate('ASSIGNMENT_NEEDS_DUE_DATE'));
  else if (!students.length) warnings.push(translate('ASSIGNMENT_NEEDS_STUDENTS'));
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

const without = <Member extends Student>(students: Member[], others: Student[]): Member[] => {
  const uids = new Set(others.map(({ uid }) => uid));
  return students.filter(({ uid }) => !uids.has(uid));
};

/** Those whom the assignment has by now, with the teacher's unsaved changes. */
export const studentsAfter = (stored: Student[], { added, removed }: StudentChanges): Student[] => [
  ...without(stored, removed),
  ...without(added, stored),
];

/** The changes once the teacher has put the chosen ones in the place of those who were shown. */
export function withChosen({ added, removed }: StudentChanges, shown: Student[], chosen: Student[]): StudentChanges {
  const [came, left] = [without(chosen, shown), without(shown, chosen)];
  return { added: [...without(added, left), ...came], removed: [...without(removed, came), ...left] };
}
