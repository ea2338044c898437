/*
 * Shows the members of one challenge as a live leaderboard for as long as the element is
 * connected. Connecting starts a read, and what it delivers lands in component state, which moves
 * the render on from the waiting view to either a zero state or the ranking. The chosen statistic
 * is kept here as well: it goes down to the ranking as a value, and a new choice comes back
 * through a callback.
 */
import { Component, h, Prop, State, Watch } from '@stencil/core';
import type { Challenge } from '../../../../../global/challenges/challenge';
import type { ChallengeMember } from '../../../../../global/challenges/challenge-participants';
import type { ChallengeType } from '../../../../../global/challenges/challenge-types';
import { listenRankedMembers } from '../../../../../global/challenges/leaderboard-listener';
import { PageReads } from '../../../../../global/pages/page-reads';
import { translate } from '../../../../../global/translations/translate';
import { appStore } from '../../../../../stores/app-store';
import { renderWaiting } from '../../waiting';
import { MemberRanking } from '../panels';

/** Everybody in a challenge, by what they have done. It stands inside an `ion-content`. */
@Component({ tag: 'kv-challenge-leaderboard', styleUrl: '../figures.css' })
export class KvChallengeLeaderboard {
  @Prop() challenge!: Challenge;

  @State() members?: ChallengeMember[];
  @State() statTypeFilter?: ChallengeType;

  private reads = new PageReads(this);

  connectedCallback() {
    const orgId = appStore.getState()?.portal.org.id;
    this.reads.live<ChallengeMember[]>(
      'members',
      (report, failed) => listenRankedMembers(this.challenge, orgId, report, failed),
      (members) => {
        this.members = members;
        // The select gets its value from here: until the first report the filter is undefined.
        this.statTypeFilter = this.challenge.challengeType;
      },
    );
  }

  disconnectedCallback() {
    this.reads.end();
  }

  /** Its old figures may not even be among the options any more. */
  @Watch('challenge')
  challengeChanged({ challengeType }: Challenge, before?: Challenge) {
    // A new object for a challenge of the same type leaves the viewer's choice alone. Going from
    // 'steps' to 'distance' replaces it.
    if (challengeType !== before?.challengeType) this.statTypeFilter = challengeType;
  }

  render() {
    const { challenge, members } = this;
    // Undefined means that nothing has been delivered yet, an empty list that the challenge has
    // nobody in it. The order of the two checks matters, as the second reads the length.
    if (!members) return renderWaiting(this.reads);
    if (!members.length) {
      return (
        <kv-zero-state labelText={translate('NO_MEMBERS_IN_CHALLENGE')}>
          <ion-icon slot="icon" name="people" aria-hidden="true" />
        </kv-zero-state>
      );
    }
    return (
      <MemberRanking
        challenge={challenge}
        members={members}
        statType={this.statTypeFilter}
        onStatType={(statType) => (this.statTypeFilter = statType)}
        showPacer={false}
      />
    );
  }
}
