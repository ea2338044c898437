/*
 * Measures challenges in a real browser against large sample data: how soon a leaderboard of 2,000
 * is drawn and how smoothly it scrolls, how many write messages it takes to add 300 members, and
 * whether a changed name makes the home screen read a challenge again. Data is arranged through
 * the admin services before the page opens. Timing happens inside the page, while requests are
 * counted from outside, by listeners attached just before the action in question.
 */
import { randomUUID } from 'node:crypto';
import { expect } from 'vitest';
import { arrange } from '../e2e/support/access';
import { openPage } from '../e2e/support/browser';
import { draftChallenge } from '../e2e/support/challenge-screens';
import { createChallenge } from '../e2e/support/challenges';
import { services } from '../e2e/support/members';
import { createOrganization } from '../e2e/support/organizations';
import texts from '../local-cloud/content/uiTranslations.json';
import { integerRange } from '../src/global/utils/lists';
import { measure, median, repeat } from './support/figures';

/** Runs in the page: measures from the last bytes of the participants to the frame with the leaders, and to that with all 2,000 rows. */
function timeLeaderboard() {
  // The browser receives this function as text, so it can use nothing from the module around it.
  let start = 0;
  // Responses read as streams pass through this method, so wrapping it shows when bytes arrive,
  // before the application handles them. Every chunk that mentions a participant moves the start,
  // so the last one before a stage counts.
  const { read } = ReadableStreamDefaultReader.prototype;
  ReadableStreamDefaultReader.prototype.read = async function () {
    const chunk = await read.call(this);
    if (chunk.value instanceof Uint8Array && new TextDecoder().decode(chunk.value).includes('Participant')) {
      start = performance.now();
    }
    return chunk;
  };
  const stages: Record<string, () => unknown> = {
    // Minutes equal the participant's number, so number 1999 has the most of them and belongs at
    // the top.
    leaders: () => document.querySelector('kv-stat-row-member .name')?.textContent?.includes('Participant 1999'),
    // For 2,000 rows this height means more than 50 pixels each. While the element is missing the
    // number is NaN, and the comparison false.
    everybody: () =>
      Number.parseFloat(document.querySelector<HTMLElement>('kv-virtual-scroll > div')?.style.height ?? '') > 100_000,
  };
  new MutationObserver(() => {
    for (const [name, stands] of Object.entries(stages)) {
      if (!stands()) continue;
      // Each stage is measured once. The loop runs over a copy of the entries, so deleting here is
      // harmless.
      delete stages[name];
      // Keeps the present value, as a later chunk may move the start before the callback runs.
      const arrival = { start };
      // An animation frame callback runs before the frame is painted; the timeout inside it puts
      // the end of the measure after that.
      requestAnimationFrame(() => setTimeout(() => performance.measure(name, arrival)));
    }
  }).observe(document, { subtree: true, childList: true, characterData: true, attributeFilter: ['style'] });
}

/** Runs in the page: the milliseconds of each frame while the list flies by. */
async function scrollFrames(list: Element): Promise<number[]> {
  const scroller = await list.closest('ion-content')!.getScrollElement();
  const times: number[] = [];
  while (times.length < 120) {
    scroller.scrollTop += 60;
    // Resolves with the frame's timestamp, so the list moves 60 pixels per frame.
    times.push(await new Promise(requestAnimationFrame));
  }
  // 120 timestamps give 119 durations: 0, 16 and 33 become 16 and 17.
  return times.slice(1).map((time, frame) => time - times[frame]);
}

async function joinedChallenge(colleagues: number) {
  const { orgId, members } = await createOrganization({ members: [{}] });
  const others = integerRange(1, colleagues).map((number) => ({
    uid: randomUUID(),
    firstName: 'Participant',
    lastName: String(number),
    totalMinutes: number,
  }));
  // The database's client spends much of its time comparing paths, so the id is as long as a real one.
  const { id } = services.firestore.collection('challenges').doc();
  await createChallenge({ id, orgId }, { members: [{ uid: members[0].uid }, ...others] });
  return { id, member: members[0] };
}

measure('A challenge of 2,000 participants', async () => {
  const { id, member } = await joinedChallenge(1999);
  const page = await openPage({ member, path: 'about:blank' });
  // Added while the page is still blank, so that it runs ahead of the application's own scripts,
  // and anew on each visit below.
  await page.addInitScript(timeLeaderboard);
  const timeOf = async (stage: string) =>
    (await page.waitForFunction((name) => performance.getEntriesByName(name)[0]?.duration, stage)).jsonValue();
  const arrivals = await repeat(3, async () => {
    await page.goto(`/challenges/${id}`);
    await page.locator('ion-segment-button', { hasText: texts.LEADERBOARD }).click();
    return { leaders: await timeOf('leaders'), everybody: await timeOf('everybody') };
  });
  const frames = await page.locator('kv-challenge-leaderboard').evaluate(scrollFrames);
  return [
    {
      name: 'the leaders stand after their data has arrived',
      value: median(arrivals.map(({ leaders }) => leaders)),
      unit: 'ms',
      limit: 300,
    },
    { name: 'all others after theirs', value: median(arrivals.map(({ everybody }) => everybody)), unit: 'ms' },
    { name: 'a frame while it scrolls', value: median(frames), unit: 'ms', limit: 20 },
  ];
});

measure('Adding an organisation of 300 members to a challenge', async () => {
  const { orgId, path, admin } = await createOrganization();
  // 299 people are written here; with the one the organization already has they make the 300
  // expected below.
  const people = integerRange(1, 299).flatMap((number) => {
    const [uid, profile] = [randomUUID(), { firstName: 'Member', lastName: String(number) }];
    return [
      [`users/${uid}`, { account: { orgId }, profile }],
      [`organizations/${orgId}/members/${uid}`, { uid, ...profile }],
    ];
  });
  await arrange(Object.fromEntries(people));
  const page = await openPage({ member: admin, path: `${path}/challenges`, viewport: { width: 1280, height: 800 } });
  const editor = await draftChallenge(page, 'Everybody', 30);

  let commits = 0;
  page.on('request', (request) => {
    // The database's client sends its writes as form fields, so the body is decoded before the
    // messages are searched. One message can hold many writes, and counts once.
    const messages = request.url().includes('/Write/')
      ? [...new URLSearchParams(request.postData() ?? '').values()]
      : [];
    commits += messages.filter((message) => /challengeMembers\/|documents\/users\//.test(message)).length;
  });
  await editor.locator('ion-radio', { hasText: texts.ALL_MEMBERS }).click();
  const members = services.firestore.collection('users').where('account.orgId', '==', orgId).select('challenges');
  // Counts the members whose own document has challenges by now, which shows that the writes have
  // reached the database.
  const pinned = async () => (await members.get()).docs.filter((member) => member.get('challenges')).length;
  await expect.poll(pinned, { timeout: 120_000, interval: 1000 }).toBe(300);
  // Zero would pass the limit of 40 as well, so this guards against a pattern that has stopped
  // matching the requests.
  expect(commits).toBeGreaterThan(0);
  // The rules look each of them up, and read twenty documents for one batch.
  return [{ name: 'their 300 entries and 300 pins are sent in', value: commits, unit: 'times', limit: 40 }];
});

measure('The challenges on the home screen', async () => {
  const { id, member } = await joinedChallenge(1);
  const page = await openPage({ member });
  const row = page.locator('kv-challenge-collections');
  await row.locator('ion-progress-bar.progress-bar-determinate').waitFor();

  // Counting starts once the progress bar stands, so the reads of the first display are left out.
  let reads = 0;
  page.on('request', (request) => (reads += request.postData()?.includes(id) ? 1 : 0));
  for (const firstName of ['Ada', 'Grace', 'Edith']) {
    await services.firestore.doc(`users/${member.uid}`).set({ profile: { firstName } }, { merge: true });
    // Waits until the new name is in the application's saved state, so each change has been taken
    // in before the next is written.
    await page.waitForFunction((name) => localStorage.getItem('CapacitorStorage.kv:state')?.includes(name), firstName);
  }
  return [{ name: 'read again when the member’s name changes', value: reads, unit: 'times', limit: 0 }];
});
