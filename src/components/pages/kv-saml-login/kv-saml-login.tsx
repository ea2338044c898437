/*
 * Signs a member in through one customer's SAML provider, either by a tap on the button or without
 * one as soon as the page has loaded. The customer is looked up before the first render, and both
 * ways share one routine: the provider's window first, then the customer's data, then the store's
 * own sign-in steps, and last the offer to go on in the app. The page itself leaves when the
 * store's sign-in flag, mirrored into state, turns true.
 */
import { Capacitor } from '@capacitor/core';
import { Component, Element, h, Prop, State } from '@stencil/core';
import { refreshAccess, untilSignedIn } from '../../../actions/sponsored-access';
import { restoredUser, signInByLink } from '../../../global/auth/prepared-accounts';
import { signInErrorText } from '../../../global/auth/sign-in-errors';
import { prepareSignInWindows, signInInWindow } from '../../../global/auth/sign-in-providers';
import { offerAppHandOff } from '../../../global/partners/app-hand-off';
import { takeQueryParam } from '../../../global/partners/link-secrets';
import { applySamlData } from '../../../global/partners/saml';
import { type SamlCustomer, samlCustomer } from '../../../global/partners/saml-customers';
import { showErrorToast } from '../../../global/toast/toast';
import { translate } from '../../../global/translations/translate';
import { whileLoading } from '../../../global/ui/loading';
import { appStore } from '../../../stores/app-store';
import { getPreference, setPreference } from '../../../stores/preferences';
import { renderSignInMethodHeader, SignInColumns } from '../../shared/sign-in/sign-in-columns/sign-in-columns';
import { leadOn } from '../../shared/sponsored/landing/activation';

/** Where members sign in through their organisation's own identity provider. */
@Component({ tag: 'kv-saml-login', styleUrl: '../../shared/sign-in/sign-in-columns/sign-in-columns.css' })
export class KvSamlLogin {
  @Element() el!: HTMLElement;

  /** Without it the page's own path names the customer. */
  @Prop() providerId?: string;

  @State() isAuthenticated = false;

  private customer!: SamlCustomer;
  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ auth }) => ({ isAuthenticated: auth.isAuthenticated }));
  }

  componentWillLoad() {
    // For '/acme/login' the split gives '', 'acme' and 'login', so index 1 is the first real
    // segment. The lookup has to come before the first render, which reads the customer's name.
    this.customer = samlCustomer(this.providerId ?? location.pathname.split('/')[1]);
    prepareSignInWindows();
  }

  componentDidLoad() {
    // Browsers may well block a window that nobody tapped for. The button is still there.
    this.signInWithoutTap(takeQueryParam('customToken')).catch((error) => console.error('no sign-in by itself', error));
  }

  componentDidRender() {
    // This runs after every render, so it catches both a member who arrives signed in and one
    // whose sign-in here flips the state and causes a new render.
    if (this.isAuthenticated) leadOn(this.el, '/');
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  /** With the token that the browser handed to the phone app, or as the member did on this device before. */
  private async signInWithoutTap(customToken: string) {
    // A token counts only in the native app. In a browser the branch below is tried even if the
    // address carried one.
    if (customToken && Capacitor.isNativePlatform()) await signInByLink(customToken, false);
    else if ((await getPreference('oauth-login')) === this.customer.providerId && !(await restoredUser())) {
      // Reached only if the last SAML sign-in stored on this device was with this same provider
      // and no earlier session could be restored.
      await this.signInWithSamlPopup();
    }
  }

  private async signInWithSamlPopup() {
    const { customer } = this;
    await signInInWindow({
      id: `saml.${customer.providerId}`,
      name: customer.name ?? customer.providerId,
      icon: 'business',
    });
    const customToken = await whileLoading(async () => {
      // The preference is written only after this has succeeded, so a failed attempt doesn't make
      // the next visit open a window by itself.
      const token = await applySamlData(customer);
      await setPreference('oauth-login', customer.providerId);
      await appStore.getStore()?.dispatch(untilSignedIn());
      await appStore.getStore()?.dispatch(refreshAccess());
      return token;
    });
    if (customToken) await offerAppHandOff(customer.path, customToken);
  }

  private tapped = (tap: MouseEvent) => {
    // The second half of a double tap would open a second window.
    if (tap.detail > 1) return;
    this.signInWithSamlPopup().catch((error) => {
      console.error('SAML sign-in failed', error);
      // An error without a text for the member shows up in the console only.
      const text = signInErrorText(error);
      if (text) void showErrorToast(text);
    });
  };

  render() {
    const provider = this.customer.name;
    return [
      renderSignInMethodHeader(),
      <SignInColumns>
        {provider && <ion-button onClick={this.tapped}>{translate('SIGN_IN_WITH_PROVIDER', { provider })}</ion-button>}
      </SignInColumns>,
    ];
  }
}
