/*
 * Tells the user that access is missing and offers to try again or to sign out. Trying again opens
 * the organisation of the surrounding portal through the store, then reads the outcome from the
 * store's portal state: without an error it goes to the organisation, otherwise a toast gives the
 * reason. The same check starts by itself when the account's accesses change while the page is in
 * view. The flag isChecking keeps the two ways from overlapping.
 */
import { Component, Element, Host, h, State, Watch } from '@stencil/core';
import { signOut } from '../../../../actions/auth';
import { openOrg } from '../../../../actions/organizations';
import { signInProviderLabel } from '../../../../global/auth/provider-name';
import { accessesOf } from '../../../../global/organizations/org-access';
import { isOrgRefused } from '../../../../global/organizations/organizations';
import { goTo } from '../../../../global/routing/go-to';
import { showErrorToast } from '../../../../global/toast/toast';
import { translate } from '../../../../global/translations/translate';
import { whileLoading } from '../../../../global/ui/loading';
import { deepEqual } from '../../../../global/utils/records';
import type { RootState } from '../../../../reducers/root-state';
import { appStore, type Dispatched } from '../../../../stores/app-store';
import { renderMenuHeader } from '../../../shared/page-frames/menu-header/menu-header';

/** Says that the account may not see this. It leaves only when asked to or when the rights change, never by itself. */
@Component({ tag: 'missing-permission-page', styleUrl: 'missing-permission-page.css' })
export class MissingPermissionPage {
  @Element() host!: HTMLElement;

  /**
   * Render reads the user from this, so the store must be mapped in connectedCallback, before the
   * first render.
   */
  @State() auth!: RootState['auth'];

  private releaseStore?: () => void;
  /** A check renews the rights, which would begin another one beside it: that one would still find the refusal. */
  private isChecking = false;
  /**
   * Both fields are filled by mapDispatchToProps and dispatch to the store, unlike the imported
   * actions of the same names.
   */
  openOrg!: Dispatched<typeof openOrg>;
  signOut!: Dispatched<typeof signOut>;

  connectedCallback() {
    appStore.mapDispatchToProps(this, { openOrg, signOut });
    this.releaseStore = appStore.mapStateToProps(this, ({ auth }) => ({ auth }));
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  @Watch('auth')
  rightsChanged(auth: RootState['auth'], before?: RootState['auth']) {
    // Only a difference in the accesses counts. Other changes to auth, such as a new e-mail
    // address, start no check, and neither does the first value, which has nothing before it to
    // compare with.
    const hasChanged = before && !deepEqual(accessesOf(auth), accessesOf(before));
    if (hasChanged && auth.isAuthenticated && this.isShown) void this.checkPermission();
  }

  /**
   * Ionic keeps pages beneath the current one in the document and marks them with this class, so
   * being connected is not enough to be in view.
   */
  private get isShown() {
    return this.host.isConnected && !this.host.closest('.ion-page-hidden');
  }

  private checkPermission = async () => {
    // The id comes from the enclosing portal element. Outside one there is nothing to open, and
    // the check ends silently.
    const orgId = this.host.closest('kv-portal')?.orgId;
    if (!orgId || this.isChecking) return;
    this.isChecking = true;
    await whileLoading(() => this.openOrg(orgId));
    this.isChecking = false;
    // The state is read only after the wait, since openOrg leaves its result there.
    const { orgError } = appStore.getState()!.portal;
    // The user may have moved on during the wait. Without this second look the page would pull
    // them back or show a toast on another page.
    if (!this.isShown) return;
    // A refusal is told apart from a failure to load, so that a lost connection does not read as a
    // missing right.
    if (!orgError) await goTo(`/organization/${orgId}`, 'root');
    else void showErrorToast(translate(isOrgRefused(orgError) ? 'MISSING_PERMISSION' : 'LOAD_FAILED'));
  };

  render() {
    const { user } = this.auth;
    return (
      <Host>
        {renderMenuHeader(translate('MISSING_PERMISSION'))}
        <ion-content>
          <div class="kv-page-message">
            <ion-icon name="lock-closed-outline" aria-hidden="true" />
            <h1>{translate('MISSING_PERMISSION')}</h1>
            <p>{translate('MISSING_PERMISSION_DESC')}</p>
            <ion-button onClick={this.checkPermission}>{translate('TRY_AGAIN')}</ion-button>
            <p class="account">
              {translate('SIGNED_IN_AS', { email: user.email ?? '', provider: signInProviderLabel(user) })}
              <br />
              <ion-button fill="clear" size="small" onClick={() => this.signOut()}>
                {translate('SIGN_OUT')}
              </ion-button>
            </p>
          </div>
        </ion-content>
      </Host>
    );
  }
}
