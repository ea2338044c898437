import { Component, h, Prop, State, Watch } from '@stencil/core';
import { attempt } from '../../../global/cloud/attempt';
import { sanitizeHtml } from '../../../global/html/sanitize';
import { scheduleNextOnboardingPrompt } from '../../../global/recommendations/onboarding-prompt';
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

  /** Who has just made an account here is not to be sent back here by the home page. */
  @Watch('isAuthenticated')
  postponeNextPrompt() {
    if (this.isAuthenticated) attempt('next onboarding prompt', () => scheduleNextOnboardingPrompt(1, 'weeks'));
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
