/*
 * Holds the state of an export sheet: the chosen period, the figures read for it, the typed file
 * name and whether a save is running. Choosing a period starts a read; its answer is kept together
 * with its period, and the figures count only while that period equals the chosen one. The fields
 * are no Stencil state, so a change needs `forceUpdate` to be seen.
 */
import { forceUpdate, getElement } from '@stencil/core';
import { dateRangesEqual, type ReportDateRange } from '../../../../../global/date-range/date-range';
import { downloadMemberReport } from '../../../../../global/member-reports/download-member-report';
import { mergeMemberStats } from '../../../../../global/member-reports/report-figures';
import type { ReportMember } from '../../../../../global/member-reports/report-rows';
import { getOrgStatsForRange } from '../../../../../global/organizations/org-stats';
import type { LoadedOrganization } from '../../../../../global/organizations/organization';
import { PageReads } from '../../../../../global/pages/page-reads';
import { closeModal, presentModal } from '../../../../../global/ui/modals';

interface ExportSheet {
  org: LoadedOrganization;
  dateRange: ReportDateRange;
  inputData: ReportMember[];
}

/** `inputData` holds the members with their figures for the period. */
export const showSelectReportDetailsModal = (
  org: LoadedOrganization,
  dateRange: ReportDateRange,
  inputData: ReportMember[],
  searchFilter = '',
) => presentModal('member-report-modal', { org, dateRange, inputData, searchFilter });

/** What both export sheets do: they hold a period, and save nothing until the figures are those of that period. */
export class MemberExport {
  readonly reads: PageReads;
  /** What the administrator calls the file, in place of the name that says organisation and period. */
  private typedName?: string;
  private chosen?: ReportDateRange;
  /**
   * Undefined until a read has answered. From then on it stands in place of the sheet's own
   * figures, even for the period that the sheet was opened with.
   */
  private figures?: { range: ReportDateRange; members: ReportMember[] };
  private isSaving = false;

  constructor(private readonly sheet: ExportSheet) {
    this.reads = new PageReads(sheet);
  }

  get range(): ReportDateRange {
    return this.chosen ?? this.sheet.dateRange;
  }

  get isReady(): boolean {
    return Boolean(this.members) && !this.isSaving;
  }

  /**
   * Opened with 30 days and switched to 7, this is undefined until the figures for 7 are there, as
   * those at hand still belong to 30.
   */
  private get members() {
    const { dateRange, inputData } = this.sheet;
    const known = this.figures ?? { range: dateRange, members: inputData };
    return dateRangesEqual(known.range, this.range) ? known.members : undefined;
  }

  /**
   * An arrow function, since a sheet passes it on as a bare callback. The period already chosen
   * starts no new read.
   */
  choose = (range: ReportDateRange) => {
    if (dateRangesEqual(range, this.range)) return;
    this.chosen = range;
    forceUpdate(this.sheet);
    void this.reads.once(
      'figures',
      () => getOrgStatsForRange(this.sheet.org.id, range),
      (stats) => {
        // `range` is the period that was asked for; `this.range` may have moved on since.
        this.figures = { range, members: mergeMemberStats(stats, this.sheet.inputData) };
        forceUpdate(this.sheet);
      },
    );
  };

  /**
   * `??` lets an emptied field stay empty while typing; `save` then takes the suggestion for a
   * blank name.
   */
  nameField = (suggestion: string) => ({
    value: this.typedName ?? suggestion,
    onInput: (name: string) => {
      this.typedName = name;
      forceUpdate(this.sheet);
    },
  });

  /** The sheet closes once the file is on its way. */
  async save(suggestion: string) {
    if (!this.members || this.isSaving) return;
    this.isSaving = true;
    forceUpdate(this.sheet);
    if (await downloadMemberReport(this.sheet.org, this.members, this.typedName?.trim() || suggestion))
      return this.close();
    // A falsy answer leaves the sheet open for another try. After a success `isSaving` stays true,
    // so the closing sheet can't save twice.
    this.isSaving = false;
    forceUpdate(this.sheet);
  }

  close = () => closeModal(getElement(this.sheet));
}
