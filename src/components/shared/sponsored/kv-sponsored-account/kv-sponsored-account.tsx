import { Component, h, Prop, State } from '@stencil/core';
import { createSponsoredAccount } from '../../../../actions/sponsored-access';
import { type EmailCredentials, MIN_PASSWORD_LENGTH } from '../../../../global/auth/email-accounts';
import { hasAccount, isAddressTaken } from '../../../../global/auth/known-address';
import { translate } from '../../../../global/translations/translate';
import { appStore } from '../../../../stores/app-store';
import { submitting } from '../../inputs/form/form';
import { runStep } from '../landing/activation';
import { openSignIn, renderAction, renderExistingAccount, Step } from '../landing/landing-steps';
import { LoginForm } from '../landing/login-form';

/** Brings a visitor of a landing page into an account: a new one, or the one that they have. */
@Component({ tag: 'kv-sponsored-account', styleUrl: 'kv-sponsored-account.css' })
export class KvSponsoredAccount {
  /** The address that the sponsor knows; the form begins with it. */
  @Prop() email?: string;

  /** No other address may be typed. */
  @Prop() isEmailFixed = false;

  /** The address is known to have an account, so there is only the sign-in. */
  @Prop() isKnown = false;

  /** Asks whether there is an account before it shows the form. */
  @Prop() asksFirst = false;

  /** In place of "Create account". */
  @Prop() submitLabel?: string;

  /** Signs in to an account that the backend has prepared, which then gets the login in place of a new one. */
  @Prop() preparedToken?: string;

  /** Runs once the new member is signed in. An event would not do: by then the page has taken this element away. */
  @Prop() afterCreation?: () => void;

  @State() login: EmailCredentials = { email: '', password: '' };
  @State() wantsNewAccount = false;
  @State() isTaken = false;
  @State() isPasswordTooShort = false;

  componentWillLoad() {
    this.login = { email: this.email ?? '', password: '' };
  }

  private submit = submitting(async () => {
    this.isPasswordTooShort = this.login.password.length < MIN_PASSWORD_LENGTH;
    if (!this.isPasswordTooShort) await runStep(() => this.create());
  });

  private type = (change: Partial<EmailCredentials>) => {
    this.login = { ...this.login, ...change };
    this.isPasswordTooShort = false;
  };

  private async create() {
    const { preparedToken, afterCreation } = this;
    const login = { ...this.login, email: this.login.email.trim() };
    try {
      this.isTaken = await hasAccount(login.email);
      if (this.isTaken) return;
      await appStore.getStore()?.dispatch(createSponsoredAccount(login, preparedToken));
      afterCreation?.();
    } catch (error) {
      if (!isAddressTaken(error)) throw error;
      this.isTaken = true;
    }
  }

  render() {
    if (this.isKnown || this.isTaken) {
      const mayRetype = !this.isKnown && !this.isEmailFixed;
      return renderExistingAccount(this.login.email, mayRetype ? () => (this.isTaken = false) : undefined);
    }
    if (this.asksFirst && !this.wantsNewAccount) {
      return (
        <Step title={translate('DO_YOU_HAVE_AN_EXISTING_ACCOUNT')}>
          {renderAction(translate('NO_CREATE_NEW_ACCOUNT'), () => (this.wantsNewAccount = true))}
          {renderAction(translate('YES_EXISTING_ACCOUNT'), openSignIn, 'outline')}
        </Step>
      );
    }
    return (
      <LoginForm
        login={this.login}
        isEmailFixed={this.isEmailFixed}
        submitLabel={this.submitLabel}
        isPasswordTooShort={this.isPasswordTooShort}
        onChange={this.type}
        onSubmit={this.submit}
      >
        {!this.asksFirst && renderAction(translate('SIGN_IN'), openSignIn, 'outline')}
      </LoginForm>
    );
  }
}
