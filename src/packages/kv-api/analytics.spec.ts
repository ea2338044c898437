/*
 * Checks which hits the analytics send, in what order and by which way. Until the service's script
 * has loaded they are bodies posted through `fetch`, afterwards calls of `ga`. Each test begins
 * with an empty storage and an empty `hits`, because the constructor already reads the device's
 * flags and may report a first launch.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { KpiAnalytics } from './analytics';

const hits: string[] = [];

beforeEach(() => {
  const stored = new Map<string, string>();
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, value: string) => stored.set(key, value),
  });
  // `post` reaches `fetch` before its first await, so a hit is listed as soon as the reporting
  // call returns.
  vi.stubGlobal('fetch', async (_url: string, { body }: RequestInit) => {
    hits.push(String(body));
    return new Response();
  });
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  // Emptied in place, as the array is shared by all tests.
  hits.length = 0;
});

afterEach(() => vi.unstubAllGlobals());

/** A hit without what every hit of the device begins with. */
const own = (hit: string) => hit.replace(/^v=1&tid=UA-1&ds=app&cid=[0-9a-f-]{36}&ul=de&an=Kavora%20Web&/, '');

it('reports a first launch and a first workout once in the life of a device', () => {
  // Each call acts as another start of the application on the same device, since the storage
  // outlives the instance.
  const launch = () => new KpiAnalytics('UA-1', 'Kavora Web', { language: 'de' });
  launch();
  const analytics = launch();
  analytics.workout.start('core', 300);
  // An empty slug and a time of 0 are left out of the hit, so it has neither `el` nor `ev`.
  analytics.workout.start('', 0);
  analytics.screenview('/my-plan');

  expect(hits.map(own)).toEqual([
    't=event&ec=kpi&ea=acquistion&el=first-launch',
    't=event&ec=workout&ea=start&el=core&ev=300',
    't=event&ec=kpi&ea=activation&el=first-workout',
    't=event&ec=workout&ea=start',
    't=pageview&dp=%2Fmy-plan&dt=%2Fmy-plan',
  ]);
  const clients = new Set(hits.map((hit) => /cid=([^&]*)/.exec(hit)?.[1]));
  // The 4 and the [89ab] are the bits that `uuidv4` fixes: a byte 0xff becomes 0x4f in one place
  // and 0xbf in the other.
  expect([...clients]).toEqual([expect.stringMatching(/^\w{8}-\w{4}-4\w{3}-[89ab]\w{3}-\w{12}$/)]);
});

it('holds up no workout on a device that has no room left', () => {
  const analytics = new KpiAnalytics('UA-1', 'Kavora Web', { language: 'de' });
  // Replaced after the constructor has stored its id, so the write that fails is the first
  // workout's flag.
  localStorage.setItem = () => {
    throw new Error('QuotaExceededError');
  };
  expect(() => analytics.workout.start('core', 300)).not.toThrow();
});

it("hands its hits to the service's script once that has loaded", async () => {
  const script = { onload: () => {} };
  const ga = vi.fn();
  vi.stubGlobal('document', { createElement: () => script, body: { append: () => {} } });
  vi.stubGlobal('window', { ga });
  vi.stubGlobal('location', new URL('https://app.kavora.example/invite/secret'));
  const analytics = new KpiAnalytics('UA-1', 'Kavora Web', { language: 'de' });
  script.onload();
  // Lets the promises that wait for `onload` run on, so that the tracker is set before the
  // sign-up.
  await new Promise(setImmediate);
  analytics.auth.signUp('email');

  // The first launch was reported in the constructor, before the script was there, and isn't sent
  // again through `ga`.
  expect(hits.map(own)).toEqual(['t=event&ec=kpi&ea=acquistion&el=first-launch']);
  expect(ga.mock.calls).toEqual([
    ['create', 'UA-1', 'auto'],
    ['set', 'location', 'https://app.kavora.example'],
    ['send', 'event', 'auth', 'sign-up', 'email', undefined],
    ['send', 'event', 'kpi', 'activation', 'registration', undefined],
  ]);
});
