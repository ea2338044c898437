/*
 * Lets members look after a running subscription. The application first asks for a portal, which
 * stores a session with the caller's uid and returns the page's address; the page then knows the
 * member by that session alone, without a sign-in. Cancelling and resuming change the payment
 * record and, where it applies, the member's access.
 */
import { deployment } from '../../src/global/deployment/deployment';
import { pageUrl } from '../addresses';
import { isRunning, readCustomer } from '../payments/customer';
import { redirect, standInPage, unknownSessionPage } from '../payments/stand-in-page';
import { readById } from '../read-by-id';
import { type CloudFunction, callable, Refusal } from './cloud-function';

const billingAddress = (sessionId: string) => `${deployment.emulators.functionsUrl}/billingPage?session=${sessionId}`;

/** For the caller's own subscription, whichever customer the request names, and whoever gives them access now. */
export const stripeLaunchBillingPortal = callable(async (_data, { uid }, { firestore }) => {
  if (!(await readCustomer(firestore, uid))) throw new Refusal('not-found', 'You are no customer.');
  const { id } = await firestore.collection('billingSessions').add({ uid });
  return { url: billingAddress(id) };
});

export const stripeGetUpcomingInvoice = callable(async (_data, { uid }, { firestore }) => {
  const customer = await readCustomer(firestore, uid);
  // A cancelled subscription is 'expiring' and has no further payment, so it is refused just like
  // a missing customer.
  if (customer?.status.subscription_status !== 'active') throw new Refusal('not-found', 'Nothing is due.');
  return { total: customer.nextPayment };
});

/** In place of the payment service's billing portal: the member cancels the subscription, or takes that back. */
export const billingPage: CloudFunction = async ({ method, query }, { firestore }) => {
  const id = query.get('session') ?? '';
  const session = await readById<{ uid: string }>(firestore, 'billingSessions', id);
  if (!session) return unknownSessionPage();
  const own = (await readCustomer(firestore, session.uid))?.status;
  const page = { title: 'Billing', link: { text: 'Return to Kavora', href: `${pageUrl}/account/subscription` } };
  if (!own || !isRunning(own)) return standInPage({ ...page, text: 'No subscription is running.' });

  if (method === 'POST') {
    // The address says what is wanted, so that a second tap does not undo the first.
    const renews = query.has('resume');
    // `expires_date` is left out, so cancelling does not shorten the time already paid for.
    const change = { subscription_status: renews ? 'active' : 'expiring', auto_renew_status: renews };
    const member = firestore.doc(`users/${session.uid}`);
    // Access may come from elsewhere by now, such as an organisation's access code. Then only the
    // payment record changes, and that other access keeps its status.
    const isInUse = (await member.get()).get('currentAccountStatus.source') === 'stripe';
    // The merge replaces these two fields and keeps the rest of each status. Where the access is
    // not from here, the second entry is just `false`, which `Promise.all` lets through.
    await Promise.all([
      firestore.doc(`paymentCustomers/${session.uid}`).set({ status: change }, { merge: true }),
      isInUse && member.set({ currentAccountStatus: change }, { merge: true }),
    ]);
    // Leads back to the address without `resume`; a post to that one counts as cancelling again.
    return redirect(billingAddress(id));
  }
  return standInPage(
    own.subscription_status === 'active'
      ? { ...page, text: 'Your subscription renews by itself.', button: 'Cancel subscription' }
      : { ...page, text: 'Your subscription is cancelled.', button: 'Resume', action: `${billingAddress(id)}&resume` },
  );
};
