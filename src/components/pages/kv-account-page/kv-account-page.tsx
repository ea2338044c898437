import { Component, h, State } from '@stencil/core';
import { signOut } from '../../../actions/auth';
import type { AuthUser } from '../../../global/auth/auth-user';
import { getSignInProvider } from '../../../global/cloud/device-services';
import { translate } from '../../../global/translations/translate';
import type { UserState } from '../../../reducers/user';
import { appStore, type Dispatched } from '../../../stores/app-store';
import { renderMenuHeader } from '../../shared/page-frames/menu-header/menu-header';

/** Says whose account this is, and signs out of it. */
@Component({ tag: 'kv-account-page', styleUrl: 'kv-account-page.css' })
export class KvAccountPage {
  @State() user!: AuthUser;
  @State() profile!: UserState['profile'];

  signOut!: Dispatched<typeof signOut>;
  private releaseStore?: () => void;

  connectedCallback() {
    appStore.mapDispatchToProps(this, { signOut });
    this.releaseStore = appStore.mapStateToProps(this, ({ auth, user }) => ({
      user: auth.user,
      profile: user.profile,
    }));
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  render() {
    const { firstName, lastName } = this.profile;
    return [
      renderMenuHeader(translate('MY_ACCOUNT')),
      <ion-content class="ion-padding">
        <main>
          <h1>{[firstName, lastName].filter(Boolean).join(' ')}</h1>
          <p>{this.user.email}</p>
          <p class="kv-quiet">{translate('AUTHENTICATED_VIA', { provider: getSignInProvider(this.user) })}</p>
          <ion-button fill="outline" color="danger" onClick={() => this.signOut()}>
            {translate('SIGN_OUT')}
          </ion-button>
        </main>
      </ion-content>,
    ];
  }
}
