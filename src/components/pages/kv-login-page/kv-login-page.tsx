import { Capacitor } from '@capacitor/core';
import { Component, h, State } from '@stencil/core';
import { deployment } from '../../../global/deployment/deployment';
import { sanitizeHtml } from '../../../global/html/sanitize';
import { translate } from '../../../global/translations/translate';
import { appStore } from '../../../stores/app-store';
import { renderBackButton } from '../../shared/page-frames/back-header/back-header';

/** Where members sign in. From here the routes lead on as soon as somebody is signed in. */
@Component({ tag: 'kv-login-page', styleUrl: 'kv-login-page.css' })
export class KvLoginPage {
  @State() isAuthenticated = false;
  @State() subscriptionLoaded = false;

  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ auth, subscription }) => ({
      isAuthenticated: auth.isAuthenticated,
      subscriptionLoaded: subscription.subscriptionLoaded,
    }));
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  private renderFeatures() {
    const features = [
      translate('GUIDED_PLANS'),
      translate('BUILD_WORKOUTS'),
      translate('TARGETED_WORKOUTS'),
      translate('TALK_TO_TRAINERS'),
      translate('KAVORA_ANY_DEVICE'),
    ];
    return (
      <div class="features">
        <kv-logo color="#FFF" />
        <ul>
          {features.map((feature) => (
            <li>
              <ion-icon name="checkmark-circle" aria-hidden="true" />
              {feature}
            </li>
          ))}
        </ul>
      </div>
    );
  }

  render() {
    return [
      <ion-header class="ion-no-border">
        <ion-toolbar>
          <ion-buttons slot="start">{renderBackButton('/')}</ion-buttons>
        </ion-toolbar>
      </ion-header>,
      <ion-content>
        <div class="columns">
          {this.renderFeatures()}
          <main>
            <kv-logo />
            <h1>{translate('JOIN_25_MIL')}</h1>
            {this.isAuthenticated && !this.subscriptionLoaded && <kv-loading />}
            <kv-firebase-ui-wrapper />
            {!Capacitor.isNativePlatform() && (
              <a
                class="learn-more"
                href={deployment.productSiteUrl}
                target="_blank"
                rel="noopener"
                innerHTML={sanitizeHtml(translate('LEARN_MORE_KAVORA'))}
              />
            )}
          </main>
        </div>
      </ion-content>,
    ];
  }
}
