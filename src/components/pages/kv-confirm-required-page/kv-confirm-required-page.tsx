/*
 * Holds the member at a modal until the address is confirmed. The store feeds the user and the
 * state of the mail into the page, and the mapped actions change them there. On loading it makes
 * sure that a mail was sent, and on each entering it refreshes the user. Only the button's check
 * closes the modal from here, after a refresh that shows the address as confirmed.
 */
import { Component, Element, h, Listen, State } from '@stencil/core';
import { ensureVerificationSent, refreshUserAuth, sendEmailVerification, signOut } from '../../../actions/auth';
import type { AuthUser } from '../../../global/auth/auth-user';
import { signInErrorText } from '../../../global/auth/sign-in-errors';
import { attempt } from '../../../global/cloud/attempt';
import { translate } from '../../../global/translations/translate';
import { showAlert } from '../../../global/ui/alert';
import { closeModal } from '../../../global/ui/modals';
import { appStore, type Dispatched } from '../../../stores/app-store';
import { renderMailNotice, renderResendButton } from '../../shared/account/confirm-email';
import { openAccountPage } from '../../shared/account/open-account-page';
import { FormSection, LinkRow } from '../../shared/inputs/form/form';

/** Stands before the application until a member whose sponsor asks for it has confirmed the address, or signs out. */
@Component({
  tag: 'kv-confirm-required-page',
  styleUrls: ['kv-confirm-required-page.css', '../../shared/inputs/form/form.css'],
})
export class KvConfirmRequiredPage {
  @Element() el!: HTMLElement;

  @State() user!: AuthUser;
  @State() verifyEmailSent = true;
  @State() isChecking = false;

  ensureVerificationSent!: Dispatched<typeof ensureVerificationSent>;
  refreshUserAuth!: Dispatched<typeof refreshUserAuth>;
  /**
   * Not called in this class: the component itself is handed to the helpers for the notice and the
   * resend button, together with its user and verifyEmailSent.
   */
  sendEmailVerification!: Dispatched<typeof sendEmailVerification>;
  signOut!: Dispatched<typeof signOut>;
  private releaseStore?: () => void;

  connectedCallback() {
    // The actions must be in place before componentDidLoad and the entering event, which call
    // them.
    appStore.mapDispatchToProps(this, { ensureVerificationSent, refreshUserAuth, sendEmailVerification, signOut });
    this.releaseStore = appStore.mapStateToProps(this, ({ auth: { user, verifyEmailSent } }) => ({
      user,
      verifyEmailSent,
    }));
  }

  componentDidLoad() {
    void this.ensureVerificationSent();
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  @Listen('ionViewDidEnter')
  refresh() {
    // Brings the shown address up to date, for instance after it was changed on the account page.
    // It doesn't close the modal, even if the address is confirmed by then.
    void attempt('account', () => this.refreshUserAuth());
  }

  private check = async () => {
    // Disables the button, so that a second tap can't start another check while this one runs.
    this.isChecking = true;
    try {
      await this.refreshUserAuth();
      // Read only after the refresh, since the store mapping replaces the user; a copy taken
      // before the await would still be the old one.
      if (this.user.emailVerified) await closeModal(this.el);
      else await showAlert(translate('CLICK_LINK_TO_CONFIRM'));
    } catch (error) {
      console.error('address not confirmed', error);
      // A failed refresh ends here with its own text, apart from the hint for an address that is
      // merely not confirmed yet.
      await showAlert(signInErrorText(error));
    } finally {
      // Runs on each way out, so the button can be used again after an error too.
      this.isChecking = false;
    }
  };

  render() {
    return [
      <ion-header>
        <ion-toolbar>
          <ion-title>{translate('CONFIRM_EMAIL')}</ion-title>
        </ion-toolbar>
      </ion-header>,
      <ion-content class="ion-padding">
        <div class="kv-page-message">
          {renderMailNotice(this, translate('SPONSOR_REQUIRES_CONFIRMED_EMAIL'))}
          <FormSection>
            <LinkRow
              label={translate('CHANGE_EMAIL')}
              note={this.user.email}
              icon="create-outline"
              onClick={() => openAccountPage(this.el, 'kv-edit-email-page')}
            />
            <LinkRow label={translate('SIGN_OUT')} icon="log-out-outline" onClick={() => this.signOut()} />
          </FormSection>
          {renderResendButton(this)}
          <ion-button disabled={this.isChecking} onClick={this.check}>
            {translate('I_VERIFIED_MY_EMAIL')}
          </ion-button>
        </div>
      </ion-content>,
    ];
  }
}
