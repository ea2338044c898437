/*
 * Lays out the texts that `DashboardCardHeader` passes when its info button is tapped; it fetches
 * and changes nothing itself.
 */
import { Component, Host, h, Prop } from '@stencil/core';

/** Says what a card's figures mean. */
@Component({ tag: 'portal-info-popover', styleUrl: 'portal-info-popover.css' })
export class PortalInfoPopover {
  @Prop() cardTitle?: string;
  @Prop() cardInfoMessage?: string;

  /** A closing line, in bold. */
  @Prop() cardInfoMessageSubtitle?: string;

  /**
   * Without a subtitle its paragraph is left out, so no empty line remains.
   */
  render() {
    return (
      <Host>
        <ion-icon name="bulb-outline" color="primary" aria-hidden="true" />
        <h2>{this.cardTitle}</h2>
        <p>{this.cardInfoMessage}</p>
        {this.cardInfoMessageSubtitle && (
          <p>
            <strong>{this.cardInfoMessageSubtitle}</strong>
          </p>
        )}
      </Host>
    );
  }
}
