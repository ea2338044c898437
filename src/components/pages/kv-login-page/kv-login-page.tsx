import { Component, Element, h, State, Watch } from '@stencil/core';
import { goTo } from '../../../global/routing/go-to';
import { appStore } from '../../../stores/app-store';
import { memberWithin } from '../../../stores/member';
import { renderBackButton } from '../../shared/page-frames/back-header/back-header';
import { SignInColumns } from '../../shared/sign-in/sign-in-columns/sign-in-columns';

/** Whoever has signed in is led on without their record after this long. */
const RECORD_PATIENCE_MS = 5000;

/** Where members sign in. From here the routes lead on as soon as somebody is signed in. */
@Component({ tag: 'kv-login-page', styleUrl: '../../shared/sign-in/sign-in-columns/sign-in-columns.css' })
export class KvLoginPage {
  @Element() el!: HTMLElement;

  @State() isAuthenticated = false;

  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ auth }) => ({ isAuthenticated: auth.isAuthenticated }));
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  /** The routes wait for the record, since members from before the paid product have another home. */
  @Watch('isAuthenticated')
  async leadOn() {
    if (!this.isAuthenticated || (await memberWithin(RECORD_PATIENCE_MS))) return;
    if (this.el.isConnected && location.pathname === '/login') await goTo('/', 'root');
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
