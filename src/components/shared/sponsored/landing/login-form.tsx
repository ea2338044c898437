/*
 * Draws the form for a new account's address and password. It keeps no state: values come in
 * through login, edits go out through onChange, and the caller must pass the merged result back
 * in.
 */
import { type FunctionalComponent, h } from '@stencil/core';
import type { EmailCredentials } from '../../../../global/auth/email-accounts';
import { translate } from '../../../../global/translations/translate';
import { FormSection, TextField } from '../../inputs/form/form';

interface LoginFormProps {
  login: EmailCredentials;
  /**
   * Gets just the field that changed, such as { email }, so the caller has to merge it into the
   * login it holds.
   */
  onChange: (change: Partial<EmailCredentials>) => void;
  onSubmit: (event: Event) => void;
  /**
   * When true, the address field gets no input handler, so typing there never reaches onChange.
   */
  isEmailFixed?: boolean;
  /**
   * Below this length the button is disabled. The default of 1 blocks only an empty password,
   * which leaves a stricter check to the caller's onSubmit.
   */
  minPasswordLength?: number;
  /**
   * Marks the password field as invalid and reveals the alert text.
   */
  isPasswordTooShort?: boolean;
  submitLabel?: string;
  /** Rows before the login, such as the names. */
  firstRows?: unknown;
}

/** The address and the password of a new account. Its children stand below its button. */
export const LoginForm: FunctionalComponent<LoginFormProps> = (
  { login, onChange, onSubmit, isEmailFixed, minPasswordLength = 1, isPasswordTooShort, submitLabel, firstRows },
  otherWays,
) => (
  <form class="landing-step" key="login" noValidate onSubmit={onSubmit}>
    <h1>{translate('CREATE_ACCOUNT')}</h1>
    {firstRows && <FormSection>{firstRows}</FormSection>}
    <p>{translate('SET_PASSWORD')}</p>
    <FormSection>
      <TextField
        label={translate('EMAIL')}
        type="email"
        autocomplete="email"
        value={login.email}
        onInput={isEmailFixed ? undefined : (email) => onChange({ email })}
      />
      <kv-password-field
        label={translate('PASSWORD')}
        isNew
        value={login.password}
        invalid={isPasswordTooShort}
        onTyped={({ detail }) => onChange({ password: detail })}
      />
    </FormSection>
    <p class="failure" role="alert" hidden={!isPasswordTooShort}>
      {isPasswordTooShort && translate('PASSWORD_TOO_SHORT')}
    </p>
    <ion-button type="submit" expand="block" disabled={!login.email || login.password.length < minPasswordLength}>
      {submitLabel ?? translate('CREATE_ACCOUNT')}
    </ion-button>
    {otherWays}
  </form>
);
