/*
 * Puts a paywall ad and the payment plans before a visitor or member, and carries the chosen plan
 * on into the purchase. Store state flows in through mapStateToProps and requests go out through
 * dispatched actions, and both have to be in place before componentWillLoad picks the ad and asks
 * for plans. The plans are asked for again when the page is entered after having been left, and
 * when content arrives in another language or after a failure. Access gained meanwhile is watched
 * from connecting to disconnecting, and leads to the success page or closes the modal.
 */
import { Component, Element, h, Listen, Prop, State } from '@stencil/core';
import { getPaymentPlans, selectPaymentPlan } from '../../../actions/purchase';
import { applyStripeCouponCode } from '../../../actions/purchase-stripe';
import { logFirebaseEvent, trackEvent } from '../../../global/analytics/analytics';
import { attempt } from '../../../global/cloud/attempt';
import { kvApi } from '../../../global/content/content-client';
import { getPaywallAd, type PaywallAd } from '../../../global/paywall/paywall-ad';
import type { PaymentPlan } from '../../../global/purchases/payment-plan';
import { pushPage } from '../../../global/routing/go-to';
import { isPageShown } from '../../../global/routing/shown-page';
import { getRewardfulCouponId } from '../../../global/stripe/referral';
import { trackSupportEvent } from '../../../global/support-chat/support-chat';
import { translate } from '../../../global/translations/translate';
import { closeModal } from '../../../global/ui/modals';
import { appStore, type Dispatched } from '../../../stores/app-store';
import { setPreference } from '../../../stores/preferences';
import { leadOnAfter, onAccessGained, showSuccessPage } from '../../shared/buying/access-watch';
import { BackdropPage } from '../../shared/buying/backdrop-page/backdrop-page';
import { renderBackButton, renderIconButton } from '../../shared/page-frames/back-header/back-header';
import { renderMenuButton } from '../../shared/page-frames/menu-header/menu-header';
import { renderPaywallAdSlide } from './ad-slide';

/**
 * Reports one view of the ad under the same id. The promises are not awaited, so slow analytics
 * can't hold up the page. Only componentWillLoad calls it, which makes it one report per load of
 * the page.
 */
function logPageAnalytics({ id }: PaywallAd) {
  trackSupportEvent('view_purchase_screen', { ad_id: id });
  void trackEvent('view_purchase_screen', { ad_id: id });
  logFirebaseEvent('kv_fa_view_purchase_screen', { ad_id: id });
  void setPreference('last-ad-viewed', id);
}

/** The paywall, by its address or in a modal. */
@Component({
  tag: 'kv-subscribe-page',
  styleUrls: ['../../shared/buying/backdrop-page/backdrop-page.css', 'ad-slide.css', 'kv-subscribe-page.css'],
})
export class KvSubscribePage {
  @Element() el!: HTMLElement;

  /** The coupon that a link brings. */
  @Prop() couponId?: string;

  @State() paymentPlans: PaymentPlan[] = [];
  @State() paymentPlanLoadingError: string | null = null;
  @State() freeWorkoutsLeft = 0;
  @State() isSignedOut = false;
  @State() gender: string | null = null;
  @State() kavoraAd: PaywallAd | null = null;

  getPaymentPlans!: Dispatched<typeof getPaymentPlans>;
  selectPaymentPlan!: Dispatched<typeof selectPaymentPlan>;
  applyStripeCouponCode!: Dispatched<typeof applyStripeCouponCode>;

  /**
   * Chosen on loading and kept: a gender or kavoraAd that changes in the store later doesn't swap
   * the slide by itself. It is no state, so setting it draws nothing.
   */
  private activeAd!: PaywallAd;
  /**
   * Never set back: after the first leaving, each entry asks for the plans again.
   */
  private wasCovered = false;
  /** The language of the offer, or nothing when it has to begin anew. */
  private offeredIn?: string;
  private releaseStore?: () => void;
  private stopWatchingAccess?: () => void;

  connectedCallback() {
    appStore.mapDispatchToProps(this, { getPaymentPlans, selectPaymentPlan, applyStripeCouponCode });
    // A visitor counts as signed out only once authLoaded is true. Until then isSignedOut stays
    // false, so a member whose sign-in is still being read isn't given the visitor's back button.
    this.releaseStore = appStore.mapStateToProps(this, ({ auth, purchase, subscription, user, experiments }) => ({
      isSignedOut: auth.authLoaded && !auth.isAuthenticated,
      paymentPlans: purchase.paymentPlans,
      paymentPlanLoadingError: purchase.paymentPlanLoadingError,
      freeWorkoutsLeft: subscription.freeWorkoutsLeft,
      gender: user.profile.gender,
      kavoraAd: experiments.kavoraAd,
    }));
    // The second callback does nothing on a page of its own, where closest finds no modal and
    // closeModal isn't reached.
    this.stopWatchingAccess = onAccessGained(
      () => showSuccessPage(this.el),
      () => this.el.closest('ion-modal') && closeModal(this.el),
    );
  }

  componentWillLoad() {
    // Needs the gender and kavoraAd that connectedCallback has just mapped from the store.
    this.activeAd = getPaywallAd(this.kavoraAd, this.gender, kvApi.language);
    logPageAnalytics(this.activeAd);
    // Not awaited, since Stencil would hold back the first drawing for a returned promise. The
    // page shows its loading sign meanwhile.
    void this.offerPlans();
  }

  disconnectedCallback() {
    this.releaseStore?.();
    this.stopWatchingAccess?.();
  }

  @Listen('ionViewWillLeave')
  noteCovered() {
    this.wasCovered = true;
  }

  /** The page that covered this one may have put its own plans on offer. */
  @Listen('ionViewWillEnter')
  offerAgain() {
    // The first entry is skipped, because componentWillLoad has already asked.
    if (this.wasCovered) void this.offerPlans();
  }

  /** Other content comes too, and would take the plans away until the store has answered. */
  @Listen('kvApiDataRefresh', { target: 'window' })
  offerTranslated() {
    // With plans asked for in 'de' and content arriving in 'de', nothing happens. Content in 'en'
    // asks again, and so does 'de' after a loading error or a failed coupon, which clears
    // offeredIn. A hidden page leaves it to its next entry.
    const isOffered = kvApi.textLanguage === this.offeredIn && !this.paymentPlanLoadingError;
    if (isOffered || !isPageShown(this.el)) return;
    this.activeAd = getPaywallAd(this.kavoraAd, this.gender, kvApi.language);
    void this.offerPlans();
  }

  private async offerPlans() {
    // Set before the wait, so that content arriving in the same language while the plans load
    // doesn't start a second request.
    this.offeredIn = kvApi.textLanguage;
    await this.getPaymentPlans();
    // The link's coupon goes before the referral's, and an empty one counts as none.
    const coupon = this.couponId || getRewardfulCouponId();
    // The catch sits inside the attempt, so offerLater can mark the offer as unfinished before
    // attempt gets the error.
    if (coupon) await attempt('coupon', () => this.applyStripeCouponCode(coupon).catch(this.offerLater));
  }

  /** Nobody answered for the coupon. Content that comes tells that the network may be back. */
  private offerLater = (error: unknown) => {
    this.offeredIn = undefined;
    // Thrown on, or attempt would take the failed coupon for an applied one.
    throw error;
  };

  /** A referral's coupon reaches the checkout by way of the referral. */
  private buy = ({ detail: plan }: CustomEvent<PaymentPlan>) =>
    leadOnAfter(this.el, () => this.selectPaymentPlan(plan, this.couponId));

  private renderPlans() {
    // Plans that are there win over an error, so a failed reload doesn't take them off the page.
    if (this.paymentPlans.length) {
      // Sorted as a copy, because sort works in place and the array belongs to the store. The
      // longest period comes first: 1, 12, 3 becomes 12, 3, 1.
      return (
        <kv-plan-offer plans={[...this.paymentPlans].sort((a, b) => b.period - a.period)} onPlanChosen={this.buy}>
          <button type="button" class="text-link" onClick={() => pushPage(this.el, 'kv-referral-code-page')}>
            {translate('I_HAVE_CODE')}
          </button>
        </kv-plan-offer>
      );
    }
    // Neither plans nor an error means that the answer is still awaited.
    if (!this.paymentPlanLoadingError) return <kv-loading />;
    return (
      <kv-zero-state labelText={this.paymentPlanLoadingError}>
        <ion-icon slot="icon" name="warning" aria-hidden="true" />
      </kv-zero-state>
    );
  }

  private renderWayOut() {
    // Looked up on each drawing, as the same component serves as a page and within a modal.
    if (this.el.closest('ion-modal')) {
      return renderIconButton('close', translate('CLOSE'), () => closeModal(this.el));
    }
    // Visitors have no menu.
    return this.isSignedOut ? renderBackButton('/') : renderMenuButton();
  }

  render() {
    return (
      <BackdropPage start={this.renderWayOut()}>
        {renderPaywallAdSlide(this.activeAd, this.freeWorkoutsLeft)}
        {this.renderPlans()}
      </BackdropPage>
    );
  }
}
