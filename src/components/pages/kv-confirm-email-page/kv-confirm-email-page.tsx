import { Component, Element, h, State } from '@stencil/core';
import { refreshUserAuth, sendEmailVerification } from '../../../actions/auth';
import type { AuthUser } from '../../../global/auth/auth-user';
import { attempt } from '../../../global/cloud/attempt';
import { leavePage } from '../../../global/pages/leave-page';
import { translate } from '../../../global/translations/translate';
import { closeModal } from '../../../global/ui/modals';
import { appStore, type Dispatched } from '../../../stores/app-store';
import { renderMailNotice, renderResendButton } from '../../shared/account/confirm-email';
import { renderBackToolbar } from '../../shared/page-frames/back-header/back-header';

/** Says that the mail which confirms the address was sent, and sends it again. */
@Component({ tag: 'kv-confirm-email-page' })
export class KvConfirmEmailPage {
  @Element() el!: HTMLElement;

  @State() user!: AuthUser;
  @State() verifyEmailSent = true;

  refreshUserAuth!: Dispatched<typeof refreshUserAuth>;
  sendEmailVerification!: Dispatched<typeof sendEmailVerification>;
  private releaseStore?: () => void;

  connectedCallback() {
    appStore.mapDispatchToProps(this, { refreshUserAuth, sendEmailVerification });
    this.releaseStore = appStore.mapStateToProps(this, ({ auth }) => ({
      user: auth.user,
      verifyEmailSent: auth.verifyEmailSent,
    }));
  }

  disconnectedCallback() {
    this.releaseStore?.();
    // However the member leaves, the link may have been opened by now.
    void attempt('account', () => this.refreshUserAuth());
  }

  private done = () => {
    const stack = this.el.closest('ion-nav');
    // The sponsor's gate closes for a confirmed address only, so there this page goes and the gate stays.
    const closesModal = stack && stack.root !== 'kv-confirm-required-page';
    return closesModal ? closeModal(this.el) : leavePage(this.el, '/account/profile');
  };

  render() {
    const done = <ion-button onClick={this.done}>{translate('DONE')}</ion-button>;
    return [
      <ion-header>{renderBackToolbar(translate('CONFIRM_EMAIL'), '/account/profile', done)}</ion-header>,
      <ion-content class="ion-padding">
        <div class="kv-page-message">
          {renderMailNotice(this, translate('CONFIRM_EMAIL_SENT'))}
          {renderResendButton(this)}
        </div>
      </ion-content>,
    ];
  }
}
