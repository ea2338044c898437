import { Component, Host, h, Prop, State } from '@stencil/core';
import { lastThirtyDaysRange, type ReportDateRange } from '../../../../../global/date-range/date-range';
import type { ReportMember } from '../../../../../global/member-reports/report-rows';
import type { NameSortChoice } from '../../../../../global/organizations/member-lists';
import { isOrgReportVisible } from '../../../../../global/organizations/org-access';
import type { LoadedOrganization } from '../../../../../global/organizations/organization';
import { goTo } from '../../../../../global/routing/go-to';
import { translate } from '../../../../../global/translations/translate';
import type { SortDirection } from '../../../../../global/utils/sort-direction';
import { renderTable, type TableColumn } from '../../../../shared/tables/data-table';
import type { TableSort } from '../../../../shared/tables/table-sort';
import { openSortByNamePopover, sortPeople } from '../../people/kv-sort-name-popover/name-sort';
import { showSelectReportDetailsModal } from '../export/member-export';
import { dayStripColumn } from './day-strip';
import { figureColumns } from './figure-columns';

const NAME_ORDERS: NameSortChoice['key'][] = ['firstName', 'lastName', 'lastSeenInApp'];

/** Each member's figures over one period. */
@Component({ tag: 'members-report-table', styleUrl: 'members-report-table.css' })
export class MembersReportTable {
  /** Says whether a row opens the member's own report. */
  @Prop() org?: LoadedOrganization;

  /** With their figures for the period; without them the cells show that they are coming. */
  @Prop() members: ReportMember[] = [];

  @Prop() dateRange?: ReportDateRange;

  /** The most rows to show. */
  @Prop() limit?: number;

  @Prop() showWorkoutDaysColumn = false;

  /** Closes the table with the sums of its rows, except during a search. */
  @Prop() showTotals = false;

  /** Offers the whole list as a file. */
  @Prop() showExportButton = false;

  /** "kilometers"; anything else means miles. */
  @Prop() distanceUnit?: string | null;

  /** What the page has searched for. */
  @Prop() searchFilter?: string;

  /** The field that orders the rows, until a header is pressed. */
  @Prop({ mutable: true }) sortMembersByKey = 'lastName';

  @Prop({ mutable: true }) sortMembersDirection: SortDirection = 'asc';

  /** What was last chosen for the names, which they are written by. */
  @State() nameSort: NameSortChoice['key'] = 'firstName';

  private sortBy = ({ key, direction }: TableSort) => {
    this.sortMembersByKey = key;
    this.sortMembersDirection = direction;
  };

  private chooseNameSort = async (event: MouseEvent) => {
    const current = { key: this.sortMembersByKey, order: this.sortMembersDirection };
    const choice = await openSortByNamePopover(event, current as NameSortChoice);
    if (!choice) return;
    this.nameSort = choice.key;
    this.sortBy({ key: choice.key, direction: choice.order });
  };

  private reportOpener = (member: ReportMember) => {
    if (!member.uid || !isOrgReportVisible(this.org, 'showMemberReport')) return undefined;
    const path = `/organization/${this.org?.id}/members-report/${member.uid}`;
    return () => void goTo(path, 'forward', { member, dateRange: lastThirtyDaysRange() });
  };

  private exportAll = () => {
    const { org, dateRange, members, searchFilter } = this;
    if (org && dateRange) void showSelectReportDetailsModal(org, dateRange, members, searchFilter);
  };

  /** Equal rows keep their order, so those of one last name come by their first names. */
  private get rows() {
    const key = NAME_ORDERS.find((order) => order === this.sortMembersByKey);
    return key ? sortPeople(this.members, { key, order: this.sortMembersDirection }) : this.members;
  }

  private nameColumn(hasTotals: boolean): TableColumn<ReportMember> {
    const sortedBy = NAME_ORDERS.find((key) => key === this.sortMembersByKey);
    const headers: Record<string, string> = { firstName: translate('FIRST_NAME'), lastName: translate('LAST_NAME') };
    return {
      key: sortedBy ?? this.nameSort,
      header: headers[this.sortMembersByKey] ?? translate('NAME'),
      namesRow: true,
      onHeaderPress: this.chooseNameSort,
      cell: (member) => (
        <span class="member">
          <kv-member-name member={member} nameSort={this.nameSort} />
          {!member.uid && <ion-badge color="medium">{translate('PENDING')}</ion-badge>}
        </span>
      ),
      footer: hasTotals ? translate('TOTALS') : undefined,
    };
  }

  render() {
    const { members, dateRange, searchFilter } = this;
    const totalsOf = this.showTotals && !searchFilter ? members : undefined;
    return (
      <Host>
        {renderTable({
          label: translate('MEMBER_REPORT'),
          columns: [
            this.nameColumn(Boolean(totalsOf)),
            ...(this.showWorkoutDaysColumn && dateRange ? [dayStripColumn(dateRange, totalsOf)] : []),
            ...figureColumns(this.distanceUnit, totalsOf),
          ],
          rows: this.rows,
          limit: this.limit,
          sort: { key: this.sortMembersByKey, direction: this.sortMembersDirection },
          onSort: this.sortBy,
          rowAction: this.reportOpener,
        })}
        {this.showExportButton && (
          <ion-button expand="block" fill="outline" onClick={this.exportAll}>
            {searchFilter ? translate('VIEW_ALL_RESULTS') : translate('VIEW_ALL_MEMBERS')}
          </ion-button>
        )}
      </Host>
    );
  }
}
