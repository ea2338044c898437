/*
 * Answers the staff's reports by name. The callable checks the caller and the report type, then
 * passes the request to the matching entry of a table. An entry checks the parameters it needs,
 * loads the members with their workouts, and leaves the counting to the functions in report-rows.
 */
import type { Firestore } from 'firebase-admin/firestore';
import type { ReportRows, ReportType } from '../../../src/global/staff-reports/report-rows';
import { callable, Refusal } from '../cloud-function';
import { readChallengeDays, readMemberActivity } from './member-activity';
import { activeUsersRow, memberTotalsRow, participationRows, weekEndRows, weeklyRows } from './report-rows';

type Request = Record<string, unknown>;

function orgIdOf({ orgId }: Request): string {
  // The id becomes part of a document path, where a slash would lead to another place.
  if (typeof orgId === 'string' && /^[^/]+$/.test(orgId)) return orgId;
  throw new Refusal('invalid-argument', 'This report is about one organisation.');
}

function timeOf(text: unknown): string {
  // The text is returned as it came, once it is known to parse; the dates are made where the rows
  // are counted.
  if (typeof text === 'string' && !Number.isNaN(Date.parse(text))) return text;
  throw new Refusal('invalid-argument', 'This report needs a start and an end.');
}

/**
 * The mapped type demands an entry for each report type, with rows of that type's shape.
 */
const REPORTS: { [Type in ReportType]: (firestore: Firestore, request: Request) => Promise<ReportRows[Type][]> } = {
  orgParticipation: async (firestore) => participationRows(await readMemberActivity(firestore)),

  async orgActiveUsers(firestore) {
    // An empty select fetches the documents without their fields, as only the ids are needed.
    const [orgs, members] = await Promise.all([
      firestore.collection('organizations').select().get(),
      readMemberActivity(firestore),
    ]);
    return orgs.docs.map(({ id }) => activeUsersRow(id, members, new Date()));
  },

  async workoutsPerWeek(firestore, request) {
    const orgId = orgIdOf(request);
    const [members, challenges] = await Promise.all([
      readMemberActivity(firestore, orgId),
      readChallengeDays(firestore, orgId),
    ]);
    return members.flatMap((member) => weeklyRows(member, challenges.get(member.uid)));
  },

  async orgWeekEnd(firestore, request) {
    const orgId = orgIdOf(request);
    const [members, org] = await Promise.all([
      readMemberActivity(firestore, orgId),
      firestore.doc(`organizations/${orgId}`).get(),
    ]);
    // An organisation without this counter is taken to have 0 activated seats.
    return weekEndRows(members, org.get('totalActivatedRedemptions') ?? 0, new Date());
  },

  async memberReport(firestore, request) {
    const range = { startDate: timeOf(request.startDate), endDate: timeOf(request.endDate) };
    return (await readMemberActivity(firestore, orgIdOf(request))).map((member) => memberTotalsRow(member, range));
  },
};

/** The rows of the staff's reports, from the members' logs. */
export const getReportData = callable(async (request, caller, { firestore }) => {
  if (!caller.isStaff) throw new Refusal('permission-denied', 'Only staff read these reports.');
  // Only the table's own keys count. A plain lookup would also find inherited names such as
  // "toString".
  if (!Object.hasOwn(REPORTS, String(request.reportType)))
    throw new Refusal('invalid-argument', 'There is no such report.');
  return { results: await REPORTS[request.reportType as ReportType](firestore, request) };
});
