import { Component, h, Prop, State } from '@stencil/core';
import { isInIframe } from '../../../global/cloud/is-in-iframe';
import { translate } from '../../../global/translations/translate';

/** A browser's database that holds the sign-in may never answer. Loading the page anew mostly helps. */
const SIGN_IN_PATIENCE_MS = 10_000;

/** Says that no page has the address. */
@Component({ tag: 'kv-not-found-page' })
export class KvNotFoundPage {
  /** Nobody knows yet who is signed in, so the address may still turn out to have a page. */
  @Prop() awaitsSignIn = false;

  @State() isLate = false;

  private timer?: ReturnType<typeof setTimeout>;

  connectedCallback() {
    this.timer = setTimeout(() => (this.isLate = true), SIGN_IN_PATIENCE_MS);
  }

  disconnectedCallback() {
    clearTimeout(this.timer);
  }

  render() {
    // A framed page never learns who is signed in.
    if (this.awaitsSignIn && !isInIframe()) {
      if (!this.isLate) return <kv-loading />;
      return (
        <ion-content class="ion-padding">
          <kv-load-failed onRetry={() => window.location.reload()} />
        </ion-content>
      );
    }
    return (
      <ion-content class="ion-padding">
        <div class="kv-page-message">
          <ion-icon name="compass-outline" aria-hidden="true" />
          <h1>{translate('PAGE_NOT_FOUND')}</h1>
          <p>{translate('PAGE_NOT_FOUND_MSG')}</p>
          <ion-button href="/" routerDirection="back">
            {translate('TO_THE_START')}
          </ion-button>
        </div>
      </ion-content>
    );
  }
}
