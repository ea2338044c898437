/*
 * Opens the two overlays of a member report: a popover that hands a newly chosen period back
 * through a callback, and a modal that gets the organisation, the period and the member rows for
 * an export.
 */
import type { PositionSide } from '@ionic/core';
import type { ReportDateRange } from '../date-range/date-range';
import type { ReportMember } from '../member-reports/report-rows';
import { presentModal } from '../ui/modals';
import { presentPopover } from '../ui/popover';
import type { LoadedOrganization } from './organization';

/** Offers other periods beside what was tapped. */
export async function showDateRangePopover(
  side: PositionSide,
  event: Event,
  dateRange: ReportDateRange,
  onChosen: (chosen: ReportDateRange) => void,
): Promise<void> {
  const tag = 'portal-date-range-change-popover';
  const chosen = await presentPopover<ReportDateRange>(
    tag,
    { dateRange },
    { cssClass: tag, event, side, alignment: 'start' },
  );
  // When no period comes back, the callback is not called and the caller's period stands.
  if (chosen) onChosen(chosen);
}

/** `inputData` holds the members with their figures for the period. */
export const showExportMemberReportModal = (
  org: LoadedOrganization,
  dateRange: ReportDateRange,
  inputData: ReportMember[] = [],
) =>
  presentModal(
    'portal-export-member-report-select',
    { org, dateRange, inputData },
    { cssClass: 'kv-large-modal', breakpoints: [0, 1], initialBreakpoint: 1 },
  );
