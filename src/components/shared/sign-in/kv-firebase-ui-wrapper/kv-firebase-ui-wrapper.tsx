/*
 * Shows one form in three modes, for signing in, signing up and asking for a new password, with
 * provider buttons above it in the first two. Typed values live in the inputs and are read only on
 * submission; the state holds the mode, the messages and whether a request is running. A
 * submission is checked here first and then goes to the account functions, while a provider button
 * opens a window on the web or the native sign-in on a phone. Changing the mode clears messages
 * and progress but leaves the address. Inside a frame there is only a link that leads out.
 */
import { Capacitor } from '@capacitor/core';
import { Component, Element, Host, h, Method, Prop, State, Watch } from '@stencil/core';
import type { EarlierSignIn } from '../../../../global/auth/account-merge';
import {
  createAccount,
  MIN_PASSWORD_LENGTH,
  requestPasswordReset,
  signInWithEmail,
} from '../../../../global/auth/email-accounts';
import {
  signInWithAppleNative,
  signInWithFacebookNative,
  signInWithGoogleNative,
  signInWithOidcNative,
} from '../../../../global/auth/native-auth';
import { signInErrorText } from '../../../../global/auth/sign-in-errors';
import { getFirebaseLanguageCode } from '../../../../global/auth/sign-in-language';
import {
  APPLE,
  FACEBOOK,
  GOOGLE,
  prepareSignInWindows,
  type SignInProvider,
  signInInWindow,
  signInProviders,
} from '../../../../global/auth/sign-in-providers';
import { firebaseAuth } from '../../../../global/cloud/firebase';
import { isInIframe } from '../../../../global/cloud/is-in-iframe';
import { kvApi } from '../../../../global/content/content-client';
import { privacyPolicyUrl, termsOfServiceUrl } from '../../../../global/deployment/product-pages';
import { platform } from '../../../../global/environment/environment';
import { sanitizeHtml } from '../../../../global/html/sanitize';
import { translate } from '../../../../global/translations/translate';
import { keepTyping } from '../../../../global/ui/ask-before-discarding';

type Mode = 'sign-in' | 'sign-up' | 'forgot-password';

/**
 * Signs a member in or creates an account. It ends with the sign-in itself: the application follows who is signed in and
 * moves on.
 */
@Component({ tag: 'kv-firebase-ui-wrapper', styleUrl: 'kv-firebase-ui-wrapper.css' })
export class KvFirebaseUiWrapper {
  @Element() el!: HTMLElement;

  /** Begins with creating an account. */
  @Prop() showSignUp = false;

  /** The address that the form begins with. */
  @Prop() email?: string;

  /** The name that a new account begins with. */
  @Prop() name?: string;

  /** An earlier account, whose data moves to the one that signs in with a button of the phone. */
  @Prop() originalUserCredential?: EarlierSignIn;

  /**
   * The value here doesn't last: loading sets the mode from showSignUp before the first render.
   */
  @State() mode: Mode = 'sign-in';
  /**
   * Set by the form alone. While it is true, further submissions are dropped.
   */
  @State() isBusy = false;
  @State() isPasswordShown = false;
  /**
   * Empty means no complaint. The marking of a field depends on it too, so clearing it is enough
   * to unmark the field.
   */
  @State() error = '';
  /** The name of the field that it is about, if it is about one. */
  @State() wrongField?: string;
  /** Where the link for a new password went. */
  @State() resetAddress = '';

  /**
   * Asks the next render to move the focus. It is no state, so taking it back after a render
   * doesn't cause another one.
   */
  private hasNewMode = false;

  componentWillLoad() {
    keepTyping(this.el);
    this.beginMode();
    if (firebaseAuth) {
      // The first underscore becomes a hyphen, so "pt_BR" would be set as "pt-BR". Without a
      // language it falls back to English.
      firebaseAuth.languageCode = getFirebaseLanguageCode(kvApi?.language ?? 'en').replace('_', '-');
    }
    // Done while loading, because there is no time for it once a button has been tapped.
    if (!Capacitor.isNativePlatform()) prepareSignInWindows();
  }

  componentDidRender() {
    // A phone's keyboard may cover it.
    if (this.error) this.el.querySelector('.error')?.scrollIntoView({ block: 'nearest' });
    // Only a link between the modes sets this. The first render and a reset leave the focus where
    // it is.
    if (!this.hasNewMode) return;
    this.hasNewMode = false;
    const fields = [...this.el.querySelectorAll('input')];
    // Prefers the first empty field: coming to sign-up with an address typed in, that is the name.
    // If all are filled it takes the first, and in a frame there is none.
    (fields.find(({ value }) => !value) ?? fields[0])?.focus();
  }

  /** Starts again from its first screen, with nothing typed in. */
  @Method()
  async reset() {
    // The inputs aren't bound to state, so the form itself has to drop what was typed. In a frame
    // there is no form.
    this.el.querySelector('form')?.reset();
    this.beginMode();
  }

  /**
   * A change from outside starts over and discards what was typed, unlike the links under the
   * form.
   */
  @Watch('showSignUp')
  async showSignUpChanged() {
    await this.reset();
  }

  /**
   * The one place where a mode starts, so whatever belongs to a single attempt has to be cleared
   * here. Ending the busy state also frees the form after a successful sign-in, which leaves it
   * busy.
   */
  private beginMode(mode: Mode = this.showSignUp ? 'sign-up' : 'sign-in') {
    this.mode = mode;
    this.isBusy = false;
    this.isPasswordShown = false;
    this.error = '';
    this.resetAddress = '';
  }

  private changeMode(mode: Mode) {
    this.beginMode(mode);
    // The new fields don't exist yet; they can be focused only after the render that this change
    // causes.
    this.hasNewMode = true;
  }

  private submit = async (event: Event) => {
    event.preventDefault();
    // Submitting with the Enter key comes through here as well, so the check can't be left to the
    // button.
    if (this.isBusy) return;
    const form = new FormData(event.target as HTMLFormElement);
    // A field that the current mode doesn't render is missing from the form data and counts as
    // empty.
    const typed = (name: string) => String(form.get(name) ?? '');
    const email = typed('email').trim();
    // Not trimmed, unlike the other two: spaces may be part of a password.
    const password = typed('password');
    const name = typed('name').trim();

    const missing = this.findMissing({ name, email, password });
    this.error = missing?.text ?? '';
    // Stays undefined when the checks pass, so a later refusal of this submission is shown without
    // blaming a field.
    this.wrongField = missing?.field;
    if (missing) {
      // Fields are found by their name attribute, which has to match the names that the check
      // returns.
      this.el.querySelector<HTMLInputElement>(`input[name=${missing.field}]`)?.focus();
      return;
    }

    // Set before the first await, so a second submission right after this one already finds it.
    this.isBusy = true;
    this.resetAddress = '';
    // Remembered for the error handler, because the links stay usable while the request runs.
    const { mode } = this;
    try {
      if (mode === 'forgot-password') {
        await requestPasswordReset(email);
        this.resetAddress = email;
        // Asking for a link signs nobody in, so nothing else would end the busy state here.
        this.isBusy = false;
      } else if (mode === 'sign-up') {
        await createAccount({ name, email, password });
      } else {
        await signInWithEmail({ email, password });
      }
      // Signed in, it stays busy until the application has moved on.
    } catch (error) {
      console.debug('sign-in refused', error);
      // By now the member may be about something else.
      if (this.mode !== mode) return;
      // Only a failure in the same mode gets here; a change of mode has already ended the busy
      // state.
      this.isBusy = false;
      this.error = signInErrorText(error);
    }
  };

  /**
   * Returns the first problem in the order in which the fields stand on the page, or undefined if
   * there is none. Name and address arrive trimmed, so a name of spaces counts as missing.
   */
  private findMissing({ name, email, password }: Record<'name' | 'email' | 'password', string>) {
    if (this.mode === 'sign-up' && !name) return { field: 'name', text: translate('NAME_MISSING') };
    // Deliberately loose: something, an @ and something, without spaces. "anna" fails,
    // "anna@example" passes.
    if (!/^\S+@\S+$/.test(email)) return { field: 'email', text: translate('INVALID_EMAIL') };
    if (this.mode === 'forgot-password') return undefined;
    if (!password) return { field: 'password', text: translate('PASSWORD_MISSING') };
    // Only new passwords are measured. At sign-in one that isn't empty goes through, and the
    // answer comes from the server.
    if (this.mode === 'sign-up' && password.length < MIN_PASSWORD_LENGTH) {
      return { field: 'password', text: translate('PASSWORD_TOO_SHORT') };
    }
    return undefined;
  }

  /** Nothing may wait before the provider's window opens: browsers block it after the tap. */
  private signInWith = async (provider: SignInProvider, tap: MouseEvent) => {
    // The second half of a double tap would open a second window.
    if (tap.detail > 1) return;
    this.error = '';
    try {
      // Either call starts in the same turn as the tap; only its outcome is awaited. Success needs
      // nothing more here.
      await (Capacitor.isNativePlatform() ? this.signInOnPhone(provider) : signInInWindow(provider));
    } catch (error) {
      console.debug('sign-in refused', error);
      this.error = signInErrorText(error);
    }
  };

  /**
   * Compares with the known provider constants themselves; whatever is none of the three is
   * treated as OpenID Connect. The earlier account goes along with those three only.
   */
  private signInOnPhone(provider: SignInProvider): Promise<void> {
    const earlier = this.originalUserCredential;
    if (provider === APPLE) return signInWithAppleNative(earlier);
    if (provider === GOOGLE) return signInWithGoogleNative(earlier);
    if (provider === FACEBOOK) return signInWithFacebookNative(earlier);
    // The native call gets the id without its prefix: "oidc.example" becomes "example".
    return signInWithOidcNative(provider.id.replace('oidc.', ''), ['openid', 'email', 'profile']);
  }

  private renderProviders() {
    const name = (provider: SignInProvider) =>
      this.mode === 'sign-up'
        ? translate('SIGN_UP_WITH_PROVIDER', { provider: provider.name })
        : translate('SIGN_IN_WITH_PROVIDER', { provider: provider.name });
    // The class loses ".com", so "google.com" is styled and found as "google". Taps hand on their
    // event, because the click count is needed to spot a double tap.
    return (
      <div class="providers" key="providers">
        {signInProviders(platform, Boolean(this.originalUserCredential)).map((provider) => (
          <ion-button
            key={provider.id}
            class={`provider ${provider.id.replace('.com', '')}`}
            expand="block"
            fill="outline"
            onClick={(tap: MouseEvent) => this.signInWith(provider, tap)}
          >
            <ion-icon slot="start" name={provider.icon} aria-hidden="true" />
            {name(provider)}
          </ion-button>
        ))}
        <p class="or">{translate('OR_WITH_EMAIL')}</p>
      </div>
    );
  }

  /** Whoever comes back to the field hears what is wrong. Without "false" browsers call a half-typed address invalid. */
  private complaint = (field: string) =>
    this.error && field === this.wrongField
      ? { 'aria-invalid': 'true', 'aria-description': this.error }
      : { 'aria-invalid': 'false' };

  /**
   * The two keys make Stencil replace the input between sign-in and sign-up instead of reusing it,
   * so a typed password doesn't carry over.
   */
  private renderPassword(isNew: boolean) {
    return (
      // A new field for a new password: password managers offer one there.
      <div class="field password" key={isNew ? 'new-password' : 'password'}>
        <label>
          <span>{translate('PASSWORD')}</span>
          <input
            name="password"
            {...this.complaint('password')}
            type={this.isPasswordShown ? 'text' : 'password'}
            autocomplete={isNew ? 'new-password' : 'current-password'}
            autocapitalize="none"
            aria-required="true"
          />
        </label>
        <button
          type="button"
          aria-label={this.isPasswordShown ? translate('HIDE_PASSWORD') : translate('SHOW_PASSWORD')}
          onClick={() => (this.isPasswordShown = !this.isPasswordShown)}
        >
          <ion-icon name={this.isPasswordShown ? 'eye-off-outline' : 'eye-outline'} aria-hidden="true" />
        </button>
      </div>
    );
  }

  /**
   * Names the submit button and also the link out of a frame, so both promise the same action.
   */
  private actionText(): string {
    if (this.mode === 'sign-up') return translate('CREATE_ACCOUNT');
    return this.mode === 'sign-in' ? translate('SIGN_IN') : translate('SEND_RESET_LINK');
  }

  private renderLink = (mode: Mode, text: string) => (
    <ion-button key={mode} fill="clear" size="small" onClick={() => this.changeMode(mode)}>
      {text}
    </ion-button>
  );

  /** A framed page has no sign-in, and nobody should type a password into another site's frame. */
  private renderWayOut() {
    // In a modal the page's address belongs to whatever lies behind it and wouldn't lead to a
    // sign-in, hence the login page. Elsewhere the same page opens again, outside the frame.
    const address = this.el.closest('ion-modal') ? '/login' : window.location.href;
    return (
      <ion-button expand="block" href={address} target="_blank" rel="noopener">
        {this.actionText()}
        <ion-icon slot="end" name="open-outline" aria-hidden="true" />
      </ion-button>
    );
  }

  render() {
    // Comes before everything else, so a framed page has neither form nor inputs. Code that looks
    // for them has to cope with that.
    if (isInIframe()) return this.renderWayOut();
    const { mode } = this;
    const isSignUp = mode === 'sign-up';
    const isForgotten = mode === 'forgot-password';
    // Blocks come and go with the mode, and their keys let Stencil keep the right elements, above
    // all the address field with its text. The two message paragraphs stay in place while empty,
    // since screen readers announce changes in a live region that already exists.
    return (
      <Host>
        {isForgotten ? <p key="explanation">{translate('FORGOT_PASSWORD_MSG')}</p> : this.renderProviders()}
        <form key="form" noValidate onSubmit={this.submit} aria-busy={String(this.isBusy)}>
          {isSignUp && (
            <label class="field" key="name">
              <span>{translate('NAME')}</span>
              <input
                name="name"
                {...this.complaint('name')}
                autocomplete="name"
                value={this.name}
                autocapitalize="words"
                aria-required="true"
              />
            </label>
          )}
          <label class="field" key="email">
            <span>{translate('EMAIL')}</span>
            <input
              name="email"
              {...this.complaint('email')}
              type="email"
              autocomplete={isSignUp ? 'email' : 'username'}
              value={this.email}
              autocapitalize="none"
              aria-required="true"
            />
          </label>
          {!isForgotten && this.renderPassword(isSignUp)}
          <p class="error" role="alert" key="error">
            {this.error}
          </p>
          <p class="sent" role="status" key="sent">
            {this.resetAddress && translate('RESET_LINK_SENT', { email: this.resetAddress })}
          </p>
          <ion-button key="submit" type="submit" expand="block">
            {this.isBusy && <ion-spinner slot="start" name="crescent" aria-hidden="true" />}
            {this.actionText()}
          </ion-button>
        </form>
        {!isForgotten && (
          <p
            class="terms"
            key="terms"
            innerHTML={sanitizeHtml(
              translate('ACCEPT_TERMS_MSG', {
                terms: `<a href="${termsOfServiceUrl}">${translate('TERMS')}</a>`,
                privacy: `<a href="${privacyPolicyUrl}">${translate('PRIVACY')}</a>`,
              }),
            )}
          />
        )}
        <div class="modes" key="modes">
          {mode === 'sign-in' && this.renderLink('forgot-password', translate('FORGOT_PASSWORD'))}
          {mode === 'sign-in' && this.renderLink('sign-up', translate('CREATE_ACCOUNT'))}
          {mode !== 'sign-in' && this.renderLink('sign-in', translate('ALREADY_MEMBER'))}
        </div>
      </Host>
    );
  }
}
