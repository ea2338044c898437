/*
 * Shows one challenge as a card that invites to join and leads to the given address. A live read
 * keeps the challenge current from when the element is attached until it is detached, and each
 * report draws the card again with its status.
 */
import { Component, Host, h, Prop, State } from '@stencil/core';
import { type Challenge, isChallengeOpen } from '../../../../global/challenges/challenge';
import { listenVisibleChallenge } from '../../../../global/challenges/read-challenge';
import { PageReads } from '../../../../global/pages/page-reads';
import { translate } from '../../../../global/translations/translate';
import {
  ChallengeCard,
  renderChallengeCardPlaceholder,
} from '../../../shared/challenges/challenge-card/challenge-card';
import { daysLeftText } from '../../../shared/challenges/challenge-card/join-challenge-banner';

/** Invites to one challenge, with the days left to join it. */
@Component({
  tag: 'kv-join-challenge-banner',
  styleUrl: '../../../shared/challenges/challenge-card/challenge-card.css',
})
export class KvJoinChallengeBanner {
  /**
   * Read when the element is attached; a later change of the id doesn't start a new read. The page
   * that lists these cards uses the id as key, so another challenge gets another element.
   */
  @Prop() challengeId!: string;

  /** Where a tap leads. */
  @Prop() href?: string;

  /** Null for one that members don't get to see. */
  @State() challenge?: Challenge | null;

  private reads = new PageReads();

  connectedCallback() {
    this.reads.live<Challenge | null>(
      'challenge',
      (report, failed) => listenVisibleChallenge(this.challengeId, report, failed),
      (challenge) => (this.challenge = challenge),
    );
  }

  disconnectedCallback() {
    this.reads.end();
  }

  render() {
    const { challenge } = this;
    // Undefined shows the placeholder, and null hides the host without removing it. The live read
    // goes on behind a hidden host, so a challenge that is reported later still appears.
    return (
      <Host role="group" aria-label={translate('JOIN_BANNER_LABEL')} hidden={challenge === null}>
        {challenge ? (
          <ChallengeCard
            challenge={challenge}
            href={this.href}
            status={daysLeftText(challenge.challengeStartDate)}
            invites={isChallengeOpen(challenge)}
          />
        ) : (
          renderChallengeCardPlaceholder()
        )}
      </Host>
    );
  }
}
