import { strFromU8, unzlibSync } from 'fflate';
import { ref as databaseRef, get, set } from 'firebase/database';
import {
  collection,
  collectionGroup,
  deleteDoc,
  doc,
  getDoc,
  getDocs,
  limit,
  orderBy,
  query,
  setDoc,
  where,
} from 'firebase/firestore';
import {
  getBytes,
  getDownloadURL,
  listAll,
  ref as storageRef,
  uploadBytes,
  uploadBytesResumable,
} from 'firebase/storage';
import { afterAll, beforeAll, describe, expect, it, vi } from 'vitest';
import { deployment } from '../src/global/deployment/deployment';
import type { StoredUserDoc } from '../src/global/user-doc/user-doc';
import type { WorkoutLog } from '../src/global/workout-logs/workout-log';
import { openClient } from './support/member-client';
import { createMember, services, type TestMember } from './support/members';

type Client = Awaited<ReturnType<typeof openClient>>;

const log = (id: string, fields: Partial<WorkoutLog> = {}): WorkoutLog => ({
  id,
  slug: 'upper-body-dumbbells',
  minutesCompleted: 20,
  calories: 150,
  timestampMillis: Date.now(),
  ...fields,
});

let ana: TestMember;
let ben: TestMember;
let anasClient: Client;
let bensClient: Client;
let staffClient: Client;
let visitor: Client;

beforeAll(async () => {
  const [first, second, staff] = await Promise.all([
    createMember({ workoutLogs: [log('shared-log')], userDoc: { account: { orgId: 'org-1' } } }),
    createMember(),
    createMember({ claims: { kavoraAdmin: true } }),
  ]);
  [ana, ben] = [first, second];
  [anasClient, bensClient, staffClient, visitor] = await Promise.all([
    openClient(ana),
    openClient(ben),
    openClient(staff),
    openClient(),
  ]);
});

afterAll(() => Promise.all([anasClient, bensClient, staffClient, visitor].map((client) => client?.close())));

const refused = { code: 'permission-denied' };

describe('access to documents', () => {
  it('keeps members out of the documents of others', async () => {
    const { firestore } = bensClient;
    for (const path of [
      `users/${ana.uid}`,
      `users/${ana.uid}/workoutLogs/shared-log`,
      `users/${ana.uid}/collections/favorites`,
    ]) {
      await expect(getDoc(doc(firestore, path)), `read ${path}`).rejects.toMatchObject(refused);
      await expect(setDoc(doc(firestore, path), { note: 'mine now' }), `write ${path}`).rejects.toMatchObject(refused);
    }
    await expect(getDocs(collection(firestore, `users/${ana.uid}/workoutLogs`))).rejects.toMatchObject(refused);
    await expect(getDoc(doc(visitor.firestore, `users/${ana.uid}`))).rejects.toMatchObject(refused);
  });

  it('lets a member write settings, but no totals, access or organisation', async () => {
    const member = doc(anasClient.firestore, `users/${ana.uid}`);
    const write = (fields: StoredUserDoc) => setDoc(member, fields, { merge: true });
    await write({ account: { locale: 'de', uid: ana.uid }, profile: { firstName: 'Ana' }, workoutSettings: {} });
    expect((await getDoc(member)).data()).toMatchObject({ account: { locale: 'de', orgId: 'org-1' } });

    const forbidden: StoredUserDoc[] = [
      { allTimeStats: { totalSessions: 1000 } },
      { currentAccountStatus: { subscription_status: 'forever' } },
      { entitlements: { allowPremium: { code: 'free' } } },
      { account: { orgId: 'org-2' } },
      { account: { groups: ['group-1'] } },
      { account: { freeWorkoutLimit: 100 } },
      { account: { uid: ben.uid } },
    ];
    for (const fields of forbidden) await expect(write(fields), JSON.stringify(fields)).rejects.toMatchObject(refused);
    await expect(
      setDoc(doc(anasClient.firestore, `users/${ana.uid}/stats/2024-01`), { stepCountTotal: 1 }),
    ).rejects.toMatchObject(refused);
  });

  it('lets a new member make the own document, with nothing but the own fields', async () => {
    const member = await createMember();
    const own = services.firestore.doc(`users/${member.uid}`);
    await services.firestore.recursiveDelete(own);
    const client = await openClient(member);
    const create = (fields: StoredUserDoc) => setDoc(doc(client.firestore, own.path), fields);

    await expect(create({ account: { orgId: 'org-1' } })).rejects.toMatchObject(refused);
    await expect(create({ entitlements: {} })).rejects.toMatchObject(refused);
    await create({ account: { locale: 'en', uid: member.uid } });
    await client.close();
  });

  it('finds a shared log by its id only', async () => {
    const logs = collectionGroup(bensClient.firestore, 'workoutLogs');
    const found = await getDocs(query(logs, where('id', '==', 'shared-log'), limit(1)));
    expect(found.docs.map((entry) => entry.ref.path)).toEqual([`users/${ana.uid}/workoutLogs/shared-log`]);

    for (const [name, conditions] of Object.entries({
      'without an id': [limit(1)],
      'in order': [orderBy('id'), limit(1)],
      'by a range': [where('id', '>', ''), limit(1)],
      'by another field': [where('slug', '==', 'upper-body-dumbbells'), limit(1)],
      'many at once': [where('id', '==', 'shared-log')],
    })) {
      await expect(getDocs(query(logs, ...conditions)), name).rejects.toMatchObject(refused);
    }
  });

  it('lets an administrator give assignments in the own organisation, and students find theirs', async () => {
    const orgId = `org-${ana.uid}`;
    const client = await openClient(await createMember({ claims: { orgAdmin: [orgId] } }));
    const assignment = doc(collection(client.firestore, 'assignments'));
    await expect(setDoc(assignment, { orgId: 'org-1', workouts: [] })).rejects.toMatchObject(refused);
    await setDoc(assignment, { orgId, workouts: [] });
    await setDoc(doc(assignment, 'assignmentMembers', ben.uid), { uid: ben.uid, assignmentId: assignment.id });
    const all = (database: Client['firestore']) =>
      getDocs(query(collection(database, 'assignments'), where('orgId', '==', orgId)));
    expect((await all(client.firestore)).size).toBe(1);
    await client.close();

    const entries = collectionGroup(bensClient.firestore, 'assignmentMembers');
    expect((await getDocs(query(entries, where('uid', '==', ben.uid)))).size).toBe(1);
    expect((await getDoc(doc(bensClient.firestore, assignment.path))).exists()).toBe(true);
    await expect(getDoc(doc(anasClient.firestore, assignment.path))).rejects.toMatchObject(refused);
    await expect(all(bensClient.firestore)).rejects.toMatchObject(refused);
  });

  it('shows content to everybody and lets staff change it', async () => {
    const path = 'workouts/upper-body-dumbbells';
    expect((await getDoc(doc(visitor.firestore, path))).exists()).toBe(true);
    await expect(deleteDoc(doc(anasClient.firestore, path))).rejects.toMatchObject(refused);
    await setDoc(doc(staffClient.firestore, path), { reviewed: true }, { merge: true });
  });
});

describe('functions', () => {
  it('save a missing log for the caller, whoever the request names', async () => {
    const backup = { uid: ana.uid, log: log('backed-up', { minutesCompleted: 12 }) };
    expect(await bensClient.call('saveWorkoutLogBackup', backup)).toEqual({ workoutLogSaved: true });
    expect(await bensClient.call('saveWorkoutLogBackup', backup)).toEqual({ workoutLogSaved: false });
    expect((await services.firestore.doc(`users/${ben.uid}/workoutLogs/backed-up`).get()).exists).toBe(true);
    expect((await services.firestore.doc(`users/${ana.uid}/workoutLogs/backed-up`).get()).exists).toBe(false);
    await expect(visitor.call('saveWorkoutLogBackup', backup)).rejects.toMatchObject({
      code: 'functions/unauthenticated',
    });
  });

  it('merge an earlier account only with a sign-in to it', async () => {
    const earlier = await createMember({
      firstName: 'Benjamin',
      userDoc: { profile: { weeklyGoal: 7 }, entitlements: { allowPremium: { code: 'of-another' } } },
      workoutLogs: [log('earlier-log')],
    });
    const merge = (data: object) => bensClient.call('mergeUidToAuthUser', data);
    await expect(merge({ mergeUid: earlier.uid })).rejects.toMatchObject({ code: 'functions/permission-denied' });
    await expect(merge({ mergeUid: earlier.uid, mergeIdToken: ben.idToken })).rejects.toMatchObject({
      code: 'functions/permission-denied',
    });

    await merge({ mergeUid: earlier.uid, mergeIdToken: earlier.idToken });
    const merged = await services.firestore.collection(`users/${ben.uid}/workoutLogs`).get();
    expect(merged.docs.map(({ id }) => id)).toContain('earlier-log');
    const member = (await services.firestore.doc(`users/${ben.uid}`).get()).data();
    expect(member).toMatchObject({ profile: { firstName: 'Benjamin', weeklyGoal: 3 } });
    expect(member?.entitlements).toEqual({});
  });

  it('build content for staff only, and deliver it in every language', async () => {
    const build = { customer: 'kavora', dataType: 'meditations', env: 'beta', version: 9_000_000_000 };
    await expect(anasClient.call('buildData', build)).rejects.toMatchObject({ code: 'functions/permission-denied' });

    const meditation = services.firestore.doc('meditations/body-scan');
    const before = (await meditation.get()).data();
    await meditation.update({ name: 'Body Scan, edited' });
    const { successPath } = (await staffClient.call('buildData', build)) as { successPath: string };
    await meditation.set(before ?? {});

    const bytes = new Uint8Array(await (await fetch(successPath)).arrayBuffer());
    const items: { slug: string; name: string }[] = JSON.parse(strFromU8(unzlibSync(bytes)));
    expect(items.find(({ slug }) => slug === 'body-scan')?.name).toBe('Body Scan, edited');
  });
});

it('folds new, changed and deleted logs into the totals and the month', async () => {
  const member = await createMember({ workoutLogs: [log('first')] });
  const client = await openClient(member);
  const totals = async () => (await services.firestore.doc(`users/${member.uid}`).get()).get('allTimeStats');
  const added = doc(client.firestore, `users/${member.uid}/workoutLogs/second`);

  await setDoc(added, log('second', { minutesCompleted: 10 }));
  await vi.waitFor(async () => expect(await totals()).toMatchObject({ totalSessions: 2, totalWorkoutTime: 30 }));
  await setDoc(added, { minutesCompleted: 15 }, { merge: true });
  await vi.waitFor(async () => expect(await totals()).toMatchObject({ totalSessions: 2, totalWorkoutTime: 35 }));
  await deleteDoc(added);
  await vi.waitFor(async () => expect(await totals()).toMatchObject({ totalSessions: 1, totalWorkoutTime: 20 }));

  const months = await getDocs(collection(client.firestore, `users/${member.uid}/stats`));
  expect(months.docs.map((month) => Object.keys(month.data().workoutLogs))).toEqual([['first']]);
  await client.close();
});

describe('realtime database', () => {
  it('gives the client library and the web interface the same tree', async () => {
    const path = `users/${ben.uid}/note`;
    await set(databaseRef(bensClient.database, path), { text: 'long '.repeat(10_000) });
    const response = await fetch(`${deployment.emulators.realtimeDatabaseUrl}/${path}.json?auth=${ben.idToken}`);
    expect((await response.json()).text).toHaveLength(50_000);
    expect((await get(databaseRef(bensClient.database, `${path}/text`))).val()).toHaveLength(50_000);

    await expect(set(databaseRef(anasClient.database, path), 'mine')).rejects.toThrow('PERMISSION_DENIED');
    await expect(set(databaseRef(anasClient.database, 'workoutsDataVersions/alpha'), 1)).rejects.toThrow();
  });
});

describe('asset bucket', () => {
  const assets = `${deployment.emulators.storageBaseUrl}/${deployment.assetsBucket}`;

  it('always has a file of a known kind, and no made-up logo', async () => {
    const types: Record<string, string | null> = {
      'images/workouts/never-heard-of.jpg': 'image/svg+xml',
      'video/ios/never-heard-of.mp4': 'video/mp4',
      'voices/en/lumi/never-heard-of.mp3': 'audio/mpeg',
      'meditations/de/never-heard-of.mp3': 'audio/mpeg',
      'partners/never-heard-of.svg': null,
    };
    for (const [path, type] of Object.entries(types)) {
      const response = await fetch(`${assets}/${path}`, { headers: { Range: 'bytes=0-9' } });
      expect([response.status, (await response.arrayBuffer()).byteLength > 10], path).toEqual([
        type ? 206 : 404,
        !type,
      ]);
      if (type) expect(response.headers.get('content-type')).toBe(type);
    }
  });

  it('takes uploads of staff through the client library', async () => {
    const small = storageRef(staffClient.storage, 'images/series/uploaded.jpg');
    const large = storageRef(staffClient.storage, 'uploads/large.bin');
    await expect(getDownloadURL(large)).rejects.toMatchObject({ code: 'storage/object-not-found' });
    await uploadBytes(small, new Uint8Array([1, 2, 3]), { contentType: 'image/jpeg' });
    const bytes = new Uint8Array(600_000).map((_, index) => index);
    await uploadBytesResumable(large, bytes);

    expect(new Uint8Array(await getBytes(small))).toEqual(new Uint8Array([1, 2, 3]));
    const downloaded = await (await fetch(await getDownloadURL(large))).arrayBuffer();
    expect(Buffer.from(downloaded).equals(bytes)).toBe(true);
    const { items } = await listAll(storageRef(staffClient.storage, 'uploads'));
    expect(items.map(({ fullPath }) => fullPath)).toEqual(['uploads/large.bin']);
    await expect(
      uploadBytes(storageRef(anasClient.storage, 'images/series/uploaded.jpg'), bytes),
    ).rejects.toMatchObject({
      code: 'storage/unauthorized',
    });
  });
});
