import { afterEach, expect, it } from 'vitest';
import { setClock } from '../../../../global/clock/clock';
import type { EditedAssignment } from '../../../../global/organizations/assignments';
import type { AssignmentStatus } from '../../../../global/organizations/organization';
import { assignWarnings, progressColor, shownStatus } from './assignment-rules';

afterEach(() => setClock());

const ready = {
  workouts: [],
  title: 'Move',
  dueDate: '2024-06-10',
  requiredMinutes: 30,
  assignedMembers: [{ uid: 'a' }],
};

it.each<[AssignmentStatus, Date, boolean, AssignmentStatus]>([
  ['published', new Date(2024, 5, 10, 23, 59), false, 'published'],
  ['published', new Date(2024, 5, 11, 0, 1), true, 'ended'],
  ['draft', new Date(2024, 5, 11), true, 'draft'],
  ['draft', new Date(2024, 5, 11), false, 'ended'],
])('what is %s and due on 10 June is, at %s (drafts kept: %s), %s', (status, moment, keepsDrafts, expected) => {
  setClock(() => +moment);
  expect(shownStatus({ ...ready, assignmentId: 'x', status }, keepsDrafts)).toBe(expected);
});

it.each<[Partial<EditedAssignment>, string[]]>([
  [{ title: '' }, []],
  [{ requiredMinutes: 0 }, []],
  [{ assignedMembers: [] }, ['ASSIGNMENT_NEEDS_STUDENTS']],
  [
    { dueDate: '', assignedMembers: [], requiredMinutes: null, title: '' },
    ['ASSIGNMENT_NEEDS_DUE_DATE', 'ASSIGNMENT_NEEDS_MINUTES', 'ASSIGNMENT_NEEDS_TITLE'],
  ],
])('assigning with %j warns of %j', (fields, warnings) => {
  expect(assignWarnings({ ...ready, ...fields })).toEqual(warnings);
});

it.each<[AssignmentStatus, number | undefined, string | undefined]>([
  ['draft', 30, undefined],
  ['published', undefined, undefined],
  ['published', 30, 'success'],
  ['published', 29, 'warning'],
  ['ended', 29, 'danger'],
])('in what is %s, %s of 30 minutes show as %s', (status, progressMinutes, color) => {
  expect(progressColor({ ...ready, status }, { uid: 'a', progressMinutes })).toBe(color);
});
