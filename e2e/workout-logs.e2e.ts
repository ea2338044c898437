/*
 * Checks the workout-log functions against Firestore in two ways: a browser page plays a workout,
 * or the test calls the functions itself. Browser tests wait for the page's writes to arrive, then
 * read the stored documents through services.firestore. Direct calls go through the mocked
 * firebase module, whose fields actAs points at one member's client. That state is shared, so the
 * tests of the second block must run one after another, each calling actAs before it uses ticks or
 * logs.
 */
import { randomUUID } from 'node:crypto';
import type { Firestore } from 'firebase/firestore';
import { afterAll, describe, expect, it, vi } from 'vitest';
import texts from '../local-cloud/content/uiTranslations.json';
import * as ticks from '../src/global/workout-logs/collection-completions';
import type { WorkoutLog } from '../src/global/workout-logs/workout-log';
import * as logs from '../src/global/workout-logs/workout-log-store';
import { openPage } from './support/browser';
import { holdUntil } from './support/gestures';
import { leadTo, writesArrived } from './support/in-page';
import { openClient } from './support/member-client';
import { activeSubscription, createMember, services, type TestMember } from './support/members';
import { playFor } from './support/play-for';

/**
 * Vitest lifts vi.mock above the imports, so the object its factory returns must be hoisted too,
 * or it would not exist yet. Both fields are placeholders until actAs fills them in place.
 */
const device = vi.hoisted(() => ({
  firestoreDb: undefined as Firestore | undefined,
  firebaseAuth: { currentUser: { uid: '' } },
}));

vi.mock('../src/global/cloud/firebase', () => device);
// Waits for every write however busy the machine is.
vi.mock('../src/global/cloud/settle-write', () => ({
  QUIETLY: {},
  // There is no rejection handler, so a failed write passes its error on to whoever awaits it.
  settleWrite: (write: Promise<void>) => write.then(() => 'written'),
}));

/**
 * Returns document snapshots rather than plain data, because callers compare a document's key with
 * the fields inside it.
 */
const stored = async ({ uid }: TestMember, collection: string) =>
  (await services.firestore.collection(`users/${uid}/${collection}`).get()).docs;

describe('a workout that is ended early', () => {
  // Serves as the student's account and again as the orgId and groups expected on each saved log.
  const school = { orgId: 'school', groups: ['class-4b'] };

  async function createStudent() {
    const member = await createMember({ userDoc: { account: school, currentAccountStatus: activeSubscription() } });
    const assignment = services.firestore.collection('assignments').doc();
    const assignmentId = assignment.id;
    await assignment.set({
      assignmentId,
      title: 'Limber up',
      status: 'published',
      dueDate: '2999-01-01',
      workouts: ['runners-stretch'],
    });
    await assignment.collection('assignmentMembers').doc(member.uid).set({ assignmentId, uid: member.uid });
    // An entry whose assignment can't be read must not cost the student the other one.
    await services.firestore
      .doc(`assignments/stray/assignmentMembers/${member.uid}`)
      .set({ assignmentId: 'foreign', uid: member.uid });
    return { member, assignmentId };
  }

  // 45 seconds are 0.75 minutes and are logged as 1; 75 seconds are 1.25 and are logged as 1.5.
  // One second less than 45 leaves no log, and a log alone is not enough for a tick.
  it.each([
    { seconds: 44, minutes: [], isTicked: false },
    { seconds: 45, minutes: [1], isTicked: false },
    { seconds: 75, minutes: [1.5], isTicked: true },
  ])('after $seconds seconds leaves logs of $minutes minutes', async ({ seconds, minutes, isTicked }) => {
    const { member, assignmentId } = await createStudent();
    const page = await openPage({ member, path: '/manifest.json' });
    // The clock must be in place before the application's scripts start, which is why the page
    // opens on a plain JSON file first.
    await page.clock.install();
    // A log counts for the assignments that have arrived by then, and this workout takes no real time.
    await page.goto('/my-assignments');
    await page.getByText('Limber up').waitFor();
    // A page.goto here would start the application afresh, and the assignments would have to
    // arrive again.
    await leadTo(page, '/collections/mornings/runners-stretch/player/5');
    await playFor(page, seconds);
    await writesArrived(page, member);

    const saved = await stored(member, 'workoutLogs');
    expect(saved.map((log) => log.get('minutesCompleted'))).toEqual(minutes);
    // The array must match in length as well, so an id taken from the stray entry would fail here.
    // After 44 seconds the loop has nothing to check.
    for (const log of saved) expect(log.data()).toMatchObject({ id: log.id, ...school, assignmentIds: [assignmentId] });
    const ticked = await stored(member, 'collectionWorkoutsCompleted');
    expect(ticked.map((tick) => tick.get('workoutLogId'))).toEqual(isTicked ? [saved[0].id] : []);
  });

  it('ticks its day of a challenge; a long press takes the tick away and sets it again, and a reload agrees', async () => {
    const { member } = await createStudent();
    const page = await openPage({ member, path: '/manifest.json' });
    await page.clock.install();
    await page.goto('/collections/flexibility-challenge/runners-stretch/player/5');
    await playFor(page, 75);
    await writesArrived(page, member);

    const card = page.locator('kv-collection-page a[href$="/runners-stretch"]');
    const tick = card.getByRole('img', { name: texts.CARD_DONE, exact: true });
    const other = page.locator('kv-collection-page a[href$="/evening-stretch"]');
    await page.goto('/collections/flexibility-challenge');
    await tick.waitFor();
    // Shows after a reload that the ticks have been read, so that a missing one is no longer just late.
    const otherTick = other.getByRole('img', { name: texts.CARD_DONE, exact: true });
    await holdUntil(other, () => otherTick.waitFor());

    // Playing has already ticked the card, so the first press removes the tick and the second
    // restores it.
    for (const state of ['detached', 'attached'] as const) {
      await holdUntil(card, () => tick.waitFor({ state }));
      // A reload before the write has arrived could show the old state.
      await writesArrived(page, member);
      await page.reload();
      await otherTick.waitFor();
      await expect.poll(() => tick.count()).toBe(state === 'attached' ? 1 : 0);
    }
  });
});

describe('within the access rules', () => {
  let client: Awaited<ReturnType<typeof openClient>> | undefined;

  afterAll(() => client?.close());

  /** The application's own functions act for this member, on a device that knows nothing yet. */
  async function actAs(member: TestMember) {
    // The old client is closed before its successor opens, and the mocked module is redirected
    // only once the new one is ready.
    await client?.close();
    client = await openClient(member);
    device.firestoreDb = client.firestore;
    device.firebaseAuth.currentUser.uid = member.uid;
  }

  const log = (id: string, timestampMillis: number, slug = 'core'): WorkoutLog => ({
    id,
    timestampMillis,
    slug,
    minutesCompleted: 5,
  });
  const ids = (found?: WorkoutLog[]) => found?.map(({ id }) => id);

  it('a tick is taken away and set again by hand, and the next start agrees', async () => {
    const member = await createMember();
    // Each call opens a new client, so the answer comes from what was stored and not from an
    // earlier client's memory. It expects exactly one entry: a tick taken away remains as a
    // document with completed set to false.
    const tickAtNextStart = async () => {
      await actAs(member);
      const heard = vi.fn();
      const stop = ticks.subscribeCollectionCompletions('abs', heard);
      await expect.poll(() => heard.mock.lastCall?.[0]).toHaveLength(1);
      stop?.();
      return heard.mock.lastCall?.[0][0];
    };
    await actAs(member);
    await ticks.markCollectionWorkoutCompleted('abs', 'core', 'log-1', 1.5);
    await ticks.markCollectionWorkoutIncomplete('abs', 'core');
    expect(await tickAtNextStart()).toMatchObject({ completed: false });
    // No log id is passed this time, yet log-1 is expected below: taking the tick away must not
    // erase the link to its log.
    await ticks.markCollectionWorkoutCompleted('abs', 'core');
    expect(await tickAtNextStart()).toMatchObject({ completed: true, workoutLogId: 'log-1' });
    await ticks.resetCollectionCompletions('abs');
    expect(await tickAtNextStart()).toMatchObject({ completed: false });
  });

  it('pages lose none of the logs of one moment', async () => {
    // With 100 logs to a page, two are left over, all with the same timestamp. A cursor made of
    // the time alone could not tell where the first page stopped.
    const workoutLogs = Array.from({ length: 102 }, (_, index) => log(`log-${index}`, 1000));
    await actAs(await createMember({ workoutLogs }));
    const first = await logs.fetchWorkoutLogPage();
    const second = await logs.fetchWorkoutLogPage(first.at(-1));
    expect(first).toHaveLength(100);
    expect(ids([...first, ...second])?.sort()).toEqual(ids(workoutLogs)?.sort());
  });

  it('logs are found by day and by workout, until they are deleted', async () => {
    const day = new Date(2024, 2, 9);
    // The end is one millisecond before the next local midnight, taken from the calendar because a
    // day with a clock change does not last 24 hours.
    const [start, end] = [day.getTime(), new Date(2024, 2, 10).getTime() - 1];
    const workoutLogs = [
      log('before', start - 1),
      log('first', start),
      log('last', end),
      log('after', end + 1, 'legs'),
    ];
    await actAs(await createMember({ workoutLogs }));
    // Only the first answer settles the promise; later calls of the listener have no effect on it.
    const ofDay = await new Promise<WorkoutLog[]>((answer) => void logs.listenAllLogsOfDay(day, answer));
    expect(ids(ofDay)).toEqual(['last', 'first']);
    // The newest log of all is "after", but its slug is legs, so the newest for core is "last".
    expect(ids(await logs.getLatestLogForSlug('core', 'workoutLogs'))).toEqual(['last']);
    await logs.deleteWorkoutLog('last');
    expect(ids(await logs.getLatestLogForSlug('core', 'workoutLogs'))).toEqual(['first']);
  });

  it('an imported log has the fields of the reports, and keeps its note when it comes again', async () => {
    const member = await createMember();
    await actAs(member);
    const run: WorkoutLog = { logType: 'apple-health', externalUuid: 'run-7', minutesCompleted: 30, note: null };
    const importRun = async () => {
      // Saving gets a fresh copy, so nothing it might set on the object can leak into the second
      // import. The empty account is why orgId is null and groups is empty below.
      await logs.saveWorkoutLog({ ...run }, { account: {} as never });
      return (await stored(member, 'workoutLogs')).map((found) => found.data());
    };
    expect(await importRun()).toMatchObject([{ id: 'run-7', orgId: null, groups: [], assignmentIds: [] }]);
    await logs.updateWorkoutLog('run-7', { note: 'New shoes', assignmentIds: ['run-weekly'] });
    // The second import again carries a null note, which must not replace the edited one. The
    // single expected element also rules out a duplicate log.
    expect(await importRun()).toMatchObject([{ note: 'New shoes', assignmentIds: ['run-weekly'] }]);
  });

  it('a shared log is found behind one that only claims its id, and behind a copy with somebody else’s note', async () => {
    // A random id keeps this search apart from other data, and the prefixes a- and b- sort both
    // decoys ahead of the genuine log.
    const id = randomUUID();
    // The id field matches, but the document's key does not.
    await services.firestore.doc(`users/a-${id}/workoutLogs/another-key`).set(log(id, 1000, 'pretender'));
    const copy: WorkoutLog = { ...log(id, 1000, 'copy'), isCopy: true };
    await services.firestore.doc(`users/a-${id}/workoutLogs/${id}`).set(copy);
    await createMember({ uid: `b-${id}`, workoutLogs: [log(id, 1000)] });
    await actAs(await createMember());
    expect(await logs.findWorkoutLogById(id)).toMatchObject({ slug: 'core' });
    expect(await logs.findWorkoutLogById(randomUUID())).toBeUndefined();
  });
});
