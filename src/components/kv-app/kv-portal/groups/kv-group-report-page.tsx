/*
 * Shows a group's members with their figures for a period and offers the actions on the group.
 * Once the portal has its organisation, begin clears the previous group and starts live reads for
 * the group, its members and its invitations; followFigures does the same for the figures alone. A
 * new groupId runs begin, and a new dateRange runs only followFigures. renderReport joins the
 * people with the figures, and the organisation's settings decide which parts are shown. The
 * actions come from a sheet and work on the group as it was when the sheet opened.
 */
import { Component, Element, h, Prop, State, Watch } from '@stencil/core';
import { onDayChange } from '../../../../global/clock/clock';
import { chooseReportDateRange } from '../../../../global/date-range/choose-date-range';
import { renewedRange, thisMonthRange } from '../../../../global/date-range/date-range';
import { formatDateRangeTitle } from '../../../../global/date-range/format-date-range';
import { mergeMemberStats, type StatsByUser } from '../../../../global/member-reports/report-figures';
import type { ReportMember } from '../../../../global/member-reports/report-rows';
import {
  deleteGroup,
  type Group,
  type GroupMemberRow,
  listenGroup,
  listenGroupMembers,
  removeUsersFromGroup,
  renameGroup,
} from '../../../../global/organizations/groups';
import { isOrgReportVisible } from '../../../../global/organizations/org-access';
import { listenInvitedMembers, type PendingMemberRow } from '../../../../global/organizations/org-invites';
import { listenOrgStats } from '../../../../global/organizations/org-stats';
import type { LoadedOrganization } from '../../../../global/organizations/organization';
import { leavePage } from '../../../../global/pages/leave-page';
import { translate } from '../../../../global/translations/translate';
import { presentActionSheet } from '../../../../global/ui/action-sheet';
import { confirmAction } from '../../../../global/ui/alert';
import { whileLoading } from '../../../../global/ui/loading';
import { presentModal } from '../../../../global/ui/modals';
import { appStore } from '../../../../stores/app-store';
import { renderIconButton } from '../../../shared/page-frames/back-header/back-header';
import { renderNoData } from '../../../shared/reports/report-card/no-data';
import { PortalPage } from '../portal-page/portal-page';
import { addMembersToGroupByUid, askGroupName } from './group-prompts';

/** One group's figures over a period, and the group's administration. */
@Component({ tag: 'kv-group-report-page' })
export class KvGroupReportPage {
  @Element() el!: HTMLElement;

  /** From the address. */
  @Prop() groupId!: string;

  @State() distanceUnit: string | null | undefined;
  /**
   * Replacing it is all that is needed to change the period: the watcher on followFigures then
   * reads the figures again.
   */
  @State() dateRange = thisMonthRange();

  /** Null when the organisation has no such group. */
  @State() group?: Group | null;

  @State() members?: GroupMemberRow[];
  /**
   * Empty and not undefined, so that the members can be shown before the invitations have arrived.
   */
  @State() invited: PendingMemberRow[] = [];

  /** Always those of `dateRange`. */
  @State() statsByUid?: StatsByUser;

  /** Also without reports on groups: a school's classes are made and claimed here. */
  private portal = new PortalPage(this, 'hideAllMemberData');
  private releaseStore?: () => void;
  private stopDays?: () => void;

  connectedCallback() {
    // Only the distance unit is taken from the store; it is handed on to the table.
    this.releaseStore = appStore.mapStateToProps(this, ({ user }) => ({ distanceUnit: user.profile.distanceUnit }));
    // A page left open overnight gets its range renewed, and the assignment makes the watcher read
    // the figures for it.
    this.stopDays = onDayChange(() => (this.dateRange = renewedRange(this.dateRange)));
    this.portal.open(() => this.begin());
  }

  /**
   * Undoes the three subscriptions of connectedCallback, so that a removed page gets no more
   * updates from the clock, the store or the portal's reads.
   */
  disconnectedCallback() {
    this.stopDays?.();
    this.releaseStore?.();
    this.portal.close();
  }

  /**
   * Runs both when the portal opens and when the address names another group. Everything of the
   * earlier group is cleared before the checks, so it cannot appear under the new id while the new
   * reads are on their way.
   */
  @Watch('groupId')
  begin() {
    const { groupId, portal } = this;
    const { org } = portal;
    this.group = undefined;
    this.members = undefined;
    this.invited = [];
    if (!org || !groupId) return;
    // Undefined means still loading and null means not found. A group of another organisation
    // counts as not found: an orgId of 'b' under organisation 'a' gives null, just as a missing
    // group does.
    portal.live<Group | undefined>(
      'group',
      (...ears) => listenGroup(groupId, ...ears),
      (group) => (this.group = group?.orgId === org.id ? group : null),
    );
    portal.live<GroupMemberRow[]>(
      'members',
      (...ears) => listenGroupMembers(groupId, ...ears),
      (members) => (this.members = members),
    );
    portal.live<PendingMemberRow[]>(
      'invited',
      (...ears) => listenInvitedMembers({ orgId: org.id, groupId }, ...ears),
      (invited) => (this.invited = invited),
    );
    // Needed here because a new groupId leaves dateRange as it is, so the watcher below would not
    // run.
    this.followFigures();
  }

  @Watch('dateRange')
  followFigures() {
    const { groupId, portal } = this;
    const { org } = portal;
    // Cleared before the new read, otherwise the old period's figures would stand under the new
    // dates until the answer comes.
    this.statsByUid = undefined;
    if (!org) return;
    portal.live<StatsByUser>(
      'figures',
      (...ears) => listenOrgStats({ orgId: org.id, groupId }, this.dateRange, ...ears),
      (stats) => (this.statsByUid = stats),
    );
  }

  private changeDateHandler = async () => {
    this.dateRange = await chooseReportDateRange(this.dateRange);
  };

  /**
   * Lets the user choose an action and runs it. The keys of actions double as the data of the
   * buttons, so a new action needs an entry in both places, and the type parameter ties the choice
   * to those keys.
   */
  private showActionSheet = async () => {
    const { group } = this;
    const { org, isStaff } = this.portal;
    if (!group || !org) return;
    const actions = {
      byUid: () => addMembersToGroupByUid(group.id),
      // askGroupName asks again on undefined. A failed renaming gives false, which the || turns
      // into undefined, while a success gives true and ends the asking.
      rename: () =>
        askGroupName(
          { subHeader: translate('NAME_GROUP'), name: group.name },
          async (name) => (await renameGroup(group, name)) !== 'failed' || undefined,
        ),
      // A tap beside the modal does not close it; its own button does. The same holds for the
      // owners.
      members: () => presentModal('kv-edit-group-members-page', { group, orgId: org.id }, { backdropDismiss: false }),
      owners: () => presentModal('edit-owners-modal', { group, org }, { backdropDismiss: false }),
      delete: () => this.confirmDeleteGroup(group),
    };
    const choice = await presentActionSheet<keyof typeof actions>({
      buttons: [
        ...(isStaff ? [{ text: 'Add members by uid', data: 'byUid' }] : []),
        { text: translate('NAME_GROUP'), data: 'rename' },
        { text: translate('ADD_MEMBERS'), data: 'members' },
        { text: translate('ADD_EDIT_OWNERS'), data: 'owners' },
        { text: translate('DELETE'), role: 'destructive', data: 'delete' },
        { text: translate('CANCEL'), role: 'cancel' },
      ],
    });
    // Cancelling carries no data, so there is no choice and nothing runs.
    if (choice) await actions[choice]();
  };

  /**
   * Asks for consent, takes the known members out of the group, deletes it and then leaves for the
   * list of groups. If the deletion fails the page stays, so the user can try again.
   */
  private async confirmDeleteGroup({ id }: Group) {
    const isConfirmed = await confirmAction({
      header: translate('DELETE_GROUP_CONFIRM'),
      message: translate('DELETE_GROUP_DESC'),
      confirm: translate('DELETE'),
      isDestructive: true,
    });
    if (!isConfirmed) return;
    const outcome = await whileLoading(() => {
      const uids = this.members?.map(({ uid }) => uid) ?? [];
      // Not awaited, so that the deletion is issued straight after it; only the outcome of the
      // deletion decides whether the page is left.
      void removeUsersFromGroup(uids, id);
      // The device sends both in this order, also when the administrator leaves: no emptied group stays behind.
      return deleteGroup(id);
    });
    if (outcome !== 'failed') await leavePage(this.el, this.portal.path('/groups'));
  }

  private renderReport(org: LoadedOrganization) {
    const { group, members, statsByUid, dateRange } = this;
    // Null has to be tested before the line below, which would take it for a group still loading
    // and show nothing.
    if (group === null) return renderNoData('people-outline', translate('GROUP_NOT_FOUND'));
    if (!group || !members) return undefined;
    // People who are invited but have not joined are listed together with the members.
    const people: ReportMember[] = [...members, ...this.invited];
    // Until the figures arrive the people stand without them, so the table can already list names.
    const rows = statsByUid ? mergeMemberStats(statsByUid, people) : people;
    const showsFigures = isOrgReportVisible(org, 'showGroups');
    const showsMembers = isOrgReportVisible(org, 'showAllMembersReport');
    // With both settings off the page would be blank, so a notice says that the report is hidden.
    // The buttons in the page's head do not depend on these settings.
    if (!showsFigures && !showsMembers) {
      return renderNoData('eye-off-outline', `${translate('GROUP_REPORTS')}: ${translate('REPORT_HIDDEN')}`);
    }
    // The two parts are independent: only the cards wait for the figures, and either part can be
    // missing.
    return [
      // Without figures they would say that nobody has trained.
      showsFigures &&
        (statsByUid ? <members-usage-report-cards dateRange={dateRange} members={rows} /> : <kv-loading />),
      showsMembers && (
        <members-report-table
          org={org}
          members={rows}
          dateRange={dateRange}
          distanceUnit={this.distanceUnit}
          showWorkoutDaysColumn
          showTotals
        />
      ),
    ];
  }

  /**
   * The title falls back to the general word for a group while the name is unknown or empty.
   * Loading lasts until both members and figures are there, but a group that is null ends it at
   * once, so that the notice is not taken for a page still at work.
   */
  render() {
    const look = {
      title: this.group?.name || translate('GROUP', 1),
      subtitle: formatDateRangeTitle(this.dateRange),
      backTo: '/groups',
      buttons: [
        <ion-button aria-label={translate('EDIT')} disabled={!this.group} onClick={this.showActionSheet}>
          <ion-icon slot="icon-only" name="create-outline" aria-hidden="true" />
        </ion-button>,
        renderIconButton('calendar-outline', translate('CHANGE_DATE_RANGE'), this.changeDateHandler),
      ],
      isLoading: this.group !== null && !(this.members && this.statsByUid),
    };
    return this.portal.render(look, (org) => this.renderReport(org));
  }
}
