import { beforeEach, expect, it, vi } from 'vitest';

const seen: unknown[] = [];
const service = {
  init: vi.fn(),
  identify: vi.fn(),
  reduxMiddleware: () => () => (next: (action: unknown) => unknown) => (action: unknown) => {
    seen.push(action);
    return next(action);
  },
};

vi.mock('logrocket', () => ({ default: service }));
vi.mock('../deployment/deployment', async (original) => {
  const { deployment } = await original<typeof import('../deployment/deployment')>();
  return { deployment: { ...deployment, analytics: { ...deployment.analytics, sessionRecorderAppId: 'kavora/beta' } } };
});

beforeEach(() => {
  seen.length = 0;
  vi.resetModules();
  vi.clearAllMocks();
});

it.each([
  { environment: 'prod', recorded: [] },
  { environment: 'alpha', recorded: [] },
  { environment: 'beta', recorded: ['second'] },
])('sees of $environment $recorded', async ({ environment, recorded }) => {
  const { initSessionRecorder, sessionRecorderMiddleware } = await import('./session-recorder');
  const reduced: unknown[] = [];
  const dispatch = sessionRecorderMiddleware({})({} as never)((action) => reduced.push(action));
  dispatch('first');
  await initSessionRecorder(environment, '1.0');
  dispatch('second');
  expect(reduced).toEqual(['first', 'second']);
  expect(seen).toEqual(recorded);
  expect(service.init).toHaveBeenCalledTimes(recorded.length);
});
