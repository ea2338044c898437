/*
 * Shows the figures of an organization's members for a chosen period, in one table or in a table
 * for each group. Once the portal has an organization, live listeners fill `groups`, `members`,
 * `invited` and `statsByUid`; a watcher merges the last three into `rows`. Each render passes
 * `rows` through `reportLists` for the active segment and draws one `members-report-table` per
 * list. A new `dateRange` clears the figures and listens for them again, while the people stay as
 * they are.
 */
import { Component, h, State, Watch } from '@stencil/core';
import { onDayChange } from '../../../../../global/clock/clock';
import { chooseReportDateRange } from '../../../../../global/date-range/choose-date-range';
import { renewedRange, thisMonthRange } from '../../../../../global/date-range/date-range';
import { formatDateRangeTitle } from '../../../../../global/date-range/format-date-range';
import { mergeMemberStats, type StatsByUser } from '../../../../../global/member-reports/report-figures';
import type { ReportMember } from '../../../../../global/member-reports/report-rows';
import { type Group, groupsOwnedBy, listenOrgGroups } from '../../../../../global/organizations/groups';
import { compareByKey, matchesMemberSearch } from '../../../../../global/organizations/member-lists';
import { isOrgReportVisible } from '../../../../../global/organizations/org-access';
import { listenInvitedMembers, type PendingMemberRow } from '../../../../../global/organizations/org-invites';
import { type OrgMember, subscribeOrgMembers } from '../../../../../global/organizations/org-members';
import { listenOrgStats } from '../../../../../global/organizations/org-stats';
import type { LoadedOrganization } from '../../../../../global/organizations/organization';
import { goTo } from '../../../../../global/routing/go-to';
import { translate } from '../../../../../global/translations/translate';
import { presentActionSheet } from '../../../../../global/ui/action-sheet';
import { presentModal } from '../../../../../global/ui/modals';
import { appStore } from '../../../../../stores/app-store';
import { renderIconButton } from '../../../../shared/page-frames/back-header/back-header';
import { renderNoData } from '../../../../shared/reports/report-card/no-data';
import { renderFoundStatus } from '../../people/people-parts';
import { PortalPage } from '../../portal-page/portal-page';
import { showSelectReportDetailsModal } from '../export/member-export';
import { type ReportList, type ReportSegment, reportLists } from './report-lists';

/** The most rows of a table. A longer list is offered as a file. */
const LIMIT = 150;

/** The figures of all members: together, group by group, or of those in no group. */
@Component({ tag: 'kv-members-report-page', styleUrl: 'kv-members-report-page.css' })
export class KvMembersReportPage {
  @State() userUid!: string | null;
  @State() distanceUnit: string | null | undefined;
  @State() dateRange = thisMonthRange();
  @State() groups: Group[] = [];

  /**
   * Undefined means not answered yet, while an empty array is an answer. `hasMembers` relies on
   * the difference, here and for `invited`.
   */
  @State() members?: OrgMember[];
  @State() invited?: PendingMemberRow[];

  /** Always those of `dateRange`. */
  @State() statsByUid?: StatsByUser;

  /** The members, and those who are invited. */
  @State() rows: ReportMember[] = [];
  /**
   * Stays undefined until a segment is picked, which lets `activeSegment` work out a default that
   * can still change as groups arrive.
   */
  @State() chosenSegment?: ReportSegment;
  @State() searchValue = '';

  /**
   * Holds the open organization and the listeners, each started under a name of its own.
   */
  private portal = new PortalPage(this, 'showAllMembersReport');
  private releaseStore?: () => void;
  private stopDays?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ auth, user }) => ({
      userUid: auth.user.uid,
      distanceUnit: user.profile.distanceUnit,
    }));
    // Goes through the state instead of calling `followFigures`, so the watcher on `dateRange`
    // also clears the figures of the old period.
    this.stopDays = onDayChange(() => (this.dateRange = renewedRange(this.dateRange)));
    // Runs with the organization to show. The lists are emptied before the listeners start, so
    // people and groups of an earlier organization don't stand under a new one.
    this.portal.open((org) => {
      // Undefined and not `[]`: `hasMembers` turns false, and with it the page counts as loading
      // again.
      this.members = undefined;
      this.invited = undefined;
      this.groups = [];
      this.followMembers(org);
      this.followFigures();
    });
  }

  /**
   * Counterpart of `connectedCallback`, which starts all three again if the element is put back
   * into the page.
   */
  disconnectedCallback() {
    this.releaseStore?.();
    this.stopDays?.();
    this.portal.close();
  }

  /**
   * Rebuilds `rows` from scratch whenever one of its three sources changes, so the listeners may
   * answer in any order.
   */
  @Watch('members')
  @Watch('invited')
  @Watch('statsByUid')
  mergeRows() {
    const { members, invited, statsByUid } = this;
    // Waits for both lists: with three members and `invited` still undefined there are no rows,
    // and once `invited` is `[]` there are three. The spread also makes a new array, so the sort
    // below leaves the state's own lists untouched.
    const people: ReportMember[] = members && invited ? [...members, ...invited] : [];
    people.sort((a, b) => compareByKey(a, b, 'lastName', 'asc'));
    // Without figures the people are still listed, and the table shows placeholders in their
    // figure cells.
    this.rows = statsByUid ? mergeMemberStats(statsByUid, people) : people;
  }

  /**
   * Starts the three listeners that depend on the organization but not on the period. Each answer
   * replaces the whole list in the state, which is what makes Stencil render and run `mergeRows`.
   */
  private followMembers({ id: orgId }: LoadedOrganization) {
    this.portal.live<Group[]>(
      'groups',
      (...ears) => listenOrgGroups(orgId, ...ears),
      (groups) => (this.groups = groups),
    );
    this.portal.live<OrgMember[]>(
      'members',
      (...ears) => subscribeOrgMembers(orgId, ...ears),
      (members) => (this.members = members),
    );
    this.portal.live<PendingMemberRow[]>(
      'invited',
      (...ears) => listenInvitedMembers({ orgId }, ...ears),
      (invited) => (this.invited = invited),
    );
  }

  /**
   * Has two callers: the watcher, when the period changes, and the callback of `portal.open`, when
   * the organization does. It reads both from the component, so neither has to pass anything.
   */
  @Watch('dateRange')
  followFigures() {
    const { org } = this.portal;
    // Cleared before the new answer comes, or the old period's figures would stand under the new
    // dates.
    this.statsByUid = undefined;
    // The period can change before an organization is open. Nothing is lost by leaving here, as
    // opening one calls this method again.
    if (!org) return;
    this.portal.live<StatsByUser>(
      'figures',
      (...ears) => listenOrgStats({ orgId: org.id }, this.dateRange, ...ears),
      (stats) => (this.statsByUid = stats),
    );
  }

  private changeDateRangeHandler = async () => {
    // Stencil runs a watcher only for a changed value, so getting the same range object back
    // leaves the figures alone.
    this.dateRange = await chooseReportDateRange(this.dateRange);
  };

  private async showGroupActionSheet(org: LoadedOrganization, group: Group) {
    const choice = await presentActionSheet<'report' | 'members'>({
      cssClass: 'left-align',
      buttons: [
        { text: translate('GROUP_REPORTS'), icon: 'pie-chart', data: 'report' },
        { text: translate('ADD_MEMBERS'), icon: 'people', data: 'members' },
        { text: translate('CANCEL'), role: 'cancel' },
      ],
    });
    if (choice === 'report') await goTo(this.portal.path(`/groups/${group.id}`));
    // Cancelling ends here, and so does the report choice after its navigation.
    if (choice !== 'members') return;
    await presentModal('kv-edit-group-members-page', { group, orgId: org.id }, { backdropDismiss: false });
  }

  /**
   * An empty array counts as arrived, so an organization that has invited nobody doesn't wait
   * forever.
   */
  private get hasMembers() {
    return Boolean(this.members && this.invited);
  }

  private get isLoading() {
    return !this.hasMembers || !this.statsByUid;
  }

  private get showsGroups() {
    return this.groups.length > 0 && isOrgReportVisible(this.portal.org, 'showGroups');
  }

  private get ownsGroup() {
    return groupsOwnedBy(this.groups, this.userUid).length > 0;
  }

  /**
   * Without visible groups this is `ALL_MEMBERS`, whatever was chosen; the choice is kept and
   * applies again once groups show. Otherwise a choice wins over the default. Someone who owns a
   * group starts on `BY_GROUP`, and after pressing `NO_GROUP` stays there.
   */
  private get activeSegment(): ReportSegment {
    if (!this.showsGroups) return 'ALL_MEMBERS';
    return this.chosenSegment ?? (this.ownsGroup ? 'BY_GROUP' : 'ALL_MEMBERS');
  }

  private renderButtons(org?: LoadedOrganization) {
    // The export takes `rows`, so neither the segment nor the search narrows it. It is disabled
    // while loading because `rows` may then lack people or figures.
    return [
      renderIconButton('calendar-outline', translate('CHANGE_DATE_RANGE'), this.changeDateRangeHandler),
      <ion-button
        aria-label={translate('EXPORT')}
        disabled={this.isLoading}
        onClick={() => org && showSelectReportDetailsModal(org, this.dateRange, this.rows)}
      >
        <ion-icon slot="icon-only" name="download-outline" aria-hidden="true" />
      </ion-button>,
    ];
  }

  private renderToolbars(lists: ReportList[]) {
    // The lists can't simply be counted: when a search finds nobody, some segments hold everybody.
    // Filtering once more brings the count to 0 in that case.
    const found = lists
      .flatMap(({ members }) => members)
      .filter((member) => matchesMemberSearch(member, this.searchValue));
    return [
      // Hidden and not left out: the header puts a toolbar that comes late after the others. Its place is kept until it is
      // known whether there are groups, or the search field would move away from whoever reaches for it.
      <ion-toolbar
        key="segments"
        style={{
          display: this.showsGroups || !this.hasMembers ? '' : 'none',
          visibility: this.showsGroups ? '' : 'hidden',
        }}
      >
        <ion-segment
          value={this.activeSegment}
          onIonChange={({ detail }) => (this.chosenSegment = detail.value as ReportSegment)}
        >
          <ion-segment-button value="BY_GROUP">{translate('BY_GROUP')}</ion-segment-button>
          <ion-segment-button value="NO_GROUP">{translate('NO_GROUP')}</ion-segment-button>
          <ion-segment-button value="ALL_MEMBERS">{translate('ALL_MEMBERS')}</ion-segment-button>
        </ion-segment>
      </ion-toolbar>,
      <ion-toolbar key="search">
        <kv-search-field
          placeholder={translate('SEARCH')}
          value={this.searchValue}
          onKvSearch={({ detail }) => (this.searchValue = detail.text)}
        />
        {/* Somebody may be in two groups. */}
        {renderFoundStatus(new Set(found).size)}
      </ion-toolbar>,
    ];
  }

  private renderList(org: LoadedOrganization, { members, group }: ReportList) {
    const segment = this.activeSegment;
    const heading = segment === 'NO_GROUP' ? translate('NOT_IN_GROUP') : group?.name;
    // Totals and the export button exclude each other: 150 members get totals and no button, 151
    // get the button, once loading is over, and no totals.
    return (
      <section key={group?.id ?? segment}>
        {segment !== 'ALL_MEMBERS' && (
          <header>
            <h2 class="kv-section-title">{heading}</h2>
            <ion-buttons>
              {group &&
                renderIconButton('ellipsis-horizontal', translate('GROUP_ACTIONS', { name: group.name }), () =>
                  this.showGroupActionSheet(org, group),
                )}
            </ion-buttons>
          </header>
        )}
        <members-report-table
          org={org}
          members={members}
          limit={LIMIT}
          dateRange={this.dateRange}
          distanceUnit={this.distanceUnit}
          showWorkoutDaysColumn
          showTotals={members.length <= LIMIT}
          showExportButton={members.length > LIMIT && !this.isLoading}
          searchFilter={segment === 'ALL_MEMBERS' && this.ownsGroup ? '' : this.searchValue}
        />
      </section>
    );
  }

  render() {
    const { groups, userUid: viewerUid, searchValue: search } = this;
    // Worked out once per render and shared, so the count in the toolbar and the tables below come
    // from the same lists.
    const lists = reportLists(this.activeSegment, this.rows, { groups, viewerUid, search });
    const look = {
      title: translate('MEMBER_REPORTS'),
      subtitle: formatDateRangeTitle(this.dateRange),
      buttons: this.renderButtons(this.portal.org),
      toolbars: this.renderToolbars(lists),
      isLoading: this.isLoading,
    };
    return this.portal.render(look, (org) => {
      // Before the people have arrived an empty result says nothing about them, so the message
      // waits for `hasMembers`. It doesn't wait for the figures.
      if (this.hasMembers && !lists.length) return renderNoData('people-outline', translate('NO_MEMBERS_FOUND'));
      return lists.map((list) => this.renderList(org, list));
    });
  }
}
