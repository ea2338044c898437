/*
 * Shows visitors without an account a short note and a button to the onboarding page. Auth state
 * from the store is mapped into two fields while the element is connected, and render hides the
 * host by them alone.
 */
import { Component, Host, h, State } from '@stencil/core';
import { sanitizeHtml } from '../../../../global/html/sanitize';
import { translate } from '../../../../global/translations/translate';
import { appStore } from '../../../../stores/app-store';

/** Tells visitors that what they do here is kept for nobody, and leads to an account. */
@Component({ tag: 'kv-sign-in-banner', styleUrl: 'kv-sign-in-banner.css' })
export class KvSignInBanner {
  /**
   * False until the store says otherwise, so a signed-in member doesn't see the banner flash
   * before auth has loaded.
   */
  @State() authLoaded = false;
  @State() isAuthenticated = false;

  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ auth }) => ({
      authLoaded: auth.authLoaded,
      isAuthenticated: auth.isAuthenticated,
    }));
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  render() {
    return (
      <Host hidden={!this.authLoaded || this.isAuthenticated}>
        <p innerHTML={sanitizeHtml(translate('NOT_SIGNED_IN'))} />
        <ion-button size="small" fill="outline" href="/onboarding/profile">
          {translate('SIGN_IN')}
        </ion-button>
      </Host>
    );
  }
}
