/*
 * Checks the home page as the place from which a member reaches the rest of the app, and as the
 * place where challenges, news and reminders turn up. The tests seed a member and documents
 * through `services`, open the page as that member, and then poll both the page and Firestore
 * until they agree. Locators are mostly bound to the home page's own element, because the pages
 * visited from it may carry the same labels. Some tests prepare the clock or the local storage at
 * an address where the app doesn't run, before they start it.
 */
import { randomUUID } from 'node:crypto';
import { arrayUnion, doc, getDoc, updateDoc } from 'firebase/firestore';
import type { Page } from 'playwright';
import { expect, it, onTestFinished } from 'vitest';
import { pageUrl } from '../local-cloud/addresses';
import texts from '../local-cloud/content/uiTranslations.json';
import { sampleWorkoutLog } from '../local-cloud/members/sample-logs';
import { openPage } from './support/browser';
import { openClient } from './support/member-client';
import { createMember, services, type TestMember } from './support/members';
import { silenceDatabase } from './support/network';

async function openHome(member: TestMember, path = '/') {
  const page = await openPage({ member, path });
  return { page, home: page.locator('kv-home-page') };
}

/**
 * `path` may hold a `*`, which stands for anything but a slash. Home has to be hidden before the
 * step back, otherwise the step could fall into the transition that is still running.
 */
async function arriveAndReturn(page: Page, path: string) {
  await page.waitForURL(pageUrl + path);
  await page.locator('kv-home-page').waitFor({ state: 'hidden' });
  await page.goBack();
}

/**
 * Gives a function rather than a value, so that expect.poll reads the document afresh at each try.
 */
const stored = (path: string, field: string) => async () => (await services.firestore.doc(path).get()).get(field);

/**
 * The 20 minutes are what the progress cards are asked for below.
 */
const playedToday = (slug: string) =>
  sampleWorkoutLog({ slug, name: slug, category: 'yoga', collectionSlug: 'yoga', daysAgo: 0, minutes: 20 });

it('leads into every part of the catalogue', async () => {
  const workoutLogs = [playedToday('morning-yoga-flow')];
  const { page, home } = await openHome(
    await createMember({
      workoutLogs,
      favorites: ['low-impact-cardio'],
      userDoc: { profile: { workoutInterest: ['yoga'], injuryArea: ['none'] } },
    }),
  );
  // One log of 20 minutes gives 20 of 150 minutes and 1 of 3 workouts for the week.
  const figures = (card: string) => () => home.locator(`${card} .kv-figure`).allTextContents();
  await expect.poll(figures('kv-progress-weekly')).toEqual(['20/150', '1/3', '- -']);
  await expect.poll(figures('kv-progress-today')).toEqual(['20', '0', '- -']);
  await home.getByRole('button', { name: texts.THIS_MONTH }).click();
  // The third dot becomes current when the monthly card has arrived.
  await home.locator('.dots :nth-child(3)[aria-current=true]').waitFor();
  await expect.poll(figures('kv-progress-monthly')).toEqual(['20', '1', '0']);

  const recommended = home.locator('kv-recommended-workouts a');
  const slugs = () => recommended.evaluateAll((links) => links.map((link) => link.getAttribute('href')));
  // Different links are counted, so a repeated one doesn't help to reach twelve. It comes before
  // the exclusion below, which an empty list would satisfy at once.
  await expect.poll(async () => new Set(await slugs()).size).toBe(12);
  // The workout played today isn't recommended again, while another one of the same interest is.
  await expect.poll(slugs).not.toContain('/collections/recommended/morning-yoga-flow');
  await expect.poll(slugs).toContain('/collections/recommended/strong-warrior-yoga');

  const rows = () => home.locator('kv-collection-categories kv-collection-divider').allTextContents();
  await expect.poll(rows).toContain('Small Breaks');
  const lastPicture = home.locator('kv-collection-categories img').last();
  const isLoaded = () => lastPicture.evaluate((picture: HTMLImageElement) => picture.naturalWidth > 0);
  // How far ahead a browser loads such a picture is its own choice, by its guess at the connection.
  expect(await lastPicture.getAttribute('loading')).toBe('lazy');
  await lastPicture.scrollIntoViewIfNeeded();
  // naturalWidth stays 0 until the picture has loaded.
  await expect.poll(isLoaded).toBe(true);
  // Choosing another category replaces the rows instead of adding to them, hence the check for one
  // that has to be gone.
  await home.locator('[data-slug=getting-started]').click();
  await expect.poll(rows).toContain('Absolute Beginners');
  await expect.poll(rows).not.toContain('Dance and Boxing');

  await home.getByRole('link', { name: texts.YOGA, exact: true }).click();
  await arriveAndReturn(page, '/collections/yoga');
  const newWorkouts = home.locator('kv-new-workouts a');
  await expect.poll(() => newWorkouts.count()).toBe(12);
  await newWorkouts.first().click();
  await arriveAndReturn(page, '/collections/workout-library/*');
  // Back at the row that was left.
  await expect.poll(async () => (await newWorkouts.first().boundingBox())?.y).toBeLessThan(844);
  await home.getByRole('button', { name: texts.MY_FAVORITES }).click();
  await arriveAndReturn(page, '/favorites');
  await home.getByRole('button', { name: texts.SEARCH_WORKOUTS }).click();
  await arriveAndReturn(page, '/workout-library');
  // The link to the progress page has to work from the keyboard too.
  await home.locator('kv-progress-cards').getByRole('link').press('Enter');
  await page.waitForURL(`${pageUrl}/my-kavora`);
});

it('shows the card that the member chooses', async () => {
  const { page, home } = await openHome(await createMember());
  const card = home.locator('kv-recommended-card');
  // Both ways of choosing start from the card's own menu, which opens as an action sheet outside
  // the home page.
  async function choose(text: string) {
    await card.getByRole('button', { name: 'Change Your Featured Collection' }).click();
    await page.locator('ion-action-sheet').getByRole('button', { name: text }).click();
  }
  // This is what the card shows as long as the member hasn't chosen anything.
  await card.getByText('Fitter: Beginner').waitFor();
  await choose(texts.CHOOSE_COLLECTION);
  await page.locator('kv-collection-list').getByText('Absolute Beginners').click();
  await card.getByText('Absolute Beginners').waitFor();
  await card.locator('.next-step').click();
  await arriveAndReturn(page, '/collections/absolute-beginners');

  await choose(texts.WORKOUT_OF_THE_DAY);
  await card.getByText(texts.WORKOUT_OF_THE_DAY).waitFor();
  await card.locator('.next-step').click();
  // As `*` doesn't cross a slash, this matches the collection alone. The button leads there, while
  // a click on the card itself goes one level deeper, to a workout.
  await arriveAndReturn(page, '/collections/*-challenge');
  await card.click();
  await page.waitForURL(`${pageUrl}/collections/*-challenge/*`);
});

it("offers the challenges of the member's organisation, and lets them decline and leave", async () => {
  // Random ids keep these challenges apart from those of other tests and earlier runs.
  const [orgId, offered, joined, draft] = [randomUUID(), randomUUID(), randomUUID(), randomUUID()];
  // The member's own document names the joined challenge and the draft. The offered one is tied to
  // the member by the organisation alone.
  const member = await createMember({ userDoc: { account: { orgId }, challenges: { [joined]: {}, [draft]: {} } } });
  // The range is wide enough for the challenges to be running on whatever day the test runs.
  const days = { challengeStartDate: '2000-01-01', challengeEndDate: '2999-01-01' };
  for (const [id, en, state] of [
    [offered, 'Offered', 'published'],
    [joined, 'Joined', 'published'],
    [draft, 'Draft', 'draft'],
  ]) {
    await services.firestore
      .doc(`challenges/${id}`)
      .set({ id, orgId, state, showInvite: true, title: { en }, ...days });
  }
  // Membership is kept in a document of its own beneath the challenge, apart from the entry in the
  // member's document.
  const membership = `challenges/${joined}/challengeMembers/${member.uid}`;
  await services.firestore.doc(membership).set({ deleted: false });

  const { page, home } = await openHome(member);
  const row = home.locator('kv-challenge-collections');
  const titles = () => row.locator('h3').allTextContents();
  async function takeOption(offer: string, confirmation: string) {
    // The first challenge in the row is the one acted on: at first the offered one and, once that
    // is declined, the joined one. The order of the two calls below matters for this reason.
    await row.getByRole('button', { name: 'Join or Decline Challenge' }).first().click();
    await page.locator('ion-action-sheet').getByRole('button', { name: offer }).click();
    await page.locator('ion-alert').getByRole('button', { name: confirmation }).click();
    await page.locator('ion-alert').waitFor({ state: 'detached' });
  }
  // The draft has no title here, although the member's document names it.
  await expect.poll(titles).toEqual(['Offered', 'Joined']);
  await takeOption(texts.DECLINE, texts.YES_DECLINE);
  await expect.poll(stored(`challenges/${offered}`, 'hideChallengeInvite')).toEqual([member.uid]);
  await expect.poll(titles).toEqual(['Joined']);
  await takeOption(texts.LEAVE_CHALLENGE, texts.LEAVE_CHALLENGE);
  // Leaving marks the membership as deleted and keeps the document. In the member's own document
  // the entry for this challenge goes, and the one for the draft stays.
  await expect.poll(stored(membership, 'deleted')).toBe(true);
  await expect.poll(stored(`users/${member.uid}`, 'challenges')).toEqual({ [draft]: {} });

  // Nobody declines for others, and outsiders see nothing.
  const [own, outsider] = [await openClient(member), await openClient(await createMember())];
  // Registered at once, so that both clients are closed even when an expectation below fails.
  onTestFinished(async () => void (await Promise.all([own.close(), outsider.close()])));
  // This is Firestore's code for a request that its security rules turn down.
  const refused = { code: 'permission-denied' };
  // The id that would be added isn't the member's own, which is what sets this write apart from
  // the declining above.
  const forAnother = { hideChallengeInvite: arrayUnion('another') };
  await expect(updateDoc(doc(own.firestore, 'challenges', offered), forAnother)).rejects.toMatchObject(refused);
  await expect(getDoc(doc(outsider.firestore, 'challenges', offered))).rejects.toMatchObject(refused);
});

it('has the challenges in their place before the cloud answers', async () => {
  const id = randomUUID();
  const member = await createMember({ userDoc: { challenges: { [id]: {} } } });
  const challenge = { id, state: 'published', public: true, title: { en: 'Daily' }, challengeEndDate: '2999-01-01' };
  await services.firestore.doc(`challenges/${id}`).set(challenge);
  // This challenge is public and bound to no organisation, so it is taken away again even if the
  // test fails.
  onTestFinished(async () => void (await services.firestore.doc(`challenges/${id}`).delete()));

  const { page, home } = await openHome(member);
  const card = home.locator('kv-challenge-card', { hasText: 'Daily' });
  // The challenge has to have arrived once before the database falls silent, because after the
  // reload the page can have it only from what the device kept.
  await card.waitFor();
  await silenceDatabase(page);
  await page.reload();
  await card.waitFor();
});

it('tells the news and asks the open questions once, and lets the member come home again', async () => {
  const member = await createMember({
    userDoc: {
      account: { nextOnboardingPrompt: null, onboardingChoice: 'build-muscle' },
      meta: { lastFeatureAnnouncementSeen: 1 },
    },
  });
  const { page, home } = await openHome(member);
  await page.waitForURL('**/onboarding/interest');
  // The news lies over the question, so it is closed first.
  await page.locator('kv-feature-modal').getByRole('button', { name: texts.CLOSE }).click();
  await page.locator('kv-recommendation-interest-page ion-back-button').click();
  // The question that was left unanswered remains on the home page as a link.
  await home.getByRole('link', { name: texts.BUILD_RECOMMENDATIONS }).waitFor();
  const userDoc = `users/${member.uid}`;
  await expect.poll(stored(userDoc, 'meta.lastFeatureAnnouncementSeen')).toBeGreaterThan(1);
  // The next prompt now lies in the future, which is why coming home doesn't lead to the question
  // again.
  await expect.poll(stored(userDoc, 'account.nextOnboardingPrompt')).toBeGreaterThan(Date.now());
});

it('reminds of an unconfirmed address from the fourth start on, and looks back on the year in December', async () => {
  // Months count from 0, so 11 is December.
  const december = new Date(2020, 11, 15);
  const workoutLogs = ['a', 'b', 'c', 'd', 'e'].map((slug) => ({
    ...playedToday(slug),
    timestampMillis: +december,
    createdOn: '2020-12-15 00:00:00',
  }));
  const member = await createMember({
    emailVerified: false,
    workoutLogs,
    userDoc: { meta: { lastShareYearInReviewAsked: 2019 } },
  });
  // The app isn't running at this address, so the clock is already set to December 2020 when it
  // starts.
  const { page } = await openHome(member, '/manifest.json');
  await page.clock.setSystemTime(december);
  await page.goto('/');
  const review = page.locator('kv-year-in-review-page');
  // Five logs of 20 minutes each make the 5 and the 100.
  await expect
    .poll(() => review.locator('text').allTextContents())
    .toEqual(expect.arrayContaining(['2020', '5', '100', '20']));
  await review.getByRole('button', { name: texts.CLOSE }).click();
  // The year moves from 2019 to 2020, which records that this review has been shown.
  await expect.poll(stored(`users/${member.uid}`, 'meta.lastShareYearInReviewAsked')).toBe(2020);

  // Away from the app nothing can write its state back over the change that follows.
  await page.goto('/manifest.json');
  // The stored count becomes 3, so the next start is the fourth. The spreads leave the rest of the
  // state and of the local settings as it was.
  await page.evaluate((key) => {
    const state = JSON.parse(localStorage[key]);
    localStorage[key] = JSON.stringify({ ...state, localSettings: { ...state.localSettings, launchCount: 3 } });
  }, 'CapacitorStorage.kv:state');
  await page.goto('/');
  await page.locator('ion-toast').getByRole('button', { name: texts.VERIFY }).click();
  await page.locator('ion-modal ion-nav').getByRole('button', { name: texts.CANCEL }).click();
  await page.locator('ion-modal').waitFor({ state: 'detached' });
});
