import { h } from '@stencil/core';
import { integrationIconUrl, integrationName } from '../../../../global/integrations/integrations';
import { translate } from '../../../../global/translations/translate';
import { renderBackToolbar } from '../../page-frames/back-header/back-header';

const renderIcon = (key: string, name: string) => (
  <img src={integrationIconUrl(key)} alt={name} width="72" height="72" />
);

/** The header of the pages on which a connection ends. */
export const renderPairHeader = (integration?: string) => (
  <ion-header>
    {renderBackToolbar(
      translate('KAVORA_PLUS_INTEGRATION', { integration: integrationName(integration) }),
      '/settings',
    )}
  </ion-header>
);

/** Our icon and the integration's, joined or not. Whoever shows them adds integration-pair.css to their styles. */
export const renderIntegrationPair = (integration = '', isJoined = true) => (
  <div class="integration-pair">
    {renderIcon('kavora', 'Kavora')}
    {isJoined ? (
      <ion-icon icon="add" aria-hidden="true" />
    ) : (
      <span class="broken-line">
        <ion-icon icon="warning" color="danger" aria-hidden="true" />
      </span>
    )}
    {integrationName(integration) && renderIcon(integration, integrationName(integration))}
  </div>
);
