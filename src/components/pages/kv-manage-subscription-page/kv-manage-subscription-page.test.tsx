/*
 * Renders the page with a loaded, active subscription of the given source for a member who has a
 * Stripe id, and compares the captions of the buttons standing directly in its column.
 */
import { expect, h, it, render } from '@stencil/vitest';
import type { UserAccount } from '../../../global/user-doc/user-doc';
import { startTestStore } from '../../../stores/testing/test-store';
import './kv-manage-subscription-page';

it.each([
  ['code', 'a member with a code who is still charged on the web', 'MANAGE_SUBSCRIPTION'],
  ['stripe', 'a subscriber, once', 'MANAGE_SUBSCRIPTION UPDATE_CC CANCEL_SUBSCRIPTION'],
])('with the source "%s" it leads to the billing page: %s', async (source, _who, buttons) => {
  startTestStore({
    subscription: { subscriptionLoaded: true, hasAccess: true, status: 'active', source },
    user: { account: { stripeId: 'cus_1' } as UserAccount },
  });
  const { root } = await render(<kv-manage-subscription-page />);
  // The captions are joined in page order, so a doubled button fails too.
  expect([...root.querySelectorAll('.column > ion-button')].map(({ textContent }) => textContent).join(' ')).toBe(
    buttons,
  );
});
