import { h } from '@stencil/core';
import type { AuthUser } from '../../../global/auth/auth-user';
import { pushPage } from '../../../global/routing/go-to';
import { showToast } from '../../../global/toast/toast';
import { translate } from '../../../global/translations/translate';

/** What a page needs to offer the mail that confirms the member's address. */
interface ConfirmingPage {
  el: HTMLElement;
  user: AuthUser;
  /** False while a mail is on its way. */
  verifyEmailSent: boolean;
  sendEmailVerification: () => Promise<boolean>;
}

export const hasUnconfirmedEmail = ({ email, emailVerified }: AuthUser): boolean => Boolean(email) && !emailVerified;

/** A form's row that sends the mail, for as long as the address is not confirmed. */
export function renderConfirmRow(page: ConfirmingPage) {
  if (!hasUnconfirmedEmail(page.user)) return undefined;
  const isSending = !page.verifyEmailSent;
  const send = async () => {
    if (await page.sendEmailVerification()) await pushPage(page.el, 'kv-confirm-email-page');
  };
  return (
    <ion-item key="confirm" button color="danger" detail={!isSending} disabled={isSending} onClick={send}>
      <ion-label class="ion-text-wrap">
        <strong>{translate('PLEASE_CONFIRM_EMAIL')}</strong>
        <div>{page.user.email}</div>
      </ion-label>
      {isSending && <ion-spinner slot="end" aria-hidden="true" />}
    </ion-item>
  );
}

/** Says where the mail goes, or that it is being sent. */
export const renderMailNotice = ({ user, verifyEmailSent }: ConfirmingPage, heading: string) => [
  <ion-icon name="mail-outline" aria-hidden="true" />,
  <h2 aria-live="polite">{verifyEmailSent ? heading : translate('SENDING_EMAIL')}</h2>,
  <p hidden={!verifyEmailSent}>{translate('CONFIRM_EMAIL_DESC', { email: user.email })}</p>,
];

export function renderResendButton(page: ConfirmingPage) {
  const resend = async () => {
    if (!(await page.sendEmailVerification())) return;
    await showToast({ message: translate('EMAIL_ON_ITS_WAY'), duration: 3000, color: 'dark' });
  };
  return (
    <ion-button fill="outline" disabled={!page.verifyEmailSent} onClick={resend}>
      {translate('RESEND_EMAIL')}
      {!page.verifyEmailSent && <ion-spinner slot="end" aria-hidden="true" />}
    </ion-button>
  );
}
