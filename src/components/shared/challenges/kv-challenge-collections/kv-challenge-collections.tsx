import { Component, Host, h, Prop, State, Watch } from '@stencil/core';
import {
  type Challenge,
  isChallengeInviteVisible,
  type JoinedChallenges,
} from '../../../../global/challenges/challenge';
import { getChallengeStatusText } from '../../../../global/challenges/challenge-days';
import { getVisibleChallenge } from '../../../../global/challenges/challenge-documents';
import {
  showDeclineChallengeInvite,
  showLeaveChallengeOrUnpinOptions,
} from '../../../../global/challenges/challenge-options';
import { translate } from '../../../../global/translations/translate';
import { getCurrentUid } from '../../../../global/user-doc/user-doc-writes';
import { ChallengeCard } from '../challenge-card/challenge-card';

/** The challenges that the member is invited to, then those they have joined. */
@Component({
  tag: 'kv-challenge-collections',
  styleUrls: ['kv-challenge-collections.css', '../challenge-card/challenge-card.css'],
})
export class KvChallengeCollections {
  /** The member's entries by challenge id. */
  @Prop() challenges?: JoinedChallenges;

  /** Declined ones are left out. */
  @Prop() challengeInvites: Challenge[] = [];

  /** Lets the member leave a challenge from its card. */
  @Prop() showEllipsis = false;

  @State() filteredChallenges: Challenge[] = [];

  connectedCallback() {
    this.readJoined();
  }

  @Watch('challenges')
  async readJoined() {
    const { challenges } = this;
    const found = await Promise.all(Object.keys(challenges ?? {}).map(getVisibleChallenge));
    if (challenges === this.challenges) this.filteredChallenges = found.filter((challenge) => challenge !== null);
  }

  private renderCard(challenge: Challenge, invites: boolean) {
    const showOptions = invites ? showDeclineChallengeInvite : showLeaveChallengeOrUnpinOptions;
    return (
      <ChallengeCard
        challenge={challenge}
        href={`/challenges/${challenge.id}`}
        status={getChallengeStatusText(challenge.challengeStartDate, challenge.challengeEndDate)}
        invites={invites}
        onOptions={invites || this.showEllipsis ? () => showOptions(challenge) : undefined}
      />
    );
  }

  render() {
    const invites = this.challengeInvites.filter((invite) => isChallengeInviteVisible(invite, getCurrentUid()));
    if (!invites.length && !this.filteredChallenges.length) return <Host hidden />;
    return (
      <Host hidden={false}>
        <h2 class="kv-section-title">{translate('CHALLENGE', 2)}</h2>
        <div class="cards">
          {invites.map((invite) => this.renderCard(invite, true))}
          {this.filteredChallenges.map((challenge) => this.renderCard(challenge, false))}
        </div>
      </Host>
    );
  }
}
