import { Component, Element, h, Prop } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';
import { closeModal } from '../../../../global/ui/modals';
import { renderIconButton } from '../../page-frames/back-header/back-header';

/** A video about the product that fills its modal. */
@Component({ tag: 'kv-promo-video', styleUrl: 'kv-promo-video.css' })
export class KvPromoVideo {
  @Element() el!: HTMLKvPromoVideoElement;

  /** What to play. */
  @Prop() videoURL?: string;

  render() {
    return [
      <ion-buttons>
        {renderIconButton('close-circle-outline', translate('CLOSE'), () => closeModal(this.el))}
      </ion-buttons>,
      // biome-ignore lint/a11y/useMediaCaption: only an address is known; the video brings its captions along
      <video src={this.videoURL} autoplay controls playsinline />,
    ];
  }
}
