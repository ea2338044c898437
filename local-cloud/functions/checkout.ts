import { addMonths } from 'date-fns';
import { deployment } from '../../src/global/deployment/deployment';
import { discountedCents } from '../../src/global/stripe/coupon';
import { formatCents } from '../../src/global/stripe/money';
import type { StoredUserDoc } from '../../src/global/user-doc/user-doc';
import { grantAccess } from '../access/grant-access';
import { pageUrl } from '../addresses';
import type { Cloud } from '../cloud';
import { type CheckoutSession, findCoupon, findPrice } from '../payments/checkout-session';
import { isRunning, type PaymentCustomer, readCustomer } from '../payments/customer';
import { redirect, standInPage, unknownSessionPage } from '../payments/stand-in-page';
import { readById } from '../read-by-id';
import { json } from '../server/http';
import { type CloudFunction, callable, Refusal } from './cloud-function';

export const getStripeCoupon: CloudFunction = async ({ query }, { firestore }) => {
  const coupon = await findCoupon(firestore, query.get('couponId'));
  return json(coupon ?? { error: true, code: 'resource_missing', message: 'No such coupon.' });
};

/**
 * The request names a price and a coupon; what they are worth is known here alone. A `referral` may have a coupon as well,
 * which the member has seen taken off: a real backend asks the referral programme for it.
 */
export const stripeLaunchCheckout = callable(async (order, { uid }, { firestore }) => {
  const priceId = Array.isArray(order.line_items) ? order.line_items[0]?.price : undefined;
  const price = await findPrice(firestore, priceId, order.promoId);
  if (!price) return { err: 'No such price.' };
  const named = await findCoupon(firestore, order.coupon);
  // The member has seen the full price where a coupon can't be redeemed, and gets to see it once more before paying.
  const coupon = named?.valid ? named : undefined;

  const firstPayment = discountedCents(price.cents, coupon ?? {});
  const laterPayments = coupon?.duration === 'once' ? price.cents : firstPayment;
  const created = Math.floor(Date.now() / 1000);
  const session: CheckoutSession = { uid, price, firstPayment, laterPayments, isPaid: false, created };
  const { id } = await firestore.collection('checkoutSessions').add(session);
  return { id };
});

/** Only what was paid is a purchase to tell of. */
export const stripeGetCheckoutSession = callable(async ({ sessionId }, { uid }, { firestore }) => {
  const session = await readById<CheckoutSession>(firestore, 'checkoutSessions', sessionId);
  if (session?.uid !== uid || !session.isPaid) throw new Refusal('not-found', 'You have paid no such session.');
  const { created, price } = session;
  return { created, line_items: { data: [{ price: { id: price.id, unit_amount: price.cents } }] } };
});

/** In place of the payment service's browser library. The redirect ends when the member comes back to the page. */
export const paymentScript: CloudFunction = async () => ({
  headers: { 'Content-Type': 'text/javascript' },
  body: `window.Stripe = () => ({
    redirectToCheckout: ({ sessionId }) => new Promise((resolve) => {
      addEventListener('pageshow', resolve, { once: true });
      location.assign('${deployment.emulators.functionsUrl}/checkoutPage?session=' + encodeURIComponent(sessionId));
    }),
  });`,
});

/** In place of the payment service's page: the member pays or cancels. */
export const checkoutPage: CloudFunction = async ({ method, query }, cloud) => {
  const id = query.get('session') ?? '';
  const session = await readById<CheckoutSession>(cloud.firestore, 'checkoutSessions', id);
  if (!session) return unknownSessionPage();
  const success = redirect(`${pageUrl}/subscribe/success/${id}`);
  if (session.isPaid) return success;

  const link = { text: 'Cancel', href: `${pageUrl}/subscribe/cancel` };
  if (await isPayingAlready(cloud, session.uid)) {
    const text =
      'You have a running subscription, and nothing is charged twice. Change it under "Manage subscription".';
    return standInPage({ title: 'Checkout', text, link });
  }
  if (method === 'POST') {
    await pay(cloud, id, session);
    return success;
  }
  const text = `Kavora, ${session.price.months === 12 ? 'yearly' : 'monthly'} plan`;
  return standInPage({ title: 'Checkout', text, button: `Pay ${formatCents(session.firstPayment)}`, link });
};

async function isPayingAlready({ firestore }: Cloud, uid: string): Promise<boolean> {
  const status = (await readById<StoredUserDoc>(firestore, 'users', uid))?.currentAccountStatus;
  const isCharged = status?.subscription_status === 'active' && status.is_paying_customer === true;
  return isCharged || (await readCustomer(firestore, uid))?.status.subscription_status === 'active';
}

async function pay(cloud: Cloud, id: string, { uid, price, laterPayments }: CheckoutSession): Promise<void> {
  const { firestore } = cloud;
  // The second half of a double tap would add its months too.
  const isFirst = await firestore.runTransaction(async (transaction) => {
    const session = firestore.doc(`checkoutSessions/${id}`);
    if ((await transaction.get(session)).get('isPaid')) return false;
    transaction
      .update(session, { isPaid: true })
      .set(firestore.doc(`users/${uid}`), { account: { stripeId: `cus_${uid}` } }, { merge: true });
    return true;
  });
  if (!isFirst) return;
  const former = (await readCustomer(firestore, uid))?.status;
  const paidUntil = former && isRunning(former) ? former.expires_date : undefined;
  const status = await grantAccess(cloud, uid, {
    source: 'stripe',
    display_source: 'Kavora',
    subscription_translation_id: price.months === 12 ? 'KAVORA_YEARLY' : 'KAVORA_MONTHLY',
    product_id: price.id,
    is_paying_customer: true,
    auto_renew_status: true,
    // Whoever comes back after cancelling keeps the months that are paid.
    expires_date: addMonths(paidUntil || Date.now(), price.months).getTime(),
  });
  const customer: PaymentCustomer = { nextPayment: laterPayments, status };
  await firestore.doc(`paymentCustomers/${uid}`).set(customer);
}
