/*
 * Shows the outcome of connecting a service: a heading, the pair of pictures and one sentence, all
 * chosen from the integration's key and the status, with a way back to the settings. It holds no
 * state of its own and does nothing but close the service's pages as it loads.
 */
import { Component, Host, h, Prop } from '@stencil/core';
import { onlyReceives } from '../../../global/integrations/connection';
import { integrationName } from '../../../global/integrations/integrations';
import { closeServicePages } from '../../../global/integrations/service-return';
import { translate } from '../../../global/translations/translate';
import { renderIntegrationPair, renderPairHeader } from '../../shared/integrations/integration-pair/integration-pair';

/** Says how the connection with a service ended. */
@Component({ tag: 'kv-integration-page', styleUrl: '../../shared/integrations/integration-pair/integration-pair.css' })
export class KvIntegrationPage {
  /** The integration's key. */
  @Prop() integration = '';

  /** "success"; anything else is a failure. */
  @Prop() status?: string;

  /**
   * Nothing is awaited, so the outcome is drawn without delay.
   */
  componentWillLoad() {
    closeServicePages();
  }

  private message(isSuccess: boolean) {
    const values = { integration: integrationName(this.integration) };
    // Checked before the service's own key, so a service that only receives gets the sentence
    // about workouts whatever its name.
    if (isSuccess && onlyReceives(this.integration)) return translate('SYNCED_WORKOUTS_INTEGRATION', values);
    if (isSuccess && this.integration === 'fitbit') return translate('HEALTH_DATA_CONNECTED', values);
    return translate('PLEASE_TRY_AGAIN_LATER');
  }

  render() {
    // An exact comparison: a missing status, or "Success" with a capital, shows the failure.
    const isSuccess = this.status === 'success';
    return (
      <Host>
        {renderPairHeader(this.integration)}
        <ion-content>
          <div class="integration-outcome">
            <h1>{isSuccess ? translate('CONGRATULATIONS') : translate('THERE_WAS_AN_ERROR')}</h1>
            {renderIntegrationPair(this.integration, isSuccess)}
            <p>{this.message(isSuccess)}</p>
            <ion-button href="/settings" routerDirection="back">
              {translate('RETURN_TO_SETTINGS')}
            </ion-button>
          </div>
        </ion-content>
      </Host>
    );
  }
}
