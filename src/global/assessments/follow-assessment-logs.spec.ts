/*
 * Runs `followAssessmentLogs` against a faked store and a faked log listener, through a sign-in, a
 * sign-out and another member's sign-in. `app` is the shared state: the test sets `uid`, calls
 * `changed` as the store would, and hands logs to `deliver` as the database would.
 */
import { expect, it, vi } from 'vitest';
import { type AssessmentLog, assessmentLogsStore } from './assessment-logs';
import { followAssessmentLogs } from './follow-assessment-logs';

const app = vi.hoisted(() => ({
  uid: undefined as string | undefined,
  changed: () => {},
  deliver: undefined as ((logs: Partial<AssessmentLog>[]) => void) | undefined,
}));

vi.mock('../../stores/app-store', () => ({
  appStore: {
    getState: () => ({ auth: { user: { uid: app.uid } } }),
    // Keeps the subscriber, so that `signInAs` can wake it.
    getStore: () => ({ subscribe: (changed: () => void) => (app.changed = changed) }),
  },
}));
vi.mock('../cloud/current-uid', () => ({ getCurrentUid: () => app.uid }));
vi.mock('../cloud/firebase', () => ({ firestoreDb: {} }));
vi.mock('firebase/firestore', () => ({ collection() {}, query() {}, where() {}, orderBy() {} }));
vi.mock('../cloud/listen-to', () => ({
  listenToEach(_query: unknown, deliver: typeof app.deliver) {
    app.deliver = deliver;
    // Unsubscribing clears `deliver`, which lets the test see that the listener ended.
    return () => (app.deliver = undefined);
  },
}));

function signInAs(uid?: string) {
  // The uid has to be set first, because the subscriber reads it from the state when it is called.
  app.uid = uid;
  app.changed();
}

const squats = (...counts: number[]) =>
  counts.map((reps) => ({ results: [{ exerciseSlug: 'squat', reps, totalTime: 60 }] }));

it('has the bests of whoever signs in after it was asked, and forgets them when they leave', () => {
  followAssessmentLogs();
  signInAs('robin');
  app.deliver?.(squats(12, 20));
  expect(assessmentLogsStore.personalBestBySlug).toEqual({ squat: 20 });

  signInAs(undefined);
  expect(app.deliver).toBeUndefined();
  expect(assessmentLogsStore.personalBestBySlug).toEqual({});

  // A 5 after robin's 20 would not show if the earlier best had stayed.
  signInAs('sam');
  app.deliver?.(squats(5));
  expect(assessmentLogsStore.personalBestBySlug).toEqual({ squat: 5 });
});
