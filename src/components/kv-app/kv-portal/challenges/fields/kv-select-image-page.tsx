/*
 * Shows a grid of pictures to choose from and reports the chosen address. A stock card chooses at
 * once, while the card for a custom address and the footer button ask for an address in an alert
 * first. Both ways end in select, which marks the picture, calls the callback and leaves the page.
 * An address that is not in the stock list counts as custom.
 */
import { Component, Element, h, Prop } from '@stencil/core';
import { leavePage } from '../../../../../global/pages/leave-page';
import { translate } from '../../../../../global/translations/translate';
import { presentAlert } from '../../../../../global/ui/alert';
import { renderBackToolbar } from '../../../../shared/page-frames/back-header/back-header';
import { renderFooter } from '../builder-footer';
import { STOCK_CHALLENGE_IMAGES } from './stock-images';

/** They say what our own pictures show. */
const fileWords = (address: string) => address.replace(/.*\/|\.\w+$/g, '').replaceAll('-', ' ');

/** Chooses a challenge's picture: one of ours, or any by its address. */
@Component({ tag: 'kv-select-image-page', styleUrl: 'kv-select-image-page.css' })
export class KvSelectImagePage {
  @Element() el!: HTMLElement;

  /** The address of the present picture. */
  @Prop({ mutable: true }) selectedImage?: string | null;

  /** Gets the address of the chosen picture. */
  @Prop() callback?: (address: string) => void;

  /**
   * Stays empty while the present picture is a stock one or there is none; then the grid has no
   * custom card and the alert starts with an empty field.
   */
  private customImageUrl = '';

  componentWillLoad() {
    const address = this.selectedImage;
    // Membership in the stock list is the whole test, so the address must match an entry exactly.
    // Otherwise it gets a card of its own in front of the others.
    if (address && !STOCK_CHALLENGE_IMAGES.includes(address)) this.customImageUrl = address;
  }

  /**
   * The callback runs before the page is left, so the opener has the address by the time it shows
   * again.
   */
  private select(address: string) {
    this.selectedImage = address;
    this.callback?.(address);
    void leavePage(this.el);
  }

  private askForAddress = async () => {
    const { role, values } = await presentAlert<{ url: string }>({
      subHeader: translate('CUSTOM_IMAGE_URL_DESC'),
      inputs: [
        {
          name: 'url',
          type: 'url',
          value: this.customImageUrl,
          attributes: { 'aria-label': translate('CUSTOM_IMAGE_URL') },
        },
      ],
      buttons: [
        { text: translate('CANCEL'), role: 'cancel' },
        { text: translate('SAVE'), role: 'confirm' },
      ],
    });
    const address = role === 'confirm' ? values?.url.trim() : this.customImageUrl;
    // A blank answer chooses nothing and the page stays open: '  ' is trimmed to '', which is
    // falsy.
    if (address) this.select(address);
  };

  private renderCard(address: string, label: string, onClick: () => void) {
    // Compared by address, so a null or undefined selection marks no card. The result is also
    // turned into a string below, because aria-pressed takes the words 'true' and 'false'.
    const isSelected = address === this.selectedImage;
    return (
      <button key={address} type="button" aria-label={label} aria-pressed={String(isSelected)} onClick={onClick}>
        <kv-workout-card image={address} completed={isSelected} />
      </button>
    );
  }

  render() {
    const { customImageUrl } = this;
    return [
      <ion-header>{renderBackToolbar(translate('SELECT_IMAGE'), '/')}</ion-header>,
      <ion-content>
        <div class="workouts-wrapper-grid">
          {customImageUrl && this.renderCard(customImageUrl, translate('CUSTOM_IMAGE_URL'), this.askForAddress)}
          {STOCK_CHALLENGE_IMAGES.map((address) =>
            this.renderCard(address, fileWords(address), () => this.select(address)),
          )}
        </div>
      </ion-content>,
      renderFooter(<ion-button onClick={this.askForAddress}>{translate('CUSTOM_IMAGE_URL')}</ion-button>),
    ];
  }
}
