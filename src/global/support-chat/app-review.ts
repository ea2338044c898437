/*
 * Asks for a store rating, by the phone's own dialog or by opening a store page, and then reports
 * the attempt to both the support chat and analytics. The report follows only when the dialog or
 * page call has resolved, so a rejected call goes uncounted. Whether a rating was given isn't
 * known here.
 */
import { Capacitor, registerPlugin } from '@capacitor/core';
import { trackEvent } from '../analytics/analytics';
import { deployment } from '../deployment/deployment';
import { openInAppBrowser } from '../environment/environment';
import { trackSupportEvent } from './support-chat';

/** The phone's own dialog for a rating. */
const AppReview = registerPlugin<{ requestReview(): Promise<void> }>('InAppReview');

/** Asks for a rating in the store. */
export async function requestAppReview(): Promise<void> {
  if (Capacitor.isNativePlatform() && Capacitor.isPluginAvailable('InAppReview')) await AppReview.requestReview();
  else await openInAppBrowser(deployment.productPages.appStore);
  reviewAttempted();
}

export async function openPlayStoreReview(): Promise<void> {
  await openInAppBrowser(deployment.productPages.playStore);
  reviewAttempted();
}

function reviewAttempted() {
  trackSupportEvent('attempted_to_review');
  void trackEvent('attempted_to_review');
}
