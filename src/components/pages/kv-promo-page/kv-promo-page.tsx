import { Component, Element, h, Listen, Prop, State } from '@stencil/core';
import { selectPaymentPlan, setPaymentPlans } from '../../../actions/purchase';
import { applyStripeCouponCode } from '../../../actions/purchase-stripe';
import { trackEvent } from '../../../global/analytics/analytics';
import { todayDayKey } from '../../../global/clock/days';
import { attempt } from '../../../global/cloud/attempt';
import { kvApi } from '../../../global/content/content-client';
import { sanitizeHtml } from '../../../global/html/sanitize';
import { PageReads } from '../../../global/pages/page-reads';
import { isSameOffer, type Promo, promoHasEnded } from '../../../global/promos/promo';
import { getPromo, getPromoForStep } from '../../../global/promos/promo-documents';
import { planOfPromo } from '../../../global/purchases/offered-plans';
import type { PaymentPlan } from '../../../global/purchases/payment-plan';
import { isPageShown } from '../../../global/routing/shown-page';
import { showToast } from '../../../global/toast/toast';
import { translate } from '../../../global/translations/translate';
import { whileStaying } from '../../../global/ui/while-staying';
import { appStore, type Dispatched } from '../../../stores/app-store';
import { leadOnAfter, onAccessGained, showSuccessPage } from '../../shared/buying/access-watch';
import { BackdropPage } from '../../shared/buying/backdrop-page/backdrop-page';
import { signedInAs } from '../../shared/buying/signed-in-as';
import { renderBackButton } from '../../shared/page-frames/back-header/back-header';
import { renderMenuButton } from '../../shared/page-frames/menu-header/menu-header';

function whyNotSold(promo?: Promo): string | undefined {
  if (promo && promoHasEnded(promo, todayDayKey())) return translate('PROMO_EXPIRED');
  return promo?.paymentPlans?.length ? undefined : translate('INVALID_PROMO');
}

/** A sales page that staff wrote, with plans of its own. */
@Component({
  tag: 'kv-promo-page',
  styleUrls: ['../../shared/buying/backdrop-page/backdrop-page.css', 'kv-promo-page.css'],
})
export class KvPromoPage {
  @Element() el!: HTMLElement;

  @Prop() promoId = '';

  /** Staff look at it from their list. */
  @Prop() preview = false;

  @State() isSignedOut = false;
  @State() signedInAs = '';
  @State() paymentPlans: PaymentPlan[] = [];
  @State() promo?: Promo;
  @State() isLookedUp = false;

  selectPaymentPlan!: Dispatched<typeof selectPaymentPlan>;
  setPaymentPlans!: Dispatched<typeof setPaymentPlans>;
  applyStripeCouponCode!: Dispatched<typeof applyStripeCouponCode>;

  private reads = new PageReads(this);
  /** The language of the offer, or nothing when it has to begin anew. */
  private offeredIn?: string;
  private releaseStore?: () => void;
  private stopWatchingAccess?: () => void;

  connectedCallback() {
    appStore.mapDispatchToProps(this, { selectPaymentPlan, setPaymentPlans, applyStripeCouponCode });
    this.releaseStore = appStore.mapStateToProps(this, (state) => ({
      isSignedOut: state.auth.authLoaded && !state.auth.isAuthenticated,
      signedInAs: signedInAs(state.auth.user, state.user.currentAccountStatus),
      paymentPlans: state.purchase.paymentPlans,
    }));
    this.stopWatchingAccess = onAccessGained(() => this.preview || showSuccessPage(this.el));
  }

  componentWillLoad() {
    void trackEvent('viewed_promo_screen', { promo_id: this.promoId });
    void this.reads.once(
      'promo',
      () => getPromo(this.promoId),
      (promo) => this.offer(promo),
    );
  }

  disconnectedCallback() {
    this.reads.end();
    this.releaseStore?.();
    this.stopWatchingAccess?.();
  }

  /** The page that covered this one may have put its own plans on offer. */
  @Listen('ionViewWillEnter')
  offerAgain() {
    if (this.promo) this.offer(this.promo);
  }

  /** Other content comes too, and would show the full price again until the coupon has answered. */
  @Listen('kvApiDataRefresh', { target: 'window' })
  offerTranslated() {
    if (kvApi.textLanguage !== this.offeredIn) this.offerAgain();
  }

  private offer(promo?: Promo) {
    this.promo = promo;
    this.isLookedUp = true;
    // While it waits under another page, that one's plans are on offer.
    if (whyNotSold(promo) || !promo?.paymentPlans || !isPageShown(this.el)) return;
    this.offeredIn = kvApi.textLanguage;
    this.setPaymentPlans(promo.paymentPlans.map(planOfPromo));
    const { couponId } = promo;
    if (couponId) void attempt('coupon', () => this.applyStripeCouponCode(couponId).catch(this.offerLater));
  }

  /** Nobody answered for the coupon. Content that comes tells that the network may be back. */
  private offerLater = (error: unknown) => {
    this.offeredIn = undefined;
    throw error;
  };

  private buy = async ({ detail: plan }: CustomEvent<PaymentPlan>) => {
    // A second tap has seen the same offer as the first, which may have brought a new one by now.
    const seen = this.promo;
    const answer = await whileStaying(async () => ({
      promo: await getPromoForStep(this.promoId).catch(() => seen),
    }));
    if (!answer) return;
    const { promo } = answer;
    // It has ended or has other prices since it was opened: it is shown as it is now, and nothing is bought.
    const isEnded = Boolean(whyNotSold(promo));
    if (isEnded || !isSameOffer(promo, seen)) {
      const isNews = this.promo === seen;
      this.offer(promo);
      // A row that only changes its price is easily missed.
      if (isNews && !isEnded) await showToast({ message: translate('PROMO_CHANGED'), color: 'dark', duration: 5000 });
      return;
    }
    const choose = () => this.selectPaymentPlan(plan, promo?.couponId, this.promoId);
    await (this.preview ? choose() : leadOnAfter(this.el, choose));
  };

  private renderOffer() {
    if (this.reads.hasFailed()) return <kv-load-failed onRetry={this.reads.retry} />;
    // Asked anew each time: the page may stand open until after the last day.
    const refusal = this.isLookedUp && whyNotSold(this.promo);
    if (refusal) {
      return (
        <kv-zero-state labelText={refusal}>
          <ion-icon slot="icon" name="warning" aria-hidden="true" />
          <ion-button slot="button" href="/subscribe">
            {translate('VIEW_SUBSCRIPTION_PLANS')}
          </ion-button>
        </kv-zero-state>
      );
    }
    if (!this.promo) return <kv-loading />;
    return [
      <div class="pitch" innerHTML={sanitizeHtml(this.promo.html?.[kvApi.language])} />,
      <kv-plan-offer plans={this.paymentPlans} onPlanChosen={this.buy}>
        <small>{this.isSignedOut ? translate('NOT_SIGNED_IN') : this.signedInAs}</small>
      </kv-plan-offer>,
    ];
  }

  private renderWayOut() {
    if (this.preview) return renderBackButton('/view-promos');
    // Visitors have no menu.
    return this.isSignedOut ? renderBackButton('/') : renderMenuButton();
  }

  render() {
    return <BackdropPage start={this.renderWayOut()}>{this.renderOffer()}</BackdropPage>;
  }
}
