/*
 * Shows one challenge to a member, who can join it, share it or open its options. The store and
 * the live reads fill the state fields, the view getter combines these into one ChallengeView, and
 * the render methods draw from that. Changes to the challenge, the membership or the user, as well
 * as entering the page, run settle, which picks the first tab, follows a team's invitation and
 * starts the celebration. Teams are read after the challenge, so the view can exist before they
 * do. Leaving the document ends the reads, the store subscription and the timer.
 */
import { Component, Element, Host, h, Listen, Prop, State, Watch } from '@stencil/core';
import { challengeTitle, type StoredChallenge } from '../../../global/challenges/challenge';
import { challengeLink } from '../../../global/challenges/challenge-links';
import { listenMyChallengeMembership } from '../../../global/challenges/challenge-members';
import { showLeaveChallengeOrUnpinOptions } from '../../../global/challenges/challenge-options';
import type { ChallengeMember, ChallengeTeam } from '../../../global/challenges/challenge-participants';
import type { TeamFigure } from '../../../global/challenges/challenge-rankings';
import { getChallengeTeamById, listenChallengeTeams } from '../../../global/challenges/challenge-teams';
import { enterChallenge, joinChallenge, teamLinkOutcome } from '../../../global/challenges/join-challenge';
import { listenChallenge } from '../../../global/challenges/read-challenge';
import { showChallengeJoinedPopover, showTeamFullAlert } from '../../../global/challenges/team-dialogs';
import type { Organization } from '../../../global/organizations/organization';
import { PageReads } from '../../../global/pages/page-reads';
import { showAddress } from '../../../global/routing/go-to';
import { focusShownPage, isPageShown } from '../../../global/routing/shown-page';
import { shareLink } from '../../../global/share/share-link';
import { translate } from '../../../global/translations/translate';
import { showConfetti } from '../../../global/ui/confetti';
import type { UserState } from '../../../reducers/user';
import { appStore } from '../../../stores/app-store';
import { memberOf } from '../../../stores/member';
import { renderChallengeDateRangeHeading, renderChallengeStatusHeading } from '../../shared/challenges/challenge-dates';
import { renderTeamLeaderboard } from '../../shared/challenges/figures/panels';
import { PrivateChallengeNotice } from '../../shared/challenges/notice/notice';
import { renderWaiting } from '../../shared/challenges/waiting';
import { renderIconButton } from '../../shared/page-frames/back-header/back-header';
import { PicturePage } from '../../shared/page-frames/picture-page/picture-page';
import { renderDetailsTab, renderProgressTab } from './challenge-tabs';
import { type ChallengeTab, type ChallengeView, viewOf } from './challenge-view';

type Ranking = 'individuals' | 'teams';

/** The rings stand before the confetti falls. */
const CELEBRATION_DELAY_MS = 500;

/**
 * The name is both key and class, which keeps the segment for the tabs apart from the one for the
 * ranking when both are on the page.
 */
const renderSegment = <Value extends string>(
  name: string,
  value: Value,
  options: [Value, string][],
  choose: (value: Value) => void,
) => (
  <ion-segment
    key={name}
    class={name}
    mode="ios"
    value={value}
    onIonChange={({ detail }) => choose(detail.value as Value)}
  >
    {options.map(([option, label]) => (
      <ion-segment-button key={option} value={option} mode="ios">
        <ion-label>{label}</ion-label>
      </ion-segment-button>
    ))}
  </ion-segment>
);

const renderNobody = (text: string) => (
  <kv-zero-state key="nobody" labelText={text}>
    <ion-icon slot="icon" name="people" aria-hidden="true" />
  </kv-zero-state>
);

/** One challenge: what it is about, how far everybody has come, and who leads. A team's link joins the team here. */
@Component({
  tag: 'kv-challenge-page',
  styleUrls: [
    'kv-challenge-page.css',
    '../../shared/challenges/figures/figures.css',
    '../../shared/challenges/notice/notice.css',
  ],
})
export class KvChallengePage {
  @Element() el!: HTMLElement;

  /** The address holds this or `teamId`. */
  @Prop() challengeId?: string;

  /**
   * Used when there is no challengeId; the id of the challenge then comes from the team.
   */
  @Prop() teamId?: string;

  /** The page stands in the portal. */
  @Prop() orgView = false;

  @State() user!: UserState;
  @State() org!: Organization;

  /** Of all three: undefined until read. Null is a challenge that can't be seen, and a viewer who isn't in it. */
  @State() challenge?: StoredChallenge | null;
  @State() membership?: ChallengeMember | null;
  @State() teams?: ChallengeTeam[];

  /**
   * Undefined until settle picks a tab. It is a wish, not a promise: renderTabs checks it against
   * the tabs that the viewer has.
   */
  @State() activePage?: ChallengeTab;
  @State() ranking: Ranking = 'teams';
  @State() teamStatsFilter: TeamFigure = 'average';
  @State() isJoining = false;

  /** The team of the link, until the link has been followed. */
  private invitingTeam?: ChallengeTeam;
  /**
   * Turns true when the timer finds the page shown, not when the celebration is planned, so a
   * covered page can try again later.
   */
  private hasCelebrated = false;
  private celebration?: ReturnType<typeof setTimeout>;
  private reads = new PageReads(this);
  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ user, portal }) => ({ user, org: portal.org }));
    // A team's link doesn't say which challenge it belongs to, so the team has to be read before
    // anything can be followed.
    this.reads.forMember(() => (this.challengeId ? this.follow(this.challengeId) : this.findTeam(this.teamId ?? '')));
  }

  disconnectedCallback() {
    this.releaseStore?.();
    this.reads.end();
    clearTimeout(this.celebration);
  }

  private findTeam(teamId: string) {
    void this.reads.once(
      'team',
      () => getChallengeTeamById(teamId),
      (team) => {
        // Set before following, so that the team is in place by the time the reads report and
        // settle looks for it.
        this.invitingTeam = team;
        // A team that isn't found ends as a null challenge, which shows the private notice instead
        // of waiting on.
        if (team) this.follow(team.challengeId);
        else this.challenge = null;
      },
    );
  }

  private follow(id: string) {
    this.reads.live<StoredChallenge | null>(
      'challenge',
      (report, failed) => listenChallenge(id, report, failed),
      (challenge) => {
        // The teams of a challenge that is refused would be refused too.
        if (challenge && !this.challenge) this.followTeams(id);
        // Assigned after the check above, which needs the earlier value: the teams are followed
        // when a challenge arrives where none was held, not on its later updates. A deleted
        // challenge is handled like one that can't be seen.
        this.challenge = challenge?.state === 'deleted' ? null : challenge;
      },
    );
    this.reads.live<ChallengeMember | null | undefined>(
      'membership',
      (report, failed) => listenMyChallengeMembership(id, report, failed),
      (membership) => {
        // Compares with the earlier membership, so it has to run before the assignment. Somebody
        // who was a member and no longer is goes back to the details; a first report without a
        // membership changes no tab.
        if (this.membership && !membership) this.activePage = 'details';
        // A report of undefined becomes null, because undefined means not read yet and would hold
        // back the view for good.
        this.membership = membership ?? null;
      },
    );
  }

  private followTeams(id: string) {
    this.reads.live<ChallengeTeam[]>(
      'teams',
      (report, failed) => listenChallengeTeams(id, report, failed),
      (teams) => (this.teams = teams),
    );
  }

  /** Nothing until the challenge and the viewer's part in it are known. */
  private get view(): ChallengeView | undefined {
    // Unread teams count as an empty list here, so the view doesn't wait for them. Code that must
    // tell unread from empty looks at this.teams instead.
    const { challenge, membership, teams = [], user, org, orgView } = this;
    // A null membership passes, since a viewer who isn't in the challenge gets a view too.
    if (!challenge || membership === undefined || !memberOf({ user })) return undefined;
    const hasJoined = Boolean(user.challenges?.[challenge.id]);
    const isStaff = appStore.getState()?.auth.kavoraAdmin;
    return viewOf({ challenge, teams, membership, hasJoined, accountOrgId: user.account.orgId, org, orgView, isStaff });
  }

  /** What happens once, as soon as enough is known. A goal that is reached while the page is covered waits for it. */
  @Watch('challenge')
  @Watch('membership')
  @Watch('user')
  @Listen('ionViewWillEnter')
  settle() {
    const { view, invitingTeam } = this;
    if (!view) return;
    // Fills in a tab once and then leaves it alone, so that later updates of the user or the
    // challenge don't pull the viewer away from the tab they chose.
    this.activePage ??= view.hasJoined ? 'progress' : 'details';
    // While the page is covered the team stays in its field, and a later run of settle picks it
    // up.
    if (invitingTeam && isPageShown(this.el)) void this.joinTeamIfInvited(view, invitingTeam);
    if (view.isCompleted && !this.hasCelebrated) this.celebrate();
  }

  private async joinTeamIfInvited({ challenge, accountOrgId, membership }: ChallengeView, team: ChallengeTeam) {
    // Cleared before the first await: settle can run again while the join is under way, and must
    // not find the invitation a second time.
    this.invitingTeam = undefined;
    // The link is spent: a reload must not bring back a member who has left since.
    showAddress(`/challenges/${challenge.id}`);
    const outcome = teamLinkOutcome(challenge, team, accountOrgId, membership);
    if (outcome === 'full') await showTeamFullAlert(challenge);
    // A full team ends here as well, after its alert. Entering can also come back without success,
    // and then neither the tab changes nor the popover appears.
    if (outcome !== 'joins' || !(await enterChallenge(challenge.id, team))) return;
    this.activePage = 'progress';
    // The member may have left the page during the wait, so whether it is shown is asked again.
    if (this.el.isConnected && isPageShown(this.el)) await showChallengeJoinedPopover(challenge, team);
  }

  private celebrate() {
    this.activePage = 'progress';
    // Settle can call this again before the timer fires, and each call starts the delay anew:
    // calls at 0 and 300 ms lead to a single burst at 800 ms.
    clearTimeout(this.celebration);
    this.celebration = setTimeout(() => {
      // On a covered page this stays false and no confetti falls, so the next settle with a
      // reached goal plans it again.
      this.hasCelebrated = isPageShown(this.el);
      if (this.hasCelebrated) void showConfetti(50);
    }, CELEBRATION_DELAY_MS);
  }

  private async join({ challenge, teams }: ChallengeView) {
    // The buttons on the picture and in the footer both lead here, so one flag holds off a second
    // tap on either while the first is being handled.
    if (this.isJoining) return;
    this.isJoining = true;
    // The flag is released on failure too, so the member can try again. The error itself still
    // passes on, and the focus is then left as it is.
    await joinChallenge(challenge, teams).finally(() => (this.isJoining = false));
    // The button that had it is gone.
    if (document.activeElement === document.body) focusShownPage();
  }

  /** Until the teams are known, nobody can tell whether one has to be chosen. */
  private renderJoinButton(view: ChallengeView, expand?: 'block') {
    return (
      <ion-button class="join" color="warning" expand={expand} disabled={!this.teams} onClick={() => this.join(view)}>
        {translate('JOIN_CHALLENGE')}
      </ion-button>
    );
  }

  private renderButtons({ challenge, hasJoined }: ChallengeView) {
    const share = () =>
      shareLink({
        shareTitle: translate('CHECK_OUT_KAVORA'),
        shareText: translate('CHECK_OUT_FROM_KAVORA', { name: challengeTitle(challenge) }),
        url: challengeLink(challenge.id),
      });
    return [
      challenge.public && renderIconButton('share-social', translate('SHARE'), share),
      hasJoined &&
        renderIconButton('ellipsis-vertical', translate('OPTIONS'), () =>
          showLeaveChallengeOrUnpinOptions(challenge.id),
        ),
    ];
  }

  private renderOnPicture(view?: ChallengeView) {
    return (
      <div class="on-picture">
        {view && renderChallengeDateRangeHeading(view.challenge.challengeStartDate, view.challenge.challengeEndDate)}
        {view && renderChallengeStatusHeading(view.challenge)}
        {view?.hasJoined && (
          <span class="joined">
            <ion-icon name="checkmark-circle" aria-hidden="true" />
            {translate('JOINED_CHALLENGE')}
          </span>
        )}
        {view?.canJoin && this.renderJoinButton(view)}
      </div>
    );
  }

  /**
   * The ranking is passed in and not read from the state, because a challenge without teams shows
   * the individuals whatever was chosen. Hidden member data comes first and blocks both rankings.
   */
  private renderRanking({ challenge, teams, shownTeams }: ChallengeView, ranking: Ranking) {
    if (this.org.hideAllMemberData) return renderNobody(translate('SORRY_YOUR_ORG_DOESNT_HAVE_ACCESS'));
    if (ranking === 'individuals') return <kv-challenge-leaderboard key="individuals" challenge={challenge} />;
    if (!teams.length) return renderNobody(translate('NO_TEAMS_CREATED'));
    return renderTeamLeaderboard(shownTeams, this.teamStatsFilter, (figure) => (this.teamStatsFilter = figure));
  }

  private renderLeaderboardTab(view: ChallengeView) {
    // Until the teams are read, hasTeams was worked out from an empty list and can't be relied on.
    // A team challenge waits here, where it might otherwise show the individuals first and then
    // switch.
    if (!this.teams && view.challenge.participantManagementType === 'TEAM_VS_TEAM') return renderWaiting(this.reads);
    if (!view.hasTeams) return this.renderRanking(view, 'individuals');
    const rankings: [Ranking, string][] = [
      ['individuals', translate('INDIVIDUAL', 2)],
      ['teams', translate('TEAM', 2)],
    ];
    return [
      renderSegment('ranking', this.ranking, rankings, (ranking) => (this.ranking = ranking)),
      this.renderRanking(view, this.ranking),
    ];
  }

  private renderTab(view: ChallengeView, tab: ChallengeTab) {
    // Without the teams the join button stays off: say why.
    if (tab === 'details')
      return [view.canJoin && this.reads.hasFailed('teams') && renderWaiting(this.reads), renderDetailsTab(view)];
    // Stands after the details branch, since that tab is open to everybody and adds the private
    // notice itself. The other two tabs are replaced by the notice altogether.
    if (!view.canShow) return <PrivateChallengeNotice />;
    if (tab === 'progress') return renderProgressTab(view, Boolean(this.user.account.stepSource));
    return this.renderLeaderboardTab(view);
  }

  private renderTabs(view?: ChallengeView) {
    // Has to come before the check of the view, which is undefined both for a refused challenge
    // and for one that is still being read. The other way round, a refusal would look like endless
    // waiting.
    if (this.challenge === null) return <PrivateChallengeNotice />;
    if (!view) return renderWaiting(this.reads);
    const labels = {
      details: translate('DETAILS'),
      progress: translate('PROGRESS'),
      leaderboard: translate('LEADERBOARD'),
    };
    const tabs = view.tabs.map<[ChallengeTab, string]>((tab) => [tab, labels[tab]]);
    // The chosen tab can disappear, for example the leaderboard when its rankings are switched
    // off. Details is in every view's tabs, so it can always take over.
    const shown = view.tabs.find((tab) => tab === this.activePage) ?? 'details';
    return [
      tabs.length > 1 && renderSegment('tabs', shown, tabs, (tab) => (this.activePage = tab)),
      this.renderTab(view, shown),
    ];
  }

  render() {
    // The getter builds a new view on each access, so it is read once here and handed down.
    const { challenge, view } = this;
    return (
      <Host>
        <PicturePage
          title={challenge ? challengeTitle(challenge) : translate('CHALLENGE', 1)}
          image={challenge?.backgroundImageUrl || undefined}
          backHref={this.orgView ? `/organization/${this.org.id}/challenges` : '/'}
          buttons={view && this.renderButtons(view)}
          onPicture={this.renderOnPicture(view)}
        >
          <main>{this.renderTabs(view)}</main>
        </PicturePage>
        {view?.canJoin && <ion-footer class="footer-cta">{this.renderJoinButton(view, 'block')}</ion-footer>}
      </Host>
    );
  }
}
