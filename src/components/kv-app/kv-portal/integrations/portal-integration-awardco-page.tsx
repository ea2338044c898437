/*
 * Gives the shared credential page its own element for 'awardco', opening the portal when the
 * element is attached and closing it when it is removed.
 */
import { Component } from '@stencil/core';
import { PortalPage } from '../portal-page/portal-page';
import { renderCredentialPage } from './credential-page';

/** Takes the organisation's credentials for Awardco. */
@Component({ tag: 'portal-integration-awardco-page' })
export class PortalIntegrationAwardcoPage {
  private portal = new PortalPage(this);

  connectedCallback() {
    this.portal.open();
  }

  disconnectedCallback() {
    this.portal.close();
  }

  render() {
    return renderCredentialPage(this.portal, 'awardco');
  }
}
