/*
 * Checks how the promo page copes with changes around it: a promo that differs by the time of
 * purchase, another page that puts its own plans on offer, and a new text language. The page and
 * its offer component run against a test store, while purchases, promo reads and the content
 * client are replaced. The tests answer the reads by hand where the order of events matters.
 */
import { expect, h, it, render } from '@stencil/vitest';
import { vi } from 'vitest';
import type { Promo } from '../../../global/promos/promo';
import { getPromo, getPromoForStep } from '../../../global/promos/promo-documents';
import type { PaymentPlan } from '../../../global/purchases/payment-plan';
import { ActionType } from '../../../reducers/action-types';
import { startTestStore } from '../../../stores/testing/test-store';
import '../../shared/buying/kv-plan-offer/kv-plan-offer';
import './kv-promo-page';

/**
 * Hoisted because vi.mock is lifted above the other statements, and its factory needs this
 * function.
 */
const bought = vi.hoisted(() => vi.fn());
vi.mock('../../../actions/purchase', () => ({
  // Still a plain action, so the offer reaches the store; selecting a plan merely records the
  // call.
  setPaymentPlans: (paymentPlans: PaymentPlan[]) => ({ type: 'SET_PAYMENT_PLANS', paymentPlans }),
  selectPaymentPlan: (plan: PaymentPlan) => async () => bought(plan),
}));
vi.mock('../../../global/analytics/analytics', () => ({ trackEvent: vi.fn() }));
/**
 * One shared object that the last test changes in place, which is how the page sees a new
 * language.
 */
const kvApi = vi.hoisted(() => ({ language: 'en', textLanguage: 'en' }));
vi.mock('../../../global/content/content-client', () => ({ kvApi }));
vi.mock('../../../global/promos/promo-documents', () => ({ getPromo: vi.fn(), getPromoForStep: vi.fn() }));
// Runs the work at once and passes its result on, so a tap gets its answer without a check for
// leaving.
vi.mock('../../../global/ui/while-staying', () => ({ whileStaying: (work: () => unknown) => work() }));

const promo = (price: string, expires: string | null = null): Promo => ({
  expires,
  html: {},
  paymentPlans: [{ titleKey: null, descriptionKey: null, purchaseID: 'yearly', price, period: 12 }],
});

async function open(stored: Promise<Promo>) {
  vi.mocked(getPromo).mockReturnValue(stored);
  const store = startTestStore({ auth: { isAuthenticated: true } });
  // Not waiting for readiness lets a test look at the page while its promo is still pending.
  const { root } = await render(<kv-promo-page promoId="spring" />, { waitForReady: false });
  const plans = () => [...root.querySelectorAll<HTMLElement>('.kv-payment-plan ion-item')];
  return { root, store, plans };
}

it.each([
  ['another price', promo('$79.99')],
  ['ended', promo('$49.99', '2020-01-01')],
])('sells nothing to a double tap when the promo has %s by now', async (_change, current) => {
  const { plans } = await open(Promise.resolve(promo('$49.99')));
  await expect.poll(() => plans().length).toBe(1);
  let answer = (_promo: Promo) => {};
  vi.mocked(getPromoForStep).mockReturnValueOnce(Promise.resolve(current));
  // Answers the second tap, and is held back until the first has put the current promo on the
  // page. Compared with that promo instead of the one seen at the tap, the second tap would find
  // no difference and buy.
  vi.mocked(getPromoForStep).mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  const [plan] = plans();
  plan.click();
  plan.click();
  // Holds for both cases: the row shows $79.99, or there is no row left and the text is empty.
  await expect.poll(() => plans()[0]?.textContent ?? '').not.toContain('$49.99');
  answer(current);
  // Gives the second tap a frame to finish; without it the check could pass too early.
  await new Promise(requestAnimationFrame);
  expect(bought).not.toHaveBeenCalled();
});

it('leaves the plans of the page over it on offer when its promo comes late', async () => {
  let answer = (_promo: Promo) => {};
  const { root, store } = await open(new Promise((resolve) => (answer = resolve)));
  await expect.poll(() => root.querySelector('kv-loading')).toBeTruthy();
  // Its identity counts, not its content: toBe fails as soon as the page sets an array of its own.
  const regular: PaymentPlan[] = [];
  store.dispatch({ type: ActionType.SET_PAYMENT_PLANS, paymentPlans: regular });
  root.classList.add('ion-page-hidden');
  answer(promo('$49.99'));
  await expect.poll(() => root.querySelector('kv-loading')).toBeNull();
  expect(store.getState().purchase.paymentPlans).toBe(regular);
  root.classList.remove('ion-page-hidden');
  root.dispatchEvent(new Event('ionViewWillEnter'));
  expect(store.getState().purchase.paymentPlans).toMatchObject([{ price: '$49.99' }]);
});

it('keeps its prices while more content comes, and begins anew in another language', async () => {
  const { store, plans } = await open(Promise.resolve(promo('$49.99')));
  await expect.poll(() => plans().length).toBe(1);
  const offered = () => store.getState().purchase.paymentPlans;
  // Each offer maps the plans into a new array, so the same reference means that nothing was
  // offered again.
  const before = offered();
  window.dispatchEvent(new Event('kvApiDataRefresh'));
  expect(offered()).toBe(before);
  kvApi.textLanguage = 'de';
  window.dispatchEvent(new Event('kvApiDataRefresh'));
  expect(offered()).not.toBe(before);
});
