/*
 * Sends a link out by one of two paths. A native app whose web view has navigator.share waits for
 * the system sheet and is done. Everywhere else an action sheet opens, and each way of sharing in
 * it starts its work first, then reports the choice to support chat and analytics. The Facebook
 * and mail addresses are built from the same options as the sheets.
 */
import { Capacitor } from '@capacitor/core';
import { Share } from '@capacitor/share';
import { AnalyticsEvent, trackEvent } from '../analytics/analytics';
import { trackSupportEvent } from '../support-chat/support-chat';
import { translate } from '../translations/translate';
import { presentActionSheet } from '../ui/action-sheet';
import { presentModal } from '../ui/modals';
import { copyToClipboard } from './copy-to-clipboard';

export interface ShareOptions {
  shareTitle: string;
  /** Stands before the link. */
  shareText?: string;
  url: string;
}

/**
 * Without a shareText the result starts with a space.
 */
const withLink = ({ shareText = '', url }: ShareOptions) => `${shareText} ${url}`;

const facebookLink = ({ url }: ShareOptions): string =>
  `https://www.facebook.com/sharer/sharer.php?u=${encodeURIComponent(url)}`;

/**
 * Encoding keeps an & or # in a title or link from ending its field early: "Push & pull" travels
 * as Push%20%26%20pull.
 */
const mailLink = (options: ShareOptions): string =>
  `mailto:?subject=${encodeURIComponent(options.shareTitle)}&body=${encodeURIComponent(withLink(options))}`;

/** Hands a link to the phone's share sheet, or offers the ways that a browser has. */
export async function shareLink(options: ShareOptions): Promise<void> {
  const { shareTitle, url } = options;
  if (Capacitor.isNativePlatform() && 'share' in navigator) {
    const result = await Share.share({ dialogTitle: 'Kavora', title: shareTitle, text: withLink(options), url });
    console.debug('successful share', result);
    return;
  }

  // Details are spread last, so an entry named method or url would replace the one given here.
  const track = (method: string, details: Record<string, unknown> = {}) =>
    trackEvent(AnalyticsEvent.attemped_to_share, { method, url, ...details });
  // Not awaited: shareLink resolves without waiting for a choice.
  void presentActionSheet({
    cssClass: 'left-align',
    buttons: [
      {
        text: translate('COPY'),
        icon: 'copy',
        handler: () => {
          // Silence covers success alone; a refused copy still brings up an alert.
          void copyToClipboard({ text: url, showSuccessToast: false });
          trackSupportEvent('copied_link', { url });
          track('copy');
        },
      },
      {
        text: translate('SHARE_ON', { platform: 'Facebook' }),
        icon: 'logo-facebook',
        handler: () => {
          // Opened directly in the click handler, since browsers tend to block windows that no
          // user action asked for.
          window.open(facebookLink(options), '_blank', 'noopener');
          trackSupportEvent('attemped_to_share_on_facebook');
          track('facebook');
        },
      },
      {
        text: translate('EMAIL_FRIEND'),
        icon: 'mail',
        handler: () => {
          window.open(mailLink(options), '_blank', 'noopener');
          trackSupportEvent('attemped_to_share_on_email');
          track('email');
        },
      },
      {
        text: translate('SHARE_WITH_CLASSROOM'),
        icon: 'school',
        handler: () => {
          void presentModal('kv-google-classroom-share-modal', { url }, { backdropDismiss: true });
          trackSupportEvent('attemped_to_share_on_google_classroom');
          track('share', { name: shareTitle });
        },
      },
      { text: translate('CANCEL'), icon: 'close', role: 'cancel' },
    ],
  });
}
