import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { setClock } from '../clock/clock';
import { QUIETLY } from '../cloud/settle-write';
import { documents, refusal, resetFirestore } from '../cloud/testing/fake-firestore';
import type { Assignment } from '../organizations/organization';
import { setActivityAssignmentIds, setLogAssignmentIds } from './assignment-credit';
import { formatLogDateTime, formatUtcLogDateTime } from './log-times';
import type { WorkoutLog } from './workout-log';
import { saveExternalActivityLog, saveLearningLibraryLog, saveWorkoutLog, updateWorkoutLog } from './workout-log-store';

/**
 * Hoisted along with the mocks, whose factories would otherwise run before these have a value.
 */
const assignments = vi.hoisted(() => [] as Assignment[]);
const store = vi.hoisted(() => ({
  isLoaded: true,
  user: { userLoaded: true } as object,
  listeners: new Set<() => void>(),
}));

vi.mock('firebase/firestore', () => import('../cloud/testing/fake-firestore'));
vi.mock('../cloud/firebase', () => ({ firestoreDb: {}, firebaseAuth: { currentUser: { uid: 'anna' } } }));
vi.mock('../../stores/app-store', () => ({
  appStore: {
    // Built anew on each call, so that a replaced user or flag is seen by the next reader.
    getState: () => ({
      auth: { authLoaded: true },
      user: store.user,
      userAssignments: { assignments, isLoaded: store.isLoaded },
    }),
    getStore: () => ({
      // `add` returns the set, which is truthy, so the caller gets the function that unsubscribes.
      subscribe: (changed: () => void) => store.listeners.add(changed) && (() => store.listeners.delete(changed)),
    }),
  },
}));

const savedLogs = () => [...documents].filter(([path]) => path.startsWith('users/anna/workoutLogs/'));

beforeEach(resetFirestore);
afterEach(() => {
  // Emptied in place, because the mocked state hands out this same array.
  assignments.length = 0;
  setClock();
});

describe('a finished workout', () => {
  // Calories are rounded in the log even when it isn't kept: 12.5 becomes 13 at half a minute. NaN
  // minutes fail the comparison with the minimum, and NaN calories become 0.
  it.each([
    { minutesCompleted: 0.5, calories: 12.5, kept: 0, rounded: 13 },
    { minutesCompleted: Number.NaN, calories: 12.5, kept: 0, rounded: 13 },
    { minutesCompleted: 1, calories: 12.4, kept: 1, rounded: 12 },
    { minutesCompleted: 20, calories: Number.NaN, kept: 1, rounded: 0 },
  ])('of $minutesCompleted minutes is kept $kept times', async ({ kept, rounded, ...log }) => {
    const saved: WorkoutLog = { ...log };
    // Not awaited yet: the id must be set in the synchronous part of the call, before the write is
    // settled.
    const saving = saveWorkoutLog(saved, {});
    // The player reads it on the next line.
    expect(saved.id).toBe('new-1');
    expect(await saving).toBe(kept ? 'written' : undefined);

    expect(saved.calories).toBe(rounded);
    expect(savedLogs()).toHaveLength(kept);
    if (kept) expect(documents.get('users/anna/workoutLogs/new-1')).toMatchObject({ id: 'new-1', calories: rounded });
  });

  it('carries the organisation, the classes and what it counts for', async () => {
    // An assignment that names no workouts takes any of them, and the far date keeps it from
    // running out.
    assignments.push({ assignmentId: 'stretch-daily', status: 'published', dueDate: '2999-01-01', workouts: [] });
    const account = { orgId: 'school', groups: ['class-4b'] };
    const challenges = { 'step-up': {} };
    await saveWorkoutLog({ minutesCompleted: 5 }, { account: account as never, challenges });
    expect(savedLogs()[0][1]).toMatchObject({
      ...account,
      assignmentIds: ['stretch-daily'],
      challengeIds: ['step-up'],
      logType: 'kvworkout',
    });
  });

  it('is credited when the assignments come after it', async () => {
    store.isLoaded = false;
    await saveWorkoutLog({ minutesCompleted: 5, slug: 'core' });
    expect(savedLogs()[0][1]).toMatchObject({ assignmentIds: [] });
    assignments.push({ assignmentId: 'core-daily', status: 'published', dueDate: '2999-01-01', workouts: ['core'] });
    store.isLoaded = true;
    // Goes through a copy, as a listener takes itself out of the set while it runs. The
    // assignments and the flag are set before, since the listener reads them at once.
    for (const changed of [...store.listeners]) changed();
    // The credit is a second write that nobody waits for, hence the poll. It adds to the list and
    // leaves the minutes alone.
    await expect.poll(() => savedLogs()[0][1]).toMatchObject({ assignmentIds: ['core-daily'], minutesCompleted: 5 });
  });

  it.each([saveWorkoutLog, saveExternalActivityLog, saveLearningLibraryLog])(
    'counts for organisation, classes and challenges when the member’s record comes after it (%o)',
    async (save) => {
      store.user = { userLoaded: false, account: { orgId: null } };
      await save({ minutesCompleted: 5 }, store.user);
      // Looks at all documents, because the learning log goes to a collection of its own.
      const stored = () => [...documents.values()];
      expect(stored()).toMatchObject([{ orgId: null, minutesCompleted: 5 }]);
      store.user = { userLoaded: true, account: { orgId: 'school', groups: ['4b'] }, challenges: { 'step-up': {} } };
      for (const changed of [...store.listeners]) changed();
      await expect
        .poll(stored)
        .toMatchObject([{ orgId: 'school', groups: ['4b'], challengeIds: ['step-up'], minutesCompleted: 5 }]);
    },
  );

  it('does not count as saved when the cloud refuses it', async () => {
    refusal.error = new Error('permission denied');
    const onRefused = vi.fn();
    expect(await saveWorkoutLog({ minutesCompleted: 5 }, {}, { onRefused })).toBe('failed');
    expect(onRefused).toHaveBeenCalledOnce();
  });
});

// The service's id becomes the document's id, so the second import merges into the first. Its null
// note is left out of the merge, and its empty list of assignments becomes a union with nothing,
// which spares the stored credit; the calories do change, from 200 to 210.
it('keeps the note and the credit of a workout that is imported again', async () => {
  const run: WorkoutLog = { logType: 'apple-health', externalUuid: 'run-7', minutesCompleted: 30, calories: 200 };
  // Saved as a copy, since saving completes the log it is given and the second import has to start
  // bare.
  await saveWorkoutLog({ ...run });
  const path = 'users/anna/workoutLogs/run-7';
  documents.set(path, { ...documents.get(path), note: 'New shoes', assignmentIds: ['run-weekly'] });

  await saveWorkoutLog({ ...run, calories: 210, note: null });
  expect(savedLogs()).toHaveLength(1);
  expect(documents.get(path)).toMatchObject({ calories: 210, note: 'New shoes', assignmentIds: ['run-weekly'] });
});

it('keys only imported logs by the id of the service they come from', async () => {
  await saveWorkoutLog({ logType: 'kvworkout', externalUuid: 'run-7', id: 'shared-1', minutesCompleted: 30 });
  expect(documents.has('users/anna/workoutLogs/shared-1')).toBe(true);
});

// An update fails where the document is gone, while a merging set would create one with nothing
// but the note.
it('brings no fragment of a deleted log back with a note', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  expect(await updateWorkoutLog('gone', { note: 'Better' }, QUIETLY)).toBe('failed');
  expect(savedLogs()).toEqual([]);
});

describe('a class assignment due on 10 June', () => {
  const assignment = (fields: Partial<Assignment>): Assignment => ({
    assignmentId: 'a',
    status: 'published',
    dueDate: '2024-06-10',
    workouts: [],
    ...fields,
  });

  // The last two columns are the credit of a workout and of an activity entered by hand; the
  // latter can't meet an assignment that names workouts. Times without a Z are local, so the end
  // of the due day is tested on the device's own clock in whatever zone the tests run.
  it.each([
    ['is credited the evening before', '2024-06-09T23:00Z', {}, ['a'], ['a']],
    ['is credited until its last day ends', '2024-06-10T23:59', {}, ['a'], ['a']],
    ['is over the day after', '2024-06-11T00:01', {}, [], []],
    ['takes the workouts it names', '2024-06-01T10:00Z', { workouts: ['core'] }, ['a'], []],
    ['takes no other workout', '2024-06-01T10:00Z', { workouts: ['legs'] }, [], []],
    ['counts nothing as a draft', '2024-06-01T10:00Z', { status: 'draft' as const }, [], []],
    ['counts nothing without a date', '2024-06-01T10:00Z', { dueDate: '' }, [], []],
  ])('%s', (_, now, fields, forWorkout, forActivity) => {
    setClock(() => Date.parse(now));
    const slice = { assignments: [assignment(fields)] };
    const log: WorkoutLog = { slug: 'core' };
    setLogAssignmentIds(slice, log);
    expect(log.assignmentIds).toEqual(forWorkout);
    // The same log goes in again, so the activity's result must replace the workout's list, even
    // with an empty one.
    setActivityAssignmentIds(slice, log);
    expect(log.assignmentIds).toEqual(forActivity);
  });
});

it('writes UTC times that have no local date', () => {
  vi.stubEnv('TZ', 'America/New_York');
  // Here the clocks go from 2:00 to 3:00 on this day.
  const moment = new Date('2024-03-10T02:30:05Z');
  // New York is still five hours behind at this moment, which makes it 21:30 the evening before.
  // Read as a local time, 02:30 on 10 March would fall into the skipped hour.
  expect(formatUtcLogDateTime(moment)).toBe('2024-03-10 02:30:05');
  expect(formatLogDateTime(moment)).toBe('2024-03-09 21:30:05');
  vi.unstubAllEnvs();
});
