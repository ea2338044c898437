import { Component, Host, h, Prop } from '@stencil/core';

/** The number of a set-up step, in a circle. */
@Component({ tag: 'portal-integration-step-button', styleUrl: 'portal-integration-step-button.css' })
export class PortalIntegrationStepButton {
  @Prop() step?: number;

  render() {
    return <Host>{this.step}</Host>;
  }
}
