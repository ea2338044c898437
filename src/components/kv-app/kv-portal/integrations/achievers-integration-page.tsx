/*
 * Ties a portal page to the shared credential page for 'achievers': the portal opens and closes
 * with the element, and rendering is left to renderCredentialPage.
 */
import { Component } from '@stencil/core';
import { PortalPage } from '../portal-page/portal-page';
import { renderCredentialPage } from './credential-page';

/** Takes the organisation's credentials for Achievers. */
@Component({ tag: 'achievers-integration-page' })
export class AchieversIntegrationPage {
  private portal = new PortalPage(this);

  connectedCallback() {
    this.portal.open();
  }

  disconnectedCallback() {
    this.portal.close();
  }

  render() {
    return renderCredentialPage(this.portal, 'achievers');
  }
}
