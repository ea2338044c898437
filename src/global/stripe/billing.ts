import { Capacitor } from '@capacitor/core';
import { callCloudFunction } from '../cloud/call-cloud-function';
import { deployment } from '../deployment/deployment';
import { openInAppBrowser } from '../environment/environment';
import { openSupportMessenger } from '../support-chat/support-chat';
import { translate } from '../translations/translate';
import { whileLoading } from '../ui/loading';

const askSupport = () => openSupportMessenger('stripe-billing', translate('ASK_ABOUT_SUBSCRIPTION'));

let isOpening = false;

/** Opens the page where web subscribers change their card or cancel; the support chat where that fails. Call it in the tap. */
export async function openStripeBillingPortal(stripeId?: string): Promise<void> {
  if (!stripeId) return askSupport();
  if (isOpening) return;
  isOpening = true;
  // Browsers allow a new tab only in the tap itself, before its address is known.
  const tab = Capacitor.isNativePlatform() ? null : window.open();
  if (tab) tab.opener = null;
  try {
    const portal = await whileLoading(() =>
      callCloudFunction<{ url?: string }>('stripeLaunchBillingPortal', { stripeId }),
    );
    if (!portal?.url) throw new Error('no address');
    if (tab) tab.location.replace(portal.url);
    else await openInAppBrowser(portal.url);
  } catch (error) {
    console.error('billing portal not opened', error);
    if (tab && !window.Intercom) {
      // Without the chat the help site says how to reach us, and browsers open no second tab for one tap.
      tab.location.replace(deployment.productPages.helpSite);
    } else {
      tab?.close();
      await askSupport();
    }
  } finally {
    isOpening = false;
  }
}

/** What is due next, its total in cents; null when it can't be had. */
export async function getUpcomingInvoice(): Promise<{ total: number } | null> {
  try {
    return (await callCloudFunction<{ total: number }>('stripeGetUpcomingInvoice')) ?? null;
  } catch (error) {
    console.warn('no upcoming invoice', error);
    return null;
  }
}
