import { beforeEach, describe, expect, it, vi } from 'vitest';
import { healthIntegrationsStore } from '../../stores/health-integrations';
import { recentWorkoutLogsStore } from '../../stores/recent-workout-logs';
import { documents, resetFirestore } from '../cloud/testing/fake-firestore';
import type { WorkoutLog } from '../workout-logs/workout-log';
import { importWorkoutsFromHealth, writeRecentLogsToHealth } from './health-sync';

const plugin = vi.hoisted(() => ({
  healthStore: vi.fn(async (_log: { id?: string | null; integration: string }) => {}),
  healthRead: vi.fn(),
}));
const showAlert = vi.hoisted(() => vi.fn());

vi.mock('firebase/firestore', () => import('../cloud/testing/fake-firestore'));
vi.mock('../cloud/firebase', () => ({ firestoreDb: {}, firebaseAuth: { currentUser: { uid: 'anna' } } }));
vi.mock('../native/kavora-mobile', () => ({ KavoraMobile: plugin }));
vi.mock('../toast/toast', () => ({ showToast: vi.fn() }));
vi.mock('../environment/device', () => ({ healthPlatformName: () => 'apple-health' }));
vi.mock('../../stores/preferences', () => ({ setPreference: async () => {} }));
vi.mock('../ui/alert', () => ({ showAlert }));

const written = () => plugin.healthStore.mock.calls.map(([{ id, integration }]) => `${id} to ${integration}`);

beforeEach(() => {
  vi.clearAllMocks();
  resetFirestore();
  healthIntegrationsStore.availableIntegrations = ['apple-health', 'health-connect'];
  healthIntegrationsStore.writeEnabledIntegrations = ['apple-health', 'health-connect'];
  healthIntegrationsStore.readEnabledIntegrations = ['apple-health'];
  recentWorkoutLogsStore.recent = [];
});

describe('writing to the health platforms', () => {
  const logs: WorkoutLog[] = [
    { id: 'new', shouldSaveToHealth: true, savedToHealthIntegrations: [] },
    { id: 'half-done', shouldSaveToHealth: true, savedToHealthIntegrations: ['apple-health'] },
    { id: 'private', shouldSaveToHealth: false },
  ];

  it('brings each log to each platform once, whatever fails or comes in between', async () => {
    plugin.healthStore.mockRejectedValueOnce(new Error('locked'));
    for (const { id } of logs) documents.set(`users/anna/workoutLogs/${id}`, {});
    const [isComplete] = await Promise.all([writeRecentLogsToHealth(logs), writeRecentLogsToHealth(logs)]);
    expect(isComplete).toBe(false);
    expect(written()).toEqual(['new to apple-health', 'new to health-connect', 'half-done to health-connect']);
    expect(documents.get('users/anna/workoutLogs/new')).toEqual({ savedToHealthIntegrations: ['health-connect'] });
  });

  it('stops at a platform that was switched off on the device, and works again later', async () => {
    healthIntegrationsStore.availableIntegrations = [];
    await writeRecentLogsToHealth(logs);
    expect(showAlert).toHaveBeenCalledOnce();
    healthIntegrationsStore.availableIntegrations = ['apple-health', 'health-connect'];
    await writeRecentLogsToHealth(logs);
    expect(written()).toHaveLength(3);
  });
});

it('imports each new workout of the platform once, from the last import on', async () => {
  recentWorkoutLogsStore.recent = [
    { id: 'own', logType: 'kvworkout', timestampMillis: 3000 },
    { id: 'run-1', externalUuid: 'run-1', logType: 'apple-health', timestampMillis: 2000 },
  ];
  const run = { logType: 'apple-health', activityKey: 'running', minutesCompleted: 30 };
  plugin.healthRead.mockResolvedValue({
    workoutLogs: ['run-1', 'run-2', 'run-2', undefined].map((externalUuid) => ({ ...run, externalUuid })),
  });
  await importWorkoutsFromHealth({});
  expect(plugin.healthRead).toHaveBeenCalledWith({ startTime: new Date(2000), integration: 'apple-health' });
  expect([...documents.keys()]).toEqual(['users/anna/workoutLogs/run-2']);
});
