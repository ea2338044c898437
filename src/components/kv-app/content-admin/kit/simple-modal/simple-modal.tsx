/*
 * Draws a title bar with a Close button above one link whose text is the message itself. The
 * message becomes the link's target only if it passes the web address check; otherwise the anchor
 * has no href and reads as plain text. Close hands the host element to closeModal.
 */
import { Component, Element, h, Prop } from '@stencil/core';
import { isWebAddress } from '../../../../../global/routing/address';
import { closeModal } from '../../../../../global/ui/modals';

/** A title and a link. */
@Component({ tag: 'simple-modal', styleUrl: 'simple-modal.css' })
export class SimpleModal {
  @Element() el!: HTMLElement;

  /** The title. */
  @Prop() header = '';

  /** An address; anything but a web address is only shown. */
  @Prop() message = '';

  render() {
    return [
      <ion-header>
        <ion-toolbar>
          <ion-title>{this.header}</ion-title>
          <ion-buttons slot="end">
            <ion-button onClick={() => closeModal(this.el)}>Close</ion-button>
          </ion-buttons>
        </ion-toolbar>
      </ion-header>,
      <ion-content class="ion-padding">
        <a href={isWebAddress(this.message) ? this.message : undefined} target="_blank" rel="noopener noreferrer">
          {this.message}
        </a>
      </ion-content>,
    ];
  }
}
