import { Component, Element, h, Prop } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';
import { closeModal } from '../../../../global/ui/modals';

/** A picture at its own size, for a modal. */
@Component({ tag: 'background-data' })
export class BackgroundData {
  @Element() el!: HTMLElement;

  /** The picture's address. */
  @Prop() src?: string;

  /** Pixels; nothing when the picture could not be loaded. */
  @Prop() height?: number;

  /** Likewise. */
  @Prop() width?: number;

  render() {
    return [
      <ion-header>
        <ion-toolbar>
          <ion-buttons slot="end" class="close-modal">
            <ion-button onClick={() => closeModal(this.el)}>{translate('CLOSE')}</ion-button>
          </ion-buttons>
        </ion-toolbar>
      </ion-header>,
      <ion-content class="ion-padding" scrollX>
        <img src={this.src} alt="" style={{ maxWidth: 'none' }} />
        <p>
          H: {this.height} x W: {this.width}
        </p>
      </ion-content>,
    ];
  }
}
