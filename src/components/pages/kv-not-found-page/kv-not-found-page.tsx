import { Component, h, State } from '@stencil/core';
import { isInIframe } from '../../../global/cloud/is-in-iframe';
import { appStore } from '../../../stores/app-store';

/** Says that no page has the address. As long as nobody knows who is signed in, it may still turn out to have one. */
@Component({ tag: 'kv-not-found-page' })
export class KvNotFoundPage {
  @State() authLoaded = false;

  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ auth }) => ({ authLoaded: auth.authLoaded }));
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  render() {
    // A framed page never learns who is signed in.
    if (!this.authLoaded && !isInIframe()) return <kv-loading />;
    return (
      <ion-content class="ion-padding">
        <div class="kv-page-message">
          <ion-icon name="compass-outline" aria-hidden="true" />
          <h1>This page doesn't exist</h1>
          <p>The link may be old, or a letter may be missing from it.</p>
          <ion-button href="/" routerDirection="back">
            Back to the start
          </ion-button>
        </div>
      </ion-content>
    );
  }
}
