import { Component, Host, h, Listen, Prop, State, Watch } from '@stencil/core';
import {
  type Challenge,
  isChallengeInviteVisible,
  type JoinedChallenges,
  type StoredChallenge,
} from '../../../../global/challenges/challenge';
import { challengeStatus } from '../../../../global/challenges/challenge-days';
import { getVisibleChallenge } from '../../../../global/challenges/challenge-documents';
import { showDeclineChallengeInvite } from '../../../../global/challenges/challenge-options';
import { getCurrentUid } from '../../../../global/cloud/current-uid';
import { translate } from '../../../../global/translations/translate';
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

  @State() filteredChallenges: StoredChallenge[] = [];

  /** The ids for which the challenges were read. */
  private readFor?: string;
  private missesSome = false;

  connectedCallback() {
    void this.readJoined();
  }

  /** Every change of the member's document brings a new map, mostly of the same challenges. */
  @Watch('challenges')
  async readJoined() {
    const ids = Object.keys(this.challenges ?? {}).sort();
    if (ids.join() === this.readFor) return;
    this.readFor = ids.join();
    const found = await Promise.all(ids.map(getVisibleChallenge));
    if (ids.join() !== this.readFor) return;
    this.filteredChallenges = found.filter((challenge) => challenge !== null);
    this.missesSome = found.includes(null);
  }

  /** Administrators pick members while a challenge is a draft. Its publishing shows only in a new list of invitations. */
  @Watch('challengeInvites')
  readMissing() {
    if (this.missesSome) this.readAgain();
  }

  /** What couldn't be read without the network can be now. */
  @Listen('online', { target: 'window' })
  readAgain() {
    this.readFor = undefined;
    void this.readJoined();
  }

  private renderInvite(challenge: Challenge) {
    return (
      <div key={`invite-${challenge.id}`}>
        <ChallengeCard
          challenge={challenge}
          href={`/challenges/${challenge.id}`}
          status={challengeStatus(challenge)}
          invites
          onOptions={() => showDeclineChallengeInvite(challenge)}
        />
      </div>
    );
  }

  private renderJoined(challenge: StoredChallenge) {
    const { id } = challenge;
    return (
      <kv-challenge-card
        key={id}
        challenge={challenge}
        challengeId={id}
        href={`/challenges/${id}`}
        showEllipsis={this.showEllipsis}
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
          {invites.map((invite) => this.renderInvite(invite))}
          {this.filteredChallenges.map((challenge) => this.renderJoined(challenge))}
        </div>
      </Host>
    );
  }
}
