/*
 * Offers the way in for one partner, either a provider's sign-in or a picture button that leads to
 * the partner and back with a code. On loading it first takes in a code that may have come along
 * and waits for a restored user; only then does it decide between the loader, the button and the
 * notice that accounts have moved. The store tells when a sign-in has worked, which brings the
 * loader back until the routes lead away.
 */
import { Capacitor } from '@capacitor/core';
import { Component, h, Prop, State } from '@stencil/core';
import { signInWithOidcNative } from '../../../../global/auth/native-auth';
import { restoredUser } from '../../../../global/auth/prepared-accounts';
import { signInErrorText } from '../../../../global/auth/sign-in-errors';
import { prepareSignInWindows, type SignInProvider, signInInWindow } from '../../../../global/auth/sign-in-providers';
import { kvApi } from '../../../../global/content/content-client';
import { CODE_PARTNERS, type CodePartnerId } from '../../../../global/partners/code-partners';
import { goToPartner, receiveFromPartner } from '../../../../global/partners/code-sign-in';
import { showErrorToast } from '../../../../global/toast/toast';
import { translate } from '../../../../global/translations/translate';
import { isVirginPulseOnlyUser } from '../../../../global/user-doc/user-doc-writes';
import { appStore } from '../../../../stores/app-store';
import { renderSignInMethodHeader, SignInColumns } from '../sign-in-columns/sign-in-columns';

/** All of a partner's sign-in page. It only signs in: from there the routes lead on. */
@Component({
  tag: 'kv-partner-sign-in',
  styleUrls: ['../sign-in-columns/sign-in-columns.css', 'kv-partner-sign-in.css'],
})
export class KvPartnerSignIn {
  /** Whose members sign in here. */
  @Prop() partner!: CodePartnerId;

  /**
   * Starts as true, so that the button doesn't flash up before a code or a restored user has been
   * looked for.
   */
  @State() isUnderWay = true;
  @State() isAuthenticated = false;
  /** The member signed in with a provider whose accounts no longer count. */
  @State() hasMoved = false;

  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ auth }) => ({ isAuthenticated: auth.isAuthenticated }));
  }

  componentWillLoad() {
    // Partners without a provider open no window, and a phone uses its native sign-in.
    if (CODE_PARTNERS[this.partner].provider && !Capacitor.isNativePlatform()) prepareSignInWindows();
    // Not awaited: Stencil would hold back the first render, and with it the loader.
    void this.receive();
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  private async receive() {
    // A refused code is reported and then counts as undefined, so the page carries on and can
    // offer the button again.
    const isUnderWay = await receiveFromPartner(CODE_PARTNERS[this.partner]).catch(reportRefusedCode);
    // Asked only after the code has been dealt with.
    const user = await restoredUser();
    this.hasMoved = !!user && isVirginPulseOnlyUser(user);
    // A code on its way or a restored user keeps the loader. Without either, the button appears.
    // Moved accounts are excluded, because the loader would hide their notice.
    this.isUnderWay = Boolean(isUnderWay || user) && !this.hasMoved;
  }

  /** Nothing may wait before the partner's window opens: browsers block it after the tap. */
  private signIn(provider: SignInProvider, tap: MouseEvent) {
    // The second click of a double tap counts 2 and is dropped; a click by keyboard counts 0 and
    // passes.
    if (tap.detail > 1) return;
    const signingIn = Capacitor.isNativePlatform()
      ? signInWithOidcNative(provider.id.replace('oidc.', ''), ['openid', 'email', 'profile'])
      : signInInWindow(provider);
    // Only failures are handled here. A success arrives through the store.
    signingIn.catch(reportFailure);
  }

  private renderWayIn() {
    const partner = CODE_PARTNERS[this.partner];
    const { provider } = partner;
    // Has to come first: while a sign-in is running or done, no other way in may be offered.
    if (this.isUnderWay || this.isAuthenticated) return <kv-loading />;
    if (!provider) {
      return (
        <button type="button" class="partner-image" onClick={() => goToPartner(partner)}>
          <img src="/assets/img/clever-login.png" alt={translate('CLEVER_LOGIN')} />
        </button>
      );
    }
    if (this.hasMoved && partner.id === 'virgin-pulse') {
      return [
        <p>{translate('PARTNER_HAS_MOVED')}</p>,
        <ion-button href="/auth/personify">{translate('CONTINUE')}</ion-button>,
      ];
    }
    // Only English gets the whole sentence on the button; other languages show the provider's bare
    // name.
    return (
      <ion-button fill="outline" onClick={(tap: MouseEvent) => this.signIn(provider, tap)}>
        <ion-icon slot="start" name={provider.icon} aria-hidden="true" />
        {kvApi.language === 'en' ? translate('SIGN_IN_WITH_PROVIDER', { provider: provider.name }) : provider.name}
      </ion-button>
    );
  }

  render() {
    const { provider } = CODE_PARTNERS[this.partner];
    // Stays undefined for partners without a provider, who get no header either.
    const logo = provider && (
      <img class="partner-logo" src={`/assets/img/${this.partner}-logo.svg`} alt={provider.name} />
    );
    return [
      provider && renderSignInMethodHeader(),
      <SignInColumns partnerLogo={logo}>{this.renderWayIn()}</SignInColumns>,
    ];
  }
}

/** A used code stays used: trying the same link again can't help. */
function reportRefusedCode(error: { code?: string }) {
  // Only this code means that the partner's code was refused. Everything else, such as a lost
  // connection, gets the general report.
  if (error.code !== 'functions/permission-denied') return reportFailure(error);
  console.error('partner code refused', error);
  void showErrorToast(translate('PARTNER_CODE_INVALID'));
}

function reportFailure(error: unknown) {
  console.error('partner sign-in failed', error);
  const text = signInErrorText(error);
  // The text can be empty, as when the member closed the window; that is logged but not shown.
  if (text) void showErrorToast(text);
}
