/*
 * Follows one member's workouts and articles over a period and shows them as figures and a list.
 * `PortalPage` supplies the organisation and calls `updateData` once it is there; a new `uid` or
 * `dateRange` calls it again. That starts `listenReport`, which first finds the member, then
 * listens to the logs and reports until it is stopped. The answer lands in `report`, from which
 * the content is drawn, while refusals and other failures go back to `PortalPage`.
 */
import { Component, h, Prop, State, Watch } from '@stencil/core';
import { onDayChange } from '../../../../../global/clock/clock';
import { isPermissionDenied } from '../../../../../global/cloud/is-permission-denied';
import type { Failed } from '../../../../../global/cloud/listen-to';
import { chooseReportDateRange } from '../../../../../global/date-range/choose-date-range';
import { type ReportDateRange, renewedRange, thisMonthRange } from '../../../../../global/date-range/date-range';
import { formatDateRangeTitle } from '../../../../../global/date-range/format-date-range';
import { listenMemberLogs, type MemberLogs } from '../../../../../global/member-reports/member-logs';
import { type MemberFromLogs, membersOfReport } from '../../../../../global/member-reports/stats-from-logs';
import { memberName } from '../../../../../global/organizations/member-lists';
import { getOrgMember, type OrgMember, stillMembers } from '../../../../../global/organizations/org-members';
import { translate } from '../../../../../global/translations/translate';
import type { WorkoutLog } from '../../../../../global/workout-logs/workout-log';
import { renderIconButton } from '../../../../shared/page-frames/back-header/back-header';
import { renderLogPlaceholders } from '../../../../shared/progress/log-placeholders/log-placeholders';
import { renderNoData } from '../../../../shared/reports/report-card/no-data';
import { PortalPage } from '../../portal-page/portal-page';

interface MemberReport {
  member: OrgMember;
  workoutLogs: WorkoutLog[];
  /** The one member with the figures of all logs; nobody when the period has none. */
  membersWithStats: MemberFromLogs[];
}

/** Follows what one member did in a period. Answers null for who isn't in the organisation, or no longer. */
function listenReport(
  orgId: string,
  findMember: () => Promise<OrgMember | undefined>,
  range: ReportDateRange,
  callback: (report: MemberReport | null) => void,
  failed: Failed,
): () => void {
  // Not set before the member is found, as the listening begins only then.
  let stop: (() => void) | undefined;
  // Needed beside `stop`: if the page ends the listening while the member is still being looked
  // up, there is nothing to stop yet, and `follow` must not begin.
  let isOver = false;
  const follow = (member: OrgMember | undefined) => {
    if (isOver) return;
    if (!member) return callback(null);
    const answered = ({ workouts, articles }: MemberLogs) =>
      callback({ member, workoutLogs: workouts, membersWithStats: membersOfReport(member.uid, workouts, articles) });
    // Asks about the membership only after a refusal. Somebody still in the organisation means
    // that the right is really missing, so the error goes on to `failed`; a lost network goes
    // there without the question.
    const refused = async (error: unknown) => {
      // The logs of somebody who was just removed are closed: that would look like a missing permission.
      const isGone = isPermissionDenied(error) && !(await stillMembers(orgId, [member])).length;
      // Looked at again, because the listening may have been ended during the wait above.
      if (!isOver) isGone ? callback(null) : failed(error);
    };
    stop = listenMemberLogs(member.uid, range, answered, refused);
  };
  // A failed lookup of the member goes to `failed` directly, without asking whether they are still
  // in the organisation.
  findMember().then(follow).catch(failed);
  return () => {
    isOver = true;
    stop?.();
  };
}

/** One member's figures and workouts over a period. */
@Component({ tag: 'kv-member-report-page' })
export class KvMemberReportPage {
  @Prop() uid!: string;

  /** Spares a read, where the opener has the record. */
  @Prop({ mutable: true }) member?: OrgMember;

  /**
   * Mutable, as the page changes it itself: at a new day and by the administrator's choice. Either
   * way the watcher on `updateData` reads anew.
   */
  @Prop({ mutable: true }) dateRange: ReportDateRange = thisMonthRange();

  /**
   * Undefined while loading, null for somebody who isn't in the organisation.
   */
  @State() report?: MemberReport | null;

  private portal = new PortalPage(this, 'showMemberReport');
  private stopDays?: () => void;

  /**
   * `open` may call `updateData` at once, if the organisation is already there.
   */
  connectedCallback() {
    this.stopDays = onDayChange(() => (this.dateRange = renewedRange(this.dateRange)));
    this.portal.open(() => this.updateData());
  }

  disconnectedCallback() {
    this.stopDays?.();
    this.portal.close();
  }

  @Watch('uid')
  @Watch('dateRange')
  updateData() {
    const { uid, member, dateRange } = this;
    const { org } = this.portal;
    // The watchers can fire before the organisation is there; `open` makes up for it by calling
    // this method later.
    if (!org) return;
    // Brings back the placeholders, so that the old figures don't stand under the new period.
    this.report = undefined;
    // A record at hand counts only for the same `uid`: after a switch from "ann" to "ben", Ann's
    // is passed over and Ben's is read.
    const findMember = async () => (member?.uid === uid ? member : getOrgMember(org.id, uid));
    this.portal.live<MemberReport | null>(
      'report',
      (...ears) => listenReport(org.id, findMember, dateRange, ...ears),
      (report) => {
        this.report = report;
        // Spares the lookup when just the period changes. Null clears it, so the title falls back
        // to the general one and the next update asks again. No watcher hangs on `member`, so this
        // starts no new round.
        this.member = report?.member;
      },
    );
  }

  private changeDateRangeHandler = async () => {
    this.dateRange = await chooseReportDateRange(this.dateRange);
  };

  private renderReport() {
    // Must come before the next check, which would take undefined for somebody who isn't in the
    // organisation.
    if (this.report === undefined) return <ion-list class="kv-portal-list">{renderLogPlaceholders()}</ion-list>;
    if (!this.report) return renderNoData('person-outline', translate('MEMBER_NOT_IN_ORGANIZATION'));
    const { workoutLogs, membersWithStats } = this.report;
    if (!membersWithStats.length) {
      return (
        <kv-zero-state labelText={translate('NO_WORKOUTS_MATCH')} labelSubtext={formatDateRangeTitle(this.dateRange)}>
          <ion-icon slot="icon" name="calendar-outline" aria-hidden="true" />
          <ion-button slot="button" onClick={this.changeDateRangeHandler}>
            {translate('CHANGE_DATE_RANGE')}
          </ion-button>
        </kv-zero-state>
      );
    }
    // A period may have figures but no workouts, from articles alone; then the cards stand without
    // a list.
    return [
      <members-usage-report-cards dateRange={this.dateRange} members={membersWithStats} uid={this.uid} />,
      workoutLogs.length > 0 && (
        // Nothing else in the content takes the focus, by which the keyboard scrolls it.
        <ion-list key="logs" class="kv-portal-list" tabindex="0" aria-label={translate('WORKOUT_LOGS')}>
          {workoutLogs.map((log, index) => (
            <kv-workout-log-item log={log} lastItem={index === workoutLogs.length - 1} />
          ))}
        </ion-list>
      ),
    ];
  }

  render() {
    const look = {
      title: this.member ? memberName(this.member) : translate('MEMBER_REPORT'),
      subtitle: formatDateRangeTitle(this.dateRange),
      backTo: '/members-report',
      buttons: renderIconButton('calendar-outline', translate('CHANGE_DATE_RANGE'), this.changeDateRangeHandler),
    };
    // The content is asked for only while the organisation is there and nothing has failed, so
    // `renderReport` needn't deal with either.
    return this.portal.render(look, () => this.renderReport());
  }
}
