import { Component, Element, h, State } from '@stencil/core';
import { refreshUserAuth, sendEmailVerification, signOut } from '../../../actions/auth';
import type { AuthUser } from '../../../global/auth/auth-user';
import { showToast } from '../../../global/toast/toast';
import { translate } from '../../../global/translations/translate';
import { showAlert } from '../../../global/ui/alert';
import { closeModal } from '../../../global/ui/modals';
import { appStore, type Dispatched } from '../../../stores/app-store';

/** Stands before the application until a member whose sponsor asks for it has confirmed the address, or signs out. */
@Component({ tag: 'kv-confirm-required-page' })
export class KvConfirmRequiredPage {
  @Element() el!: HTMLElement;

  @State() user!: AuthUser;
  @State() isBusy = false;

  refreshUserAuth!: Dispatched<typeof refreshUserAuth>;
  sendEmailVerification!: Dispatched<typeof sendEmailVerification>;
  signOut!: Dispatched<typeof signOut>;
  private releaseStore?: () => void;

  connectedCallback() {
    appStore.mapDispatchToProps(this, { refreshUserAuth, sendEmailVerification, signOut });
    this.releaseStore = appStore.mapStateToProps(this, ({ auth }) => ({ user: auth.user }));
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  private check = async () => {
    await this.refreshUserAuth();
    if (this.user.emailVerified) await closeModal(this.el);
    else await showAlert('Please click link in email to confirm email');
  };

  private resend = async () => {
    await this.sendEmailVerification();
    await showToast({ message: translate('EMAIL_ON_ITS_WAY'), duration: 3000, color: 'dark' });
  };

  private async run(request: () => Promise<void>) {
    this.isBusy = true;
    try {
      await request();
    } catch (error) {
      console.error('address not confirmed', error);
      await showAlert(translate('THERE_WAS_AN_ERROR'));
    } finally {
      this.isBusy = false;
    }
  }

  render() {
    return [
      <ion-header>
        <ion-toolbar>
          <ion-title>{translate('CONFIRM_EMAIL')}</ion-title>
        </ion-toolbar>
      </ion-header>,
      <ion-content class="ion-padding">
        <div class="kv-page-message">
          <ion-icon name="mail-outline" aria-hidden="true" />
          <h2>Your corporate sponsor requires you to verify your email.</h2>
          <p>{translate('CONFIRM_EMAIL_DESC', { email: this.user.email })}</p>
          <ion-button disabled={this.isBusy} onClick={() => this.run(this.check)}>
            I verified my email
          </ion-button>
          <ion-button fill="outline" disabled={this.isBusy} onClick={() => this.run(this.resend)}>
            {translate('RESEND_EMAIL')}
          </ion-button>
          <ion-button fill="clear" color="medium" onClick={() => this.signOut()}>
            {translate('SIGN_OUT')}
          </ion-button>
        </div>
      </ion-content>,
    ];
  }
}
