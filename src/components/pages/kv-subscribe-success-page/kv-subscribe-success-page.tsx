/*
 * Completes a checkout and shows either congratulations, with the subscription, any access code
 * and the store links, or a notice that no subscription was found. The store feeds the state from
 * connecting on, and the checkout is completed only after the first drawing, so the page starts
 * out by assuming success. The answer lands in isNothingGained, which render weighs against the
 * member's access. The buttons lead on through leave or leaveFor, which also take care of a
 * surrounding modal.
 */
import { Component, Element, h, Prop, State } from '@stencil/core';
import { completeCheckout } from '../../../actions/purchase';
import { paywallGoesOn } from '../../../global/paywall/paywall';
import type { CurrentAccountStatus } from '../../../global/purchases/account-status';
import { goTo } from '../../../global/routing/go-to';
import { trackSupportEvent } from '../../../global/support-chat/support-chat';
import { translate } from '../../../global/translations/translate';
import { closeModal } from '../../../global/ui/modals';
import type { SubscriptionState } from '../../../reducers/subscription';
import { accessOf } from '../../../reducers/subscription-rules';
import { appStore } from '../../../stores/app-store';
import { memberOf } from '../../../stores/member';
import { BackdropPage } from '../../shared/buying/backdrop-page/backdrop-page';
import { signedInAs } from '../../shared/buying/signed-in-as';
import { renderStoreLink } from '../../shared/marketing/marketing-panels';

/** Congratulates a member who has just gained access, and leads on. */
@Component({
  tag: 'kv-subscribe-success-page',
  styleUrls: ['../../shared/buying/backdrop-page/backdrop-page.css', 'kv-subscribe-success-page.css'],
})
export class KvSubscribeSuccessPage {
  @Element() el!: HTMLElement;

  /** The checkout that the member returns from. */
  @Prop() stripeSessionId?: string;

  @State() signedInAs = '';
  @State() status!: CurrentAccountStatus;
  @State() accessCode: string | undefined;
  @State() onboardingChoice: string | null = null;
  @State() subscription!: SubscriptionState;
  @State() isKnown = false;
  @State() displayAccessCodeInput = false;
  /** The checkout is none of this member's, or an old one. */
  @State() isNothingGained = false;

  private releaseStore?: () => void;

  connectedCallback() {
    // A member without entitlements gets an undefined accessCode, and the block about the code is
    // left out. isKnown stays false until memberOf finds a member, which keeps render from judging
    // access too early.
    this.releaseStore = appStore.mapStateToProps(this, (state) => ({
      signedInAs: signedInAs(state.auth.user, state.user.currentAccountStatus),
      status: state.user.currentAccountStatus,
      accessCode: state.user.entitlements?.allowPremium?.code,
      onboardingChoice: state.user.account.onboardingChoice,
      subscription: state.subscription,
      isKnown: Boolean(memberOf(state)),
    }));
  }

  /**
   * Runs once, after the first drawing, so neither the completion nor the support event is
   * repeated when the state changes.
   */
  componentDidLoad() {
    void this.completeCheckout();
    trackSupportEvent('subscribe_successful');
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  private async completeCheckout() {
    // The await covers the whole optional chain and the negation comes last. A false answer sets
    // the flag, and so does a missing store, which yields undefined.
    this.isNothingGained = !(await appStore.getStore()?.dispatch(completeCheckout(this.stripeSessionId)));
  }

  private async leaveFor(path: string) {
    // Awaited before closing, so that the page beneath has already changed when the modal goes
    // away.
    await goTo(path, 'root');
    // The page beneath the paywall may be the very one, and then nothing has closed it.
    await closeModal(this.el);
  }

  private leave = () => {
    // Here the modal just closes and no navigation follows, so the page beneath stays as it was.
    if (paywallGoesOn(this.el)) return closeModal(this.el);
    // Without an onboarding choice, null or empty, the member goes to the profile step, otherwise
    // home. renderWayOn picks its label by the same field, and the two have to agree.
    return this.leaveFor(this.onboardingChoice ? '/' : '/onboarding/profile');
  };

  private renderSubscription() {
    const { isUnnamed, label, sourceTranslation } = this.subscription;
    // accessOf is handed the component itself, so the state fields that it reads must keep their
    // names. Anything but 'has', or a subscription without a name, draws no entry.
    if (accessOf(this) !== 'has' || isUnnamed) return undefined;
    return (
      <ion-item class="subscription" lines="none">
        <ion-icon slot="start" name="checkmark-circle" color="success" aria-hidden="true" />
        <ion-label>
          <h2>{label}</h2>
          <p>{sourceTranslation}</p>
        </ion-label>
      </ion-item>
    );
  }

  /**
   * The parameter's name doubles as the key that translate receives, so renaming it would leave
   * the text without its code.
   */
  private renderAccessCode(access_code: string) {
    const isOpen = this.displayAccessCodeInput;
    // The button flips the value seen at this drawing, and the new state draws the input in or
    // out. An entered code is encoded for the path: 'a/b' becomes 'a%2Fb' and stays one segment.
    return [
      <small>
        {translate('ACCESS_GRANTED_VIA_CODE', { access_code })}{' '}
        <button
          type="button"
          class="text-link"
          aria-expanded={String(isOpen)}
          onClick={() => (this.displayAccessCodeInput = !isOpen)}
        >
          {translate('CLICK_HERE_TO_UPDATE')}
        </button>
      </small>,
      isOpen && (
        <kv-code-input
          placeholder={translate('ENTER_REFERRAL_CODE')}
          buttonText={translate('APPLY')}
          onApplyCode={({ detail }) => this.leaveFor(`/redeem/${encodeURIComponent(detail.code)}`)}
        />
      ),
    ];
  }

  /**
   * Filled when it is the main way on, and 'clear' beneath the button for the plans, where it
   * comes second.
   */
  private renderWayOn = (fill?: 'clear') => (
    <ion-button color="warning" expand="block" fill={fill} onClick={this.leave}>
      {this.onboardingChoice ? translate('EXPLORE_KAVORA') : translate('LETS_GET_STARTED')}
    </ion-button>
  );

  /** For a bookmark of this page, or a link that went round. */
  private renderNothingGained = () => (
    <BackdropPage>
      <h1>{translate('NO_SUBSCRIPTION')}</h1>
      <ion-button color="warning" expand="block" onClick={() => this.leaveFor('/subscribe')}>
        {translate('VIEW_SUBSCRIPTION_PLANS')}
      </ion-button>
      {this.renderWayOn('clear')}
    </BackdropPage>
  );

  private renderStores() {
    // Each store is linked twice, by a QR image and by a badge, and both links share one label.
    const [apple, google] = [translate('GET_KAVORA_ON_APP_STORE'), translate('GET_KAVORA_ON_GOOGLE_PLAY')];
    return (
      <div class="stores">
        {renderStoreLink('appStore', '/assets/img/apps/app-store-qr.png', apple)}
        {renderStoreLink('playStore', '/assets/img/apps/google-play-qr.png', google)}
        {renderStoreLink('appStore', '/assets/img/app-store.svg', apple)}
        {renderStoreLink('playStore', '/assets/img/play-store.svg', google)}
      </div>
    );
  }

  render() {
    const { status } = this;
    // What was just paid may take a moment to arrive.
    const mayHavePaid = this.stripeSessionId && !this.isNothingGained;
    // With a session id and no answer yet, mayHavePaid holds and the congratulations stay, even if
    // access still reads 'none'. Once the answer is negative, a known member with access 'none'
    // gets the notice. Without a session id, access alone decides.
    if (this.isKnown && accessOf(this) === 'none' && !mayHavePaid) return this.renderNothingGained();
    return (
      <BackdropPage>
        <h1>{translate('CONGRATULATIONS')}</h1>
        <p>{translate('SUCCESSFUL_SIGN_UP')}</p>
        {this.renderSubscription()}
        {this.renderWayOn()}
        {status.email && <small>{this.signedInAs}</small>}
        {this.accessCode && this.renderAccessCode(this.accessCode)}
        {this.renderStores()}
      </BackdropPage>
    );
  }
}
