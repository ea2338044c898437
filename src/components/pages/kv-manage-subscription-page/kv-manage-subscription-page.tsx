/*
 * Shows a member's subscription with its next price and the buttons to change it, all fed from the
 * store. The store mapping also derives `nextCharge`, and each change of that string starts a new
 * read of the upcoming invoice, whose total ends up on the plan card. When the in-app browser
 * closes, the subscription is checked again, so that changes made there come back through the
 * store.
 */
import { Browser } from '@capacitor/browser';
import { Capacitor, type PluginListenerHandle } from '@capacitor/core';
import { Component, h, State, Watch } from '@stencil/core';
import { checkActiveSubscription } from '../../../actions/subscription';
import { assetsBaseUrl } from '../../../global/deployment/deployment';
import { sanitizeHtml } from '../../../global/html/sanitize';
import { PageReads } from '../../../global/pages/page-reads';
import { restorePurchases } from '../../../global/purchases/restore-purchases';
import { getUpcomingInvoice } from '../../../global/stripe/billing';
import { formatCents } from '../../../global/stripe/money';
import { translate } from '../../../global/translations/translate';
import type { SubscriptionState } from '../../../reducers/subscription';
import { accessOf } from '../../../reducers/subscription-rules';
import { appStore, type Dispatched } from '../../../stores/app-store';
import { renderYouthButton } from '../../shared/marketing/marketing-panels';
import { renderBackToolbar } from '../../shared/page-frames/back-header/back-header';
import { renderSubscriptionActions } from './subscription-actions';

const YOUTH_VIDEO = `${assetsBaseUrl}/video/marketing/2018-kavora-youth-initiative.mp4`;

/**
 * The result serves as a key for the price: store updates that leave label and expiration alone
 * give an equal string and so no new read, while a new `expiration` gives another string and
 * another read.
 */
function describeNextCharge({ subscriptionLoaded, source, status, label, expiration }: SubscriptionState) {
  return subscriptionLoaded && source === 'stripe' && status === 'active' ? `${label} ${expiration}` : undefined;
}

/** The member's subscription, and the ways to change it. */
@Component({ tag: 'kv-manage-subscription-page', styleUrl: 'kv-manage-subscription-page.css' })
export class KvManageSubscriptionPage {
  @State() subscription!: SubscriptionState;
  @State() stripeId: string | undefined;
  /** What the payment service will charge for and when; nothing where it charges no more. */
  @State() nextCharge: string | undefined;
  @State() loadingPrice = false;
  @State() price?: string;

  checkActiveSubscription!: Dispatched<typeof checkActiveSubscription>;

  private reads = new PageReads();
  private browserListener?: Promise<PluginListenerHandle>;
  private releaseStore?: () => void;

  connectedCallback() {
    appStore.mapDispatchToProps(this, { checkActiveSubscription });
    this.releaseStore = appStore.mapStateToProps(this, ({ subscription, user }) => ({
      subscription,
      stripeId: user.account.stripeId,
      nextCharge: describeNextCharge(subscription),
    }));
    // The member may have changed something in the billing portal or a store.
    this.browserListener = Browser.addListener('browserFinished', () => this.checkActiveSubscription());
  }

  /**
   * Stencil runs no watcher merely because a component loads, so the first read is asked for here.
   * Calling `readPrice` again does no harm, as it starts afresh each time.
   */
  componentWillLoad() {
    this.readPrice();
  }

  disconnectedCallback() {
    this.reads.end();
    this.releaseStore?.();
    // The listener's handle comes as a promise, and the page may be gone before it arrives.
    // Waiting for it here removes the listener in that case too.
    void this.browserListener?.then((listener) => listener.remove());
  }

  @Watch('nextCharge')
  readPrice() {
    this.reads.end();
    // The old price goes before the new read begins, so the card shows its spinner and not the
    // amount of an earlier charge. Without a next charge there is neither spinner nor price.
    this.price = undefined;
    this.loadingPrice = Boolean(this.nextCharge);
    if (!this.nextCharge) return;
    void this.reads.once('invoice', getUpcomingInvoice, (invoice) => {
      // The spinner ends even if no invoice comes, which leaves the card without a price. An
      // invoice with a total of 0 still shows its amount.
      this.loadingPrice = false;
      if (invoice) this.price = formatCents(invoice.total);
    });
  }

  private renderStatus() {
    const { source, status, isUnnamed, label, description, sourceTranslation } = this.subscription;
    // These members get a message in place of the card, whatever their status.
    if (source === 'before-paid-only') {
      // biome-ignore lint/a11y/useHeadingContent: the markup is its content
      return <h2 innerHTML={sanitizeHtml(translate('LOYAL_MEMBER_MESSAGE'))} />;
    }
    // Every status but "active" and "forever" marks the card as an error, so "expiring" is marked
    // just like "expired".
    return (
      <kv-payment-plan-card
        // Until the record of a code or a payment comes, the label is that of the plan before.
        label={isUnnamed ? translate('KAVORA_PREMIUM') : (label ?? undefined)}
        loadingPrice={this.loadingPrice}
        price={this.price}
        description={description ?? undefined}
        subText={(status !== 'none' && sourceTranslation) || undefined}
        tappable={false}
        error={status !== 'active' && status !== 'forever'}
      />
    );
  }

  /**
   * Status and actions wait for the loaded subscription, since both depend on its source. The
   * button to restore purchases doesn't wait.
   */
  render() {
    const { subscriptionLoaded, source } = this.subscription;
    return [
      <ion-header>{renderBackToolbar(translate('MANAGE_SUBSCRIPTION'), '/account')}</ion-header>,
      <ion-content>
        <div class="column">
          {renderYouthButton(YOUTH_VIDEO)}
          {subscriptionLoaded ? (
            [this.renderStatus(), renderSubscriptionActions(this.subscription, this.stripeId)]
          ) : (
            <kv-loading />
          )}
          {Capacitor.isNativePlatform() && (
            <ion-button expand="block" fill="outline" onClick={restorePurchases}>
              {translate('RESTORE_PURCHASES')}
            </ion-button>
          )}
          {accessOf(this) === 'none' && source !== 'hlv' && (
            <ion-button expand="block" fill="clear" href="/subscribe">
              {translate('PRICING')}
            </ion-button>
          )}
        </div>
      </ion-content>,
    ];
  }
}
