import { createStore } from '@stencil/store';
import type { ReportDateRange } from '../global/date-range/date-range';
import type { StatsByUser } from '../global/member-reports/member-stats';

/** The figures that a report last read, with their period: set both together. The portal empties it when it opens. */
export const memberReportStore = createStore<{ statsByUserId: StatsByUser; reportDateRange?: ReportDateRange }>({
  statsByUserId: {},
  reportDateRange: undefined,
});
