import { getPreference, setPreference } from '../../stores/preferences';
import { trackEvent, trackPixelPurchase } from '../analytics/analytics';
import { callCloudFunction } from '../cloud/call-cloud-function';
import { kvApi } from '../content/content-client';
import { deployment, serviceAddresses } from '../deployment/deployment';
import { injectScript } from '../html/inject';
import { openSupportMessenger } from '../support-chat/support-chat';
import { translate } from '../translations/translate';
import { presentAlert } from '../ui/alert';
import { whileStaying } from '../ui/while-staying';
import { removeUndefinedDeep } from '../utils/records';
import { getRewardfulReferral } from './referral';

declare global {
  interface Window {
    Stripe?: (publishableKey: string) => {
      redirectToCheckout(options: { sessionId: string }): Promise<unknown>;
    };
  }
}

interface CheckoutRequest {
  referral?: string;
  coupon?: string;
  promoId?: string;
  line_items: { price: string; quantity: number }[];
}

interface CheckoutSession {
  /** When the payment page was opened, in seconds. */
  created?: number;
  payment_status?: string;
  line_items?: { data?: { price?: { id?: string; unit_amount?: number } }[] };
}

/**
 * Hands the browser to the payment page, or says that it couldn't. Whoever goes back meanwhile has changed their mind,
 * and pays nothing.
 */
export async function startStripeCheckout(planId: string, coupon?: string, promoId?: string): Promise<void> {
  const line_items = [{ price: planId, quantity: 1 }];
  const request = { referral: getRewardfulReferral(), coupon, promoId, line_items };
  try {
    await whileStaying((goingBack) => leaveForCheckout(request, goingBack));
  } catch (error) {
    console.error('checkout not opened', error);
    void trackEvent('viewed_stripe_subscribe_error');
    void offerSupport();
  }
}

async function leaveForCheckout(request: CheckoutRequest, goingBack: AbortSignal): Promise<void> {
  const session = await callCloudFunction<{ id: string; err?: unknown }>(
    'stripeLaunchCheckout',
    // What is unset would travel as null.
    removeUndefinedDeep(request),
  );
  if (!session || session.err) throw new Error('no checkout session', { cause: session?.err });
  await injectScript('stripe-source', serviceAddresses.paymentScript);
  if (!window.Stripe) throw new Error('no payment library');
  if (goingBack.aborted) return;
  const hasReturned = new Promise((resolve) => window.addEventListener('pageshow', resolve, { once: true }));
  const checkout = window.Stripe(deployment.payments.stripePublishableKey);
  // A browser that kept the page brings it back as it was left, waiting.
  await Promise.race([checkout.redirectToCheckout({ sessionId: session.id }), hasReturned]);
}

async function offerSupport(): Promise<void> {
  const openSupport = () => void openSupportMessenger('stripe-subscribe-issue', translate('ASK_ABOUT_CHECKOUT'));
  await presentAlert({
    header: translate('THERE_WAS_AN_ERROR'),
    message: translate('STRIPE_SUBSCRIBE_ISSUE'),
    buttons: [
      { text: translate('CANCEL'), role: 'cancel' },
      // In the handler: where the chat isn't loaded it opens a tab, which Safari allows only during the tap.
      { text: translate('CONTACT_SUPPORT'), role: 'confirm', handler: openSupport },
    ],
  });
}

const RECORDED_CHECKOUT = 'recorded-checkout';

/** What is known of a checkout that a member comes back from. */
export interface Checkout {
  /** Milliseconds. */
  openedOn?: number;
  /** The device hears of the purchase for the first time. */
  isNewlyPaid: boolean;
}

/**
 * Tells the analytics services what a finished checkout bought: once, though a reload or the back button brings its
 * address again. Rejects when the session can't be read.
 */
export async function recordCheckoutSessionPurchase(sessionId: string): Promise<Checkout> {
  const session = await callCloudFunction<CheckoutSession>('stripeGetCheckoutSession', { sessionId });
  const openedOn = session?.created ? session.created * 1000 : undefined;
  if (sessionId === (await getPreference(RECORDED_CHECKOUT))) return { openedOn, isNewlyPaid: false };
  for (const item of session?.line_items?.data ?? []) {
    const planId = item.price?.id;
    const price = Number(item.price?.unit_amount) / 100;
    if (!planId || !price) continue;
    trackPixelPurchase(String(price), 'USD', planId);
    void trackEvent('started_stripe_subscription', { price, planId });
  }
  kvApi.analytics?.kpi.revenue.purchaseSubscription();
  await setPreference(RECORDED_CHECKOUT, sessionId);
  return { openedOn, isNewlyPaid: Boolean(session) && session?.payment_status !== 'unpaid' };
}
