/*
 * Pins down the rules behind the assignment editor: when an assignment counts as over, what keeps
 * it from being assigned, how unsaved student changes combine with stored ones and how minutes are
 * coloured. The rules are plain functions, so the cases pass small literals and compare results.
 * Only the due date depends on the time, which is why the clock is set in that table and reset
 * after each test.
 */
import { afterEach, expect, it } from 'vitest';
import { setClock } from '../../../../global/clock/clock';
import type { EditedAssignment } from '../../../../global/organizations/assignments';
import type { AssignmentStatus } from '../../../../global/organizations/organization';
import { assignWarnings, progressColor, shownStatus, studentsAfter, withChosen } from './assignment-rules';

afterEach(() => setClock());

/**
 * Complete enough to be assigned although it has no workouts: those are optional.
 */
const ready = {
  workouts: [],
  title: 'Move',
  dueDate: '2024-06-10',
  requiredMinutes: 30,
};

// The due day counts in full: at 23:59 on 10 June it still runs, two minutes later it is over.
// Months count from 0 in `Date`, so 5 is June. An overdue draft stays a draft only where drafts
// are kept.
it.each<[AssignmentStatus, Date, boolean, AssignmentStatus]>([
  ['published', new Date(2024, 5, 10, 23, 59), false, 'published'],
  ['published', new Date(2024, 5, 11, 0, 1), true, 'ended'],
  ['draft', new Date(2024, 5, 11), true, 'draft'],
  ['draft', new Date(2024, 5, 11), false, 'ended'],
])('what is %s and due on 10 June is, at %s (drafts kept: %s), %s', (status, moment, keepsDrafts, expected) => {
  setClock(() => +moment);
  expect(shownStatus({ ...ready, assignmentId: 'x', status }, keepsDrafts)).toBe(expected);
});

// An empty title alone is no obstacle, and 0 is a valid number of minutes. Without a due date the
// missing students go unmentioned, since that check is its `else`; the title is named because
// there are other reasons.
it.each<[Partial<EditedAssignment>, students: string[], warnings: string[]]>([
  [{ title: '' }, ['a'], []],
  [{ requiredMinutes: 0 }, ['a'], []],
  [{}, [], ['ASSIGNMENT_NEEDS_STUDENTS']],
  [
    { dueDate: '', requiredMinutes: null, title: '' },
    [],
    ['ASSIGNMENT_NEEDS_DUE_DATE', 'ASSIGNMENT_NEEDS_MINUTES', 'ASSIGNMENT_NEEDS_TITLE'],
  ],
])('assigning with %j to %j warns of %j', (fields, uids, warnings) => {
  const students = uids.map((uid) => ({ uid }));
  expect(assignWarnings({ ...ready, ...fields }, students)).toEqual(warnings);
});

it("lays the teacher's changes over the students whom colleagues add and take off meanwhile", () => {
  const [a, b, c, d] = ['a', 'b', 'c', 'd'].map((uid) => ({ uid }));
  const none = { added: [], removed: [] };
  // The first step adds c and removes a, the second takes c off again. That leaves nothing added
  // and a and c removed, so of the stored a, b and d, b and d remain.
  const changes = withChosen(withChosen(none, [a, b], [b, c]), [c], []);
  expect(studentsAfter([a, b, d], changes)).toEqual([b, d]);
  // Colleagues took a and b off meanwhile. Both were shown and chosen, which is no change by the
  // teacher, so they don't come back; only c is added.
  expect(studentsAfter([d], withChosen(none, [a, b], [a, b, c]))).toEqual([d, c]);
  // Off and on again: the entry and its minutes stay.
  expect(withChosen(withChosen(none, [a], []), [], [a]).removed).toEqual([]);
});

// Reaching the minimum exactly is a success. Below it, the colour depends on whether there is
// still time.
it.each<[AssignmentStatus, number | undefined, string | undefined]>([
  ['draft', 30, undefined],
  ['published', undefined, undefined],
  ['published', 30, 'success'],
  ['published', 29, 'warning'],
  ['ended', 29, 'danger'],
])('in what is %s, %s of 30 minutes show as %s', (status, progressMinutes, color) => {
  expect(progressColor({ ...ready, status }, { uid: 'a', progressMinutes })).toBe(color);
});
