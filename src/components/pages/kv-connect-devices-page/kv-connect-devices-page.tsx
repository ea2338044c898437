/*
 * Lists the health services that this device can be linked to, one row for each, and moves the
 * member on with the next button. The store feeds the integration records into state, and each
 * render works out from them and from the platform which rows appear and which carry a note or a
 * warning. A tap on a row opens its connect dialog, or the row's own action where it has one. The
 * next step depends on whether the page is part of onboarding, and just there the connected
 * services are reported.
 */
import { Capacitor } from '@capacitor/core';
import { Component, h, Prop, State } from '@stencil/core';
import { AnalyticsEvent } from '../../../global/analytics/analytics';
import { promptDownloadHealthConnect } from '../../../global/health/health-connect-prompt';
import { openConnectServiceModal } from '../../../global/integrations/connect-service-modal';
import { connectionOf } from '../../../global/integrations/connection';
import { fitbitNeedsAuthorization } from '../../../global/integrations/fitbit';
import {
  hasServiceToken,
  INTEGRATION_FIELD_NAMES,
  integrationIconUrl,
  integrationName,
} from '../../../global/integrations/integrations';
import { goToGenderStep, goToRecommendedPlan, reportAnswer } from '../../../global/onboarding/flow';
import { translate } from '../../../global/translations/translate';
import type { UserIntegrations } from '../../../global/user-doc/user-doc';
import { appStore } from '../../../stores/app-store';
import { healthPlatformsInUse } from '../../../stores/health-integrations';

/**
 * What a row shows beyond its icon and name. A note may be false so that callers can write a
 * condition followed by && and a text; false draws nothing.
 */
interface DeviceRow {
  smallPrint?: string;
  note?: string | false;
  hasWarning?: boolean;
  open?: () => unknown;
}

/**
 * Takes several keys because the web hint shows two icons side by side. The alt texts are empty
 * since the label next to them says the same.
 */
const renderIcons = (...keys: string[]) => (
  <div slot="start" class="icons">
    {keys.map((key) => (
      <img src={integrationIconUrl(key)} alt="" width="40" height="40" />
    ))}
  </div>
);

/**
 * Without an action of its own, a row opens the connect dialog for its key. The path is read at
 * the tap and not at the render, because it sits inside the arrow function.
 */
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
      <ion-icon slot="end" icon="warning" color="danger" role="img" aria-label={translate('NEEDS_ATTENTION')} />
    )}
    {note && <ion-note slot="end">{note}</ion-note>}
  </ion-item>
);

/** The step of the questionnaire that lists what this device can be connected with. */
@Component({ tag: 'kv-connect-devices-page', styleUrl: 'kv-connect-devices-page.css' })
export class KvConnectDevicesPage {
  /** Part of the first start, not of a later change of mind. */
  @Prop() onboardingFlow = false;

  /**
   * Empty until the store delivers, so that the checks in the first render have an object to look
   * into.
   */
  @State() integrations: UserIntegrations = {};
  @State() stepSource: string | null | undefined;

  /**
   * Set by the store subscription and called when the page goes, so that a removed page gets no
   * more state.
   */
  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ user }) => ({
      integrations: user.integrations,
      stepSource: user.account.stepSource,
    }));
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  /**
   * Outside onboarding the page leaves at once and reports nothing. In onboarding the keys with a
   * token are joined to one text: with Fitbit alone that is "fitbit", with none it is an empty
   * text. Going on doesn't depend on having connected anything.
   */
  private next = () => {
    if (!this.onboardingFlow) return goToRecommendedPlan(false);
    // Names only: the records hold the member's tokens.
    const integrations = Object.keys(INTEGRATION_FIELD_NAMES).filter((key) => hasServiceToken(this.integrations, key));
    reportAnswer(true, 'connect_devices', { integrations: integrations.join(', ') });
    return goToGenderStep();
  };

  private renderDevices() {
    const platform = Capacitor.getPlatform();
    const platforms = healthPlatformsInUse();
    // The extra row appears on Android just while the platform list lacks this key, so the same
    // key is never drawn twice. Its tap leads to the download prompt instead of the connect
    // dialog.
    const lacksHealthConnect = platform === 'android' && !platforms.includes('health-connect');
    const wearables =
      platform === 'ios' ? translate('INCLUDES_APPLE_WEARABLES') : translate('INCLUDES_GOOGLE_WEARABLES');
    return (
      <ion-list>
        {lacksHealthConnect &&
          renderRow('health-connect', { note: translate('GO_TO_PLAY_STORE'), open: promptDownloadHealthConnect })}
        {platforms.map((key) => {
          // A connection that is gone gets the warning icon, while the note goes by isConnected
          // alone.
          const { isConnected, isGone } = connectionOf(key, this.integrations);
          return renderRow(key, {
            smallPrint: wearables,
            hasWarning: isGone,
            note: isConnected && translate('CONNECTED'),
          });
        })}
        {renderRow('fitbit', {
          hasWarning: fitbitNeedsAuthorization(this.integrations, this.stepSource),
          note: hasServiceToken(this.integrations, 'fitbit') && translate('CONNECTED'),
        })}
        {platform === 'web' && (
          <ion-item lines="none">
            {renderIcons('apple-health', 'google-fit')}
            <ion-label>
              <p>
                <strong>{translate('NOTE')}:</strong> {translate('OPEN_THE_MOBILE_APP')}
              </p>
            </ion-label>
          </ion-item>
        )}
      </ion-list>
    );
  }

  render() {
    return (
      <kv-question
        question={translate('CONNECT_DEVICE_OR_APP')}
        picture="/assets/img/onboarding/activity-{gender}.jpg"
        progress={8 / 9}
        backHref={this.onboardingFlow ? '/onboarding/injuries' : '/account'}
        viewedEvent={AnalyticsEvent.connect_devices}
        actions={[{ label: translate('NEXT'), run: this.next }]}
      >
        <p class="note">{translate('CONNECT_DEVICE_OR_APP_DESC')}</p>
        {this.renderDevices()}
      </kv-question>
    );
  }
}
