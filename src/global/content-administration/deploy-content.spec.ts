/*
 * Runs the real deployContent together with the real version helpers, while the requests, the
 * database and the build function are mocked. Version numbers are read from `database` and
 * published ones land in `written`. The two are not linked: a published number never shows up in a
 * later read, so a test that needs a colleague's deployment changes `database` itself.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { callCloudFunction } from '../cloud/call-cloud-function';
import { hasUnsentWrites } from '../cloud/unsent-writes';
import { deployContent } from './deploy-content';

/**
 * Vitest moves vi.mock calls above the imports, so the objects that their factories use have to be
 * created just as early.
 */
const { database, written } = vi.hoisted(() => ({
  database: {
    workoutsDataVersions: { alpha: 12, prod: 9 } as Record<string, number>,
    customerDataVersions: { norvale: 3 },
  },
  written: [] as [string, number][],
}));

vi.mock('../../packages/kv-api', () => ({
  // The last part of the address picks the record. `exercisesDataVersions` has none and yields
  // null, which the reader turns into an empty record.
  makeRequest: async ({ url }: { url: string }) => Reflect.get(database, url.match(/(\w+)\.json$/)![1]) ?? null,
}));
vi.mock('firebase/database', () => ({
  ref: (_database: unknown, path: string) => path,
  set: async (path: string, version: number) => written.push([path, version]),
}));
vi.mock('../cloud/firebase', () => ({ realtimeDb: async () => ({}) }));
vi.mock('../cloud/unsent-writes', () => ({ hasUnsentWrites: vi.fn(async () => false) }));
vi.mock('../cloud/call-cloud-function', () => ({ callCloudFunction: vi.fn() }));

beforeEach(() => {
  written.length = 0;
});

// Alpha goes from 12 to 13, and beta, which has no entry, starts at 1. Norvale goes from 3 to 4
// although prod stands at 9, because its own number counts.
it.for([
  ['workouts', 'kavora', 'alpha', 'workoutsDataVersions/alpha', 13],
  ['workouts', 'kavora', 'beta', 'workoutsDataVersions/beta', 1],
  ['exercises', 'kavora', 'prod', 'exercisesDataVersions/prod', 1],
  ['workouts', 'norvale', 'prod', 'customerDataVersions/norvale', 4],
] as const)('%s for %s in %s raises %s alone', async ([dataType, customer, env, node, version]) => {
  vi.mocked(callCloudFunction).mockResolvedValue({ successPath: 'https://builds.example/1' });
  expect(await deployContent({ dataType, customer, environment: env })).toBe('https://builds.example/1');
  // Of a build that takes minutes the library would say that it has failed.
  const request = { customer, version, dataType, env };
  expect(callCloudFunction).toHaveBeenLastCalledWith('buildData', request, { isLong: true });
  expect(written).toEqual([[node, version]]);
});

it('builds nothing that would lack edits which this device has yet to send', async () => {
  // Calls from the tests above would otherwise count against the last expectation.
  vi.mocked(callCloudFunction).mockClear();
  vi.mocked(hasUnsentWrites).mockResolvedValueOnce(true);
  const deployment = deployContent({ dataType: 'workouts', customer: 'kavora', environment: 'alpha' });
  await expect(deployment).rejects.toThrow('not been sent');
  expect(callCloudFunction).not.toHaveBeenCalled();
});

it('publishes no number without a build', async () => {
  const deploy = () => deployContent({ dataType: 'workouts', customer: 'kavora', environment: 'alpha' });
  vi.mocked(callCloudFunction).mockRejectedValueOnce(new Error('refused')).mockResolvedValueOnce(undefined);
  await expect(deploy()).rejects.toThrow('refused');
  await expect(deploy()).rejects.toThrow('not deploying');
  expect(written).toEqual([]);
});

it('builds anew when a colleague has published the same number meanwhile: members who hold it would never load this one', async () => {
  const { workoutsDataVersions: versions } = database;
  vi.mocked(callCloudFunction).mockResolvedValue({ successPath: 'second' });
  // Beta has no number at first, so the first build is made as 1. During it beta becomes 3, the
  // second reading gives 4, and the build is repeated as 4.
  vi.mocked(callCloudFunction).mockImplementationOnce(async () => {
    versions.beta = 3;
    return { successPath: 'first' };
  });
  expect(await deployContent({ dataType: 'workouts', customer: 'kavora', environment: 'beta' })).toBe('second');
  expect(callCloudFunction).toHaveBeenLastCalledWith('buildData', expect.objectContaining({ version: 4 }), {
    isLong: true,
  });
  expect(written).toEqual([['workoutsDataVersions/beta', 4]]);
});
