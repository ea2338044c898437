import { Component, Host, h, Prop, State, Watch } from '@stencil/core';
import {
  isChallengeInviteVisible,
  isChallengeOpen,
  type JoinedChallenges,
  type StoredChallenge,
} from '../../../../global/challenges/challenge';
import { challengeStatus } from '../../../../global/challenges/challenge-days';
import { showDeclineChallengeInvite } from '../../../../global/challenges/challenge-options';
import { listenVisibleChallenge } from '../../../../global/challenges/read-challenge';
import { getCurrentUid } from '../../../../global/cloud/current-uid';
import { logFailure } from '../../../../global/cloud/listen-to';
import { translate } from '../../../../global/translations/translate';
import { cardOf, homeChallenges, rememberHomeChallenges } from '../../../../stores/home-challenges';
import { ChallengeCard } from '../challenge-card/challenge-card';

/** The challenges that the member is invited to, then those they have joined. */
@Component({
  tag: 'kv-challenge-collections',
  styleUrls: ['kv-challenge-collections.css', '../challenge-card/challenge-card.css'],
})
export class KvChallengeCollections {
  /** The member's entries by challenge id. */
  @Prop() challenges?: JoinedChallenges;

  /** Declined ones are left out. Nothing while nobody knows them. */
  @Prop() challengeInvites?: StoredChallenge[];

  /** Lets the member leave a challenge from its card. */
  @Prop() showEllipsis = false;

  /** Null for one that members don't get to see. */
  @State() joined = homeChallenges.homeJoined;

  private listeners = new Map<string, () => void>();
  /** The row opens with all its cards: one after the other they would push down each other, and what follows. */
  private isOpen = !!(homeChallenges.homeInvites.length || Object.values(this.joined).some(Boolean));

  connectedCallback() {
    this.followJoined();
  }

  disconnectedCallback() {
    for (const stop of this.listeners.values()) stop();
    this.listeners.clear();
  }

  /** Every change of the member's document brings a new map, mostly of the same challenges. */
  @Watch('challenges')
  followJoined() {
    const ids = this.joinedIds;
    for (const [id, stop] of this.listeners) {
      if (ids.includes(id)) continue;
      stop();
      this.listeners.delete(id);
    }
    for (const id of ids) {
      if (this.listeners.has(id)) continue;
      const stop = listenVisibleChallenge(
        id,
        (challenge) => this.keep(id, challenge),
        (error) => {
          logFailure(error);
          this.keep(id, this.joined[id] ?? null);
        },
      );
      this.listeners.set(id, stop);
    }
  }

  private keep(id: string, challenge: StoredChallenge | null) {
    this.joined = { ...this.joined, [id]: challenge };
    const cards = this.joinedIds.map((joinedId) => [joinedId, this.joined[joinedId]] as const);
    rememberHomeChallenges({
      homeJoined: Object.fromEntries(cards.map(([key, card]) => [key, card && cardOf(card)])),
    });
  }

  private get joinedIds(): string[] {
    return Object.keys(this.challenges ?? {}).sort();
  }

  private renderInvite(challenge: StoredChallenge) {
    return (
      <div key={`invite-${challenge.id}`}>
        <ChallengeCard
          challenge={challenge}
          href={`/challenges/${challenge.id}`}
          status={challengeStatus(challenge)}
          invites
          onOptions={() => showDeclineChallengeInvite(challenge.id)}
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
    const { challengeInvites, joinedIds } = this;
    this.isOpen ||= !!challengeInvites && joinedIds.every((id) => id in this.joined);
    const invites = (challengeInvites ?? []).filter(
      (invite) =>
        isChallengeOpen(invite) && isChallengeInviteVisible(invite, getCurrentUid()) && !joinedIds.includes(invite.id),
    );
    const joined = joinedIds.flatMap((id) => this.joined[id] ?? []);
    if (!this.isOpen || (!invites.length && !joined.length)) return <Host hidden />;
    return (
      <Host hidden={false}>
        <h2 class="kv-section-title">{translate('CHALLENGE', 2)}</h2>
        <div class="cards">
          {invites.map((invite) => this.renderInvite(invite))}
          {joined.map((challenge) => this.renderJoined(challenge))}
        </div>
      </Host>
    );
  }
}
