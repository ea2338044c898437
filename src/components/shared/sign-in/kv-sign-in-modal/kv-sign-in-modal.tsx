import { Component, Element, h, Prop, State, Watch } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';
import { closeModal } from '../../../../global/ui/modals';
import { appStore } from '../../../../stores/app-store';

/** Asks for a sign-in without leaving the page, and closes as soon as there is one. */
@Component({ tag: 'kv-sign-in-modal', styleUrl: 'kv-sign-in-modal.css' })
export class KvSignInModal {
  @Element() el!: HTMLElement;

  /** Asks to create an account instead. */
  @Prop() signUp = false;

  /** The address that the form begins with. */
  @Prop() email?: string;

  /** An account that the member is in already and wants to leave for their own. */
  @Prop() leavingUid?: string;

  @State() isAuthenticated = false;

  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ auth }) => ({
      isAuthenticated: auth.isAuthenticated && (!this.leavingUid || auth.user?.uid !== this.leavingUid),
    }));
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  @Watch('isAuthenticated')
  isAuthenticatedChanged(isAuthenticated: boolean) {
    if (isAuthenticated) this.close();
  }

  private close = () => closeModal(this.el);

  render() {
    return [
      <ion-header>
        <ion-toolbar>
          <ion-title>{this.signUp ? translate('CREATE_ACCOUNT') : translate('SIGN_IN')}</ion-title>
          <ion-buttons slot="secondary">
            <ion-button onClick={this.close}>{translate('CANCEL')}</ion-button>
          </ion-buttons>
        </ion-toolbar>
      </ion-header>,
      <ion-content class="ion-padding">
        <div class="center">
          <kv-firebase-ui-wrapper showSignUp={this.signUp} email={this.email} />
        </div>
      </ion-content>,
    ];
  }
}
