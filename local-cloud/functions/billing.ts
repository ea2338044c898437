import type { Firestore } from 'firebase-admin/firestore';
import { deployment } from '../../src/global/deployment/deployment';
import type { StoredUserDoc } from '../../src/global/user-doc/user-doc';
import { pageUrl } from '../addresses';
import { YEARLY_PRICE } from '../payments/checkout-session';
import { redirect, standInPage, unknownSessionPage } from '../payments/stand-in-page';
import { readById } from '../read-by-id';
import { type CloudFunction, callable, Refusal } from './cloud-function';

const billingAddress = (sessionId: string) => `${deployment.emulators.functionsUrl}/billingPage?session=${sessionId}`;

/** The status of a subscription that was bought on the web; nothing for any other. */
async function webSubscriptionStatus(firestore: Firestore, uid: string) {
  const status = (await readById<StoredUserDoc>(firestore, 'users', uid))?.currentAccountStatus;
  return status?.source === 'stripe' ? status.subscription_status : undefined;
}

/** For the caller's own subscription, whichever customer the request names. */
export const stripeLaunchBillingPortal = callable(async (_data, { uid }, { firestore }) => {
  if (!(await webSubscriptionStatus(firestore, uid))) throw new Refusal('not-found', 'You are no customer.');
  const { id } = await firestore.collection('billingSessions').add({ uid });
  return { url: billingAddress(id) };
});

export const stripeGetUpcomingInvoice = callable(async (_data, { uid }, { firestore }) => {
  if ((await webSubscriptionStatus(firestore, uid)) !== 'active') throw new Refusal('not-found', 'Nothing is due.');
  const customer = await readById<{ nextPayment: number }>(firestore, 'paymentCustomers', uid);
  // Sample members never went through the checkout.
  return { total: customer?.nextPayment ?? YEARLY_PRICE.cents };
});

/** In place of the payment service's billing portal: the member cancels the subscription, or takes that back. */
export const billingPage: CloudFunction = async ({ method, query }, { firestore }) => {
  const id = query.get('session') ?? '';
  const session = await readById<{ uid: string }>(firestore, 'billingSessions', id);
  if (!session) return unknownSessionPage();
  const status = await webSubscriptionStatus(firestore, session.uid);
  const page = { title: 'Billing', link: { text: 'Return to Kavora', href: `${pageUrl}/account/subscription` } };
  if (status !== 'active' && status !== 'expiring')
    return standInPage({ ...page, text: 'No subscription is running.' });

  if (method === 'POST') {
    // The address says what is wanted, so that a second tap does not undo the first.
    const renews = query.has('resume');
    const currentAccountStatus = { subscription_status: renews ? 'active' : 'expiring', auto_renew_status: renews };
    await firestore.doc(`users/${session.uid}`).set({ currentAccountStatus }, { merge: true });
    return redirect(billingAddress(id));
  }
  return standInPage(
    status === 'active'
      ? { ...page, text: 'Your subscription renews by itself.', button: 'Cancel subscription' }
      : { ...page, text: 'Your subscription is cancelled.', button: 'Resume', action: `${billingAddress(id)}&resume` },
  );
};
