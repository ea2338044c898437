/*
 * Shows the signed-in member's photo, name and email, the links to what can be changed, and the
 * sign-out button. The page keeps no data of its own: the store fills its state fields while it is
 * attached, and what the member does goes out through dispatched actions or by opening other
 * pages. The store must be connected before the first render, which reads the user, profile and
 * account without checking them.
 */
import { Browser } from '@capacitor/browser';
import { Capacitor } from '@capacitor/core';
import { Component, Element, h, Listen, State } from '@stencil/core';
import { signOutToWelcome } from '../../../actions/account';
import { takePhoto } from '../../../actions/photo';
import type { AuthUser } from '../../../global/auth/auth-user';
import { providerName } from '../../../global/auth/provider-name';
import { deployment } from '../../../global/deployment/deployment';
import { openInAppBrowser } from '../../../global/environment/environment';
import { translate } from '../../../global/translations/translate';
import type { UserAccount, UserProfile } from '../../../global/user-doc/user-doc';
import { appStore, type Dispatched } from '../../../stores/app-store';
import { openAccountPage } from '../../shared/account/open-account-page';
import { renderSignOutButton } from '../../shared/account/sign-out-button';
import { FormSection, LinkRow } from '../../shared/inputs/form/form';
import { renderMenuHeader } from '../../shared/page-frames/menu-header/menu-header';

/** Says whose account this is, leads to all that can be changed about it, and signs out. */
@Component({ tag: 'kv-account-page', styleUrls: ['kv-account-page.css', '../../shared/inputs/form/form.css'] })
export class KvAccountPage {
  @Element() el!: HTMLElement;

  /**
   * The fields marked with "!" have no initial value; mapStateToProps fills them on connecting.
   */
  @State() user!: AuthUser;
  @State() profile!: UserProfile;
  @State() account!: UserAccount;
  @State() shouldShowVerifyEmail = false;
  @State() showExpiringSoon = false;

  /**
   * Filled by mapDispatchToProps. `this.signOutToWelcome` is the dispatched form, while the bare
   * name is the imported action, which does nothing to the store by itself.
   */
  signOutToWelcome!: Dispatched<typeof signOutToWelcome>;
  takePhoto!: Dispatched<typeof takePhoto>;
  private releaseStore?: () => void;

  /**
   * Connects on each attachment, since disconnectedCallback releases the store each time the page
   * is taken out.
   */
  connectedCallback() {
    appStore.mapDispatchToProps(this, { signOutToWelcome, takePhoto });
    this.releaseStore = appStore.mapStateToProps(this, ({ auth, user, subscription }) => ({
      user: auth.user,
      shouldShowVerifyEmail: auth.shouldShowVerifyEmail,
      profile: user.profile,
      account: user.account,
      showExpiringSoon: subscription.showExpiringSoon,
    }));
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  /** An outside page may have led here by a link, and would go on covering the application. */
  @Listen('ionViewDidEnter')
  closeInAppBrowser() {
    // Runs on every entry to the page, usually with nothing to close, so a rejection is only
    // logged. On the web the call is left out.
    if (Capacitor.isNativePlatform()) Browser.close().catch((error) => console.debug('no browser to close', error));
  }

  /**
   * A rejection ends here with a debug line, and the page stays as it was. The new photo is shown
   * when the profile in the store changes.
   */
  private choosePhoto = () => this.takePhoto('profile').catch((error) => console.debug('no photo taken', error));

  private renderMember() {
    const { photo, firstName, lastName } = this.profile;
    // Leaves out missing parts, so a first name alone gets no trailing space. With neither name
    // the result is empty and the heading is dropped.
    const name = [firstName, lastName].filter(Boolean).join(' ');
    return (
      <header>
        <button type="button" class="avatar" aria-label={translate('CHANGE_PROFILE_PHOTO')} onClick={this.choosePhoto}>
          {photo ? <img src={photo} alt={translate('PROFILE_PHOTO')} /> : <ion-icon name="person" aria-hidden="true" />}
          <ion-icon class="camera" name="camera" aria-hidden="true" />
        </button>
        {name && <h1>{name}</h1>}
        <p>{this.user.email}</p>
      </header>
    );
  }

  /**
   * The first row warns of an expiring subscription or an unverified email, the subscription row
   * of the former only. With just the email unverified, one icon shows and no badge. Deleting the
   * account happens on the account site, which opens in the in-app browser.
   */
  private renderLinks() {
    return (
      <FormSection>
        <LinkRow
          label={translate('EDIT_PROFILE_AND_GOALS')}
          icon="person-outline"
          onClick={() => openAccountPage(this.el, 'kv-edit-profile-page')}
        >
          {(this.showExpiringSoon || this.shouldShowVerifyEmail) && (
            <ion-icon slot="end" name="warning" color="danger" aria-label={translate('NEEDS_ATTENTION')} />
          )}
        </LinkRow>
        <LinkRow label={translate('GIVE_RECOMMENDED_PLAN')} icon="calendar-outline" href="/recommendation/primary" />
        <LinkRow label={translate('MANAGE_SUBSCRIPTION')} icon="card-outline" href="/account/subscription">
          {this.showExpiringSoon && (
            <ion-badge slot="end" color="danger">
              <ion-icon name="warning" aria-hidden="true" />
              {translate('EXPIRING')}
            </ion-badge>
          )}
        </LinkRow>
        <LinkRow
          label={translate('DELETE_ACCOUNT')}
          icon="trash-outline"
          onClick={() => openInAppBrowser(`${deployment.accountSiteUrl}/#/delete-account`)}
        />
      </FormSection>
    );
  }

  render() {
    // Worked out anew on each render, so it follows a change of the account or the user in the
    // store.
    const provider = providerName(this.account.authType, this.user);
    return [
      renderMenuHeader(translate('MY_ACCOUNT')),
      <ion-content>
        <main class="kv-form">
          {this.renderMember()}
          {this.renderLinks()}
          <p class="kv-quiet">{translate('AUTHENTICATED_VIA', { provider })}</p>
          {renderSignOutButton(this.signOutToWelcome)}
        </main>
      </ion-content>,
    ];
  }
}
