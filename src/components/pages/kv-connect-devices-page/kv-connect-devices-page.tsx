import { Capacitor } from '@capacitor/core';
import { Component, Host, h, Listen, Prop, State } from '@stencil/core';
import { AnalyticsEvent, logFirebaseEventOnce, trackEvent } from '../../../global/analytics/analytics';
import { promptDownloadHealthConnect } from '../../../global/health/health-connect-prompt';
import { openConnectServiceModal } from '../../../global/integrations/connect-service-modal';
import { fitbitNeedsAuthorization } from '../../../global/integrations/fitbit';
import {
  hasServiceToken,
  INTEGRATION_FIELD_NAMES,
  integrationIconUrl,
  integrationName,
} from '../../../global/integrations/integrations';
import { goTo } from '../../../global/routing/go-to';
import { translate } from '../../../global/translations/translate';
import type { UserIntegrations } from '../../../global/user-doc/user-doc';
import { appStore } from '../../../stores/app-store';
import { healthIntegrationsStore, isHealthIntegrationEnabled } from '../../../stores/health-integrations';

interface DeviceRow {
  smallPrint?: string;
  note?: string | false;
  hasWarning?: boolean;
  open?: () => unknown;
}

const renderIcons = (...keys: string[]) => (
  <div slot="start" class="icons">
    {keys.map((key) => (
      <img src={integrationIconUrl(key)} alt="" width="40" height="40" />
    ))}
  </div>
);

const renderRow = (
  key: string,
  { smallPrint, note, hasWarning, open = () => openConnectServiceModal(key, true, location.pathname) }: DeviceRow,
) => (
  <ion-item key={key} button detail onClick={open}>
    {renderIcons(key)}
    <ion-label>
      {integrationName(key)}
      {smallPrint && <p>{smallPrint}</p>}
    </ion-label>
    {hasWarning && (
      <ion-icon slot="end" icon="warning" color="danger" role="img" aria-label={translate('NEEDS_NEW_SIGN_IN')} />
    )}
    {note && <ion-note slot="end">{note}</ion-note>}
  </ion-item>
);

/** The step of the questionnaire that lists what this device can be connected with. */
@Component({ tag: 'kv-connect-devices-page', styleUrl: 'kv-connect-devices-page.css' })
export class KvConnectDevicesPage {
  /** Part of the first start, not of a later change of mind. */
  @Prop() onboardingFlow = false;

  @State() gender: string | null | undefined;
  @State() integrations: UserIntegrations = {};
  @State() stepSource: string | null | undefined;

  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ user }) => ({
      gender: user.profile.gender,
      integrations: user.integrations,
      stepSource: user.account.stepSource,
    }));
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  @Listen('ionViewWillEnter')
  countVisit() {
    void trackEvent(AnalyticsEvent.connect_devices);
  }

  private next = () => {
    if (!this.onboardingFlow) return goTo('/recommendation/recommended-plan');
    // Names only: the records hold the member's tokens.
    const integrations = Object.keys(INTEGRATION_FIELD_NAMES).filter((key) => hasServiceToken(this.integrations, key));
    void logFirebaseEventOnce('kv_fa_welcome_connect_devices', { integrations: integrations.join(', ') });
    return goTo('/onboarding/gender');
  };

  private renderDevices() {
    const platform = Capacitor.getPlatform();
    const { availableIntegrations } = healthIntegrationsStore;
    const lacksHealthConnect = platform === 'android' && !availableIntegrations.includes('health-connect');
    const wearables =
      platform === 'ios' ? translate('INCLUDES_APPLE_WEARABLES') : translate('INCLUDES_GOOGLE_WEARABLES');
    return (
      <ion-list>
        {lacksHealthConnect &&
          renderRow('health-connect', { note: translate('GO_TO_PLAY_STORE'), open: promptDownloadHealthConnect })}
        {availableIntegrations.map((key) =>
          renderRow(key, { smallPrint: wearables, note: isHealthIntegrationEnabled(key) && translate('CONNECTED') }),
        )}
        {renderRow('fitbit', {
          hasWarning: fitbitNeedsAuthorization(this.integrations, this.stepSource),
          note: hasServiceToken(this.integrations, 'fitbit') && translate('CONNECTED'),
        })}
        {platform === 'web' && (
          <ion-item lines="none">
            {renderIcons('apple-health', 'google-fit')}
            <ion-label>
              <p>
                <strong>{translate('NOTE')}</strong> {translate('OPEN_THE_MOBILE_APP')}
              </p>
            </ion-label>
          </ion-item>
        )}
      </ion-list>
    );
  }

  private renderNext() {
    return (
      <ion-button class="next" expand="block" onClick={this.next}>
        {translate('NEXT')}
      </ion-button>
    );
  }

  render() {
    return (
      <Host>
        <ion-content>
          <kv-page-header
            showLogo
            showOverlay
            defaultBackHref={this.onboardingFlow ? '/onboarding/injuries' : '/account'}
            background={`/assets/img/onboarding/activity-${this.gender === 'MALE' ? 'male' : 'female'}.jpg`}
          >
            <kv-trainer-conversation message={translate('CONNECT_DEVICE_OR_APP')} />
          </kv-page-header>
          <ion-progress-bar value={8 / 9} aria-hidden="true" />
          <div class="step">
            <p class="reason">{translate('CONNECT_DEVICE_OR_APP_DESC')}</p>
            {this.renderDevices()}
            {this.renderNext()}
          </div>
        </ion-content>
        <ion-footer class="ion-no-border">
          <ion-toolbar>{this.renderNext()}</ion-toolbar>
        </ion-footer>
      </Host>
    );
  }
}
