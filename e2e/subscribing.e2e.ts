/*
 * Plays the subscription journeys through a real page against the local services: paying, coupons,
 * leaving a checkout midway, access codes and promos. Each test opens its own page with
 * `openPage`, usually for a freshly made member, and drives it by visible texts and buttons. Where
 * the screen alone proves too little, a test reads recorded `fbq` events, holds or aborts a
 * request, or writes to Firestore behind the page's back. The order of steps matters throughout,
 * because later steps rely on the address, history or subscription that earlier ones left.
 */
import { randomUUID } from 'node:crypto';
import type { Page } from 'playwright';
import { expect, it } from 'vitest';
import texts from '../local-cloud/content/uiTranslations.json';
import { openPage } from './support/browser';
import { createMember, createSubscriber, services, type TestMember } from './support/members';

/**
 * Hidden matches are dropped before the first is taken, so a text that also stands in a hidden
 * part of the page can't be picked. With no visible match yet, the locator stays empty and an
 * action on it waits.
 */
const shown = (page: Page, text: string) => page.getByText(text).filter({ visible: true }).first();
const button = (page: Page, name: string) => page.getByRole('button', { name }).filter({ visible: true }).first();
const plans = (page: Page) => page.locator('.kv-payment-plan').filter({ visible: true });

async function signInInModal(page: Page, { email, password }: TestMember) {
  await page.locator('ion-modal input[name=email]').fill(email);
  await page.locator('ion-modal input[name=password]').fill(password);
  await page.locator('ion-modal form > ion-button').click();
}

it('a member meets the paywall, pays and plays; the success page is no second purchase, and no gift for others', async () => {
  const member = await createMember({ userDoc: { account: { onboardingChoice: 'build-muscle' } } });
  const workout = '/collections/mornings/runners-stretch';
  const page = await openPage({ member, path: workout });
  const pixelEvents: string[] = [];
  // An exposed function survives navigation and the array lives in the test's process, so events
  // from before and after each `goto` end up in one list.
  await page.exposeFunction('fbq', (_command: string, event: string) => pixelEvents.push(event));
  const select = page.locator('kv-workout-page ion-button.select:visible').first();

  // It is a link until the member's document has said that there is no access.
  await select.filter({ hasNot: page.getByRole('link') }).click();
  await plans(page).first().click();
  // The wait starts before the click, since a quick response could otherwise pass unnoticed. It is
  // awaited before the address is read, which is used again for another member and after the
  // refund.
  const recorded = page.waitForResponse('**/stripeGetCheckoutSession');
  await button(page, 'Pay $59.99').click();
  await recorded;
  const successAddress = page.url();
  await button(page, texts.EXPLORE_KAVORA).click();
  await page.locator('kv-home-page').waitFor();
  // Going back shows the success page a second time. The count of `Purchase` events further down
  // must still be one.
  await page.goBack();
  await button(page, texts.EXPLORE_KAVORA).click();
  await page.waitForURL('/');

  await page.goto(workout);
  await select.getByRole('link').click();
  await page.locator('kv-time-select-page').waitFor();
  await page.goto(`${workout}/player/1`);
  await page.locator('#workout-play-button:not([disabled])').click();
  await page.waitForFunction(() => globalThis.kv?.isPlaying);
  expect(pixelEvents.filter((event) => event === 'Purchase')).toHaveLength(1);

  const other = await openPage({ member: await createMember(), path: successAddress });
  await shown(other, texts.NO_SUBSCRIPTION).waitFor();
  // Refunded.
  await services.firestore.doc(`users/${member.uid}`).update({
    'currentAccountStatus.subscription_status': 'expired',
    'currentAccountStatus.is_active_subscriber': false,
  });
  // The same address that confirmed the purchase must now follow the changed account status, not
  // the fact that a payment once happened.
  await page.goto(successAddress);
  await shown(page, texts.NO_SUBSCRIPTION).waitFor();
});

it('a member pays with a coupon, once, and later cancels', async () => {
  const member = await createMember();
  const page = await openPage({ member, path: '/coupon/BYGONE' });
  const pixelEvents: string[] = [];
  await page.exposeFunction('fbq', (_command: string, event: string) => pixelEvents.push(event));

  // The checkout request fails while this route stands, which brings up the error message. It has
  // to be removed before the next attempt, or that one would fail as well.
  await page.route('**/stripeLaunchCheckout', (route) => route.abort());
  await plans(page).first().click();
  await shown(page, texts.STRIPE_SUBSCRIBE_ISSUE).waitFor();
  await page.unrouteAll();
  await button(page, texts.CANCEL).click();

  // The expired coupon is left behind.
  await plans(page).first().click();
  // The full price shows that the coupon from the first address no longer counts.
  await button(page, 'Pay $59.99').waitFor();
  await page.getByRole('link', { name: 'Cancel' }).click();
  await shown(page, texts.SUB_CONDITIONS).waitFor();

  await page.goto('/coupon/SAVE25');
  // A quarter off: 59.99 × 0.75 = 44.9925, shown as $44.99, and 9.99 × 0.75 = 7.4925, shown as
  // $7.49. The array also fixes the number of plans and their order.
  await expect
    .poll(() => plans(page).locator('h2').allTextContents())
    .toEqual([expect.stringContaining('$59.99 $44.99'), expect.stringContaining('$9.99 $7.49')]);
  // Both clicks together may start one checkout only. The events below allow three `AddToCart`:
  // the aborted attempt, the one at full price and this one.
  await plans(page).first().dblclick();
  await button(page, 'Pay $44.99').click();
  await shown(page, texts.KAVORA_YEARLY).waitFor();
  await shown(page, texts.CONGRATULATIONS).waitFor();
  await expect.poll(() => pixelEvents).toEqual(['AddToCart', 'AddToCart', 'AddToCart', 'Purchase']);

  await page.goto('/subscribe');
  await plans(page).first().click();
  await shown(page, 'Nothing is charged twice').waitFor();

  await page.goto('/account/subscription');
  await shown(page, '$44.99').waitFor();
  // As the billing page does it in another tab.
  await services.firestore.doc(`paymentCustomers/${member.uid}`).update({ nextPayment: 749 });
  await services.firestore
    .doc(`users/${member.uid}`)
    .update({ 'currentAccountStatus.subscription_translation_id': 'KAVORA_MONTHLY' });
  // The amount is stored in cents, so 749 becomes $7.49. There is no reload in between: the open
  // page has to pick up both changes by itself.
  await shown(page, '$7.49').waitFor();
  await button(page, texts.CANCEL_SUBSCRIPTION).click();
  // Listening for the new tab begins before the click that opens it.
  const [billing] = await Promise.all([page.context().waitForEvent('page'), button(page, texts.TOO_EXPENSIVE).click()]);
  await button(billing, 'Cancel subscription').click();
  await page.locator('kv-payment-plan-card.error').waitFor();
  await expect.poll(() => page.locator('kv-payment-plan-card').textContent()).not.toContain('$');
});

it('whoever leaves the paywall while the checkout opens stays where they went', async () => {
  const page = await openPage({ member: await createMember(), path: '/account/subscription' });
  await button(page, texts.VIEW_SUBSCRIPTION_PLANS).click();
  // The promise's executor runs at once and replaces this empty function, so `answer` does resolve
  // `hasLeft` by the time it is called.
  let answer = () => {};
  const hasLeft = new Promise<void>((resolve) => {
    answer = resolve;
  });
  // Holds the request until the member has left, which makes the race come out the same way on
  // each run.
  await page.route('**/stripeLaunchCheckout', async (route) => {
    await hasLeft;
    await route.continue();
  });
  await plans(page).first().click();
  await page.locator('ion-loading').waitFor();
  await page.goBack();
  await page.locator('ion-modal').waitFor({ state: 'detached' });
  // The array is evaluated from left to right: the wait is in place before `answer()` lets the
  // held request go.
  await Promise.all([page.waitForResponse('**/paymentScript'), answer()]);
  await page.unrouteAll();
  // A cover that is still there belongs to a checkout that goes on.
  await page.locator('ion-loading').waitFor({ state: 'detached' });
  await button(page, texts.VIEW_SUBSCRIPTION_PLANS).click();
  await plans(page).first().click();
  await button(page, 'Pay $59.99').waitFor();
});

it('a code is refused twice in the paywall, another is applied, and a link replaces that one', async () => {
  const member = await createMember({
    userDoc: { account: { orgId: randomUUID(), onboardingChoice: 'build-muscle' } },
  });
  const page = await openPage({ member, path: '/account/subscription' });
  await button(page, texts.VIEW_SUBSCRIPTION_PLANS).click();
  await button(page, texts.CLOSE).click();
  await page.locator('ion-modal').waitFor({ state: 'detached' });
  await button(page, texts.VIEW_SUBSCRIPTION_PLANS).click();
  await button(page, texts.I_HAVE_CODE).click();

  const field = page.locator('.referral-code-input');
  // Waits until the alert is gone, so that the next round can't press a button of the old one.
  const apply = async (code: string) => {
    await field.fill(code);
    await field.press('Enter');
    await button(page, texts.YES).click();
    await page.locator('ion-alert').waitFor({ state: 'detached' });
  };
  for (const code of ['USED-UP', 'USED-UP']) {
    await apply(code);
    // The mark of the first refusal may still be there during the second check. Requiring that no
    // spinner is left ties the match to a finished answer.
    await page.locator('kv-code-input .refused:not(:has(ion-spinner))').waitFor();
  }
  // A refused code is no change that could be discarded.
  await page.goBack();
  await button(page, texts.I_HAVE_CODE).click();
  const [first, second] = [randomUUID(), randomUUID()].map((id) => id.toUpperCase());
  for (const code of [first, second]) {
    await services.firestore.doc(`accessCodes/${code}`).set({ sponsor: 'Acme', seats: 1, redeemedBy: [] });
  }
  await apply(first);
  await button(page, texts.EXPLORE_KAVORA).waitFor();
  // `button` takes the first match and would hide a success page that was opened twice, so they
  // are counted.
  await expect.poll(() => page.locator('kv-subscribe-success-page').count()).toBe(1);

  await button(page, texts.CLICK_HERE_TO_UPDATE).click();
  await page.locator('kv-subscribe-success-page input').fill(second);
  await page.keyboard.press('Enter');
  await button(page, texts.YES).click();
  // Looks in the navigation only, so a success page inside the modal doesn't satisfy it.
  await page.locator('#kv-nav kv-subscribe-success-page').getByText(second).waitFor();
  await page.locator('ion-modal').waitFor({ state: 'detached' });
  // The address is still that of the code, which replaces nothing the second time.
  await page.reload();
  await page.locator('#kv-nav kv-subscribe-success-page').getByText(second).waitFor();
  await button(page, texts.EXPLORE_KAVORA).click();
  await page.locator('kv-home-page').waitFor();
});

it.each(['an account', 'a partner’s account, after which the page reloads'])(
  'a visitor with a code in the paywall signs in with %s, and the code is redeemed',
  async (account) => {
    const code = randomUUID().toUpperCase();
    await services.firestore.doc(`accessCodes/${code}`).set({ sponsor: 'Acme', seats: 1, redeemedBy: [] });
    const page = await openPage({ path: '/subscribe' });
    await button(page, texts.I_HAVE_CODE).click();
    await page.locator('.referral-code-input').fill(code);
    await page.locator('.referral-code-input').press('Enter');
    // The title's wording doubles as the switch: if the first entry of the table is reworded, this
    // comparison must change with it, or both runs take the other branch.
    if (account === 'an account') {
      await signInInModal(page, await createMember());
    } else {
      await page.locator('ion-modal').getByText('Personify Health').click();
      await page.locator('ion-alert input[type=email]').fill(`${randomUUID()}@kavora.example`);
      await page.locator('ion-alert button.alert-button-role-confirm').click();
      // The partner gives access too.
      await button(page, texts.YES).click();
    }
    // The code was typed before signing in, so seeing it here shows that it outlasted the sign-in,
    // and in the second case the reload too.
    await shown(page, code).waitFor();
    await shown(page, texts.CONGRATULATIONS).waitFor();
  },
);

it('a visitor sees the prices of a running promo, signs in and has access already; an ended one sells nothing', async () => {
  const page = await openPage({ path: '/promo/last-season' });
  await shown(page, texts.PROMO_EXPIRED).waitFor();
  await page.getByRole('link', { name: texts.VIEW_SUBSCRIPTION_PLANS }).click();
  await shown(page, '$59.99').waitFor();
  await page.goBack();
  await shown(page, texts.PROMO_EXPIRED).waitFor();
  // Polled, because the plans of the page just left may take a moment to go.
  await expect.poll(() => plans(page).count()).toBe(0);

  await page.goto('/promo/fresh-start');
  // Again a quarter off, from another base price: 49.99 × 0.75 = 37.4925.
  await shown(page, '$49.99 $37.49').click();
  await shown(page, texts.SIGN_IN_BEFORE_PURCHASE).waitFor();

  await signInInModal(page, await createSubscriber());
  // Reached without pressing a pay button: the account that signed in has a subscription already.
  await shown(page, texts.CONGRATULATIONS).waitFor();
});
