/*
 * Draws the card named by a tag, lets the member switch between two heights and hands the
 * resulting SVG to the sharing code. The drawn card is what both sides share: the switch changes
 * attributes on it directly, and sharing takes that same element, so the picture has the shape
 * last chosen. The orientation is kept beside it for the segment and for analytics.
 */
import { Component, Element, h, Prop, State } from '@stencil/core';
import { AnalyticsEvent, trackEvent } from '../../../global/analytics/analytics';
import { convertAndShareSVG } from '../../../global/share/share-picture';
import { showErrorToast } from '../../../global/toast/toast';
import { translate } from '../../../global/translations/translate';
import { whileLoading } from '../../../global/ui/loading';
import { closeModal } from '../../../global/ui/modals';
import { renderIconButton } from '../../shared/page-frames/back-header/back-header';
import { renderSharePictureButton } from '../../shared/sharing/share-card/share-picture-button';

const CARD_WIDTH = 1080;
const CARD_HEIGHTS = { portrait: 1920, square: 1080 };

type Orientation = keyof typeof CARD_HEIGHTS;

/** Shows a share card, upright or square, and shares it as a picture. */
@Component({ tag: 'kv-share-svg-modal', styleUrl: 'kv-share-svg-modal.css' })
export class KvShareSvgModal {
  @Element() host!: HTMLElement;

  /** The card's tag. */
  @Prop() svgComponent!: string;

  /** The card's properties. */
  @Prop() svgProps: Record<string, unknown> = {};

  @State() orientation: Orientation = 'portrait';

  private isSharing = false;

  /**
   * A card drawn 1080 high is square already, and the segment has to follow it. This reads the
   * card's SVG from the page, so it can't run before the load.
   */
  componentDidLoad() {
    if (this.card?.height.baseVal.value === CARD_HEIGHTS.square) this.orientation = 'square';
  }

  /**
   * Looked up afresh at each use. It is null while the card has no SVG, and the callers allow for
   * that.
   */
  private get card() {
    return this.host.querySelector<SVGSVGElement>('.svg-component svg');
  }

  /** Cards know nothing of this: they are drawn once, and their frame and their layer are resized from outside. */
  private changeOrientation(orientation: Orientation) {
    this.orientation = orientation;
    // For square the height becomes 1080 and the viewBox 0 0 1080 1080; for portrait they are 1920
    // and 0 0 1080 1920. The nested layer gets the same height, or it would keep the old shape
    // inside the new frame.
    const height = String(CARD_HEIGHTS[orientation]);
    this.card?.setAttribute('height', height);
    this.card?.setAttribute('viewBox', `0 0 ${CARD_WIDTH} ${height}`);
    this.card?.querySelector('svg')?.setAttribute('height', height);
  }

  private async share() {
    // Taken before the wait, so that the event names the orientation at the moment of the tap,
    // even if the member switches meanwhile.
    const { card, orientation } = this;
    if (!card || this.isSharing) return;
    this.isSharing = true;
    try {
      await whileLoading(() => convertAndShareSVG(card));
      void trackEvent(AnalyticsEvent.created_shareable_image, { orientation, image: this.svgComponent });
    } catch (error) {
      console.error('error sharing svg', error);
      void showErrorToast();
    }
    this.isSharing = false;
  }

  render() {
    // The capital letter makes JSX read the variable as the tag's name; in lower case it would
    // create an element called card.
    const Card = this.svgComponent;
    return [
      <ion-header class="ion-no-border">
        <ion-toolbar>
          <ion-buttons slot="start">
            {renderIconButton('close', translate('CLOSE'), () => closeModal(this.host))}
          </ion-buttons>
          <ion-segment
            value={this.orientation}
            onIonChange={({ detail }) => this.changeOrientation(detail.value as Orientation)}
          >
            <ion-segment-button value="portrait" aria-label={translate('PORTRAIT')}>
              <ion-icon name="phone-portrait-outline" aria-hidden="true" />
            </ion-segment-button>
            <ion-segment-button value="square" aria-label={translate('SQUARE')}>
              <ion-icon name="square-outline" aria-hidden="true" />
            </ion-segment-button>
          </ion-segment>
        </ion-toolbar>
      </ion-header>,
      <ion-content scrollY={false}>
        <Card class="svg-component" {...this.svgProps} />
      </ion-content>,
      <ion-footer class="footer-cta no-animation ion-no-border">
        {renderSharePictureButton(() => this.share())}
      </ion-footer>,
    ];
  }
}
