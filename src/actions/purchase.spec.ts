/*
 * Runs the purchase, coupon, restore and checkout actions against a test store, while the phone's
 * store, Stripe, dialogs and member document are mocked. The mocks share one object, whose
 * platform flag decides whether the code takes the phone's path or the web's. Tests set the
 * answers from outside, dispatch the real actions, then look at the state and at the calls that
 * went out. Call records are cleared before each test, but the flag and the mocks' answers carry
 * over.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { trackEvent } from '../global/analytics/analytics';
import { DEFAULT_ACCOUNT_STATUS } from '../global/purchases/account-status';
import { configurePurchases } from '../global/purchases/app-stores';
import { restorePurchases } from '../global/purchases/restore-purchases';
import { startTestStore } from '../stores/testing/test-store';
import { completeCheckout, getPaymentPlans, selectPaymentPlan, setPaymentPlans } from './purchase';
import { applyStripeCouponCode } from './purchase-stripe';
import { checkActiveSubscription } from './subscription';

/**
 * Vitest moves the mock factories above the imports, so what they refer to has to be hoisted as
 * well.
 */
const outside = vi.hoisted(() => ({
  isNative: true,
  store: {
    setLogLevel: vi.fn(),
    configure: vi.fn(),
    getOfferings: vi.fn(),
    purchasePackage: vi.fn(),
    restorePurchases: vi.fn(),
  },
  validateStripeCoupon: vi.fn(async () => ({ valid: true, percent_off: 25 })),
  setCurrentAccountStatus: vi.fn(),
  recordCheckoutSessionPurchase: vi.fn(),
  startStripeCheckout: vi.fn(),
  showAlert: vi.fn(),
  showErrorToast: vi.fn(),
}));

// The flag is read at each call, so a test can switch platform after the modules are loaded.
vi.mock('@capacitor/core', () => ({
  Capacitor: { isNativePlatform: () => outside.isNative, getPlatform: () => 'ios' },
}));
vi.mock('@revenuecat/purchases-capacitor', () => ({ Purchases: outside.store, LOG_LEVEL: {} }));
vi.mock('../global/analytics/analytics', () => ({ trackEvent: vi.fn(), trackPixelAddToCart: vi.fn() }));
// Messages come out as their keys, so the expectations below don't depend on any wording.
vi.mock('../global/translations/translate', () => ({ translate: (key: string) => key }));
// One object stands in for several modules, each import picking its function by name. A function
// newly imported from one of them has to be added to it.
vi.mock('../global/stripe/checkout', () => outside);
vi.mock('../global/stripe/referral', () => ({ getRewardfulReferral: vi.fn() }));
vi.mock('../global/stripe/coupon-lookup', () => outside);
vi.mock('../global/toast/toast', () => outside);
vi.mock('../global/ui/alert', () => outside);
vi.mock('../global/ui/modals', () => ({}));
vi.mock('../global/ui/loading', () => ({ whileLoading: (work: () => unknown) => work() }));
vi.mock('../global/cloud/current-uid', () => ({ getCurrentUid: () => 'anna' }));
vi.mock('../global/user-doc/user-doc-writes', () => ({
  // The backend has not heard of any purchase yet.
  readUserDoc: async () => ({}),
  setCurrentAccountStatus: outside.setCurrentAccountStatus,
}));

/**
 * The package type doubles as the product's identifier, which is how a purchase of ANNUAL finds
 * its plan again. An intro price, even an empty object, gives the yearly plan its trial
 * description.
 */
const storePackage = (packageType: string, introPrice?: object) => ({
  packageType,
  product: { identifier: packageType, priceString: '59,99 €', currencyCode: 'EUR', introPrice },
});

const premium = { store: 'PLAY_STORE', isActive: true, expirationDateMillis: 2000, originalPurchaseDateMillis: 1000 };
/**
 * Entitlements and subscriptions are set apart, so that a customer can have a running subscription
 * that doesn't include premium.
 */
const customerInfo = (active: object, activeSubscriptions = ['yearly']) => ({
  activeSubscriptions,
  entitlements: { active },
});

async function openPaywall(
  availablePackages = [storePackage('ANNUAL', {}), storePackage('MONTHLY'), storePackage('WEEKLY')],
) {
  outside.store.getOfferings.mockResolvedValue({ current: { availablePackages } });
  const store = startTestStore({ auth: { isAuthenticated: true }, user: { userLoaded: true } });
  await store.dispatch(getPaymentPlans());
  // The plans are a snapshot from when the paywall opened; getState gives those on offer later.
  return { ...store, plans: store.getState().purchase.paymentPlans };
}

// Clearing forgets the calls but keeps the implementations, so the coupon stays valid at 25
// percent throughout. Errors are silenced because the failure cases log them.
beforeEach(() => {
  vi.clearAllMocks();
  vi.spyOn(console, 'error').mockReturnValue();
});

describe('on a phone', () => {
  it('purchases belong to the member, and are not logged outside development', async () => {
    await configurePurchases('anna');
    expect(outside.store.configure).toHaveBeenCalledWith(expect.objectContaining({ appUserID: 'anna' }));
    expect(outside.store.setLogLevel).not.toHaveBeenCalled();
  });

  it("offers the store's packages at the store's prices, whatever the coupon", async () => {
    const { dispatch, getState } = await openPaywall();
    await dispatch(applyStripeCouponCode('SAVE25'));
    // The weekly package shows the fallback: a plain title, no description and a period of 1, with
    // the store's price kept.
    expect(getState().purchase.paymentPlans).toMatchObject([
      { title: 'KAVORA_YEARLY', description: 'BILLED_YEARLY_DESC_TRIAL', period: 12, badge: 'SAVE_PERCENT' },
      { title: 'KAVORA_MONTHLY', description: 'BILLED_MONTHLY_DESC', period: 1, badge: null },
      { title: 'Kavora', description: '', period: 1, price: '59,99 €' },
    ]);
    // An offering without packages counts as a failure to load, not as an empty list.
    expect((await openPaywall([])).getState().purchase.paymentPlanLoadingError).toBe('UNABLE_TO_LOAD_PRODUCTS');
  });

  it("leaves a promo's plans on offer when the store answers after that was opened", async () => {
    const { dispatch, getState, plans } = await openPaywall();
    // Not awaited on purpose: the action has already put its own empty list in the store when the
    // promo's plans replace it. Once the offerings arrive, the list is no longer that one, and
    // they are dropped.
    const answered = dispatch(getPaymentPlans());
    dispatch(setPaymentPlans([plans[0]]));
    await answered;
    expect(getState().purchase.paymentPlans).toEqual([plans[0]]);
  });

  it('buys once for a double tap, and gives access before the backend knows', async () => {
    const { dispatch, getState, plans } = await openPaywall();
    outside.store.purchasePackage.mockResolvedValue({
      productIdentifier: 'ANNUAL',
      customerInfo: customerInfo({ premium }),
    });
    // Both start in the same tick. The first marks a purchase as under way before it waits for
    // anything, so the second returns false without reaching the store.
    await Promise.all([dispatch(selectPaymentPlan(plans[0])), dispatch(selectPaymentPlan(plans[0]))]);
    expect(outside.store.purchasePackage).toHaveBeenCalledOnce();
    const bought = { hasAccess: true, label: 'KAVORA_YEARLY' };
    expect(getState().subscription).toMatchObject(bought);
    // The member's document is still empty here, so this check must not take away the access that
    // the purchase gave.
    await dispatch(checkActiveSubscription());
    expect(getState().subscription).toMatchObject(bought);
  });

  // The last column lists the arguments of each toast: the store's own message is passed on, and a
  // cancelled purchase shows none.
  it.each([
    ['without the entitlement', async () => ({ customerInfo: customerInfo({}) }), [['Purchase failed!']]],
    ['that the store refuses', () => Promise.reject({ error: { message: 'Card declined' } }), [['Card declined']]],
    ['that is cancelled', () => Promise.reject({ userCancelled: true }), []],
  ])('a purchase %s gives no access', async (_how, purchase, toasts) => {
    const { dispatch, getState, plans } = await openPaywall();
    outside.store.purchasePackage.mockImplementation(purchase);
    await dispatch(selectPaymentPlan(plans[0]));
    expect(getState().subscription.hasAccess).toBe(false);
    expect(outside.showErrorToast.mock.calls).toEqual(toasts);
  });

  // The columns are the store's answer, the outcome of the write, the number of writes and the
  // alerts. The last row has a subscription without the entitlement, so it neither writes nor
  // claims that nothing is active.
  it.each([
    ['writes what the store knows', customerInfo({ premium }), 'written', 1, []],
    ['says when the write is refused', customerInfo({ premium }), 'failed', 1, [['THERE_WAS_AN_ERROR']]],
    ['says when there is nothing', customerInfo({}, []), 'written', 0, [['NO_ACTIVE_SUBSCRIPTION']]],
    ['leaves other products alone', customerInfo({}), 'written', 0, []],
  ])('restoring %s', async (_what, info, outcome, writes, alerts) => {
    outside.store.restorePurchases.mockResolvedValue({ customerInfo: info });
    outside.setCurrentAccountStatus.mockResolvedValue(outcome);
    startTestStore({ user: { userLoaded: true } });
    await restorePurchases();
    const written = [expect.objectContaining({ source: 'google', expires_date: 2000, subscription_status: 'active' })];
    // Zero writes makes an empty array, which asserts that no write was tried.
    expect(outside.setCurrentAccountStatus.mock.calls).toEqual(Array(writes).fill(written));
    expect(outside.showAlert.mock.calls).toEqual(alerts);
  });
});

it('on the web the coupon lowers the prices, and goes to the checkout by its id', async () => {
  outside.isNative = false;
  const { dispatch, getState } = startTestStore({ auth: { isAuthenticated: true }, user: { userLoaded: true } });
  await dispatch(getPaymentPlans());
  await dispatch(applyStripeCouponCode('SAVE25'));
  const [yearly] = getState().purchase.paymentPlans;
  // A quarter is taken off the yearly price, and the result is formatted for display.
  expect(yearly.discountedPrice).toBe('$44.99');
  await dispatch(selectPaymentPlan(yearly, 'SAVE25', 'spring'));
  expect(outside.startStripeCheckout).toHaveBeenCalledExactlyOnceWith(yearly.purchaseID, 'SAVE25', 'spring');
  expect(trackEvent).toHaveBeenCalledExactlyOnceWith(
    'subscribe_button_tapped',
    expect.objectContaining({ coupon: 'SAVE25', promoId: 'spring' }),
  );
  // Clearing the mocks doesn't touch this flag, so it is put back by hand.
  outside.isNative = true;
});

describe('the address of a checkout', () => {
  const MINUTE = 60_000;
  // One minute lies within the two days that a checkout may count, and 90 days lies far beyond
  // them.
  const [recent, old] = [MINUTE, 90 * 24 * 60 * MINUTE];

  // The numbers are ages in milliseconds, of the checkout and of the purchase on record. In the
  // refund row the checkout opened 60,000 ago and the purchase dates from 30,000 ago: the record
  // is newer, so it decides. A purchase from 90 days ago is older than the checkout and doesn't
  // settle it.
  it.each([
    ['just paid gives access ahead of the record', recent, true, 0, { may: true, hasAccess: true }],
    ['just paid, by somebody whose access had ended', recent, true, old, { may: true, hasAccess: true }],
    ['just paid, loaded anew', recent, false, 0, { may: true, hasAccess: false }],
    ['refunded on the same day gives nothing', recent, true, recent / 2, { may: false, hasAccess: false }],
    ['of an old purchase gives nothing on another device', old, true, 0, { may: false, hasAccess: false }],
  ])('%s', async (_which, openedAgo, isNewlyPaid, purchasedAgo, { may, hasAccess }) => {
    outside.recordCheckoutSessionPurchase.mockResolvedValue({ openedOn: Date.now() - openedAgo, isNewlyPaid });
    // Zero stays zero and means no purchase on record. Subtracted from the clock it would become a
    // purchase made just now, and the checkout would be refused.
    const purchase_date = purchasedAgo && Date.now() - purchasedAgo;
    const { dispatch, getState } = startTestStore({
      user: { currentAccountStatus: { ...DEFAULT_ACCOUNT_STATUS, purchase_date } },
    });
    expect(await dispatch(completeCheckout('session'))).toBe(may);
    // Checked apart from the result: a checkout loaded anew may still lead to access, but doesn't
    // grant it by itself.
    expect(getState().subscription.hasAccess).toBe(hasAccess);
  });

  it('is none of whom the backend refuses it to, and may be theirs while that is silent', async () => {
    const { dispatch } = startTestStore({});
    // Only the not-found code is final. With any other failure the purchase may still turn up, so
    // the answer stays true.
    outside.recordCheckoutSessionPurchase.mockRejectedValueOnce({ code: 'functions/not-found' });
    expect(await dispatch(completeCheckout('session'))).toBe(false);
    outside.recordCheckoutSessionPurchase.mockRejectedValueOnce({ code: 'functions/unavailable' });
    expect(await dispatch(completeCheckout('session'))).toBe(true);
  });
});
