/*
 * Takes an insurer's member from a welcome, through a check of their code and last name, to an
 * answer that depends on what the check returned. No step is stored by name: `renderStep` derives
 * it from `activate` and `membership` on each render, so the handlers only set state and the next
 * render shows what follows. The account side comes from the app store for as long as the page is
 * connected. Once that reports a subscription from a settled insurer source, the page leads on to
 * the success path after rendering.
 */
import { Component, Element, h, State } from '@stencil/core';
import type { AuthUser } from '../../../global/auth/auth-user';
import {
  applyMembership,
  INSURER_NAMES,
  isSettledInsurerSource,
  verifyMembership,
  type ZorvanSignupResponse,
} from '../../../global/partners/insurers';
import { sponsorLogoUrl } from '../../../global/partners/partner-logos';
import { DEFAULT_ACCOUNT_STATUS } from '../../../global/purchases/account-status';
import { getQueryParam } from '../../../global/routing/address';
import { translate } from '../../../global/translations/translate';
import { appStore } from '../../../stores/app-store';
import { signedInAs, signedInUser } from '../../shared/buying/signed-in-as';
import { submitting } from '../../shared/inputs/form/form';
import { applyAccess, isSubscribed, leadOn, runStep, SUCCESS_PATH } from '../../shared/sponsored/landing/activation';
import { SponsorLanding } from '../../shared/sponsored/landing/landing-frame';
import {
  renderAction,
  renderAlreadyActive,
  renderGoToWorkouts,
  renderNoMatch,
  renderSignedIn,
  renderSignOut,
  renderSponsorWelcome,
  renderVerification,
} from '../../shared/sponsored/landing/landing-steps';

/** Where members of a health insurer activate the access that it pays for. The path names the insurer. */
@Component({
  tag: 'kv-zorvan-signup-page',
  styleUrls: ['../../shared/inputs/form/form.css', '../../shared/sponsored/landing/landing.css'],
})
export class KvZorvanSignupPage {
  @Element() el!: HTMLElement;

  @State() activate = false;
  /**
   * Both inputs start from the address, so a link can fill in the form; typing then overwrites
   * these fields.
   */
  @State() uniqueId = getQueryParam('id1', true);
  @State() lastName = getQueryParam('id2', true);
  /** What the last verification found. */
  @State() membership?: ZorvanSignupResponse;
  /**
   * While undefined, a verified membership leads to the account step instead of the button that
   * applies the access.
   */
  @State() member: AuthUser | undefined;
  @State() isSubscribed = false;
  @State() status = DEFAULT_ACCOUNT_STATUS;

  /**
   * For a path such as /zorvan/signup the pieces are '', 'zorvan' and 'signup', so index 1 is the
   * insurer. The logo and the source of the access use this code as it stands.
   */
  private partnerCode = location.pathname.split('/')[1];
  /**
   * A code without an entry takes the name of `zorvan`. Fields are initialised in order, so this
   * one has to stay below `partnerCode`.
   */
  private partnerName = INSURER_NAMES[this.partnerCode] ?? INSURER_NAMES.zorvan;
  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, (state) => ({
      isSubscribed: isSubscribed(state),
      status: state.user.currentAccountStatus,
      member: signedInUser(state),
    }));
  }

  /**
   * Runs after each render, so it covers both a member who arrives with access and one whose
   * access reaches the store later on this page.
   */
  componentDidRender() {
    if (this.isSettled()) leadOn(this.el, SUCCESS_PATH);
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  /** An insurer provides the member's access already. */
  private isSettled = () => this.isSubscribed && isSettledInsurerSource(this.status.source);

  /**
   * The answer is assigned only once `verifyMembership` resolves. If that rejects, `membership`
   * keeps its value and the form stays on show.
   */
  private verify = submitting(() =>
    runStep(async () => (this.membership = await verifyMembership(this.uniqueId, this.lastName))),
  );

  /**
   * The order of the checks matters: a membership that was redeemed gets the "already active"
   * answer even if it carries no subscription, and only then does a lacking `subscriptionUid`
   * count as no match.
   */
  private renderAnswer(membership: ZorvanSignupResponse) {
    if (membership.redeemedByUid) return [renderAlreadyActive(), this.member && renderSignOut()];
    if (!membership.subscriptionUid) {
      // Clearing the answer brings the form back, with the code and name still filled in because
      // they are kept apart from it.
      return renderNoMatch(translate('LAST_NAME_ID_ERROR'), () => (this.membership = undefined));
    }
    const { member } = this;
    // When the store reports a member, the page renders again and passes this line with the same
    // membership, so nobody has to verify twice.
    if (!member) return <kv-sponsored-account asksFirst preparedToken={membership.tokenToCreateLogin} />;
    const apply = () => applyAccess(this.el, { source: this.partnerCode }, () => applyMembership(membership));
    return renderSignedIn(
      [signedInAs(member, this.status, this.status.display_source)],
      this.isSettled()
        ? renderGoToWorkouts()
        : renderAction(translate('APPLY_PARTNER_ACCESS', { partner: this.partnerName }), apply),
    );
  }

  private renderStep() {
    // Nothing sets `activate` back to false, so the welcome does not return while this element
    // lives.
    if (!this.activate) {
      const offer = translate('KAVORA_FREE_ACCESS_PROVIDED_BY', { name: this.partnerName });
      return renderSponsorWelcome(offer, () => (this.activate = true));
    }
    if (this.membership) return this.renderAnswer(this.membership);
    return renderVerification(
      [
        { label: translate('ENTER_CODE'), value: this.uniqueId, onInput: (code) => (this.uniqueId = code) },
        {
          label: translate('LAST_NAME'),
          autocomplete: 'family-name',
          value: this.lastName,
          onInput: (name) => (this.lastName = name),
        },
      ],
      this.verify,
    );
  }

  render() {
    return (
      <SponsorLanding
        logoUrl={sponsorLogoUrl(this.partnerCode)}
        sponsorName={this.partnerName}
        activate={this.activate}
      >
        {this.renderStep()}
      </SponsorLanding>
    );
  }
}
