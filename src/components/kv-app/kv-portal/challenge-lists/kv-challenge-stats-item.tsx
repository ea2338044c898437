/*
 * Draws one row with picture, title, dates and participant count, or a skeleton while no challenge
 * is given. It handles no click itself: the button at the end has a label but no handler, so its
 * click bubbles up to whatever `onClick` the parent has put on the element.
 */
import { Component, Host, h, Prop } from '@stencil/core';
import { type Challenge, challengeTitle } from '../../../../global/challenges/challenge';
import { formatChallengeDateRange } from '../../../../global/challenges/challenge-days';
import { translate } from '../../../../global/translations/translate';
import { STOCK_PICTURE } from './challenge-choice';

/** A public challenge in an organisation's list, with the number of its own participants. */
@Component({ tag: 'kv-challenge-stats-item', styleUrl: 'kv-challenge-stats-item.css' })
export class KvChallengeStatsItem {
  /** Without it, a placeholder of the same shape. */
  @Prop() challenge?: Challenge;

  render() {
    if (!this.challenge) {
      return (
        <Host>
          <ion-thumbnail>
            <ion-skeleton-text animated />
          </ion-thumbnail>
          <ion-skeleton-text class="about" animated />
        </Host>
      );
    }
    // A missing `memberCount` shows as 0. The picture falls back with `||`, so an empty address
    // gets the stock picture as well as a missing one.
    const { backgroundImageUrl, challengeStartDate, challengeEndDate, memberCount = 0 } = this.challenge;
    return (
      <Host>
        <ion-thumbnail>
          <img src={backgroundImageUrl || STOCK_PICTURE} alt="" />
        </ion-thumbnail>
        <div class="about">
          <strong>{challengeTitle(this.challenge)}</strong>
          <p>{translate('PUBLIC_CHALLENGE')}</p>
          <p>{formatChallengeDateRange(challengeStartDate, challengeEndDate)}</p>
        </div>
        <div class="count">
          <strong>{memberCount}</strong>
          <p>{translate('PARTICIPANTS', memberCount)}</p>
        </div>
        <button type="button" class="opener" aria-label={challengeTitle(this.challenge)} />
      </Host>
    );
  }
}
