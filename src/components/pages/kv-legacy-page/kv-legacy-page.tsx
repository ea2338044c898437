import { Component, h, State } from '@stencil/core';
import { signOut } from '../../../actions/auth';
import { sanitizeHtml } from '../../../global/html/sanitize';
import { translate } from '../../../global/translations/translate';
import { appStore, type Dispatched } from '../../../stores/app-store';
import { BackdropPage } from '../../shared/buying/backdrop-page/backdrop-page';

/** Thanks the members who were here before there was anything to pay. */
@Component({
  tag: 'kv-legacy-page',
  styleUrls: ['../../shared/buying/backdrop-page/backdrop-page.css', 'kv-legacy-page.css'],
})
export class KvLegacyPage {
  @State() isBeforePaidOnly = false;

  signOut!: Dispatched<typeof signOut>;

  private releaseStore?: () => void;

  connectedCallback() {
    appStore.mapDispatchToProps(this, { signOut });
    this.releaseStore = appStore.mapStateToProps(this, ({ subscription }) => ({
      isBeforePaidOnly: subscription.source === 'before-paid-only',
    }));
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  render() {
    // Everybody else is led on once their access is known.
    if (!this.isBeforePaidOnly) return <kv-loading />;
    // Signed out, this address leads to the welcome page.
    const end = <ion-button onClick={() => this.signOut()}>{translate('SIGN_OUT')}</ion-button>;
    return (
      <BackdropPage end={end}>
        <h1>{translate('THANK_YOU')}</h1>
        <p class="message" innerHTML={sanitizeHtml(translate('LOYAL_MEMBER_MESSAGE'))} />
        <ion-button color="warning" expand="block" href="/">
          {translate('CHECK_OUT_NEW_KAVORA')}
        </ion-button>
      </BackdropPage>
    );
  }
}
