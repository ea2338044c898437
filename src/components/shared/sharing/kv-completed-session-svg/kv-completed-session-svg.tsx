import { Component, h, Prop } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';
import { renderCardLogo, ShareCard } from '../share-card/share-card';

/** The share card of a finished workout: what its end page shows, over the workout's picture or the member's photo. */
@Component({ tag: 'kv-completed-session-svg' })
export class KvCompletedSessionSvg {
  /** The workout's picture. */
  @Prop() endWorkoutPhoto?: string | null;

  /** The member's own photo. */
  @Prop() customImage?: string | null;

  /** A snapshot of the end page's figures. */
  @Prop() canvas?: HTMLCanvasElement;

  render() {
    return (
      <ShareCard
        id="completed-assessment-svg"
        label={translate('SHARE_WORKOUT')}
        endWorkoutPhoto={this.endWorkoutPhoto}
        customImage={this.customImage}
        isFilled
      >
        {/* Clear of the wordmark, also when the card is square. */}
        {this.canvas && <image href={this.canvas.toDataURL()} x="6%" y="18%" width="88%" height="72%" />}
        <svg width="1080" height="1920" viewBox="0 0 1080 1920" aria-hidden="true">
          {renderCardLogo('10%')}
        </svg>
      </ShareCard>
    );
  }
}
