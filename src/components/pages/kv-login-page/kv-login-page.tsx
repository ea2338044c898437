import { Component, h, State } from '@stencil/core';
import { appStore } from '../../../stores/app-store';
import { renderBackButton } from '../../shared/page-frames/back-header/back-header';
import { SignInColumns } from '../../shared/sign-in/sign-in-columns/sign-in-columns';

/** Where members sign in. From here the routes lead on as soon as somebody is signed in. */
@Component({ tag: 'kv-login-page', styleUrl: '../../shared/sign-in/sign-in-columns/sign-in-columns.css' })
export class KvLoginPage {
  @State() isAuthenticated = false;

  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ auth }) => ({ isAuthenticated: auth.isAuthenticated }));
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  render() {
    return [
      <ion-header class="ion-no-border">
        <ion-toolbar class="sign-in-toolbar">
          <ion-buttons slot="start">{renderBackButton('/')}</ion-buttons>
        </ion-toolbar>
      </ion-header>,
      <SignInColumns>
        {this.isAuthenticated && <kv-loading />}
        <kv-firebase-ui-wrapper />
      </SignInColumns>,
    ];
  }
}
