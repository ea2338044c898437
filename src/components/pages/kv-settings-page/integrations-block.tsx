/*
 * Renders two sections of rows for connecting services: those that bring steps and workouts, and
 * the other apps. Each row's state is worked out from the member's integrations at render time,
 * and a tap goes back to the page through the connect callback. The exceptions are the Health
 * Connect prompt, which handles its own tap, and the Apple TV row, which is a plain link.
 */
import { h } from '@stencil/core';
import { platform } from '../../../global/environment/environment';
import { promptDownloadHealthConnect } from '../../../global/health/health-connect-prompt';
import { connectionOf } from '../../../global/integrations/connection';
import { fitbitNeedsAuthorization } from '../../../global/integrations/fitbit';
import { hasServiceToken, integrationIconUrl, integrationName } from '../../../global/integrations/integrations';
import { translate } from '../../../global/translations/translate';
import type { UserIntegrations } from '../../../global/user-doc/user-doc';
import { healthPlatformsInUse } from '../../../stores/health-integrations';
import { FormSection, LinkRow } from '../../shared/inputs/form/form';

interface IntegrationsBlock {
  integrations: UserIntegrations;
  stepSource?: string | null;
  /**
   * The flag is true for the health platforms and Fitbit, and false for the apps in the second
   * section.
   */
  connect: (service: string, displayManualSync: boolean) => void;
}

/**
 * The alt text is empty because the row's label already names the service.
 */
const renderIcon = (service: string) => <img slot="start" class="service" src={integrationIconUrl(service)} alt="" />;

/**
 * A note of false leaves the note out, so callers can pass the result of a condition directly.
 */
const renderService = (service: string, open: () => void, note: string | false, isFailing = false) => (
  <LinkRow label={integrationName(service)} onClick={open}>
    {renderIcon(service)}
    {isFailing && <ion-icon slot="end" name="warning" color="danger" aria-label={translate('NEEDS_ATTENTION')} />}
    {note && <ion-note slot="end">{note}</ion-note>}
  </LinkRow>
);

const renderMobileAppNote = () => (
  <ion-item key="note" class="mobile-app-note">
    <div slot="start">{['apple-health', 'health-connect'].map(renderIcon)}</div>
    <ion-label class="ion-text-wrap">
      <strong>{translate('NOTE')}:</strong> {translate('OPEN_THE_MOBILE_APP')}
    </ion-label>
  </ion-item>
);

/** The health platforms and services that exchange steps and workouts with the application. */
export function renderIntegrationsBlock({ integrations, stepSource, connect }: IntegrationsBlock) {
  const platforms = healthPlatformsInUse();
  // The prompt row and the loop below can't both show Health Connect, since this is true only
  // while the list lacks it.
  const lacksHealthConnect = platform === 'android' && !platforms.includes('health-connect');
  const isFitbitFailing = fitbitNeedsAuthorization(integrations, stepSource);
  const connected = translate('CONNECTED');
  // Gives the text or false, never an empty note.
  const tokenNote = (service: string) => hasServiceToken(integrations, service) && connected;
  return [
    <FormSection title={translate('SYNC_YOUR_STEPS_AND_WORKOUTS')}>
      {lacksHealthConnect &&
        renderService('health-connect', promptDownloadHealthConnect, translate('GO_TO_PLAY_STORE'))}
      {platforms.map((key) => {
        // A connection that is gone gets the warning icon, independently of the note for one that
        // is connected.
        const { isConnected, isGone } = connectionOf(key, integrations);
        return renderService(key, () => connect(key, true), isConnected && connected, isGone);
      })}
      {renderService('fitbit', () => connect('fitbit', true), tokenNote('fitbit'), isFitbitFailing)}
      {platform === 'web' && renderMobileAppNote()}
    </FormSection>,
    <FormSection title={translate('OTHER_CONNECTED_APPS')}>
      {['mfp', 'strava'].map((service) => renderService(service, () => connect(service, false), tokenNote(service)))}
      <LinkRow label={translate('LINK_APPLE_TV')} icon="tv-outline" href="/apple-tv" />
    </FormSection>,
  ];
}
