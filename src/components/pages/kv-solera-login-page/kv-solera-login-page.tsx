/*
 * Leads a visitor with a lookup key from a welcome through the account to applying the access. The
 * key is looked up as soon as the page loads, and the step to show is worked out anew at each
 * render from that answer, the tap on the welcome and the account in the store. A change of the
 * store, such as a finished sign-in, therefore moves the page on without a call from here.
 */
import { Component, Element, h, State } from '@stencil/core';
import type { AuthUser } from '../../../global/auth/auth-user';
import { hasAccount } from '../../../global/auth/known-address';
import {
  applySoleraAccess,
  lookUpSoleraKey,
  type SoleraAuthResult,
  trackSoleraAccess,
} from '../../../global/partners/solera';
import { DEFAULT_ACCOUNT_STATUS } from '../../../global/purchases/account-status';
import { getQueryParam } from '../../../global/routing/address';
import { translate } from '../../../global/translations/translate';
import { appStore } from '../../../stores/app-store';
import { signedInAs, signedInUser } from '../../shared/buying/signed-in-as';
import { applyAccess, isSubscribed, leadOn, SUCCESS_PATH } from '../../shared/sponsored/landing/activation';
import { LinkLanding } from '../../shared/sponsored/landing/landing-frame';
import {
  renderAction,
  renderGoToWorkouts,
  renderInvalidLink,
  renderLinkWelcome,
  renderSignedIn,
} from '../../shared/sponsored/landing/landing-steps';

/** Where Solera's members arrive with their key, and get its access in a new account or in the one that they have. */
@Component({
  tag: 'kv-solera-login-page',
  styleUrls: ['../../shared/inputs/form/form.css', '../../shared/sponsored/landing/landing.css'],
})
export class KvSoleraLoginPage {
  @Element() el!: HTMLElement;

  @State() activate = false;
  /** Whose key it is; nothing while that is being looked up. */
  @State() lookup?: SoleraAuthResult & { isKnown: boolean };
  @State() member: AuthUser | undefined;
  @State() isSubscribed = false;
  @State() status = DEFAULT_ACCOUNT_STATUS;

  /**
   * Read once from the address. Without it nothing is looked up, and the visitor is led to the
   * start page after the first render.
   */
  private lookupKey = getQueryParam('lookupKey');
  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, (state) => ({
      isSubscribed: isSubscribed(state),
      member: signedInUser(state),
      status: state.user.currentAccountStatus,
    }));
  }

  componentWillLoad() {
    if (this.lookupKey) void this.lookUp();
  }

  /**
   * The missing key is tested first, so even a subscriber goes to the start page without one,
   * rather than to the success page.
   */
  componentDidRender() {
    if (!this.lookupKey) leadOn(this.el, '/');
    else if (this.isSubscribed) leadOn(this.el, SUCCESS_PATH);
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  private async lookUp() {
    const result = await lookUpSoleraKey(this.lookupKey);
    // A key without a token is in use. Where the check fails, the sign-up finds out.
    const isKnown = !result.customToken || (await hasAccount(result.user?.email).catch(() => false));
    // Set in one go, so that no render sees the key's owner without isKnown.
    this.lookup = { ...result, isKnown };
  }

  private renderStep() {
    const { lookup, member, status } = this;
    // The order matters: the welcome stays until both the answer and the tap are there, then a key
    // without a user ends as invalid, and only after that does it count whether somebody is signed
    // in.
    if (!lookup || !this.activate) {
      return renderLinkWelcome(!lookup, () => (this.activate = true), translate('NO_CC_REQUIRED'));
    }
    const { user, customToken, isKnown } = lookup;
    if (!user) return renderInvalidLink(translate('PARTNER_CODE_INVALID'));
    if (!member) {
      return (
        <kv-sponsored-account
          email={user.email}
          isKnown={isKnown}
          preparedToken={customToken}
          afterCreation={trackSoleraAccess}
        />
      );
    }
    const apply = () => applyAccess(this.el, { source: 'solera' }, () => applySoleraAccess(user, this.lookupKey));
    // An account whose access already comes from solera gets the way to the workouts instead of a
    // second application.
    return renderSignedIn(
      [signedInAs(member, status, status.display_source, user.given_name)],
      status.source === 'solera' ? renderGoToWorkouts() : renderAction(translate('APPLY_ACCESS'), apply),
    );
  }

  render() {
    return <LinkLanding>{this.renderStep()}</LinkLanding>;
  }
}
