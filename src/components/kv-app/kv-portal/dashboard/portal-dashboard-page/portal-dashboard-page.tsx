/*
 * Joins two live sources, the members of the organisation and their statistics for a period, into
 * the figures that the cards, the table and the download share. Opening the portal starts both.
 * Whichever delivers calls `sumFigures`, which waits for the other, merges them and publishes the
 * result in one piece once the top workouts are known. Another period clears the statistics and
 * figures and starts only that source again, while the members stay. `render` shows the cards even
 * without figures, and the list of the most active only with them.
 */
import { Component, h, Listen, State } from '@stencil/core';
import { onDayChange } from '../../../../../global/clock/clock';
import {
  dateRangesEqual,
  lastThirtyDaysRange,
  type ReportDateRange,
  renewedRange,
} from '../../../../../global/date-range/date-range';
import { formatDateRangeShort } from '../../../../../global/date-range/format-date-range';
import {
  downloadMemberReport,
  mayExportMembers,
  memberReportName,
} from '../../../../../global/member-reports/download-member-report';
import { sumMemberStats } from '../../../../../global/member-reports/member-stats-totals';
import { mergeMemberStats, type StatsByUser } from '../../../../../global/member-reports/report-figures';
import { getTopTenWorkouts } from '../../../../../global/member-reports/top-workouts';
import { isOrgReportVisible } from '../../../../../global/organizations/org-access';
import { type OrgMember, subscribeOrgMembers } from '../../../../../global/organizations/org-members';
import { listenOrgStats } from '../../../../../global/organizations/org-stats';
import type { LoadedOrganization } from '../../../../../global/organizations/organization';
import { showDateRangePopover, showExportMemberReportModal } from '../../../../../global/organizations/report-overlays';
import { translate } from '../../../../../global/translations/translate';
import { whileLoading } from '../../../../../global/ui/loading';
import { appStore } from '../../../../../stores/app-store';
import { LinkRow } from '../../../../shared/inputs/form/form';
import { sortRows } from '../../../../shared/tables/table-sort';
import { PortalPage } from '../../portal-page/portal-page';
import { type DashboardFigures, renderDashboardCards } from './dashboard-cards';
import { saveCardPicture } from './save-card-picture';

/**
 * Both the cut of the list and the limit of the table, so the two agree.
 */
const MOST_ACTIVE = 10;

/** Where the portal opens: how the organisation's members used the application over a period. */
@Component({
  tag: 'portal-dashboard-page',
  styleUrls: ['../../../../shared/reports/report-card/report-card.css', 'portal-dashboard-page.css'],
})
export class PortalDashboardPage {
  @State() distanceUnit: string | null | undefined;
  @State() dateRange = lastThirtyDaysRange();

  /** Always those of `dateRange`. */
  @State() figures?: DashboardFigures;

  /**
   * Holds the organisation and its subscriptions for this page; it is opened and closed together
   * with the element.
   */
  private portal = new PortalPage(this);
  /**
   * Undefined until the first delivery. An empty list counts as delivered.
   */
  private members?: OrgMember[];
  /** Always those of `dateRange`. */
  private statsByUid?: StatsByUser;
  private releaseStore?: () => void;
  private stopDays?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ user }) => ({ distanceUnit: user.profile.distanceUnit }));
    // A new day may move the range. `handleDateRangeChange` ignores a renewed range that equals
    // the current one, so a range that stays the same causes no reload.
    this.stopDays = onDayChange(() => this.handleDateRangeChange(renewedRange(this.dateRange)));
    // Runs with the organisation once the portal has it. The old members are dropped first, so
    // that statistics of this organisation are not merged with people of another.
    this.portal.open(({ id }) => {
      this.members = undefined;
      this.portal.live<OrgMember[]>(
        'members',
        (...ears) => subscribeOrgMembers(id, ...ears),
        (members) => {
          this.members = members;
          this.sumFigures();
        },
      );
      this.followFigures(id);
    });
  }

  /**
   * Each of the three has a counterpart in `connectedCallback`, so an element that is attached
   * again subscribes anew.
   */
  disconnectedCallback() {
    this.releaseStore?.();
    this.stopDays?.();
    this.portal.close();
  }

  /**
   * The event bubbles up from the header of a card, so one listener here serves all the cards.
   */
  @Listen('exportCard')
  handleCardExport({ target, detail: title }: CustomEvent<string>) {
    // The target is the header; `closest` climbs from it to the section that holds the whole card.
    // Without such a section nothing is saved.
    const card = (target as Element).closest<HTMLElement>('.kv-report-card');
    if (card) void whileLoading(() => saveCardPicture(card, title, this.dateRange));
  }

  /**
   * Clears before it subscribes, because `figures` and `statsByUid` must belong to `dateRange`.
   * Without figures the page counts as loading, and the download is disabled.
   */
  private followFigures(orgId: string) {
    this.figures = undefined;
    this.statsByUid = undefined;
    this.portal.live<StatsByUser>(
      'figures',
      (...ears) => listenOrgStats({ orgId }, this.dateRange, ...ears),
      (stats) => {
        this.statsByUid = stats;
        this.sumFigures();
      },
    );
  }

  /** What is shown stays until the new figures are complete. */
  private sumFigures() {
    // The two sources may arrive in either order: the first call ends here, and the second goes
    // on. Later deliveries of either one sum up again.
    if (!this.members || !this.statsByUid) return;
    // The top workouts and the totals below both work on this merged list, so the parts of one
    // `DashboardFigures` fit together.
    const members = mergeMemberStats(this.statsByUid, this.members);
    void this.portal.once(
      'top workouts',
      // Also while their card is hidden: the organisation may show it any time.
      () => getTopTenWorkouts(members),
      (topTenWorkouts) => {
        // Another period may have been chosen meanwhile.
        if (this.statsByUid) this.figures = { members, totals: sumMemberStats(members), topTenWorkouts };
      },
    );
  }

  /**
   * Also handed to the popover as a callback, hence an arrow function that keeps `this`. A choice
   * made before there is an organisation is dropped, as `followFigures` needs its id.
   */
  private handleDateRangeChange = (chosen: ReportDateRange) => {
    if (dateRangesEqual(chosen, this.dateRange) || !this.portal.org) return;
    // Has to come before `followFigures`, which reads the period from this field.
    this.dateRange = chosen;
    this.followFigures(this.portal.org.id);
  };

  private downloadMembersReport = () => {
    const { org } = this.portal;
    // The button is disabled without figures, but the check is needed here as well, since the
    // organisation may be absent too.
    if (org && this.figures)
      void downloadMemberReport(org, this.figures.members, memberReportName(org, this.dateRange));
  };

  /**
   * Called twice by `render`, for the buttons of the header and for a bar of its own, so that both
   * open the same popover with the same range.
   */
  private renderPeriod() {
    return (
      <calendar-button
        dateRange={this.dateRange}
        onClick={(tap) => showDateRangePopover('bottom', tap, this.dateRange, this.handleDateRangeChange)}
      />
    );
  }

  private renderDownload() {
    return (
      <ion-button
        aria-label={translate('EXPORT_MEMBERS_REPORT')}
        disabled={!this.figures}
        onClick={this.downloadMembersReport}
      >
        <ion-icon slot="icon-only" name="download-outline" aria-hidden="true" />
      </ion-button>
    );
  }

  /**
   * Of 25 members the table gets all 25 where the organisation shows everybody, and shows at most
   * 10 of them at a time or in total, as `limit` decides. Otherwise it gets just the 10 with the
   * most active days, and sorting by another column merely reorders those.
   */
  private renderMostActive(org: LoadedOrganization, { members }: DashboardFigures) {
    // Sorted by another column, a table of everybody would show others than the most active.
    const listed = isOrgReportVisible(org, 'showAllMembersReport')
      ? members
      : sortRows(members, ({ activeDaysCount }) => activeDaysCount, 'desc').slice(0, MOST_ACTIVE);
    return (
      <section class="most-active">
        <header>
          <div>
            <h2 class="kv-section-title">{translate('MOST_ACTIVE_MEMBERS')}</h2>
            <p class="kv-quiet">{formatDateRangeShort(this.dateRange)}</p>
          </div>
          <ion-button
            size="small"
            fill="outline"
            onClick={() => showExportMemberReportModal(org, this.dateRange, members)}
          >
            <ion-icon slot="start" name="download-outline" aria-hidden="true" />
            {translate('EXPORT_CSV')}
          </ion-button>
        </header>
        <members-report-table
          org={org}
          members={listed}
          limit={MOST_ACTIVE}
          dateRange={this.dateRange}
          distanceUnit={this.distanceUnit}
          sortMembersByKey="activeDaysCount"
          sortMembersDirection="desc"
        />
        {isOrgReportVisible(org, 'showAllMembersReport') && (
          <ion-list class="kv-portal-list">
            <LinkRow label={translate('ALL_MEMBERS')} href={this.portal.path('/members-report')} />
          </ion-list>
        )}
      </section>
    );
  }

  render() {
    const { figures, portal } = this;
    const look = {
      title: translate('DASHBOARD'),
      subtitle: portal.org?.name ?? undefined,
      buttons: [this.renderPeriod(), mayExportMembers(portal.org) && this.renderDownload()],
      toolbars: <ion-toolbar class="period-bar">{this.renderPeriod()}</ion-toolbar>,
      isLoading: !figures,
    };
    // The cards are drawn while figures are missing, since they have a loading state of their own.
    // The list of the most active has none and waits for them.
    return portal.render(look, (org) => [
      renderDashboardCards(org, this.dateRange, figures),
      figures && isOrgReportVisible(org, 'showTopTenMembers') && this.renderMostActive(org, figures),
    ]);
  }
}
