/*
 * Draws one card from a single options object, leaving out the flag, subtitle, bottom button and
 * menu when their options are empty. Clicks are caught on the host, so the opener needs no
 * handler: its click, also one made from the keyboard, bubbles up to the listener. A click on the
 * bottom button bubbles in the same way, so the card's callback runs after the button's own unless
 * that handler stops the event.
 */
import { Component, Host, h, Listen, Prop } from '@stencil/core';
import type { RecommendedCardOptions } from '../../../../global/recommendations/recommended-card';
import { translate } from '../../../../global/translations/translate';
import { renderCardMenu, renderCover } from '../../catalogue/picture-card/picture-card';
import { chooseCard } from './choose-card';

/** The large card that points to a member's next step: their plan, today's workout or a collection. */
@Component({ tag: 'kv-recommended-card', styleUrl: 'kv-recommended-card.css' })
export class KvRecommendedCard {
  /** What it shows and where it leads. */
  @Prop() options: RecommendedCardOptions = {};

  /** Any tap that none of the card's buttons kept for itself. */
  @Listen('click')
  open() {
    // Looked up at the moment of the tap, so new options count at once, and a card without a
    // callback ignores the tap.
    this.options.onCardClick?.();
  }

  private renderBottomButton() {
    // The text decides: without it there is no button, even if a colour, an icon or a callback is
    // given.
    const { bottomButtonText, bottomButtonColor, bottomButtonIcon, onBottomButtonClick } = this.options;
    if (!bottomButtonText) return null;
    return (
      <ion-button class="next-step" size="small" color={bottomButtonColor} onClick={onBottomButtonClick}>
        {bottomButtonText}
        {bottomButtonIcon && <ion-icon slot="end" name={bottomButtonIcon} aria-hidden="true" />}
      </ion-button>
    );
  }

  render() {
    // The description is never drawn; it only names the opener for screen readers when there is no
    // title.
    const { backgroundImageURL, title, subtitle, description, showEllipsis, flagText } = this.options;
    return (
      <Host class="kv-picture-card" role="group" aria-label={translate('FEATURED_COLLECTION_LABEL')}>
        {renderCover(backgroundImageURL)}
        {flagText && <span class="kv-recommended-flag absolute-flag left-side">{flagText}</span>}
        <button type="button" class="opener ion-activatable" aria-label={title || description}>
          <ion-ripple-effect />
        </button>
        <div class="foot">
          <div>
            <h2>{title}</h2>
            {subtitle && <p>{subtitle}</p>}
          </div>
          {this.renderBottomButton()}
        </div>
        {showEllipsis && renderCardMenu(translate('CHANGE_FEATURED_COLLECTION'), chooseCard)}
      </Host>
    );
  }
}
