import { Component, Element, h, Prop, State, Watch } from '@stencil/core';
import { QUIETLY } from '../../../../global/cloud/settle-write';
import { chooseReportDateRange } from '../../../../global/date-range/choose-date-range';
import { thisMonthRange } from '../../../../global/date-range/date-range';
import { formatDateRangeTitle } from '../../../../global/date-range/format-date-range';
import { mergeMemberStats, type StatsByUser } from '../../../../global/member-reports/report-figures';
import type { ReportMember } from '../../../../global/member-reports/report-rows';
import {
  deleteGroup,
  type Group,
  getGroup,
  getGroupMembers,
  removeUserFromGroup,
  renameGroup,
} from '../../../../global/organizations/groups';
import { isOrgReportVisible } from '../../../../global/organizations/org-access';
import { getGroupInviteMembers } from '../../../../global/organizations/org-invites';
import { getGroupStatsByUser } from '../../../../global/organizations/org-stats';
import type { LoadedOrganization } from '../../../../global/organizations/organization';
import { leavePage } from '../../../../global/pages/leave-page';
import { translate } from '../../../../global/translations/translate';
import { presentActionSheet } from '../../../../global/ui/action-sheet';
import { confirmAction } from '../../../../global/ui/alert';
import { anyTag, type ComponentCall } from '../../../../global/ui/component-call';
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
  @State() dateRange = thisMonthRange();

  /** Null when the organisation has no such group. */
  @State() group?: Group | null;

  /** The members, and those who are invited. */
  @State() members?: ReportMember[];

  /** Always those of `dateRange`. */
  @State() statsByUid?: StatsByUser;

  private portal = new PortalPage(this, 'showGroups');
  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ user }) => ({ distanceUnit: user.profile.distanceUnit }));
    this.portal.open(() => this.begin());
  }

  disconnectedCallback() {
    this.releaseStore?.();
    this.portal.close();
  }

  @Watch('groupId')
  begin() {
    this.group = undefined;
    this.members = undefined;
    this.getData();
  }

  private getData() {
    const { groupId } = this;
    const { org } = this.portal;
    if (!org || !groupId) return;
    const read = async () => {
      const group = await getGroup(groupId);
      // The members of a group that is gone can't be asked for: that would look like a missing permission.
      if (group?.orgId !== org.id) return { group: null, members: [] };
      const lists = await Promise.all([getGroupMembers(groupId), getGroupInviteMembers(org.id, groupId)]);
      return { group, members: lists.flat() };
    };
    void this.portal.once('group', read, ({ group, members }) => {
      this.group = group;
      this.members = members;
    });
    this.readFigures(org);
  }

  private readFigures({ id }: LoadedOrganization) {
    this.statsByUid = undefined;
    void this.portal.once(
      'figures',
      () => getGroupStatsByUser(id, this.groupId, this.dateRange),
      (stats) => (this.statsByUid = stats),
    );
  }

  private changeDateHandler = async () => {
    const chosen = await chooseReportDateRange(this.dateRange);
    if (chosen === this.dateRange || !this.portal.org) return;
    this.dateRange = chosen;
    this.readFigures(this.portal.org);
  };

  private showActionSheet = async () => {
    const { group } = this;
    const { org, isStaff } = this.portal;
    if (!group || !org) return;
    const actions = {
      byUid: async () => (await addMembersToGroupByUid(group.id)) && this.getData(),
      rename: () => this.rename(group),
      members: () => this.edit('kv-edit-group-members-page', { group, orgId: org.id }),
      owners: () => this.edit('edit-owners-modal', { group, org }),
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
    if (choice) await actions[choice]();
  };

  private async rename(group: Group) {
    const renamed = await askGroupName({ subHeader: translate('NAME_GROUP'), name: group.name }, async (name) =>
      (await renameGroup(group.id, name)) === 'failed' ? undefined : { ...group, name },
    );
    if (renamed) this.group = renamed;
  }

  private async edit(...[editor, props]: ComponentCall) {
    await presentModal(anyTag(editor), props, { backdropDismiss: false });
    this.getData();
  }

  private async confirmDeleteGroup({ id }: Group) {
    const isConfirmed = await confirmAction({
      header: translate('DELETE_GROUP_CONFIRM'),
      message: translate('DELETE_GROUP_DESC'),
      confirm: translate('DELETE'),
      isDestructive: true,
    });
    if (!isConfirmed) return;
    const outcome = await whileLoading(async () => {
      // A row may outlive its account, whose removal fails. That must not keep the group.
      await Promise.all((this.members ?? []).map(({ uid }) => uid && removeUserFromGroup(uid, id, QUIETLY)));
      return deleteGroup(id);
    });
    if (outcome === 'failed') this.getData();
    else await leavePage(this.el, this.portal.path('/groups'));
  }

  private renderReport(org: LoadedOrganization) {
    const { group, members, statsByUid, dateRange } = this;
    if (group === null) return renderNoData('people-outline', translate('GROUP_NOT_FOUND'));
    if (!members) return undefined;
    const rows = statsByUid ? mergeMemberStats(statsByUid, members) : members;
    return [
      <members-usage-report-cards dateRange={dateRange} members={rows} />,
      isOrgReportVisible(org, 'showAllMembersReport') && (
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
      isLoading: !this.members || !this.statsByUid,
    };
    return this.portal.render(look, (org) => this.renderReport(org));
  }
}
