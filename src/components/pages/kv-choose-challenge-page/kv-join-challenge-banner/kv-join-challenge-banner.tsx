import { Component, Host, h, Prop, State } from '@stencil/core';
import type { Challenge } from '../../../../global/challenges/challenge';
import { getVisibleChallenge } from '../../../../global/challenges/challenge-documents';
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
  @Prop() challengeId!: string;

  /** Where a tap leads. */
  @Prop() href?: string;

  /** Null for one that members don't get to see. */
  @State() challenge?: Challenge | null;

  componentWillLoad() {
    void getVisibleChallenge(this.challengeId).then((challenge) => (this.challenge = challenge));
  }

  render() {
    const { challenge } = this;
    return (
      <Host role="group" aria-label={translate('JOIN_BANNER_LABEL')} hidden={challenge === null}>
        {challenge ? (
          <ChallengeCard
            challenge={challenge}
            href={this.href}
            status={daysLeftText(challenge.challengeStartDate)}
            invites
          />
        ) : (
          renderChallengeCardPlaceholder()
        )}
      </Host>
    );
  }
}
