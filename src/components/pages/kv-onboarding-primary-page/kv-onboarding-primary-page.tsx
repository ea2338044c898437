import { Component, h, Prop, State } from '@stencil/core';
import { sanitizeHtml } from '../../../global/html/sanitize';
import { translate } from '../../../global/translations/translate';
import { appStore } from '../../../stores/app-store';

/** The first step of the onboarding: visitors create an account here. */
@Component({ tag: 'kv-onboarding-primary-page', styleUrl: 'kv-onboarding-primary-page.css' })
export class KvOnboardingPrimaryPage {
  /** Part of the first start, not of a later change of mind. */
  @Prop() onboardingFlow = false;

  @State() authLoaded = false;
  @State() isAuthenticated = false;

  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ auth }) => ({
      authLoaded: auth.authLoaded,
      isAuthenticated: auth.isAuthenticated,
    }));
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  private renderStep() {
    if (!this.authLoaded) return <kv-loading />;
    if (this.isAuthenticated) {
      return (
        <ion-button href="/" routerDirection="root">
          {translate('GET_STARTED')}
        </ion-button>
      );
    }
    return [
      <p class="reason" innerHTML={sanitizeHtml(translate('CREATE_ACCOUNT_MSG'))} />,
      <kv-firebase-ui-wrapper showSignUp />,
    ];
  }

  render() {
    return (
      <ion-content>
        <kv-page-header showLogo defaultBackHref="/" background="/assets/img/onboarding/gender.jpg">
          <kv-trainer-conversation
            message={this.isAuthenticated ? translate('ACCOUNT_READY') : translate('PROFILE_BENEFITS')}
          />
        </kv-page-header>
        <main class="step">{this.renderStep()}</main>
      </ion-content>
    );
  }
}
