/*
 * Shows a team's progress as rings, a row of figures, a ranking and recent workouts, and keeps
 * them live. The passed challenge and team are drawn from at once, and later reports replace them
 * in the same props. Only the members have to be waited for, and their arrival also sets the
 * statistic by which they are ranked. That statistic is shared: a choice made in the ranking
 * reorders the rings too.
 */
import { Component, Element, h, Prop, State, Watch } from '@stencil/core';
import type { Challenge } from '../../../../../global/challenges/challenge';
import { getChallengeAccentColor } from '../../../../../global/challenges/challenge-colors';
import { listenChallengeMembers, listenTeamMembers } from '../../../../../global/challenges/challenge-members';
import type { ChallengeMember, ChallengeTeam } from '../../../../../global/challenges/challenge-participants';
import { getMemberRings, getTeamRing, rankMembers } from '../../../../../global/challenges/challenge-rankings';
import { getPerMemberGoal, paceToward } from '../../../../../global/challenges/challenge-stats';
import { listenChallengeTeam } from '../../../../../global/challenges/challenge-teams';
import type { ChallengeType } from '../../../../../global/challenges/challenge-types';
import { listenChallenge } from '../../../../../global/challenges/read-challenge';
import { PageReads } from '../../../../../global/pages/page-reads';
import { translate } from '../../../../../global/translations/translate';
import { closeModal } from '../../../../../global/ui/modals';
import { appStore } from '../../../../../stores/app-store';
import { MemberRanking, renderRecentChallengeWorkouts } from '../../figures/panels';
import { renderWaiting } from '../../waiting';

/** So many rings would be too thin to tell apart. */
const TOO_MANY_FOR_RINGS = 30;

/** A modal with one team and what each of its members has done. */
@Component({ tag: 'kv-challenge-group-page', styleUrls: ['../../figures/figures.css', 'kv-challenge-group-page.css'] })
export class KvChallengeGroupPage {
  @Element() el!: HTMLElement;

  /** Both as they were when the page opened, which then follows them. */
  @Prop({ mutable: true }) challenge!: Challenge;

  /**
   * Mutable because the team read writes its reports back here, which updates the title and the
   * figures.
   */
  @Prop({ mutable: true }) challengeGroup!: ChallengeTeam;

  @State() members?: ChallengeMember[];
  /**
   * Undefined until the members arrive or the type of the challenge changes; after that the
   * ranking can set it too.
   */
  @State() statTypeFilter?: ChallengeType;

  private reads = new PageReads(this);

  /**
   * The constants keep the ids the page was opened with, so every read goes on following the same
   * challenge and team even after the props are replaced.
   */
  connectedCallback() {
    const { challenge, challengeGroup } = this;
    const orgId = appStore.getState()?.portal.org.id;
    this.reads.live<ChallengeMember[]>(
      'members',
      (report, failed) =>
        orgId && challenge.public
          ? listenChallengeMembers(challenge, orgId, report, failed)
          : listenTeamMembers(challenge, challengeGroup.id, orgId, report, failed),
      (members) => {
        // Takes the type from `this.challenge` and not from the constant above, since the
        // challenge read may have brought a newer one in the meantime.
        this.members = members;
        this.statTypeFilter = this.challenge.challengeType;
      },
    );
    // A report without a team keeps the last known one. The title and the figures read the team's
    // fields directly and would fail on undefined.
    this.reads.live<ChallengeTeam | undefined>(
      'team',
      (report, failed) => listenChallengeTeam(challenge.id, challengeGroup.id, report, failed),
      (team) => (this.challengeGroup = team ?? this.challengeGroup),
    );
    // Without an id there is nothing to listen to. A null report is treated like a missing team:
    // the page keeps the challenge it has.
    this.reads.live<Challenge | null>(
      'challenge',
      (report, failed) => (challenge.id ? listenChallenge(challenge.id, report, failed) : undefined),
      (current) => (this.challenge = current ?? this.challenge),
    );
  }

  disconnectedCallback() {
    this.reads.end();
  }

  /**
   * Stencil doesn't call a watcher for the value a component starts with, so the first statistic
   * comes with the members. Here a report that changes, say, only the title leaves the chosen
   * statistic alone.
   */
  @Watch('challenge')
  challengeChanged({ challengeType }: Challenge, before?: Challenge) {
    if (challengeType !== before?.challengeType) this.statTypeFilter = challengeType;
  }

  /**
   * With 29 members there are rings, with 30 there are none. An empty team still gets its own
   * ring, which comes first in the list, but no ranking. The pacer is measured against the goal
   * per member, not that of the whole team.
   */
  private renderBlocks(members: ChallengeMember[]) {
    const { challenge, challengeGroup: team, statTypeFilter: statType } = this;
    const color = getChallengeAccentColor();
    return [
      members.length < TOO_MANY_FOR_RINGS && (
        <kv-rings
          rings={[
            getTeamRing(challenge, team, color),
            ...getMemberRings(challenge, rankMembers(challenge, members, statType)),
          ]}
          pacerComplete={paceToward(getPerMemberGoal(challenge), challenge)}
        />
      ),
      <div class="kv-challenge-panel">
        <kv-stat-row-team challenge={challenge} teamStats={team} color={color} showTeamMembers={false} />
      </div>,
      members.length > 0 && (
        <MemberRanking
          challenge={challenge}
          members={members}
          statType={statType}
          onStatType={(chosen) => (this.statTypeFilter = chosen)}
          showPacer
        />
      ),
      renderRecentChallengeWorkouts(challenge, team),
    ];
  }

  /**
   * The header doesn't depend on the reads, so the page can be closed while the members are
   * loading or after they failed to load.
   */
  render() {
    return [
      <ion-header>
        <ion-toolbar>
          <ion-title>{this.challengeGroup.name}</ion-title>
          <ion-buttons slot="end">
            <ion-button color="primary" onClick={() => closeModal(this.el)}>
              {translate('DONE')}
            </ion-button>
          </ion-buttons>
        </ion-toolbar>
      </ion-header>,
      <ion-content>
        <div class="blocks">{this.members ? this.renderBlocks(this.members) : renderWaiting(this.reads)}</div>
      </ion-content>,
    ];
  }
}
