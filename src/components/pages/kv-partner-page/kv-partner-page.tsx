/*
 * Takes a visitor from a partner's link to an account with the code redeemed. The link is decoded
 * while the welcome is already on screen; after the visitor goes on, the page shows an invalid
 * link, a member's confirmation or the account form. Both the confirmation and a newly created
 * account end in the same redeeming, which submits the code through the store. Leaving for the
 * success page is left to the watch on access.
 */
import { Component, Element, h, Prop, State } from '@stencil/core';
import { submitAccessCode } from '../../../actions/access-code';
import { trackWellhubEvent } from '../../../actions/workout-player-analytics';
import type { AuthUser } from '../../../global/auth/auth-user';
import { hasAccount } from '../../../global/auth/known-address';
import { QUIETLY } from '../../../global/cloud/settle-write';
import { accessCodeLogoUrl } from '../../../global/partners/partner-logos';
import { decodePartnerParams, type PartnerParams } from '../../../global/partners/partner-params';
import type { NewAccess } from '../../../global/purchases/replace-access';
import { getQueryParam } from '../../../global/routing/address';
import { translate } from '../../../global/translations/translate';
import { updateUserAccountDoc } from '../../../global/user-doc/user-doc-writes';
import { appStore } from '../../../stores/app-store';
import { onAccessGained } from '../../shared/buying/access-watch';
import { signedInAs, signedInUser } from '../../shared/buying/signed-in-as';
import { AccessRefused, applyAccess, leadOn, SUCCESS_PATH } from '../../shared/sponsored/landing/activation';
import { LinkLanding } from '../../shared/sponsored/landing/landing-frame';
import {
  renderAction,
  renderInvalidLink,
  renderLinkWelcome,
  renderSignedIn,
} from '../../shared/sponsored/landing/landing-steps';

/** Where a partner's link leads: the visitor gets into an account, and the code in the address is redeemed for it. */
@Component({
  tag: 'kv-partner-page',
  styleUrls: ['../../shared/inputs/form/form.css', '../../shared/sponsored/landing/landing.css'],
})
export class KvPartnerPage {
  @Element() el!: HTMLElement;

  /** The access code. */
  @Prop() partnerCode = '';

  /**
   * Set by the welcome's button. Until then even a member or a broken link sees the welcome.
   */
  @State() activate = false;
  /** What the link says about the visitor; nothing while it is being decoded. */
  @State() visitor?: PartnerParams & { isKnown?: boolean; isInvalid?: boolean };
  /**
   * Undefined for a visitor, who then gets the account form instead of the confirmation.
   */
  @State() member: AuthUser | undefined;
  @State() signedInAs = '';

  private releaseStore?: () => void;
  private stopWatchingAccess?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, (state) => ({
      member: signedInUser(state),
      signedInAs: signedInAs(state.auth.user, state.user.currentAccountStatus),
    }));
    // Access that the member had before is no reason to leave: the code is yet to be redeemed.
    this.stopWatchingAccess = onAccessGained(() => leadOn(this.el, SUCCESS_PATH));
  }

  componentWillLoad() {
    // Not returned, so the first render doesn't wait for the decoding and the welcome can show
    // that it is under way.
    void this.decodeLink();
  }

  disconnectedCallback() {
    this.releaseStore?.();
    this.stopWatchingAccess?.();
  }

  /**
   * Sets the visitor once, after both the decoding and the account lookup, so the form never sees
   * an address without knowing whether it has an account. An error in either step counts as an
   * invalid link.
   */
  private async decodeLink() {
    const email = getQueryParam('encryptedEmail', true);
    try {
      // The Wellhub id is read only beside an address; a link without encryptedEmail goes on with
      // nothing known about the visitor.
      const decoded = email ? await decodePartnerParams({ email, wellhubId: getQueryParam('gpw_id', true) }) : {};
      this.visitor = { ...decoded, isKnown: await hasAccount(decoded?.email) };
    } catch (error) {
      console.error('partner link not decoded', error);
      this.visitor = { isInvalid: true };
    }
  }

  /**
   * A member's confirmation names the code as the new access; a new account passes nothing. Both
   * submit the same code.
   */
  private redeem = (access?: NewAccess) => applyAccess(this.el, access, () => this.submitCode());

  /**
   * A truthy answer from the dispatch means success. Anything else, a missing store included,
   * becomes an error that carries the store's reason or else a general text.
   */
  private async submitCode() {
    if (await appStore.getStore()?.dispatch(submitAccessCode(this.partnerCode))) return;
    throw new AccessRefused(appStore.getState()?.purchase.referralCodeErrorText ?? translate('THERE_WAS_AN_ERROR'));
  }

  /**
   * Redeeming isn't awaited, so the Wellhub id is stored and the sign-up reported however the code
   * fares. Visitors without that id stop after the redeeming.
   */
  private welcomeNewMember = () => {
    void this.redeem();
    const gymPassId = this.visitor?.wellhubId;
    if (!gymPassId) return;
    void updateUserAccountDoc({ gymPassId }, QUIETLY);
    void trackWellhubEvent(gymPassId, 'signup');
  };

  private renderStep() {
    const { visitor, member } = this;
    // Someone who goes on before the decoding is done stays on the welcome, and the next step
    // follows by itself once the visitor is set.
    if (!visitor || !this.activate) {
      return renderLinkWelcome(!visitor, () => (this.activate = true), translate('NO_CC_REQUIRED'));
    }
    // Stands before the check for a member, so being signed in doesn't get a broken link as far as
    // the confirmation.
    if (visitor.isInvalid) return renderInvalidLink(translate('PARTNER_CODE_INVALID'));
    if (member) {
      const texts = [translate('APPLY_ACCESS_TO_ACCOUNT'), this.signedInAs];
      return renderSignedIn(
        texts,
        renderAction(translate('APPLY'), () => this.redeem({ code: this.partnerCode })),
      );
    }
    // An address from the link is filled in and can't be changed; without one the visitor types
    // their own.
    return (
      <kv-sponsored-account
        email={visitor.email}
        isEmailFixed={Boolean(visitor.email)}
        isKnown={visitor.isKnown}
        submitLabel={translate('SIGN_UP_WITH', { source: translate('EMAIL') })}
        afterCreation={this.welcomeNewMember}
      />
    );
  }

  render() {
    return (
      <LinkLanding logoUrl={accessCodeLogoUrl(this.partnerCode)} sponsorName={this.partnerCode}>
        {this.renderStep()}
      </LinkLanding>
    );
  }
}
