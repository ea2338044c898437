/*
 * Draws a card for every reward platform, showing whether the organisation has stored its
 * credentials and linking to a product page and to the platform's own portal page. A PortalPage
 * helper is opened and closed along with the element and hands the organisation to the render
 * callback. From there each card compares the organisation's stored credential names with the
 * platform's entries. This page changes nothing itself.
 */
import { Component, h } from '@stencil/core';
import { assetsBaseUrl, deployment } from '../../../../global/deployment/deployment';
import { openInAppBrowser } from '../../../../global/environment/environment';
import type { Organization } from '../../../../global/organizations/organization';
import { translate } from '../../../../global/translations/translate';
import { uiPreferencesStore } from '../../../../stores/ui-preferences';
import { PortalPage } from '../portal-page/portal-page';
import { type RewardPlatform, rewardPlatforms } from './reward-platforms';

/** The reward platforms that an organisation can connect. */
@Component({ tag: 'portal-integrations-page', styleUrl: 'portal-integrations-page.css' })
export class PortalIntegrationsPage {
  private portal = new PortalPage(this);

  connectedCallback() {
    this.portal.open();
  }

  disconnectedCallback() {
    this.portal.close();
  }

  private renderCard({ storedCredentials = [] }: Organization, id: string, platform: RewardPlatform) {
    // One flag per credential, in the order of the entries. With only the client id of Achievers
    // stored this is [true, false]: the badge needs every flag and stays away, while the button
    // looks at the first flag alone and already shows the update label. Without storedCredentials
    // all flags are false.
    const areStored = platform.entries.map(({ field }) => storedCredentials.includes(field));
    // The image name begins with the platform's key, as in "awardco-horizontal-rgb.png", so a new
    // platform needs a light and a dark image named after its key.
    const logo = `${id}-horizontal-${uiPreferencesStore.prefersDark ? 'reversed' : 'rgb'}.png`;
    return (
      <article key={id} aria-label={platform.name}>
        {areStored.every(Boolean) && (
          <span key="connected" class="connected">
            {translate('CONNECTED')}
            <ion-icon name="checkmark-circle" aria-hidden="true" />
          </span>
        )}
        <img src={`${assetsBaseUrl}/partners/${logo}`} alt={translate('LOGO_OF', { name: platform.name })} />
        <p>{platform.description}</p>
        <div>
          <ion-button
            fill="outline"
            onClick={() => openInAppBrowser(`${deployment.productPages.partnerInitiatives}/${id}`)}
          >
            <ion-icon slot="start" name="information-circle-outline" aria-hidden="true" />
            {translate('LEARN_MORE')}
          </ion-button>
          <ion-button href={this.portal.path(`/integrations/${id}`)}>
            {areStored[0] ? platform.updateLabel : translate('ENABLE')}
          </ion-button>
        </div>
      </article>
    );
  }

  render() {
    return this.portal.render({ title: translate('INTEGRATIONS') }, (org) => [
      <h2 class="kv-section-title">{translate('INTEGRATION_CATALOG')}</h2>,
      <div class="kv-portal-cards">
        {Object.entries(rewardPlatforms()).map(([id, platform]) => this.renderCard(org, id, platform))}
      </div>,
    ]);
  }
}
