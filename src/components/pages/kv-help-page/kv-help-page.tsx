/*
 * Builds the help centre from a list of sections, each with items that carry a label, an icon and
 * what a tap does. The list is put together anew on each render, so the language, the platform and
 * this week's workouts decide then which items are in it. Every item goes through the same
 * renderItem, so a new entry needs no markup of its own, only a place in sections.
 */
import { Component, h, State } from '@stencil/core';
import { trackEvent } from '../../../global/analytics/analytics';
import { kvApi } from '../../../global/content/content-client';
import { deployment } from '../../../global/deployment/deployment';
import { privacyPolicyUrl, termsOfServiceUrl } from '../../../global/deployment/product-pages';
import { openInAppBrowser, platform } from '../../../global/environment/environment';
import { shareLink } from '../../../global/share/share-link';
import { openPlayStoreReview, requestAppReview } from '../../../global/support-chat/app-review';
import { openHelpCenter, openSupportMessenger, trackSupportEvent } from '../../../global/support-chat/support-chat';
import { translate } from '../../../global/translations/translate';
import { presentAlert } from '../../../global/ui/alert';
import { workoutsThisWeek } from '../../../stores/recent-workout-logs';
import { FormSection } from '../../shared/inputs/form/form';
import { renderMenuHeader } from '../../shared/page-frames/menu-header/menu-header';

interface HelpItem {
  label: string;
  icon: string;
  /**
   * Runs on a tap. The page doesn't use the result, so a function has to deal with its own
   * outcome.
   */
  open: () => Promise<unknown>;
  /** Not earned yet. */
  isLocked?: boolean;
  /** How a tour of the support chat finds the item. */
  tourTarget?: string;
}

/**
 * Used for the lock and for the text that explains it, so the two can't name different numbers.
 */
const WORKOUTS_FOR_COMMUNITY = 5;

/**
 * For the entries that do no more than open a web page inside the app.
 */
const page = (label: string, icon: string, url: string): HelpItem => ({
  label,
  icon,
  open: () => openInAppBrowser(url),
});

async function askTrainer() {
  // Awaited first, so the two events are sent only when opening the messenger hasn't failed.
  await openSupportMessenger('ask-a-trainer');
  trackSupportEvent('ask_a_trainer');
  // Not awaited: the tap is done without waiting for the analytics.
  void trackEvent('opened_ask_a_trainer');
}

async function explainCommunityLock() {
  // What a locked community item does in place of opening the community: it names the number of
  // workouts that are needed.
  await presentAlert({
    header: translate('ALMOST_THERE'),
    message: translate('COMMUNITY_LOCKED', { count: WORKOUTS_FOR_COMMUNITY }),
    buttons: [translate('GOT_IT')],
  });
}

/** Answers, people who give them, and what members can do for us. */
@Component({ tag: 'kv-help-page', styleUrls: ['../../shared/inputs/form/form.css', 'kv-help-page.css'] })
export class KvHelpPage {
  @State() language = 'en';

  componentWillLoad() {
    // Read once for the life of the page. Without content, or without a language in it, the page
    // counts as English and so shows the community item.
    this.language = kvApi?.language ?? 'en';
  }

  /** It speaks English only. */
  private communityItems(): HelpItem[] {
    // An empty list adds nothing when sections spreads it, so the item is gone without leaving a
    // gap.
    if (this.language !== 'en') return [];
    // Four workouts this week give 4 < 5 and a locked item; with the fifth it opens. Only this
    // week's count, so it can lock again later.
    const isLocked = workoutsThisWeek() < WORKOUTS_FOR_COMMUNITY;
    // Chosen from the same value as the lock's look, so an item that looks locked never opens the
    // community.
    const open = isLocked ? explainCommunityLock : () => openInAppBrowser(deployment.productPages.community);
    return [{ label: translate('JOIN_COMMUNITY'), icon: 'logo-facebook', isLocked, open }];
  }

  private sections(): { title: string; items: HelpItem[] }[] {
    const { productPages, productSiteUrl } = deployment;
    const share = () =>
      shareLink({
        shareTitle: translate('CHECK_OUT_KAVORA'),
        shareText: translate('KAVORA_NEW_BEST_FRIEND'),
        url: productSiteUrl,
      });
    // The order here is the order on the page. Each rating entry is left out only on the other
    // system's platform: 'android' drops the App Store, 'ios' drops Google Play, and anything
    // else, such as the web, shows both.
    return [
      {
        title: translate('HAVE_A_QUESTION'),
        items: [
          ...this.communityItems(),
          { label: translate('FAQS'), icon: 'help-circle-outline', open: openHelpCenter },
          {
            label: translate('CONTACT_SUPPORT'),
            icon: 'chatbubbles-outline',
            open: () => openSupportMessenger('contact-support'),
          },
        ],
      },
      {
        title: translate('TRAINER_SUPPORT'),
        items: [
          {
            label: translate('ASK_A_TRAINER'),
            icon: 'fitness-outline',
            tourTarget: 'Ask a trainer',
            open: askTrainer,
          },
          page(translate('FITNESS_ARTICLES'), 'newspaper-outline', productPages.blog),
        ],
      },
      {
        title: translate('HELP_US_GROW'),
        items: [
          ...(platform === 'android'
            ? []
            : [{ label: translate('RATE_KAVORA_APP_STORE'), icon: 'logo-apple', open: requestAppReview }]),
          ...(platform === 'ios'
            ? []
            : [{ label: translate('RATE_KAVORA_GOOGLE_PLAY'), icon: 'logo-google', open: openPlayStoreReview }]),
          { label: translate('SHARE_KAVORA'), icon: 'share-social-outline', open: share },
        ],
      },
      {
        title: translate('FOLLOW_SOCIAL'),
        items: [
          page('Facebook', 'logo-facebook', productPages.facebook),
          page('Instagram', 'logo-instagram', productPages.instagram),
          page('LinkedIn', 'logo-linkedin', productPages.linkedIn),
        ],
      },
      {
        title: translate('READ_FINE_PRINT'),
        items: [
          page(translate('TERMS'), 'document-text-outline', termsOfServiceUrl),
          page(translate('PRIVACY'), 'lock-closed-outline', privacyPolicyUrl),
        ],
      },
    ];
  }

  /**
   * Handed to map as a bare function. Most items have no isLocked, which is turned into a plain
   * false for the class; a locked one keeps its click handler, since the tap has to explain the
   * lock.
   */
  private renderItem = ({ label, icon, open, isLocked, tourTarget }: HelpItem) => (
    <ion-item button detail class={{ locked: Boolean(isLocked) }} onClick={open} data-intercom-target={tourTarget}>
      <ion-icon slot="start" name={icon} aria-hidden="true" />
      <ion-label class="ion-text-wrap">{label}</ion-label>
    </ion-item>
  );

  render() {
    return [
      renderMenuHeader(translate('HELP_CENTER')),
      <ion-content>
        <main class="kv-form">
          {this.sections().map(({ title, items }) => (
            <FormSection title={title}>{items.map(this.renderItem)}</FormSection>
          ))}
        </main>
      </ion-content>,
    ];
  }
}
