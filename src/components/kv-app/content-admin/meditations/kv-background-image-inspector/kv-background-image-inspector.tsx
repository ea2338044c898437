import { Component, h, Prop } from '@stencil/core';
import { presentModal } from '../../../../../global/ui/modals';
import { MEDITATION_IMAGE_BASE } from '../../../../../global/workouts/images';

/** A thumbnail of the picture behind a meditation's player. A tap shows it whole, with its size. */
@Component({ tag: 'kv-background-image-inspector', styleUrl: 'kv-background-image-inspector.css' })
export class KvBackgroundImageInspector {
  /** The meditation's. */
  @Prop() slug?: string;

  private image?: HTMLImageElement;

  private showThisImageMetaData = (tap: MouseEvent) => {
    tap.preventDefault();
    tap.stopPropagation();
    const { src, naturalWidth, naturalHeight } = this.image ?? {};
    // A picture that hasn't loaded measures 0.
    const props = { src, width: naturalWidth || undefined, height: naturalHeight || undefined };
    return presentModal('background-data', props, { cssClass: 'kv-large-modal' });
  };

  render() {
    return (
      <button type="button" aria-label={`Background image of ${this.slug}`} onClick={this.showThisImageMetaData}>
        <img ref={(image) => (this.image = image)} src={`${MEDITATION_IMAGE_BASE}${this.slug}.jpg`} alt="" />
      </button>
    );
  }
}
