/*
 * Keeps a participant's list of teams in step with the server and lets them act on it row by row.
 * Live reads of the challenge, its teams and the member's own membership fill the state, and
 * getters work out from that state what is still allowed. Joining only sends the request: no
 * method here sets the member's own team, so a row turns into "my team" when the membership read
 * reports it. All the reads use the id of the challenge that was passed in, not that of the later
 * copy.
 */
import { Component, Element, h, Prop, State } from '@stencil/core';
import { type Challenge, isChallengeOpen, isTeamFull } from '../../../../../global/challenges/challenge';
import { getTeamColor } from '../../../../../global/challenges/challenge-colors';
import { teamLink } from '../../../../../global/challenges/challenge-links';
import { listenMyChallengeMembership } from '../../../../../global/challenges/challenge-members';
import type { ChallengeMember, ChallengeTeam } from '../../../../../global/challenges/challenge-participants';
import { listenChallengeTeams } from '../../../../../global/challenges/challenge-teams';
import { enterChallenge } from '../../../../../global/challenges/join-challenge';
import { listenVisibleChallenge } from '../../../../../global/challenges/read-challenge';
import { openCreateTeamPopover, showTeamInviteAlert } from '../../../../../global/challenges/team-dialogs';
import { searchTeamsFilter } from '../../../../../global/challenges/team-names';
import { PageReads } from '../../../../../global/pages/page-reads';
import { copyToClipboard } from '../../../../../global/share/copy-to-clipboard';
import { translate } from '../../../../../global/translations/translate';
import { closeModal } from '../../../../../global/ui/modals';
import { renderAddFab } from '../../../lists/add-fab';
import { renderWaiting } from '../../waiting';
import { renderNoTeams, renderTeamLabel, renderTeamSearch, TeamRows } from '../team-list';

/**
 * With three teams the search field stays away, with four it appears.
 */
const SEARCH_FROM_TEAMS = 4;

/** A modal in which a participant joins a team, moves to another, or makes one. */
@Component({
  tag: 'kv-challenge-choose-team',
  styleUrls: ['../../../inputs/form/form.css', '../teams.css', 'kv-challenge-choose-team.css'],
})
export class KvChallengeChooseTeam {
  @Element() el!: HTMLElement;

  /** As it was when the modal opened, which then follows it. */
  @Prop() challenge!: Challenge;

  /**
   * Undefined until the first report, and null when the read reports that there is no challenge to
   * show. `isOpen` depends on that difference, so the two must not be merged.
   */
  @State() current?: Challenge | null;
  @State() teams?: ChallengeTeam[];
  /**
   * Undefined both before the membership is read and when it names no team. Done stays disabled in
   * either case.
   */
  @State() myTeamId?: string | null;
  @State() search = '';
  /**
   * Disables the join button of every row, not just the tapped one, so that two joins can't
   * overlap.
   */
  @State() isJoining = false;

  private reads = new PageReads(this);

  /**
   * Without an id nothing is read, so `teams` stays undefined and the waiting state remains in
   * place of the list.
   */
  connectedCallback() {
    const { id } = this.challenge;
    if (!id) return;
    this.reads.forMember(() => {
      this.reads.live<Challenge | null>(
        'challenge',
        (report, failed) => listenVisibleChallenge(id, report, failed),
        (challenge) => (this.current = challenge),
      );
      this.reads.live<ChallengeTeam[]>(
        'teams',
        (report, failed) => listenChallengeTeams(id, report, failed),
        (teams) => (this.teams = teams),
      );
      this.reads.live<ChallengeMember | null | undefined>(
        'membership',
        (report, failed) => listenMyChallengeMembership(id, report, failed),
        (member) => (this.myTeamId = member?.challengeGroupId),
      );
    });
  }

  disconnectedCallback() {
    this.reads.end();
  }

  /**
   * Falls back to the challenge that was passed in for undefined and null alike, so there is
   * something to draw even after the challenge has gone.
   */
  private get shown(): Challenge {
    return this.current ?? this.challenge;
  }

  /**
   * The null check comes first because `shown` then returns the older copy, which could still
   * count as open.
   */
  private get isOpen() {
    return this.current !== null && isChallengeOpen(this.shown);
  }

  private get mayCreate() {
    return Boolean(this.shown.allowParticipantsToCreateTeams) && this.isOpen;
  }

  private create = () => openCreateTeamPopover(this.shown, this.teams ?? []);

  private close = () => closeModal(this.el);

  /**
   * The guard catches a second tap that comes before the disabled buttons have been drawn.
   */
  private async join(team: ChallengeTeam) {
    const { id } = this.challenge;
    if (this.isJoining || !id) return;
    this.isJoining = true;
    await enterChallenge(id, team);
    this.isJoining = false;
  }

  private invite(team: ChallengeTeam) {
    const text = teamLink(team.id);
    void showTeamInviteAlert(text, () => copyToClipboard({ text }));
  }

  private renderTeam(team: ChallengeTeam, index: number) {
    // Kept apart from `isClosed` because it also picks the label: a full team says so, while a
    // team in a closed challenge keeps the normal join text on a disabled button. Both cases
    // disable the link as well.
    const isFull = isTeamFull(this.shown, team);
    const isClosed = isFull || !this.isOpen;
    return (
      <ion-item key={team.id} style={{ '--team-color': getTeamColor(index) }}>
        <span slot="start" class="team-dot" />
        {renderTeamLabel(this.shown, team)}
        {team.id === this.myTeamId ? (
          <span slot="end" class="my-team" role="status">
            {translate('MY_TEAM')}
          </span>
        ) : (
          <ion-button
            slot="end"
            class="join"
            size="small"
            aria-label={translate('JOIN_TEAM_NAMED', { name: team.name })}
            disabled={isClosed || this.isJoining}
            onClick={() => this.join(team)}
          >
            {isFull ? translate('TEAM_FULL') : translate('JOIN_TEAM')}
          </ion-button>
        )}
        <ion-button
          key="link"
          slot="end"
          fill="clear"
          size="default"
          aria-label={translate('COPY_JOIN_TEAM_LINK')}
          disabled={isClosed}
          onClick={() => this.invite(team)}
        >
          <ion-icon slot="icon-only" name="link" aria-hidden="true" />
        </ion-button>
      </ion-item>
    );
  }

  private renderTeams(teams: ChallengeTeam[]) {
    // The empty list offers its button only where creating is allowed; otherwise it gets no
    // callback and shows just the text. A search that matches nothing doesn't come this way, since
    // the test is on the unfiltered teams.
    if (!teams.length) return renderNoTeams(this.mayCreate ? this.create : undefined);
    // A search that is under way keeps its field even if the teams drop from four to three, or the
    // member could no longer clear the text that filters the rows.
    const { search } = this;
    return [
      (search || teams.length >= SEARCH_FROM_TEAMS) && renderTeamSearch((text) => (this.search = text)),
      <TeamRows count={teams.length} search={search}>
        {teams.filter((team) => searchTeamsFilter(team, search)).map((team, index) => this.renderTeam(team, index))}
      </TeamRows>,
    ];
  }

  /**
   * Cancel and Done run the same `close`, so Cancel doesn't take back a join that was already
   * made.
   */
  render() {
    return [
      <ion-header>
        <ion-toolbar>
          <ion-buttons slot="start">
            <ion-button onClick={this.close}>{translate('CANCEL')}</ion-button>
          </ion-buttons>
          <ion-title class="kv-editor-title">
            <div>{translate('CHOOSE_A_TEAM')}</div>
          </ion-title>
          <ion-buttons slot="end">
            <ion-button color="primary" disabled={!this.myTeamId} onClick={this.close}>
              {translate('DONE')}
            </ion-button>
          </ion-buttons>
        </ion-toolbar>
      </ion-header>,
      <ion-content>
        <div class="kv-team-list">
          <p class="lead">{this.mayCreate ? translate('CREATE_NEW_TEAM_DESC') : translate('CHOOSE_A_TEAM_DESC')}</p>
          {this.teams ? this.renderTeams(this.teams) : renderWaiting(this.reads)}
        </div>
        {this.mayCreate && renderAddFab(translate('CREATE_TEAM'), this.create, !this.teams)}
      </ion-content>,
    ];
  }
}
