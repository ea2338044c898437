/*
 * Exports the members of an organisation as a CSV file and puts together the names that reports go
 * by. The download checks what the organisation allows, fetches group names if they are needed,
 * builds the rows and hands them to the CSV writer. A failure at any of these steps ends in the
 * same catch, so the caller gets true or false and needs no error handling of its own.
 */
import { memberReportColumnsStore } from '../../stores/report-columns';
import { downloadReportCsv } from '../csv/csv';
import type { ReportDateRange } from '../date-range/date-range';
import { getGroupNameMap } from '../organizations/groups';
import { isOrgReportVisible } from '../organizations/org-access';
import type { LoadedOrganization, Organization } from '../organizations/organization';
import { showErrorToast } from '../toast/toast';
import { translate } from '../translations/translate';
import { buildReportRows, type ReportMember } from './report-rows';

/** Also where no report shows single members. */
export const mayExportMembers = (org?: Organization) => isOrgReportVisible(org, 'hideAllMemberData');

/** Both days as the device writes them. */
export const localDays = ({ startDate, endDate }: ReportDateRange, between = '-') =>
  `${startDate.toLocaleDateString()}${between}${endDate.toLocaleDateString()}`;

export const memberReportName = ({ name }: Organization, range: ReportDateRange) =>
  `Kavora_${name || '-'}_${translate('MEMBER_REPORT')}_${localDays(range)}`;

export function activityTotalsName({ name }: Organization, range: ReportDateRange, searchFilter?: string) {
  // An empty search adds nothing, not even the label.
  const search = searchFilter ? ` ${translate('SEARCH')}: "${searchFilter}"` : '';
  return `Kavora ${name || '-'}${search} ${translate('TOTALS')} ${localDays(range, ' -  ')}`;
}

/** Saves the ticked columns of the members as a CSV file. False when it couldn't, which the administrator has been told. */
export async function downloadMemberReport(org: LoadedOrganization, members: ReportMember[], fileName: string) {
  try {
    // Thrown inside the try on purpose of the flow: a closed organisation is logged, shows the
    // toast and gives false, just like a failed download.
    if (!mayExportMembers(org)) throw new Error("the organisation keeps its members' figures closed");
    // Only the column with the names needs this map; ids alone are already in the members.
    const groupNames = memberReportColumnsStore.columns.groupName.isChecked ? await getGroupNameMap(org.id) : {};
    await downloadReportCsv(buildReportRows(members, groupNames), fileName);
    return true;
  } catch (error) {
    console.error('member report not exported', error);
    void showErrorToast();
    return false;
  }
}
