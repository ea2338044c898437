/*
 * Checks the locally emulated cloud through the ways a browser reaches it: the Firebase client
 * libraries, callable functions and plain HTTP. Ana, Ben, a staff member and a visitor without a
 * sign-in are set up once and shared, so what one test writes is still there for the next; tests
 * that need a fresh history make members of their own. Clients act under the access rules, while
 * `services` arranges data and looks at results beside them. Totals and months follow some time
 * after a write, so they are polled.
 */
import { randomUUID } from 'node:crypto';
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
  getMetadata,
  listAll,
  ref as storageRef,
  uploadBytes,
  uploadBytesResumable,
} from 'firebase/storage';
import { afterAll, beforeAll, describe, expect, it } from 'vitest';
import { deployment } from '../src/global/deployment/deployment';
import type { StoredUserDoc } from '../src/global/user-doc/user-doc';
import type { WorkoutLog } from '../src/global/workout-logs/workout-log';
import { arrange } from './support/access';
import { openClient } from './support/member-client';
import { createMember, services, type TestMember } from './support/members';

type Client = Awaited<ReturnType<typeof openClient>>;

/**
 * `fields` comes last and so overrides the defaults. The date is mid-month in local time, so no
 * time zone can push it out of 2024-01, and the 20 minutes are what the totals below are reckoned
 * from.
 */
const log = (id: string, fields: Partial<WorkoutLog> = {}): WorkoutLog => ({
  id,
  slug: 'upper-body-dumbbells',
  minutesCompleted: 20,
  calories: 150,
  timestampMillis: new Date(2024, 0, 15).getTime(),
  ...fields,
});

const { functionsUrl, realtimeDatabaseUrl, contentApiBaseUrl, storageBaseUrl } = deployment.emulators;

/** Found across all members, those of earlier runs too. */
const sharedLog = randomUUID();

/**
 * Filled in beforeAll, so usable inside the tests but still undefined while the describe blocks
 * are being collected.
 */
let ana: TestMember;
let ben: TestMember;
let anasClient: Client;
let bensClient: Client;
let staffClient: Client;
let visitor: Client;

beforeAll(async () => {
  const [first, second, staff] = await Promise.all([
    createMember({ workoutLogs: [log(sharedLog)], userDoc: { account: { orgId: 'org-1' } } }),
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

// If the set-up fails, some clients are still undefined; `?.` passes over them, so that the
// clean-up does not add an error of its own.
afterAll(() => Promise.all([anasClient, bensClient, staffClient, visitor].map((client) => client?.close())));

const refused = { code: 'permission-denied' };

describe('access to documents', () => {
  it('keeps members out of the documents of others', async () => {
    const { firestore } = bensClient;
    for (const path of [
      `users/${ana.uid}`,
      `users/${ana.uid}/workoutLogs/${sharedLog}`,
      `users/${ana.uid}/collections/favorites`,
    ]) {
      await expect(getDoc(doc(firestore, path)), `read ${path}`).rejects.toMatchObject(refused);
      await expect(setDoc(doc(firestore, path), { note: 'mine now' }), `write ${path}`).rejects.toMatchObject(refused);
    }
    // Reading a list is a separate permission from reading one document, so the refusals above say
    // nothing about it.
    await expect(getDocs(collection(firestore, `users/${ana.uid}/workoutLogs`))).rejects.toMatchObject(refused);
    await expect(getDoc(doc(visitor.firestore, `users/${ana.uid}`))).rejects.toMatchObject(refused);
  });

  it('lets a member write settings, but no totals, access or organisation', async () => {
    const member = doc(anasClient.firestore, `users/${ana.uid}`);
    // With merge, fields that are not named stay as they are, which is why orgId is still org-1
    // after the locale is written.
    const write = (fields: StoredUserDoc) => setDoc(member, fields, { merge: true });
    await write({ account: { locale: 'de', uid: ana.uid }, profile: { firstName: 'Ana' }, workoutSettings: {} });
    expect((await getDoc(member)).data()).toMatchObject({ account: { locale: 'de', orgId: 'org-1' } });

    // One write for each field, all on a document that Ana may otherwise change, so the field
    // itself is what gets refused. Her own uid passed above; Ben's does not.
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
    // createMember has already stored a document, and a write to an existing one would count as an
    // update. It has to go for the rules on creating to apply.
    await services.firestore.recursiveDelete(own);
    const client = await openClient(member);
    const create = (fields: StoredUserDoc) => setDoc(doc(client.firestore, own.path), fields);

    await expect(create({ account: { orgId: 'org-1' } })).rejects.toMatchObject(refused);
    await expect(create({ entitlements: {} })).rejects.toMatchObject(refused);
    // The refused attempts come first, as after this one the document exists.
    await create({ account: { locale: 'en', uid: member.uid } });
    await client.close();
  });

  it('finds a shared log by its id only', async () => {
    // A collection group reaches the logs of all members, so the query itself has to be narrow:
    // one id by equality, and a limit. Each case below breaks one of these conditions.
    const logs = collectionGroup(bensClient.firestore, 'workoutLogs');
    const found = await getDocs(query(logs, where('id', '==', sharedLog), limit(1)));
    expect(found.docs.map((entry) => entry.ref.path)).toEqual([`users/${ana.uid}/workoutLogs/${sharedLog}`]);

    for (const [name, conditions] of Object.entries({
      'without an id': [limit(1)],
      'in order': [orderBy('id'), limit(1)],
      'by a range': [where('id', '>', ''), limit(1)],
      'by another field': [where('slug', '==', 'upper-body-dumbbells'), limit(1)],
      'many at once': [where('id', '==', sharedLog)],
    })) {
      await expect(getDocs(query(logs, ...conditions)), name).rejects.toMatchObject(refused);
    }
  });
});

describe('functions', () => {
  it('save a missing log for the caller, whoever the request names', async () => {
    // Ben sends this with Ana's uid. The log lands with Ben, and the repeat answers false because
    // he has it by then.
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
    // Refused without a token, and also with Ben's own, which is genuine but belongs to another
    // account than the one named.
    await expect(merge({ mergeUid: earlier.uid })).rejects.toMatchObject({ code: 'functions/permission-denied' });
    await expect(merge({ mergeUid: earlier.uid, mergeIdToken: ben.idToken })).rejects.toMatchObject({
      code: 'functions/permission-denied',
    });

    await merge({ mergeUid: earlier.uid, mergeIdToken: earlier.idToken });
    const merged = await services.firestore.collection(`users/${ben.uid}/workoutLogs`).get();
    expect(merged.docs.map(({ id }) => id)).toContain('earlier-log');
    const member = (await services.firestore.doc(`users/${ben.uid}`).get()).data();
    expect(member).toMatchObject({ profile: { firstName: 'Benjamin', weeklyGoal: 3 } });
    // Checked apart with toEqual, since an empty object in toMatchObject would also match one with
    // keys in it, such as the other account's allowPremium.
    expect(member?.entitlements).toEqual({});
  });

  it('leave the link of a custom workout with whoever had its id first, and move it with a merged account', async () => {
    const id = `-${randomUUID()}`;
    // The first letters set the sort order against the author: the copycat's a comes before the
    // later account's b and the author's z, so picking the first path in order would give the
    // wrong workout.
    const uids = ['z', 'a', 'b'].map((letter) => `${letter}-${randomUUID()}`);
    const [author, copycat, laterAccount] = await Promise.all(uids.map((uid) => createMember({ uid })));
    const save = ({ uid }: TestMember, name: string) =>
      services.firestore.doc(`users/${uid}/customWorkouts/${id}`).set({ id, name });
    const fetchWorkout = () => fetch(`${functionsUrl}/getCustomWorkout?id=${id}`);
    // Asked before anybody has saved the id, so a miss must not stick for the calls after it.
    expect((await fetchWorkout()).status).toBe(404);

    // The order matters: the author saves first, the merge passes the link on, and the copycat
    // writes before the new owner's edit. "Edited" then shows that the link followed the account.
    await save(author, 'First');
    const client = await openClient(laterAccount);
    await client.call('mergeUidToAuthUser', { mergeUid: author.uid, mergeIdToken: author.idToken });
    await client.close();
    await save(copycat, 'Not theirs');
    await save(laterAccount, 'Edited');
    expect(await (await fetchWorkout()).json()).toEqual({ id, name: 'Edited' });
  });

  it("verify the caller's own address, whoever the request names", async () => {
    expect(await bensClient.call('verifyUser', { uid: ana.uid })).toEqual({ uid: ben.uid, emailVerified: true });
    const member = await services.firestore.doc(`users/${ben.uid}`).get();
    expect(member.get('currentAccountStatus.email_verified')).toBe(true);
  });

  it("give a caller a token for the own account only, and no partner's access without the partner", async () => {
    const { token } = (await bensClient.call('fetchCustomTokenCallable', { uid: ana.uid })) as { token: string };
    // A token has three parts with dots between them; the middle one is base64url JSON, and its
    // uid names the account. The signature is not looked at.
    expect(JSON.parse(Buffer.from(token.split('.')[1], 'base64url').toString()).uid).toBe(ben.uid);
    await expect(bensClient.call('personifyEnhanceUser', {})).rejects.toMatchObject({
      code: 'functions/permission-denied',
    });
  });

  it('build content for staff only, and deliver it in the language asked for', async () => {
    // A customer of its own, so that no other journey gets to see any of this.
    const customer = randomUUID();
    const build = { customer, dataType: 'meditations', env: 'beta', version: 5 };
    await expect(anasClient.call('buildData', build)).rejects.toMatchObject({ code: 'functions/permission-denied' });

    // The random customer serves as document id and as custom key, so the build for that customer
    // delivers this one meditation.
    const meditation = services.firestore.doc(`meditations/${customer}`);
    await meditation.set({ name: 'Stillness', isBeta: true, customKeys: [customer] });
    await meditation.collection('translations').doc('de').set({ name: 'Stille' });
    const { successPath } = (await staffClient.call('buildData', build)) as { successPath: string };
    // Deleted before anything is fetched, so the answers come from what the build stored.
    await services.firestore.recursiveDelete(meditation);

    // French has no translation, so the English name fills in.
    for (const [language, name] of Object.entries({ en: 'Stillness', de: 'Stille', fr: 'Stillness' })) {
      const response = await fetch(successPath.replace('language=en', `language=${language}`));
      const bytes = new Uint8Array(await response.arrayBuffer());
      expect(JSON.parse(strFromU8(unzlibSync(bytes))), language).toMatchObject([{ name }]);
    }
  });
});

it('folds new, changed and deleted logs into the totals and the month', async () => {
  const member = await createMember({ workoutLogs: [log('first')] });
  const client = await openClient(member);
  const totals = async () => (await services.firestore.doc(`users/${member.uid}`).get()).get('allTimeStats');
  const expectTotals = (figures: object) => expect.poll(totals).toMatchObject(figures);
  const added = doc(client.firestore, `users/${member.uid}/workoutLogs/second`);

  // Each figure is awaited before the next write, so that every step is seen by itself: 20 + 10 =
  // 30 minutes, then 20 + 15 = 35, then 20 again once the second log is gone.
  await setDoc(added, log('second', { minutesCompleted: 10 }));
  await expectTotals({ totalSessions: 2, totalWorkoutTime: 30 });
  await setDoc(added, { minutesCompleted: 15 }, { merge: true });
  await expectTotals({ totalSessions: 2, totalWorkoutTime: 35 });
  await deleteDoc(added);
  await expectTotals({ totalSessions: 1, totalWorkoutTime: 20 });

  const months = await getDocs(collection(client.firestore, `users/${member.uid}/stats`));
  expect(months.docs.map((month) => Object.keys(month.data().workoutLogs))).toEqual([['first']]);
  await client.close();
});

it('counts a log only where its member belongs, and no longer once the member has left', async () => {
  // Three ids for three cases: the member belongs to `joined`, has a deleted membership in `left`,
  // and for `foreign` has nothing but the entry in the own document.
  const [orgId, joined, left, foreign] = Array.from({ length: 4 }, () => randomUUID());
  // A member can write any challenge into the own document.
  const { uid } = await createMember({
    userDoc: { account: { orgId, groups: [joined] }, challenges: { [foreign]: {} } },
  });
  const member = services.firestore.doc(`users/${uid}`);
  const month = async () => (await member.collection('stats').doc('2024-01').get()).data();
  const everywhere = (ids: string[]) => ({ groups: ids, assignmentIds: ids, challengeIds: ids });
  await arrange({
    [`assignments/${joined}/assignmentMembers/${uid}`]: { uid, assignmentId: joined },
    [`challenges/${joined}/challengeMembers/${uid}`]: { uid, deleted: false },
    [`challenges/${left}/challengeMembers/${uid}`]: { uid, deleted: true },
    [`${member.path}/workoutLogs/own`]: log('own', { orgId, ...everywhere([joined, left, foreign]) }),
    [`${member.path}/learningLibraryLogs/forged`]: log('forged', { orgId: foreign, ...everywhere([foreign]) }),
  });
  // The log names all three ids in each list, and [joined, left, foreign] comes out as [joined].
  // toMatchObject compares array lengths too, so a leftover id would fail. The forged log loses
  // its organisation as well, to null.
  await expect.poll(month).toMatchObject({
    orgId,
    workoutLogs: { own: { orgId, ...everywhere([joined]) } },
    learningLibraryLogs: { forged: { orgId: null, ...everywhere([]) } },
  });

  // No log is touched here: the change of account alone has to bring the stored month up to date,
  // its own orgId and groups as well as those of the log.
  await member.update({ 'account.orgId': null, 'account.groups': [] });
  await expect
    .poll(month)
    .toMatchObject({ orgId: null, groups: [], workoutLogs: { own: { orgId: null, groups: [] } } });
});

describe('realtime database', () => {
  it('gives the client library and the web interface the same tree', async () => {
    const path = `users/${ben.uid}/note`;
    // Five characters 10,000 times make 50,000, so a value cut short on its way would show in the
    // length.
    await set(databaseRef(bensClient.database, path), { text: 'long '.repeat(10_000) });
    const response = await fetch(`${realtimeDatabaseUrl}/${path}.json?auth=${ben.idToken}`);
    expect((await response.json()).text).toHaveLength(50_000);
    expect((await get(databaseRef(bensClient.database, `${path}/text`))).val()).toHaveLength(50_000);

    await expect(set(databaseRef(anasClient.database, path), 'mine')).rejects.toThrow('PERMISSION_DENIED');
    await expect(set(databaseRef(anasClient.database, 'workoutsDataVersions/alpha'), 1)).rejects.toThrow();
  });

  it('adds, changes and deletes over the web, with the token of the owner', async () => {
    const notes = `users/${ana.uid}/notes`;
    // Without a value JSON.stringify gives undefined and the request has no body, which fetch
    // demands for GET. Ana's token is used unless another member is passed.
    const send = async (method: string, path: string, value?: object, { idToken } = ana) => {
      const address = `${realtimeDatabaseUrl}/${path}.json?auth=${idToken}`;
      return (await fetch(address, { method, body: JSON.stringify(value) })).json();
    };
    // POST answers with the key it made up for the entry, and the PATCH then adds `done` beside
    // `text` under that key.
    const { name } = await send('POST', notes, { text: 'first' });
    await send('PATCH', `${notes}/${name}`, { done: true });
    await send('PUT', `${notes}/other`, { text: 'second' });
    await send('DELETE', `${notes}/other`);
    expect(await send('DELETE', notes, undefined, ben)).toEqual({ error: 'Permission denied' });
    expect(await send('GET', notes)).toEqual({ [name]: { text: 'first', done: true } });
  });
});

it('answers the preflights of other origins on every port', async () => {
  for (const address of [functionsUrl, realtimeDatabaseUrl, contentApiBaseUrl, storageBaseUrl]) {
    // A browser sends such a request before a cross-origin call with a header of the app's own;
    // the answer has to allow that header, or the call is not made.
    const { headers } = await fetch(address, {
      method: 'OPTIONS',
      headers: { 'Access-Control-Request-Headers': 'api-public-key' },
    });
    const allowed = ['origin', 'headers'].map((name) => headers.get(`access-control-allow-${name}`));
    expect(allowed, address).toEqual(['*', 'api-public-key']);
  }
});

describe('asset bucket', () => {
  const assets = `${storageBaseUrl}/${deployment.assetsBucket}`;

  it('always has a file of a known kind, and no made-up logo', async () => {
    // null stands for a path that must give 404. %2F keeps the slashes encoded, as fetch would
    // resolve a plain ../ before sending the request.
    const types: Record<string, string | null> = {
      'images/workouts/never-heard-of.jpg': 'image/svg+xml',
      'video/ios/never-heard-of.mp4': 'video/mp4',
      'voices/en/lumi/never-heard-of.mp3': 'audio/mpeg',
      'meditations/de/never-heard-of.mp3': 'audio/mpeg',
      'studio/never-heard-of.fr.vtt': 'text/vtt; charset=utf-8',
      'partners/never-heard-of.svg': null,
      'voices/..%2F..%2Fpackage.json': null,
      'video/..%2Fdraw-clips.ts': null,
    };
    for (const [path, type] of Object.entries(types)) {
      const response = await fetch(`${assets}/${path}`, { headers: { Range: 'bytes=0-9' } });
      // Ten bytes are asked for, so a file gives [206, false]. Without one it is [404, true], the
      // body then being longer than ten bytes.
      expect([response.status, (await response.arrayBuffer()).byteLength > 10], path).toEqual([
        type ? 206 : 404,
        !type,
      ]);
      if (type) expect(response.headers.get('content-type')).toBe(type);
    }
  });

  it('has the captions that a class names, each in its language', async () => {
    const studioClass = await services.firestore.doc('studioWorkouts/sweat-and-smile').get();
    const captions: { src: string }[] = studioClass.get('captions');
    const texts = await Promise.all(captions.map(async ({ src }) => (await fetch(src)).text()));
    expect(texts).toEqual(['Welcome', 'Willkommen', 'Hola'].map((word) => expect.stringContaining(word)));
  });

  it('takes uploads of staff through the client library', async () => {
    const folder = `uploads/${randomUUID()}`;
    const small = storageRef(staffClient.storage, `images/${folder}/small.jpg`);
    const large = storageRef(staffClient.storage, `${folder}/large.bin`);
    await expect(getMetadata(small)).rejects.toMatchObject({ code: 'storage/object-not-found' });
    await expect(getDownloadURL(large)).rejects.toMatchObject({ code: 'storage/object-not-found' });
    await uploadBytes(small, new Uint8Array([1, 2, 3]), { contentType: 'image/jpeg' });
    // Elements of a Uint8Array wrap at 256, so index 300 is stored as 44. At 600,000 bytes the
    // file is larger than the 256 KiB chunk with which the client's resumable upload begins.
    const bytes = new Uint8Array(600_000).map((_, index) => index);
    await uploadBytesResumable(large, bytes);

    expect(new Uint8Array(await getBytes(small))).toEqual(new Uint8Array([1, 2, 3]));
    expect(await getMetadata(small)).toMatchObject({ size: 3, contentType: 'image/jpeg' });
    const downloaded = await (await fetch(await getDownloadURL(large))).arrayBuffer();
    expect(Buffer.from(downloaded).equals(bytes)).toBe(true);
    const { items } = await listAll(storageRef(staffClient.storage, folder));
    expect(items.map(({ fullPath }) => fullPath)).toEqual([large.fullPath]);
    await expect(uploadBytes(storageRef(anasClient.storage, small.fullPath), bytes)).rejects.toMatchObject({
      code: 'storage/unauthorized',
    });
  });
});
