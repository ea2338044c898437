/*
 * Lets the member replace the sign-in address after giving the current password. Typed text is
 * kept in state, and submitting passes it to the store action, which returns either nothing or a
 * refusal. A refusal marks the field it names and shows its text under the form; without one the
 * page is left for the profile.
 */
import { Component, Element, h, State } from '@stencil/core';
import { changeAccountEmail } from '../../../actions/account';
import { sendEmailVerification } from '../../../actions/auth';
import type { AuthUser } from '../../../global/auth/auth-user';
import type { CredentialsRefusal } from '../../../global/auth/credentials';
import { leavePage } from '../../../global/pages/leave-page';
import { translate } from '../../../global/translations/translate';
import { whileLoading } from '../../../global/ui/loading';
import { appStore, type Dispatched } from '../../../stores/app-store';
import { renderConfirmRow } from '../../shared/account/confirm-email';
import { FormError, FormSection, submitting, TextField } from '../../shared/inputs/form/form';
import { renderBackToolbar } from '../../shared/page-frames/back-header/back-header';

/** Changes the address that the member signs in with. */
@Component({ tag: 'kv-edit-email-page', styleUrl: '../../shared/inputs/form/form.css' })
export class KvEditEmailPage {
  @Element() el!: HTMLElement;

  @State() user!: AuthUser;
  /**
   * Isn't used in this class directly: renderConfirmRow receives the whole page and can read it
   * there, along with the user and the action for sending the mail.
   */
  @State() verifyEmailSent = true;
  @State() currentPassword = '';
  @State() newEmail = '';
  /**
   * Undefined means that nothing was refused. Its field decides which input is marked invalid.
   */
  @State() refusal?: CredentialsRefusal;

  /**
   * Filled in by mapDispatchToProps on connecting, like the action below.
   */
  changeAccountEmail!: Dispatched<typeof changeAccountEmail>;
  sendEmailVerification!: Dispatched<typeof sendEmailVerification>;
  private releaseStore?: () => void;

  connectedCallback() {
    appStore.mapDispatchToProps(this, { changeAccountEmail, sendEmailVerification });
    this.releaseStore = appStore.mapStateToProps(this, ({ auth: { user, verifyEmailSent } }) => ({
      user,
      verifyEmailSent,
    }));
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  /**
   * Clears the last refusal first, so that an old message doesn't stand there during a new
   * attempt. Spaces around the new address are cut off, while the password goes out exactly as
   * typed, since spaces may belong to it. After a refusal the page stays and keeps both inputs for
   * another try.
   */
  private submit = submitting(async () => {
    this.refusal = undefined;
    this.refusal = await whileLoading(() => this.changeAccountEmail(this.currentPassword, this.newEmail.trim()));
    if (!this.refusal) await leavePage(this.el, '/account/profile');
  });

  /**
   * The form has novalidate, so the browser doesn't stop a malformed address and the refusal is
   * what tells the member about it.
   */
  render() {
    return [
      <ion-header>{renderBackToolbar(translate('CHANGE_EMAIL'), '/account/profile')}</ion-header>,
      <ion-content>
        <form class="kv-form" novalidate onSubmit={this.submit}>
          <FormSection>
            <TextField label={translate('CURRENT_EMAIL')} value={this.user.email} autocomplete="username" />
            <kv-password-field
              label={translate('CURRENT_PASSWORD')}
              value={this.currentPassword}
              invalid={this.refusal?.field === 'currentPassword'}
              onTyped={({ detail }) => (this.currentPassword = detail)}
            />
            <TextField
              label={translate('NEW_EMAIL')}
              type="email"
              value={this.newEmail}
              invalid={this.refusal?.field === 'newEmail'}
              onInput={(text) => (this.newEmail = text)}
            />
            {renderConfirmRow(this)}
          </FormSection>
          <FormError text={this.refusal?.text} />
          <ion-button key="submit" type="submit" expand="block">
            {translate('CHANGE_EMAIL')}
          </ion-button>
        </form>
      </ion-content>,
    ];
  }
}
