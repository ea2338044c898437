import type { Page } from 'playwright';
import { expect, it } from 'vitest';
import texts from '../local-cloud/content/uiTranslations.json';
import { deployment } from '../src/global/deployment/deployment';
import { standInServices } from '../src/global/integrations/service-addresses';
import { openPage } from './support/browser';
import { createMember, createSubscriber, services, type TestMember } from './support/members';

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });
const heading = (page: Page, name: string) => page.getByRole('heading', { name }).waitFor();

const memberDoc = ({ uid }: TestMember) => services.firestore.doc(`users/${uid}`);
const stored = async (member: TestMember, field: string) => (await memberDoc(member).get()).get(field);

/**
 * Consent opens in a second tab. The wait for that tab starts together with the click, because a
 * tab that opened before anyone listened would be missed. The caller gets the tab and has to close
 * it.
 */
async function answerAtFitbit(page: Page, answer: 'Allow' | 'Refuse') {
  const [tab] = await Promise.all([page.context().waitForEvent('page'), button(page, 'Connect with Fitbit').click()]);
  await button(tab, answer).click();
  return tab;
}

/** Where the stand-in sends the browser after "Allow". */
async function allow(authorizeUrl: string): Promise<string> {
  // With a redirect that is not followed, fetch hands back the answer itself, so its location
  // header can be read. An answer without one gives an empty string.
  const answer = await fetch(authorizeUrl, { method: 'POST', body: 'answer=allow', redirect: 'manual' });
  return answer.headers.get('location') ?? '';
}

it('Fitbit is refused, connected, synced and unlinked', async () => {
  const member = await createSubscriber();
  const page = await openPage({ member, path: '/onboarding/connect-devices' });
  await button(page, /^Fitbit/).click();

  const refusal = await answerAtFitbit(page, 'Refuse');
  await heading(refusal, texts.THERE_WAS_AN_ERROR);
  await refusal.close();
  const consent = await answerAtFitbit(page, 'Allow');
  await heading(consent, texts.CONGRATULATIONS);
  await consent.close();

  await page.getByRole('switch', { name: 'Track steps with Fitbit' }).click();
  await page.getByRole('switch', { name: 'Import workouts from Fitbit' }).click();
  // Polled, because a click on the switch returns before the write has reached Firestore.
  await expect.poll(() => stored(member, 'integrations.fitbit.readWorkoutsFrom')).toBe(true);
  await expect.poll(() => stored(member, 'account.stepSource')).toBe('fitbit');

  await page.route('**/fitbitSyncAll', (route) => route.abort());
  await button(page, texts.START_MANUAL_SYNC).click();
  await page.locator('ion-toast', { hasText: texts.THERE_WAS_AN_ERROR }).waitFor();
  await page.unroute('**/fitbitSyncAll');
  for (const _sync of ['first', 'again']) {
    // The toast of the round before has to go first, or its text could be taken for the result of
    // this round.
    await page.locator('ion-toast').first().waitFor({ state: 'detached' });
    await button(page, texts.START_MANUAL_SYNC).click();
    await page.locator('ion-toast', { hasText: 'Success!' }).waitFor();
  }
  // These counts hold after two successful syncs, so a second run that added its logs anew would
  // break them.
  expect((await memberDoc(member).collection('stepLogs').get()).size).toBe(7);
  expect((await memberDoc(member).collection('workoutLogs').get()).size).toBe(1);

  await button(page, 'Disconnect Fitbit').click();
  await button(page, texts.UNLINK).click();
  await button(page, 'Connect with Fitbit').waitFor();
  // Unlinking leaves an empty map rather than no field, and sets the step source to null.
  await expect.poll(() => stored(member, 'integrations.fitbit')).toEqual({});
  await expect.poll(() => stored(member, 'account.stepSource')).toBeNull();
});

it('a stranger’s return link connects nothing', async () => {
  const member = await createSubscriber();
  const page = await openPage({ member, path: '/help' });
  const redirectUri = new URL('/auth/fitbit', page.url());
  // The test asks for consent, not the page, so this browser has begun no connection when it opens
  // the link, although the state carries the member's own uid.
  const link = await allow(
    `${standInServices.fitbit.host}/oauth2/authorize?redirect_uri=${redirectUri}&state=${member.uid}`,
  );
  let exchanges = 0;
  // Listening starts before the navigation, and the count is read after the error heading, when
  // the page has dealt with the link.
  page.on('request', (request) => request.url().endsWith('/fitbitAuth') && exchanges++);
  await page.goto(link);
  await heading(page, texts.THERE_WAS_AN_ERROR);
  expect(exchanges).toBe(0);
  expect(await stored(member, 'integrations.fitbit')).toBeUndefined();
});

it.each(['strava', 'mfp'] as const)('%s takes logs only from who has connected it', async (service) => {
  const member = await createMember();
  const send = () =>
    fetch(`${deployment.emulators.functionsUrl}/sendLogToIntegration`, {
      method: 'POST',
      headers: { Authorization: `Bearer ${member.idToken}` },
      body: JSON.stringify({ data: { integrationSlug: service, workoutLog: { name: 'Sunrise' } } }),
    });
  expect((await send()).status).toBe(400);

  const { host, returnUrl } = standInServices[service];
  // The first redirect leads to the return address, the second to the app's success page; only its
  // address is checked, so it is not followed.
  const returned = await fetch(await allow(`${host}/oauth/authorize?redirect_uri=${returnUrl}&state=${member.uid}`), {
    redirect: 'manual',
  });
  expect(returned.headers.get('location')).toContain(`/settings/integrations/${service}/success`);
  expect((await send()).status).toBe(200);
});
