/*
 * Checks the figures that the cloud derives from workout, lesson and step logs, without any
 * browser: the tests write documents to Firestore and watch the totals of member, team,
 * organisation and challenge. Small builders such as `log` and `steps` return objects of path and
 * document, which are spread together and written by `arrange`. A figure that should change is
 * polled through `stored`. A figure that should stay can't be polled, since it is right from the
 * start, so `laterLogIsCounted` first lets the cloud get past the log in question and a single
 * read follows. Random ids keep the tests out of each other's figures.
 */
import { randomUUID } from 'node:crypto';
import { expect, it } from 'vitest';
import { logStamp } from '../local-cloud/members/sample-logs';
import { arrange } from './support/access';
import { createChallenge, dayIn } from './support/challenges';
import { createMember, services } from './support/members';

/** The cloud counts by itself. What it began before a change may be stored after it, until it counts again: poll. */
const stored = (path: string) => async () => (await services.firestore.doc(path).get()).data();

/** For what must not count: resolves when the cloud has counted a later log, for another challenge of the member's. */
async function laterLogIsCounted(uid: string) {
  // A challenge of its own, so that exactly this log's 5 minutes show up and the figures under
  // test aren't touched.
  const { id } = await createChallenge({ public: true }, { members: [{ uid }] });
  await arrange({
    [`users/${uid}/workoutLogs/${randomUUID()}`]: { ...logStamp(0), minutesCompleted: 5, challengeIds: [id] },
  });
  await expect.poll(stored(`challenges/${id}/challengeMembers/${uid}`)).toMatchObject({ totalMinutes: 5 });
}

it('counts logs and steps for member, team, organisation and challenge, once, and only while it runs', async () => {
  const [orgId, team] = [randomUUID(), randomUUID()];
  const { uid } = await createMember({ userDoc: { account: { orgId } } });
  // The second member has no logs, just 100 minutes from the start. They tell the sums of the
  // challenge and the organisation apart from the member's own figures.
  const { id } = await createChallenge(
    { orgId, public: true, challengeFormat: 'steps', workoutSlugs: ['own'] },
    {
      teams: { [team]: 'Otters' },
      members: [
        { uid, challengeGroupId: team },
        { uid: randomUUID(), totalMinutes: 100 },
      ],
    },
  );
  // A random id for each log keeps the spread objects from overwriting one another. Steps have the
  // day as their id, so a day has one document.
  const log = (daysAgo: number, slug: string, challengeIds = [id]) => ({
    [`users/${uid}/workoutLogs/${randomUUID()}`]: { ...logStamp(daysAgo), slug, minutesCompleted: 10, challengeIds },
  });
  const steps = (day: string) => ({
    [`users/${uid}/stepLogs/${day}`]: { stepDay: day, stepCount: 900, distanceMeters: 700 },
  });
  // Eight days ago lies before the challenge, while the log of seven days ago still counts.
  const tooEarly = { ...log(8, 'own'), ...steps(dayIn(-8)) };
  const lesson = { ...logStamp(1), slug: 'own', challengeIds: [id] };
  await arrange({
    [`users/${uid}/learningLibraryLogs/${randomUUID()}`]: lesson,
    ...log(1, 'own'),
    ...log(1, 'other'),
    ...log(7, 'own'),
    ...log(2, 'own', []),
    ...steps(dayIn(-1)),
    ...tooEarly,
  });

  const path = `challenges/${id}`;
  const member = `${path}/challengeMembers/${uid}`;
  // Three logs of 10 minutes count: two of 'own' and one of 'other'. The log without a challenge
  // id and the early ones don't. The active days are two, yesterday and seven days ago. The lesson
  // brings no minutes, but it is the third 'own' beside the two workouts, while 'other' is not
  // among the challenge's slugs.
  const own = { totalMinutes: 30, totalWorkouts: 3, totalActiveDays: 2, totalCollectionWorkouts: 3, totalSteps: 900 };
  // 30 minutes of the member and the other's 100.
  const together = { ...own, totalMinutes: 130, memberCount: 2 };
  await expect.poll(stored(member)).toMatchObject({ ...own, workoutSlugsCompleted: { own: 3 } });
  await expect.poll(stored(`${path}/challengeGroups/${team}`)).toMatchObject({ ...own, memberCount: 1 });
  await expect.poll(stored(`${path}/organizationStats/${orgId}`)).toMatchObject(together);
  await expect.poll(stored(path)).toMatchObject({ ...together, lastTen: { length: 3 } });

  // Now 'other' drops out: 20 + 100 = 120.
  await services.firestore.doc(path).update({ countOnlyFeaturedWorkouts: true });
  await expect.poll(stored(path)).toMatchObject({ totalMinutes: 120 });

  // Yesterday's logs now lie after the end, so only the 'own' of seven days ago is left: 10 + 100
  // = 110.
  await services.firestore.doc(path).update({ challengeEndDate: dayIn(-3) });
  await expect.poll(stored(path)).toMatchObject({ totalMinutes: 110 });

  await services.firestore.doc(path).update({ challengeEndDate: dayIn(20), challengeFormat: 'workouts' });
  // The field must go altogether when steps are no longer the format; a 0 would not pass.
  await expect.poll(async () => Object.keys((await stored(member)()) ?? {})).not.toContain('totalSteps');

  // The end date is still 20 days ahead, so it is the state alone that keeps today's log out. The
  // member stays at the 20 minutes of the two older 'own' logs.
  await services.firestore.doc(path).update({ state: 'ended' });
  await arrange(log(0, 'own'));
  await laterLogIsCounted(uid);
  expect(await stored(member)()).toMatchObject({ totalMinutes: 20 });

  // The member's 20 minutes leave the sum together with their place in the list of latest
  // activity.
  await services.firestore.doc(member).update({ deleted: true });
  await expect.poll(stored(path)).toMatchObject({ totalMinutes: 100, memberCount: 1, lastTen: [] });
});

it('finishes a recount also when the challenge ends meanwhile, and one member’s nonsense holds up nobody', async () => {
  const id = randomUUID();
  const uids = Array.from({ length: 25 }, () => randomUUID());
  const joker = randomUUID();
  // `fields` come last so that a test can replace any value of the log, such as its time.
  const log = (uid: string, fields = {}) => ({
    [`users/${uid}/workoutLogs/${randomUUID()}`]: {
      ...logStamp(2),
      minutesCompleted: 10,
      challengeIds: [id],
      ...fields,
    },
  });
  // The logs are there before the challenge, so publishing it sets off a count of all of them at
  // once. The first member has a second log with an impossible time, which must add nothing.
  await arrange({
    ...Object.fromEntries(uids.map((uid) => [`users/${uid}`, { account: { uid } }])),
    ...Object.assign({}, ...uids.map((uid) => log(uid))),
    ...log(uids[0], { timestampMillis: 1e300 }),
  });
  await createChallenge({ id, state: 'draft' }, { members: [joker, ...uids].map((uid) => ({ uid })) });
  // A string where the other users have a map. The joker is also first in the list of members,
  // ahead of everybody who must still be counted.
  await arrange({ [`users/${joker}`]: { challenges: 'none' } });

  const challenge = services.firestore.doc(`challenges/${id}`);
  await challenge.update({ state: 'published' });
  // Polls every 20 milliseconds to catch the moment when the first minutes are in but, if
  // possible, not yet all of them.
  await expect.poll(async () => (await stored(challenge.path)())?.totalMinutes, { interval: 20 }).toBeGreaterThan(0);
  await challenge.update({ state: 'ended' });
  // With empty maps the users no longer refer to the challenge, and still the count has to reach
  // all 25 of them: 25 × 10 = 250.
  await Promise.all(uids.map((uid) => services.firestore.doc(`users/${uid}`).update({ challenges: {} })));
  await expect.poll(stored(challenge.path)).toMatchObject({ totalMinutes: 250 });
});

it('shows former colleagues nothing more of who has left the organisation', async () => {
  const { uid } = await createMember();
  const [orgId, id] = [randomUUID(), randomUUID()];
  const log = (minutesCompleted: number, at: string | null) => ({
    [`users/${uid}/workoutLogs/${randomUUID()}`]: { ...logStamp(0), minutesCompleted, challengeIds: [id], orgId: at },
  });
  // Figures without a log behind them would be gone with the cloud's first count.
  await arrange(log(10, orgId));
  await createChallenge({ id, orgId }, { members: [{ uid, totalMinutes: 10 }] });
  // Written without an organisation, as by somebody who has left. The 20 minutes must not join the
  // 10 that colleagues already see.
  await arrange(log(20, null));
  await laterLogIsCounted(uid);
  expect(await stored(`challenges/${id}/challengeMembers/${uid}`)()).toMatchObject({ totalMinutes: 10 });
});

it('leaves out what somebody did while they were away from the organisation, also when its days are changed', async () => {
  const [orgId, id] = [randomUUID(), randomUUID()];
  const member = await createMember({ userDoc: { account: { orgId } } });
  const account = services.firestore.doc(`users/${member.uid}`);
  const log = (daysAgo: number, minutesCompleted: number, at: string | null) => ({
    [`users/${member.uid}/workoutLogs/${randomUUID()}`]: {
      ...logStamp(daysAgo),
      minutesCompleted,
      challengeIds: [id],
      orgId: at,
    },
  });
  const figures = stored(`challenges/${id}/challengeMembers/${member.uid}`);
  await arrange({ ...log(5, 10, orgId), ...log(3, 20, orgId) });
  await createChallenge({ id, orgId }, { members: [{ uid: member.uid }] });
  await expect.poll(figures).toMatchObject({ totalMinutes: 30 });
  // The dotted path changes this one field and leaves the rest of the account alone.
  await account.update({ 'account.orgId': null });
  await arrange(log(2, 100, null));
  await laterLogIsCounted(member.uid);
  expect(await figures()).toMatchObject({ totalMinutes: 30 });

  // The new end cuts off the log of three days ago and leaves the 10 minutes of five days ago,
  // even though the member is outside the organisation at this point.
  await services.firestore.doc(`challenges/${id}`).update({ challengeEndDate: dayIn(-4) });
  await expect.poll(figures).toMatchObject({ totalMinutes: 10 });

  // All three logs lie within the days again and the member is back, yet the result is 30 and not
  // 130: what counts is the organisation noted in the log, not today's.
  await services.firestore.doc(`challenges/${id}`).update({ challengeEndDate: dayIn(4) });
  await account.update({ 'account.orgId': orgId });
  await expect.poll(figures).toMatchObject({ totalMinutes: 30 });
});

it('counts an over challenge by its new days also for who has unpinned it', async () => {
  const uid = randomUUID();
  // Who has no document yet gets no pin. With one to take away, the cloud might still be counting by it.
  const { id } = await createChallenge(
    { state: 'draft', challengeFormat: 'steps' },
    { members: [{ uid, totalMinutes: 20, totalSteps: 900 }] },
  );
  const log = (daysAgo: number) => ({
    [`users/${uid}/workoutLogs/${randomUUID()}`]: { ...logStamp(daysAgo), minutesCompleted: 10, challengeIds: [id] },
  });
  const steps = (day: string) => ({ [`users/${uid}/stepLogs/${day}`]: { stepDay: day, stepCount: 900 } });
  const account = { [`users/${uid}`]: { account: { uid } } };
  await arrange({ ...account, ...log(6), ...log(4), ...steps(dayIn(-4)), ...steps(dayIn(-1)) });
  // With an end in three days both workouts count, 20 minutes. With an end five days ago only the
  // one of six days ago does, and both days with steps fall out.
  for (const [lastDay, totalMinutes, totalSteps] of [
    [dayIn(3), 20, 900],
    [dayIn(-5), 10, 0],
  ] as const) {
    await services.firestore.doc(`challenges/${id}`).update({ state: 'published', challengeEndDate: lastDay });
    // The first round expects just what the member was given at the start, so the totals alone
    // wouldn't show that anything was counted. The active days are asked for as well.
    await expect
      .poll(stored(`challenges/${id}/challengeMembers/${uid}`))
      .toMatchObject({ totalMinutes, totalSteps, activeDaysCompleted: expect.any(Object) });
  }
});

it('takes whoever has moved on in a public challenge out of the figures of the former organisation', async () => {
  const [former, present] = [randomUUID(), randomUUID()];
  const { uid } = await createMember({ userDoc: { account: { orgId: present } } });
  // The member's entry still names the former organisation, while the account already names the
  // present one.
  const { id } = await createChallenge({ public: true }, { members: [{ uid, orgId: former, totalMinutes: 10 }] });
  await arrange({
    [`users/${uid}/workoutLogs/${randomUUID()}`]: { ...logStamp(0), minutesCompleted: 20, challengeIds: [id] },
  });
  const minutesOf = async (orgId: string) =>
    (await stored(`challenges/${id}/organizationStats/${orgId}`)())?.totalMinutes;
  // The 10 minutes have no log behind them and vanish with the new count, so the present
  // organisation gets 20 and not 30. Both are read in one poll, because the move is complete only
  // when both are right.
  await expect.poll(async () => [await minutesOf(former), await minutesOf(present)]).toEqual([0, 20]);
});

it('counts the steps of the last day when they are synced the morning after', async () => {
  const { uid } = await createMember();
  const last = dayIn(-1);
  const { id } = await createChallenge({ challengeEndDate: last, challengeFormat: 'steps' }, { members: [{ uid }] });
  // Written today for yesterday, when the challenge's last day is already over. What decides is
  // the day of the steps, not the time of their arrival.
  await arrange({ [`users/${uid}/stepLogs/${last}`]: { stepDay: last, stepCount: 900 } });
  await expect.poll(stored(`challenges/${id}/challengeMembers/${uid}`)).toMatchObject({ totalSteps: 900 });
});
