/*
 * Lets a member change their password in a form that shows the email from the store beside the
 * current and the new password. Typing goes straight into the state fields, and submitting sends
 * both passwords and waits for either a refusal or nothing. A refusal is kept in the state, where
 * it marks the field concerned and supplies the error text; success empties the fields, shows a
 * toast and closes the modal.
 */
import { Component, Element, h, State } from '@stencil/core';
import { type CredentialsRefusal, changePassword } from '../../../global/auth/credentials';
import { showToast } from '../../../global/toast/toast';
import { translate } from '../../../global/translations/translate';
import { whileLoading } from '../../../global/ui/loading';
import { closeModal } from '../../../global/ui/modals';
import { appStore } from '../../../stores/app-store';
import { FormError, FormSection, submitting, TextField } from '../../shared/inputs/form/form';
import { renderBackToolbar } from '../../shared/page-frames/back-header/back-header';

/** Changes the member's password. What makes a good one is for the authentication service to say. */
@Component({ tag: 'kv-change-password-page', styleUrl: '../../shared/inputs/form/form.css' })
export class KvChangePasswordPage {
  @Element() el!: HTMLElement;

  @State() email: string | null = null;
  @State() currentPassword = '';
  @State() newPassword = '';
  @State() refusal?: CredentialsRefusal;

  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ auth }) => ({ email: auth.user.email }));
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  private submit = submitting(async () => {
    // The same condition as on the submit button. An empty current password isn't stopped here.
    if (!this.newPassword) return;
    // Takes away the previous error before the new attempt, so that it doesn't stand there while
    // the answer is awaited.
    this.refusal = undefined;
    this.refusal = await whileLoading(() => changePassword(this.currentPassword, this.newPassword));
    // After a refusal both passwords stay as typed, so the member can correct one without entering
    // the other again.
    if (this.refusal) return;
    this.currentPassword = '';
    this.newPassword = '';
    void showToast({ message: translate('PASSWORD_CHANGED_SUCCESS'), color: 'dark', buttons: [translate('CLOSE')] });
    await closeModal(this.el);
  });

  /**
   * The field name picks the state to read and write, and is compared with the refusal: one about
   * currentPassword marks that input and leaves the other alone.
   */
  private renderPassword = (field: 'currentPassword' | 'newPassword', label: string) => (
    <kv-password-field
      label={label}
      value={this[field]}
      isNew={field === 'newPassword'}
      invalid={this.refusal?.field === field}
      onTyped={({ detail }) => (this[field] = detail)}
    />
  );

  render() {
    return [
      <ion-header>{renderBackToolbar(translate('CHANGE_PASSWORD'), '/account/profile')}</ion-header>,
      <ion-content>
        <form class="kv-form" novalidate onSubmit={this.submit}>
          <FormSection>
            <TextField label={translate('EMAIL')} value={this.email} autocomplete="username" />
            {this.renderPassword('currentPassword', translate('CURRENT_PASSWORD'))}
            {this.renderPassword('newPassword', translate('NEW_PASSWORD'))}
          </FormSection>
          <FormError text={this.refusal?.text} />
          <ion-button key="submit" type="submit" expand="block" disabled={!this.newPassword}>
            {translate('CHANGE_PASSWORD')}
          </ion-button>
        </form>
      </ion-content>,
    ];
  }
}
