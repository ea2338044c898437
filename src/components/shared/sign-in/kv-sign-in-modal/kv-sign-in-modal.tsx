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

  /** The name that a new account begins with. */
  @Prop() name?: string;

  @State() isAuthenticated = false;

  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ auth }) => ({
      isAuthenticated: auth.isAuthenticated,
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
          <kv-firebase-ui-wrapper showSignUp={this.signUp} email={this.email} name={this.name} />
        </div>
      </ion-content>,
    ];
  }
}
