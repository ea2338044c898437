/*
 * Redeems an access code, typed in or brought by a link, and shows the success page once access is
 * there. Both kinds of code take the same path: a visitor is sent to sign in first, and a member
 * is checked for replacing existing access before the code is submitted. Messages come back
 * through the store. Success can be noticed by the access watch or by the submission itself, and a
 * flag keeps the two from opening the page twice.
 */
import { Component, Element, h, Prop, State } from '@stencil/core';
import { clearAccessCodeOutcome, submitAccessCode } from '../../../actions/access-code';
import { signOut } from '../../../actions/auth';
import { signInFirst } from '../../../actions/sign-in-first';
import type { AuthUser } from '../../../global/auth/auth-user';
import { mayReplaceAccess } from '../../../global/purchases/replace-access';
import { translate } from '../../../global/translations/translate';
import { appStore, type Dispatched } from '../../../stores/app-store';
import { onAccessGained, showSuccessPage } from '../../shared/buying/access-watch';
import { BackdropPage } from '../../shared/buying/backdrop-page/backdrop-page';
import { signedInAs } from '../../shared/buying/signed-in-as';
import { renderBackButton } from '../../shared/page-frames/back-header/back-header';

/** Where members redeem an access code. */
@Component({ tag: 'kv-referral-code-page', styleUrl: '../../shared/buying/backdrop-page/backdrop-page.css' })
export class KvReferralCodePage {
  @Element() el!: HTMLElement;

  /** The code that a link brings. It is applied at once. */
  @Prop() referralCode?: string;

  @State() errorText: string | null = null;
  @State() successText: string | null = null;
  @State() user!: AuthUser;
  @State() signedInAs = '';
  /**
   * Drives the loading display and also blocks a second submission while one is running.
   */
  @State() isApplying = false;

  submitAccessCode!: Dispatched<typeof submitAccessCode>;
  clearAccessCodeOutcome!: Dispatched<typeof clearAccessCodeOutcome>;
  signOut!: Dispatched<typeof signOut>;

  /**
   * A plain field, as nothing drawn depends on it. It is not set back, so one instance opens the
   * success page at most once.
   */
  private hasMovedOn = false;
  private releaseStore?: () => void;
  private stopWatchingAccess?: () => void;

  connectedCallback() {
    appStore.mapDispatchToProps(this, { submitAccessCode, clearAccessCodeOutcome, signOut });
    // Runs before the state is mapped, so the texts of an earlier attempt are not shown on a new
    // visit.
    this.clearAccessCodeOutcome();
    this.releaseStore = appStore.mapStateToProps(this, (state) => ({
      errorText: state.purchase.referralCodeErrorText,
      successText: state.purchase.referralCodeSuccessText,
      user: state.auth.user,
      signedInAs: signedInAs(state.auth.user, state.user.currentAccountStatus),
    }));
    // Catches access that arrives by any route the watch covers, not just through this form.
    this.stopWatchingAccess = onAccessGained(() => this.moveOn());
  }

  /**
   * Waits for the first render, so a code from a link is applied on a page that is already drawn.
   */
  componentDidLoad() {
    if (this.referralCode) void this.apply(this.referralCode);
  }

  disconnectedCallback() {
    this.releaseStore?.();
    this.stopWatchingAccess?.();
  }

  /**
   * Ends without a submission for a visitor, while another code is being applied, or when
   * replacing the access is declined.
   */
  private async apply(code: string) {
    // The paywall leads visitors here too.
    if (!this.user.uid) {
      // The path brings the code back after the sign-in. Encoding keeps it one path segment: A/B
      // becomes /redeem/A%2FB.
      await signInFirst(translate('SIGN_IN'), `/redeem/${encodeURIComponent(code)}`);
      return;
    }
    if (this.isApplying) return;
    this.isApplying = true;
    // The order matters: the && submits the code only after mayReplaceAccess has agreed.
    const isApplied = (await mayReplaceAccess({ code })) && (await this.submitAccessCode(code));
    this.isApplying = false;
    // For a member who had access before, no status changes.
    if (isApplied) this.moveOn();
  }

  /**
   * Called from the access watch and from apply, in whichever order they finish; the later call
   * does nothing.
   */
  private moveOn() {
    if (!this.hasMovedOn) void showSuccessPage(this.el);
    this.hasMovedOn = true;
  }

  /**
   * The account line appears for signed-in members alone, so that they can see which account the
   * code would go to and change it.
   */
  render() {
    return (
      <BackdropPage start={renderBackButton('/onboarding/profile')}>
        <h1>{translate('ENTER_REFERRAL_CODE')}</h1>
        <p>{translate('ENTER_REFERRAL_CODE_DESC')}</p>
        <kv-code-input
          code={this.referralCode}
          placeholder={translate('ENTER_REFERRAL_CODE')}
          buttonText={translate('APPLY')}
          errorText={this.errorText ?? undefined}
          successText={this.successText ?? undefined}
          loading={this.isApplying}
          onApplyCode={({ detail }) => this.apply(detail.code)}
        />
        {this.user.uid && (
          <small>
            {this.signedInAs}{' '}
            <button type="button" class="text-link" onClick={() => this.signOut()}>
              {translate('SIGN_OUT')}
            </button>
          </small>
        )}
      </BackdropPage>
    );
  }
}
