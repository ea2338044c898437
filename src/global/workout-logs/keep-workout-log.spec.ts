/*
 * Follows a workout log from the first write to its final state, under fake timers. The fake
 * database accepts or refuses the write after a chosen time, and the mocked cloud function stands
 * for the backup. Each case looks first at what the caller is told after four seconds, then at the
 * state, the tick and the error message once all timers have run.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { callCloudFunction } from '../cloud/call-cloud-function';
import { documents, refusal, resetFirestore } from '../cloud/testing/fake-firestore';
import { showErrorToast } from '../toast/toast';
import { keepWorkoutLog } from './keep-workout-log';
import { logSaveOf } from './log-saves';

/**
 * Mock factories are lifted above the imports, so the object they use must be made there too.
 * Tests change currentUser on this one object to sign somebody in or out.
 */
const auth = vi.hoisted(() => ({ currentUser: undefined as { uid: string } | undefined }));

vi.mock('firebase/firestore', () => import('../cloud/testing/fake-firestore'));
vi.mock('../cloud/firebase', () => ({ firestoreDb: {}, firebaseAuth: auth }));
vi.mock('../cloud/call-cloud-function', () => ({ callCloudFunction: vi.fn() }));
vi.mock('../analytics/analytics', () => ({ AnalyticsEvent: {}, trackEvent: vi.fn() }));
vi.mock('../toast/toast', () => ({ showErrorToast: vi.fn() }));
vi.mock('../translations/translate', () => ({ translate: (key: string) => key }));
vi.mock('../../stores/app-store', () => ({
  appStore: {
    getState: () => ({
      user: { userLoaded: true, allTimeStats: { totalSessions: 8 } },
      userAssignments: { assignments: [], isLoaded: true },
    }),
  },
}));

const TICK = 'users/anna/collectionWorkoutsCompleted/calm-body-scan';
/**
 * A new id for each log, because saves are looked up by id and keepWorkoutLog doesn't change one
 * that is already written.
 */
const played = () => ({ id: crypto.randomUUID(), slug: 'body-scan', collectionSlug: 'calm', minutesCompleted: 2 });

/** The cloud answers the next write after so long. */
function answerAfter(milliseconds: number, answer: 'accepted' | 'refused') {
  refusal.answer = new Promise((resolve) => setTimeout(resolve, milliseconds)).then(() => {
    // Cleared before the refusal is thrown, so that the tick, which is written again after a
    // successful backup, gets through.
    refusal.answer = undefined;
    if (answer === 'refused') throw new Error('permission denied');
  });
}

beforeEach(() => {
  // Forgets the calls and answers of the case before. The translations and the store are plain
  // functions, so they keep working.
  vi.resetAllMocks();
  vi.useFakeTimers();
  vi.stubGlobal('navigator', { onLine: false });
  vi.spyOn(console, 'error').mockImplementation(() => {});
  resetFirestore();
  auth.currentUser = { uid: 'anna' };
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

// The backup starts after 10 seconds. An answer at 9 seconds cancels it, hence no call; a refusal
// at 60 seconds comes after a first try, and calls again only if that try failed, hence 1 or 2
// calls.
it.each([
  { answer: 'accepted', after: 0, backup: 'works', outcome: 'written', calls: 0, state: 'written' },
  { answer: 'accepted', after: 9000, backup: 'works', outcome: 'pending', calls: 0, state: 'written' },
  { answer: 'accepted', after: 60_000, backup: 'fails', outcome: 'pending', calls: 1, state: 'written' },
  { answer: 'refused', after: 0, backup: 'works', outcome: 'written', calls: 1, state: 'written' },
  { answer: 'refused', after: 0, backup: 'fails', outcome: 'failed', calls: 1, state: 'failed' },
  { answer: 'refused', after: 60_000, backup: 'works', outcome: 'pending', calls: 1, state: 'written' },
  { answer: 'refused', after: 60_000, backup: 'fails', outcome: 'pending', calls: 2, state: 'failed' },
] as const)('a log that is $answer after $after ms, with a backup that $backup, ends $state', async (row) => {
  answerAfter(row.after, row.answer);
  if (row.backup === 'works') vi.mocked(callCloudFunction).mockResolvedValue({ workoutLogSaved: true });
  else vi.mocked(callCloudFunction).mockRejectedValue(new Error('offline'));
  const log = played();
  const keeping = keepWorkoutLog(log);
  await vi.advanceTimersByTimeAsync(4000);
  // The promise and the stored state must agree at this point: a write that is still unanswered
  // counts as pending for both.
  expect([await keeping, logSaveOf(log.id)?.state]).toEqual([row.outcome, row.outcome]);

  await vi.runAllTimersAsync();
  const isLost = row.state === 'failed';
  // The 8 sessions come from the store and are read before the write, so they don't include this
  // log.
  expect(logSaveOf(log.id)).toEqual({ state: row.state, sessionsBefore: 8 });
  expect(callCloudFunction).toHaveBeenCalledTimes(row.calls);
  // Log and tick share one batch, so a refusal takes both. After a backup the tick is written by
  // itself, with the same log id.
  expect(documents.get(TICK)?.workoutLogId).toBe(isLost ? undefined : log.id);
  expect(vi.mocked(showErrorToast).mock.calls).toEqual(isLost ? [['LOG_NOT_SAVED']] : []);
});

it('is not backed up into the account of whoever signs in next', async () => {
  answerAfter(60_000, 'accepted');
  void keepWorkoutLog(played());
  // keepWorkoutLog has noted anna's uid before its first wait, so changing the user here comes
  // after it. When the timer fires at 10 seconds the two differ, and the backup is left out.
  auth.currentUser = { uid: 'ben' };
  await vi.advanceTimersByTimeAsync(10_000);
  expect(callCloudFunction).not.toHaveBeenCalled();
});

it.each([
  ['under a minute', { uid: 'anna' }, 0.5],
  ['of a visitor', undefined, 2],
])('a log %s is not kept, which is no failure', async (_, currentUser, minutesCompleted) => {
  auth.currentUser = currentUser;
  // Undefined and not 'failed': isLogKept turns both away before anything is written.
  expect(await keepWorkoutLog({ ...played(), minutesCompleted })).toBeUndefined();
  expect(documents.size).toBe(0);
  expect(showErrorToast).not.toHaveBeenCalled();
});
