/*
 * Runs the health sync against an in-memory Firestore and a mocked native plugin, so that a test
 * can compare what reached the platform with what reached the member's documents. The real stores
 * carry the state between the two: which platforms are offered and enabled, the recent logs, and
 * the imports remembered for each member. That state and the fake documents are set anew before
 * each test, because the modules live on from one test to the next.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { healthIntegrationsStore } from '../../stores/health-integrations';
import { recentWorkoutLogsStore } from '../../stores/recent-workout-logs';
import { documents, resetFirestore } from '../cloud/testing/fake-firestore';
import { showToast } from '../toast/toast';
import type { WorkoutLog } from '../workout-logs/workout-log';
import {
  detectHealthIntegrations,
  importWorkoutsFromHealth,
  syncHealthData,
  writeRecentLogsToHealth,
} from './health-sync';

/**
 * Mock factories run before the imports, so what they use has to be hoisted with them. The object
 * is shared, and a test changes the member by assigning `uid`.
 */
const currentUser = vi.hoisted(() => ({ uid: 'anna' }));
const plugin = vi.hoisted(() => ({
  healthStore: vi.fn(async (_log: { id?: string | null; integration: string; endTime: string }) => {}),
  healthRead: vi.fn(),
  isHealthAvailable: async () => ({ available: true }),
}));

vi.mock('firebase/firestore', () => import('../cloud/testing/fake-firestore'));
vi.mock('../cloud/firebase', () => ({ firestoreDb: {}, firebaseAuth: { currentUser } }));
vi.mock('../native/kavora-mobile', () => ({ KavoraMobile: plugin }));
vi.mock('../toast/toast', () => ({ showToast: vi.fn() }));
// This name decides which platform is detected and which logs set the start of an import.
vi.mock('../environment/device', () => ({ healthPlatformName: () => 'health-connect' }));
vi.mock('../../stores/preferences', () => ({ setPreference: async () => {} }));

/**
 * Lists attempts, not successes: a call that rejects is recorded as well.
 */
const written = () => plugin.healthStore.mock.calls.map(([{ id, integration }]) => `${id} to ${integration}`);

beforeEach(() => {
  // Clears the recorded calls but does not take back the answer that an earlier test gave
  // `healthRead`.
  vi.clearAllMocks();
  resetFirestore();
  healthIntegrationsStore.availableIntegrations = ['apple-health', 'health-connect'];
  healthIntegrationsStore.writeEnabledIntegrations = ['apple-health', 'health-connect'];
  healthIntegrationsStore.readEnabledIntegrations = ['health-connect'];
  healthIntegrationsStore.healthImports = {};
  recentWorkoutLogsStore.recent = [];
});

describe('writing to the health platforms', () => {
  const logs: WorkoutLog[] = [
    { id: 'new', shouldSaveToHealth: true, savedToHealthIntegrations: [] },
    { id: 'half-done', shouldSaveToHealth: true, savedToHealthIntegrations: ['apple-health'] },
    { id: 'private', shouldSaveToHealth: false },
  ];

  it('brings each log to each platform once, whatever fails or comes in between', async () => {
    // Hits the first attempt, 'new' to apple-health. The pass goes on, and the two writes that
    // succeed still bring one toast.
    plugin.healthStore.mockRejectedValueOnce(new Error('locked'));
    for (const { id } of logs) documents.set(`users/anna/workoutLogs/${id}`, {});
    // The second call comes while the first is at work and gets the same promise; a pass of its
    // own would double every entry below.
    const [isComplete] = await Promise.all([writeRecentLogsToHealth(logs), writeRecentLogsToHealth(logs)]);
    expect(isComplete).toBe(false);
    expect(written()).toEqual(['new to apple-health', 'new to health-connect', 'half-done to health-connect']);
    // Only the platform that took the log is noted, so apple-health is tried again next time.
    expect(documents.get('users/anna/workoutLogs/new')).toEqual({ savedToHealthIntegrations: ['health-connect'] });
    expect(showToast).toHaveBeenCalledOnce();
  });

  it('puts what was logged for a day into that day', async () => {
    // Local midnight stands for a log without a time of day. With 20 minutes it must end at 0:20,
    // or the platform would count it back into 19 December; the log of 18:00 keeps its end.
    const day = new Date(2025, 11, 20);
    const moment = +new Date(2025, 11, 20, 18);
    healthIntegrationsStore.writeEnabledIntegrations = ['apple-health'];
    const log = { shouldSaveToHealth: true, minutesCompleted: 20 };
    await writeRecentLogsToHealth([
      { ...log, timestampMillis: +day },
      { ...log, timestampMillis: moment },
    ]);
    const ends = plugin.healthStore.mock.calls.map(([{ endTime }]) => Number(endTime));
    expect(ends).toEqual([+new Date(2025, 11, 20, 0, 20), moment]);
  });

  it('passes over a platform that was switched off on the device', async () => {
    healthIntegrationsStore.availableIntegrations = ['health-connect'];
    // Still enabled for writing but no longer offered, apple-health is skipped, and a skip is no
    // failure.
    expect(await writeRecentLogsToHealth(logs)).toBe(true);
    expect(written()).toEqual(['new to health-connect', 'half-done to health-connect']);
  });

  it('is waited for by a sync, which says how it ended', async () => {
    plugin.healthRead.mockResolvedValue({ workoutLogs: [] });
    let refuse = (_error: Error) => {};
    // Holds the first write open until the test calls `refuse`.
    plugin.healthStore.mockReturnValueOnce(new Promise((_resolve, reject) => (refuse = reject)));
    void writeRecentLogsToHealth(logs);
    // The recent logs are empty here, so the false below can only come from the pass already
    // running.
    const sync = syncHealthData({ account: {} as never });
    // One turn of the timer lets pending promise steps run, so an import that did not wait would
    // have read by now.
    await new Promise((resolve) => setTimeout(resolve));
    expect(plugin.healthRead).not.toHaveBeenCalled();
    refuse(new Error('locked'));
    expect(await sync).toBe(false);
    expect(plugin.healthRead).toHaveBeenCalledOnce();
  });
});

it('forgets the platform that Health Connect has replaced, also where it is enabled', async () => {
  const lists = ['availableIntegrations', 'writeEnabledIntegrations', 'readEnabledIntegrations'] as const;
  // The current platform is already listed when detection finds it again, and must still appear
  // once.
  for (const list of lists) healthIntegrationsStore[list] = ['google-fit', 'health-connect'];
  await detectHealthIntegrations();
  for (const list of lists) expect(healthIntegrationsStore[list]).toEqual(['health-connect']);
});

it('imports each new workout of the platform once, also one that comes after a newer one', async () => {
  recentWorkoutLogsStore.recent = [
    { id: 'own', logType: 'kvworkout', timestampMillis: +new Date(2026, 0, 3) },
    { id: 'run-1', externalUuid: 'run-1', logType: 'health-connect', timestampMillis: +new Date(2026, 0, 2) },
  ];
  const timestampMillis = +new Date(2025, 11, 31, 17);
  const run = { logType: 'health-connect', activityKey: 'running', minutesCompleted: 30, timestampMillis };
  // Of these four, 'run-1' is known from the recent logs, 'run-2' counts once, and the one without
  // an id is dropped.
  plugin.healthRead.mockResolvedValue({
    workoutLogs: ['run-1', 'run-2', 'run-2', undefined].map((externalUuid) => ({ ...run, externalUuid })),
  });
  await importWorkoutsFromHealth({});
  // The window starts seven days before 'run-1' of 2 January. 'own' is newer but did not come from
  // the platform, so it does not move the start.
  expect(plugin.healthRead).toHaveBeenCalledWith({ startTime: new Date(2025, 11, 26), integration: 'health-connect' });
  expect([...documents.keys()]).toEqual(['users/anna/workoutLogs/run-2']);
  // By this the backend files it under its month.
  expect(documents.get('users/anna/workoutLogs/run-2')).toMatchObject({ createdOn: '2025-12-31 17:00:00' });

  // The member deletes both logs, and the window goes back to before them.
  documents.clear();
  // With no recent log the window reaches two months back and covers both runs again; only the
  // remembered ids keep them out.
  recentWorkoutLogsStore.recent = [];
  await importWorkoutsFromHealth({});
  expect(documents.size).toBe(0);

  // Nobody is signed in yet.
  currentUser.uid = '';
  // Each save is refused without a uid, and nothing is remembered, so the runs stay open for a
  // later import.
  expect(await importWorkoutsFromHealth({})).toBe(false);

  // Somebody else on the device has imported none of it.
  currentUser.uid = 'ben';
  await importWorkoutsFromHealth({});
  // The setup before each test does not restore the uid.
  currentUser.uid = 'anna';
  expect([...documents.keys()]).toEqual(['users/ben/workoutLogs/run-1', 'users/ben/workoutLogs/run-2']);
});
