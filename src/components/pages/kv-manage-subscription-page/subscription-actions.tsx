/*
 * Chooses the buttons under a subscription, first by its source and, where the source has no case
 * of its own, by its status. A member with a Stripe id whose access comes from elsewhere also gets
 * a way into the web billing portal. Source "stripe" is left out of that second part, because its
 * own case already has the same button.
 */
import { AppLauncher } from '@capacitor/app-launcher';
import { h } from '@stencil/core';
import { trackEvent } from '../../../global/analytics/analytics';
import { deployment } from '../../../global/deployment/deployment';
import { isProductionAppUrl, openInAppBrowser, platform } from '../../../global/environment/environment';
import { showSubscribeModal } from '../../../global/paywall/paywall';
import { openStripeBillingPortal } from '../../../global/stripe/billing';
import { openSupportMessenger } from '../../../global/support-chat/support-chat';
import { translate } from '../../../global/translations/translate';
import { presentActionSheet } from '../../../global/ui/action-sheet';
import type { SubscriptionState } from '../../../reducers/subscription';

const { appleSubscriptionsUrl, googleSubscriptionsUrl, hlvStore } = deployment.payments;

/**
 * Each entry is both the key of the button's text and the reason sent to analytics, so renaming
 * one changes both.
 */
const CANCEL_REASONS = [
  'TOO_EXPENSIVE',
  'APP_NOT_WORKING',
  'POOR_EXPERIENCE',
  'LACKING_MOTIVATION',
  'FOUND_OTHER_OPTION',
];

/**
 * Choosing a reason cancels nothing by itself: it is tracked, and the member goes on to the
 * billing portal.
 */
const askWhyCancel = (stripeId?: string) =>
  presentActionSheet({
    header: translate('WHY_CANCEL'),
    buttons: CANCEL_REASONS.map((reason) => ({
      text: translate(reason),
      // Returns nothing, so the action sheet closes without waiting for the tracking or the
      // portal.
      handler() {
        void trackEvent('tapped_cancel_stripe', { reason });
        void openStripeBillingPortal(stripeId);
      },
    })),
  });

async function openGooglePlay(): Promise<void> {
  // Browsers have no apps to launch, and Safari opens a tab only during the tap.
  const isOpen =
    platform !== 'web' && (await AppLauncher.openUrl({ url: googleSubscriptionsUrl }).catch(console.warn))?.completed;
  // On the web nothing has been awaited up to here, so the tab still opens within the tap.
  // Elsewhere this is the way out when the launch isn't completed or fails: `console.warn` returns
  // undefined, and so `isOpen` is falsy.
  if (!isOpen) await openInAppBrowser(googleSubscriptionsUrl);
}

const renderButton = (text: string, onClick: () => unknown) => (
  <ion-button expand="block" onClick={onClick}>
    {text}
  </ion-button>
);

/** For what leads to where the subscription can be ended. */
const renderRedButton = (text: string, onClick: () => unknown) => (
  <ion-button expand="block" fill="outline" color="danger" onClick={onClick}>
    {text}
  </ion-button>
);

const renderStoreActions = (source: string, open: () => unknown) => [
  <p>{translate('SUBSCRIPTION_SOURCE', { source })}</p>,
  renderRedButton(translate('MANAGE_SOURCE_SUBSCRIPTION', { source }), open),
];

/** Who once subscribed on the web may still be charged, whoever gives the access now. */
export const renderSubscriptionActions = (subscription: SubscriptionState, stripeId?: string) => [
  renderPresentActions(subscription, stripeId),
  stripeId &&
    subscription.source !== 'stripe' && [
      <p>{translate('WEB_SUBSCRIPTION_DESC')}</p>,
      renderButton(translate('MANAGE_SUBSCRIPTION'), () => openStripeBillingPortal(stripeId)),
    ],
];

/** A subscription is managed where it was bought. */
function renderPresentActions({ source, status }: SubscriptionState, stripeId?: string) {
  // Sources without a case, such as "code", fall through to the checks of the status below.
  switch (source) {
    case 'stripe':
      return [
        renderButton(translate('MANAGE_SUBSCRIPTION'), () => openStripeBillingPortal(stripeId)),
        renderButton(translate('UPDATE_CC'), () => openStripeBillingPortal(stripeId)),
        renderRedButton(translate('CANCEL_SUBSCRIPTION'), () => askWhyCancel(stripeId)),
      ];
    case 'apple':
      return renderStoreActions('Apple', () => openInAppBrowser(appleSubscriptionsUrl));
    case 'google':
      return renderStoreActions('Google', openGooglePlay);
    case 'hlv':
      return [
        <p>
          {translate('MANAGE_SOURCE_SUBSCRIPTION_AT_URL', { source_store_name: 'HLV Store', url: hlvStore.domain })}
        </p>,
        renderRedButton(translate('GO_TO_HLV_STORE'), () =>
          openInAppBrowser(isProductionAppUrl() ? hlvStore.productionUrl : hlvStore.testUrl),
        ),
      ];
  }
  if (status === 'none') return renderButton(translate('VIEW_SUBSCRIPTION_PLANS'), () => showSubscribeModal());
  // An active subscription gives false, which renders nothing. With source "code", status "active"
  // and a Stripe id, the only button is thus the one that `renderSubscriptionActions` adds for the
  // web.
  const mayRenew = status === 'expired' || status === 'expiring' || status === 'forever';
  return mayRenew && renderButton(translate('CONTACT_TO_RENEW'), () => openSupportMessenger('subscribe'));
}
