/*
 * Checks the database client, its queue of offline writes and its local copies against a stubbed
 * fetch that plays the server. Tests set the status or a forbidden path, then compare the recorded
 * writes, the queue and what is read back. Clients start offline, and a second client on the same
 * store stands for a restart. The query filter and the key generator are tested directly at the
 * end.
 */
import 'fake-indexeddb/auto';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { LocalStore } from './local-store';
import { PushIdGenerator } from './push-ids';
import { filterObjectByParams } from './query-filter';
import { Restfire } from './restfire';

/** What the database holds, by path, and how it answers writes: a status, or nothing for no network. */
const database = {
  values: {} as Record<string, unknown>,
  status: 200 as number | undefined,
  /** The paths that the token may not write. */
  forbidden: '',
  writes: [] as string[],
};

beforeEach(async () => {
  // Failed sends are logged on purpose in several tests; the mock keeps them out of the output.
  vi.spyOn(console, 'error').mockImplementation(() => {});
  Object.assign(database, { values: {}, status: 200, forbidden: '', writes: [] });
  // Queue and copies outlive a client, so without this a test would start with the writes of the
  // one before.
  await LocalStore.clear();
  vi.stubGlobal('fetch', async (address: string, { method, body }: RequestInit) => {
    const { pathname, searchParams } = new URL(address);
    const path = pathname.replace('.json', '');
    // Reads ignore the status, so a refused or unreachable write can still be followed by a
    // working read. A path without a value answers null.
    if (method === 'GET') return Response.json(database.values[path] ?? null);
    // The client turns this rejection into a failure with status 0, which keeps the write queued.
    if (!database.status) throw new TypeError('Failed to fetch');
    const status = path === database.forbidden ? 401 : database.status;
    if (status !== 200) return Response.json({}, { status });
    // Only accepted writes are recorded, each with the token that carried it. PUT alone changes
    // the values; PATCH and DELETE leave them as they are.
    database.writes.push(`${searchParams.get('auth')} ${method} ${path} ${body ?? ''}`.trim());
    if (method === 'PUT') database.values[path] = JSON.parse(String(body));
    return Response.json(method === 'POST' ? { name: 'new-key' } : {});
  });
});

afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

const offlineClient = (token = 'token') => {
  const client = new Restfire('https://database.example', token);
  // The constructor prefers what the browser reports about the network, so the state is forced
  // here.
  client.toggleOnline(false);
  return client;
};

describe('writes without a network', () => {
  it('are read back at once, survive a restart and are sent in their order', async () => {
    const before = offlineClient();
    const { name } = await before.push('lists/food', { kcal: 90 });
    await before.set('anna/steps', 5);
    await before.update('anna', { goal: 7 });
    expect(await before.get('lists/food')).toEqual({ [name]: { kcal: 90 } });
    expect(await before.get('anna/steps')).toBe(5);

    // The new client reads the saved queue before it adds its own write, which therefore lands
    // behind the three older ones.
    const after = offlineClient();
    await after.set('anna/steps', 6);
    // Set directly, as toggleOnline would start sending by itself; the next line starts it and
    // waits for the end.
    after.online = true;
    await after.sendOfflineUpdates();
    // The push appears as a PUT because its key was already made offline; sending it again can't
    // add a second child.
    expect(database.writes).toEqual([
      `token PUT /lists/food/${name} {"kcal":90}`,
      'token PUT /anna/steps 5',
      'token PATCH /anna {"goal":7}',
      'token PUT /anna/steps 6',
    ]);
    expect(after.offlineUpdates).toEqual([]);
  });

  it('keep their order and each other when nobody waits for them', async () => {
    const client = offlineClient();
    // Started together without waiting in between: each change of a copy must still see the result
    // of the one before, or the second push would drop the first.
    await Promise.all([client.set('a', 1), client.delete('a'), client.push('list', 1), client.push('list', 2)]);
    expect(client.offlineUpdates.map(({ method }) => method)).toEqual(['PUT', 'DELETE', 'PUT', 'PUT']);
    expect(await client.get('a')).toBeUndefined();
    expect(Object.values((await client.get('list')) as object)).toEqual([1, 2]);
  });

  it('stay in the copy while the database does not know them yet', async () => {
    const client = offlineClient();
    database.values['/anna/steps'] = 1;
    await client.set('anna/steps', 2);
    client.online = true;
    // The server answers 1 here, but a write to this path is still queued, so the answer must not
    // replace the copy.
    await client.get('anna/steps');
    client.toggleOnline(false);
    expect(await client.get('anna/steps')).toBe(2);
  });

  // A 401 sets aside only the refused write and tries the next, so both stay. No network or a 503
  // ends the run at the first write. A 400 would come back however often it is sent, so each write
  // is dropped.
  it.each([
    { answer: 'no network', status: undefined, waiting: 2 },
    { answer: 'a broken server', status: 503, waiting: 2 },
    { answer: 'an expired token', status: 401, waiting: 2 },
    { answer: 'a refusal for good', status: 400, waiting: 0 },
  ])('wait for another try after $answer: $waiting', async ({ status, waiting }) => {
    const client = offlineClient();
    await client.set('a', 1);
    await client.set('b', 2);
    database.status = status;
    client.online = true;
    await client.sendOfflineUpdates();
    expect(client.offlineUpdates).toHaveLength(waiting);
    expect(await LocalStore.getItem(client.offlineUpdatesKey)).toHaveLength(waiting);
  });

  it('take the new token, and those of another member hold nobody up', async () => {
    const client = offlineClient('old');
    await client.set('bert/steps', 1);
    await client.set('anna/steps', 2);
    database.forbidden = '/bert/steps';
    client.online = true;
    // Being online, this already starts sending; the call below joins the same run instead of
    // sending twice.
    client.updateToken('new');
    await client.sendOfflineUpdates();
    expect(database.writes).toEqual(['new PUT /anna/steps 2']);

    // A later write of the same path doesn't overtake the one that waits.
    await client.set('bert/steps', 3);
    database.forbidden = '';
    // Both writes now go out in order, 1 and then 3, so the newer value is the one that remains.
    client.updateToken("bert's");
    await client.sendOfflineUpdates();
    expect(database.values['/bert/steps']).toBe(3);
  });
});

describe('writes with a network', () => {
  const onlineClient = () => Object.assign(offlineClient(), { online: true });

  it('that are refused reject, and change neither the copy nor the queue', async () => {
    const client = onlineClient();
    database.status = 400;
    // The request rejects before anything is merged or queued, so the store doesn't even hold an
    // empty queue.
    await expect(client.set('anna/steps', 2)).rejects.toMatchObject({ status: 400 });
    expect(client.offlineUpdates).toEqual([]);
    expect(await LocalStore.keys()).toEqual([]);
  });

  it('succeed on a device that has no room for the copy', async () => {
    // The server has accepted the write by then, so a copy that can't be kept is logged and the
    // new key still answered.
    vi.spyOn(LocalStore, 'setItem').mockRejectedValue(new Error('no room'));
    expect(await onlineClient().push('list', 1)).toEqual({ name: 'new-key' });
  });
});

describe('local copies', () => {
  it('answer for paths below them, and forget what is deleted', async () => {
    const client = offlineClient();
    await client.set('anna', { food: { apple: { kcal: 90 }, bread: { kcal: 250 } } });
    // There is no copy under this path yet, so the record is merged with the part found in the
    // copy of anna and kept under its own key.
    await client.set('anna/food/apple', { ripe: true });
    expect(await client.get('/anna/food/bread/')).toEqual({ kcal: 250 });
    expect(await client.get('anna/food/apple')).toEqual({ kcal: 90, ripe: true });

    // The value now lies in two copies, its own and that of anna. Were one left, a later read
    // would bring it back.
    await client.delete('anna/food/apple');
    expect(await client.get('anna/food/apple')).toBeUndefined();
    expect(await client.get('anna')).toEqual({ food: { bread: { kcal: 250 } } });
    await client.delete('anna/food');
    expect(await client.get('anna/food/bread')).toBeUndefined();
  });

  it('take over what an older version kept in the page', async () => {
    // The key is what the path "anna" turns into, and the value is JSON text.
    const older = new Map([['kv:1:anna', '{"goal":7}']]);
    vi.stubGlobal('localStorage', {
      getItem: (key: string) => older.get(key) ?? null,
      removeItem: (key: string) => older.delete(key),
    });
    expect(await offlineClient().get('anna')).toEqual({ goal: 7 });
    expect(older.size).toBe(0);
    // No copy lies at this path and the old entry is gone, so 7 comes from the copy of anna that
    // the first read stored.
    expect(await offlineClient().get('anna/goal')).toBe(7);
  });

  it('never let a value reach into the records of the page', async () => {
    const client = offlineClient();
    // JSON.parse makes "__proto__" an ordinary own key; in an object literal it would set the
    // prototype and test nothing.
    await client.set('anna', JSON.parse('{"__proto__":{"isStaff":true},"constructor":{"prototype":{"isStaff":true}}}'));
    expect(({} as { isStaff?: boolean }).isStaff).toBeUndefined();
    expect(await client.get('anna')).toEqual({});
  });
});

describe('queries on a copy', () => {
  // Ordered by n: 9 has none, d is true, a is 1, b and c tie at 3 and follow their keys, 10 holds
  // a text. Whole-number keys are listed first by the language itself, hence the order in the case
  // without orderBy.
  const children = { c: { n: 3 }, a: { n: 1 }, 10: { n: 'x' }, b: { n: 3 }, 9: {}, d: { n: true } };

  it.each([
    ['orderBy="n"&limitToFirst=2', ['9', 'd']],
    ['orderBy="n"&startAt=1&endAt=3', ['a', 'b', 'c']],
    ['orderBy="n"&equalTo=3&limitToLast=1', ['c']],
    ["orderBy='n'&startAt='a'", ['10']],
    ['orderBy=%22n%22&equalTo=true', ['d']],
    ['orderBy="$key"&limitToLast=2', ['c', 'd']],
    ['orderBy="$key"&endAt="10"', ['9', '10']],
    ['shallow=true', ['9', '10', 'c', 'a', 'b', 'd']],
  ])('%s', (query, keys) => {
    expect(Object.keys(filterObjectByParams(children, query))).toEqual(keys);
  });

  it('need an order', () => {
    expect(() => filterObjectByParams(children, 'limitToFirst=1')).toThrow('orderBy is a required field');
  });
});

it('makes keys that sort by the time they were made', () => {
  // This time divides by 64 without a rest, so one millisecond more changes only the last
  // character of the time part.
  vi.useFakeTimers({ now: 1_700_000_000_000 });
  const ids = new PushIdGenerator();
  // All 200 fall into one millisecond, so only the counted-up random part keeps them apart and in
  // order.
  const keys = Array.from({ length: 200 }, () => ids.generate());
  expect(new Set(keys.map((key) => key.slice(0, 8))).size).toBe(1);
  vi.setSystemTime(1_700_000_000_001);
  // The random part is drawn anew here and may be smaller; the time part in front still sorts this
  // key last.
  keys.push(ids.generate());
  vi.useRealTimers();
  expect(keys.every((key) => key.length === 20)).toBe(true);
  expect(new Set(keys).size).toBe(201);
  expect([...keys].sort()).toEqual(keys);
});
