import { Component, Element, h, Prop, State, Watch } from '@stencil/core';
import { clearAccessCodeOutcome, submitAccessCode } from '../../../actions/access-code';
import { signOut } from '../../../actions/auth';
import type { AuthUser } from '../../../global/auth/auth-user';
import { translate } from '../../../global/translations/translate';
import { confirmAction } from '../../../global/ui/alert';
import { presentModal } from '../../../global/ui/modals';
import { appStore, type Dispatched } from '../../../stores/app-store';
import { onAccessGained, showSuccessPage } from '../../shared/buying/access-watch';
import { BackdropPage } from '../../shared/buying/backdrop-page/backdrop-page';
import { signedInAs } from '../../shared/buying/signed-in-as';
import { renderBackButton } from '../../shared/page-frames/back-header/back-header';

const confirmReplacingAccess = () =>
  confirmAction({ header: translate('ATTENTION'), message: translate('ATTENTION_DESC'), confirm: translate('YES') });

/** Where members redeem an access code. */
@Component({ tag: 'kv-referral-code-page', styleUrl: '../../shared/buying/backdrop-page/backdrop-page.css' })
export class KvReferralCodePage {
  @Element() el!: HTMLElement;

  /** The code that a link brings. It is applied at once. */
  @Prop() referralCode?: string;

  @State() errorText: string | null = null;
  @State() successText: string | null = null;
  @State() orgId: string | null = null;
  @State() user!: AuthUser;
  @State() signedInAs = '';
  @State() userLoaded = false;
  @State() isApplying = false;

  submitAccessCode!: Dispatched<typeof submitAccessCode>;
  clearAccessCodeOutcome!: Dispatched<typeof clearAccessCodeOutcome>;
  signOut!: Dispatched<typeof signOut>;

  private waitingCode?: string;
  private hasMovedOn = false;
  private releaseStore?: () => void;
  private stopWatchingAccess?: () => void;

  connectedCallback() {
    appStore.mapDispatchToProps(this, { submitAccessCode, clearAccessCodeOutcome, signOut });
    this.clearAccessCodeOutcome();
    this.releaseStore = appStore.mapStateToProps(this, (state) => ({
      errorText: state.purchase.referralCodeErrorText,
      successText: state.purchase.referralCodeSuccessText,
      orgId: state.user.account.orgId,
      user: state.auth.user,
      signedInAs: signedInAs(state),
      userLoaded: state.user.userLoaded,
    }));
    this.stopWatchingAccess = onAccessGained(() => this.moveOn());
  }

  componentDidLoad() {
    this.waitingCode = this.referralCode;
    this.applyWaitingCode();
  }

  disconnectedCallback() {
    this.releaseStore?.();
    this.stopWatchingAccess?.();
  }

  /** Only the member's document says whether there is an organisation to warn of. */
  @Watch('userLoaded')
  applyWaitingCode() {
    const code = this.waitingCode;
    if (!code || !this.userLoaded) return;
    this.waitingCode = undefined;
    void this.apply(code);
  }

  private async apply(code: string) {
    // The paywall leads visitors here too.
    if (!this.user.uid) return presentModal('kv-login-modal', { pageTitle: translate('SIGN_IN') });
    if (this.isApplying) return;
    this.isApplying = true;
    const isWanted = !this.orgId || (await confirmReplacingAccess());
    const isApplied = isWanted && (await this.submitAccessCode(code));
    this.isApplying = false;
    // For a member who had access before, no status changes.
    if (isApplied) this.moveOn();
  }

  private moveOn() {
    if (!this.hasMovedOn) void showSuccessPage(this.el);
    this.hasMovedOn = true;
  }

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
