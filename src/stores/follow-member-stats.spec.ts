/*
 * Drives the shared listener for monthly figures against a fake Firestore and a fake clock. The
 * module under test keeps its screens and owner between tests, so each test lets go of every
 * screen that it opened.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { doc, refuseListeners, resetFirestore, setDoc, setOffline } from '../global/cloud/testing/fake-firestore';
import { followMemberStats, listenToMemberStats } from './follow-member-stats';
import { memberStatsStore } from './member-stats';

/**
 * Hoisted because the mock factories below are lifted above the imports. Tests switch members by
 * changing this one object.
 */
const currentUser = vi.hoisted(() => ({ uid: 'anna' }));

vi.mock('firebase/firestore', () => import('../global/cloud/testing/fake-firestore'));
vi.mock('../global/cloud/firebase', () => ({ firestoreDb: {}, firebaseAuth: { currentUser } }));

function walk(day: string, stepCount: number) {
  const monthYear = day.slice(0, 7);
  return setDoc(doc({}, 'users', 'anna', 'stats', monthYear), { monthYear, stepLogs: { [day]: { stepCount } } });
}

beforeEach(() => {
  resetFirestore();
  currentUser.uid = 'anna';
  // Months count from 0, so this is 31 May 2024 at 23:00, an hour before a new month.
  vi.useFakeTimers({ now: new Date(2024, 4, 31, 23) });
  vi.stubGlobal('document', new EventTarget());
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it('keeps three years filled until the last screen lets go, and goes on into a new month', async () => {
  // Three years back from 31 May 2024 is 31 May 2021. Whole months are read, so 1 May 2021 is
  // included and 30 April is not.
  await Promise.all([walk('2021-04-30', 1), walk('2021-05-01', 2), walk('2024-05-31', 900)]);
  const [leaveHome, leaveHub] = [followMemberStats(), followMemberStats()];
  expect(Object.keys(memberStatsStore.memberStats).sort()).toEqual(['2021-05', '2024-05']);
  expect(memberStatsStore.stepsToday).toBe(900);

  leaveHome();
  // Letting go twice must not count for the other screen, which still follows.
  leaveHome();
  // Two hours later it is 1 June, 01:00: the new day starts with no steps.
  vi.advanceTimersByTime(2 * 60 * 60 * 1000);
  expect(memberStatsStore.stepsToday).toBe(0);
  await walk('2024-06-01', 40);
  expect(memberStatsStore.stepsToday).toBe(40);

  leaveHub();
  // Nobody listens any more, so the store stays at 40.
  await walk('2024-06-01', 80);
  expect(memberStatsStore.stepsToday).toBe(40);
});

it('says that the months could not be read, until another try brings them', async () => {
  const leave = followMemberStats();
  refuseListeners(new Error('permission denied'));
  // Advances by nothing, only to let pending promises run.
  await vi.advanceTimersByTimeAsync(0);
  expect(memberStatsStore.hasFailed).toBe(true);

  resetFirestore();
  await walk('2024-05-31', 900);
  listenToMemberStats();
  expect(memberStatsStore).toMatchObject({ hasFailed: false, stepsToday: 900 });
  leave();
});

it('is loading until the cloud has answered for a member, also with no months at all', () => {
  // Another member than the last owner; for the same one the loading flag would not be raised
  // again.
  currentUser.uid = 'ben';
  setOffline(true);
  const leave = followMemberStats();
  expect(memberStatsStore.isLoading).toBe(true);
  setOffline(false);
  expect(memberStatsStore.isLoading).toBe(false);
  leave();
});

it('forgets the figures when the member has gone', async () => {
  await walk('2024-05-31', 900);
  const leaveHome = followMemberStats();
  currentUser.uid = '';
  // The second screen finds a changed uid, which empties the figures even though the first still
  // follows.
  const leaveHub = followMemberStats();
  expect(memberStatsStore.stepsToday).toBe(0);
  leaveHome();
  leaveHub();
});
