/*
 * Tells the member that a workout's first files didn't load and offers a way on. On a phone the
 * main button leads to the settings, on the web it reloads the page. Both dialogs share one modal
 * with a button to dismiss it.
 */
import { AnalyticsEvent, trackEvent } from '../global/analytics/analytics';
import { platform } from '../global/environment/environment';
import { goTo } from '../global/routing/go-to';
import { trackSupportEvent } from '../global/support-chat/support-chat';
import { translate } from '../global/translations/translate';
import { presentModal } from '../global/ui/modals';

async function showDialog(texts: {
  messageTitle: string;
  message: string;
  primaryCTAText: string;
  primaryCTAFunction: () => void;
}) {
  const props = { ...texts, secondaryCTAText: translate('DISMISS'), backgroundImage: '/assets/img/error.jpg' };
  await presentModal('kv-small-modal', props, { cssClass: 'kv-small-modal' });
}

/** The workout's first files could not be loaded: the member can try again from here. */
export async function showPreloadingError(): Promise<void> {
  // Reported before the platforms part, so both count; calling showPreloadingErrorWeb directly
  // reports nothing.
  trackSupportEvent('preloading_error');
  void trackEvent(AnalyticsEvent.preloading_error);
  if (platform === 'web') return showPreloadingErrorWeb();
  return showDialog({
    messageTitle: translate('PRELOADING_ERROR'),
    message: translate('PRELOADING_ERROR_DESC'),
    primaryCTAText: translate('RETURN_TO_SETTINGS'),
    primaryCTAFunction: () => goTo('/settings'),
  });
}

export const showPreloadingErrorWeb = (): Promise<void> =>
  showDialog({
    messageTitle: translate('THERE_WAS_AN_ERROR'),
    message: translate('PRELOADING_ERROR'),
    primaryCTAText: translate('RELOAD'),
    // The arrow function keeps reload bound to location; handed over bare, it would lose its
    // receiver and throw.
    primaryCTAFunction: () => location.reload(),
  });
