/*
 * Calculates the report rows from members' workouts, without reading or writing anything itself.
 * Times are in milliseconds and weeks run from Monday to Sunday. Where a row depends on the
 * present, the caller passes it in as today, so the same input gives the same rows.
 */
import { eachWeekOfInterval, endOfISOWeek, startOfISOWeek, subDays, subMonths } from 'date-fns';
import { toDayKey } from '../../../src/global/clock/days';
import type { ActiveUsersRow, ReportRange, WeekEndRow, WeeklyRow } from '../../../src/global/staff-reports/report-rows';
import { sumOf } from '../../../src/global/utils/numbers';
import type { ChallengeDays, MemberActivity, Workout } from './member-activity';

/**
 * Both ends are included.
 */
const between = (workouts: Workout[], from: Date, to: Date) =>
  workouts.filter(({ time }) => time >= +from && time <= +to);

const minutesOf = (workouts: Workout[]) => sumOf(workouts, ({ minutes }) => minutes);

export const participationRows = (members: MemberActivity[]) =>
  members.filter(({ workouts }) => workouts.length).map(({ orgId, uid }) => ({ orgId, uid }));

export function activeUsersRow(orgId: string, everybody: MemberActivity[], today: Date): ActiveUsersRow {
  const members = everybody.filter((member) => member.orgId === orgId);
  const active = (from: Date, to = today) =>
    members.filter(({ workouts }) => between(workouts, from, to).length).length;
  // Counts over all of a member's workouts, whatever their age, unlike the periods above.
  const reached = (count: number) => members.filter(({ workouts }) => workouts.length >= count).length;
  return {
    orgId,
    month_1: active(subMonths(today, 1)),
    month_3: active(subMonths(today, 3)),
    month_6: active(subMonths(today, 6)),
    month_9: active(subMonths(today, 9)),
    month_12: active(subMonths(today, 12)),
    first_workout: reached(1),
    third_workout: reached(3),
    activeMembersCurrentPeriod: active(subDays(today, 30)),
    activeMembersPreviousPeriod: active(subDays(today, 60), subDays(today, 30)),
  };
}

/** The weeks in which the member worked out, each from Monday to Sunday. */
export function weeklyRows({ uid, workouts }: MemberActivity, challenges: ChallengeDays[] = []): WeeklyRow[] {
  // Kept as numbers, since a set would hold two equal Date objects as two. Workouts on Tuesday and
  // Friday of one week give one Monday, and so one row.
  const mondays = new Set(workouts.map(({ time }) => +startOfISOWeek(time)));
  return [...mondays].map((monday) => {
    const sunday = endOfISOWeek(monday);
    const ofWeek = between(workouts, new Date(monday), sunday);
    // Day keys sort as text in the order of their dates. A challenge counts if it overlaps the
    // week at all: one from Wednesday to the next Tuesday counts in both weeks, and one without a
    // last day runs on.
    const running = challenges.filter(
      ({ first, last }) => first <= toDayKey(sunday) && (!last || last >= toDayKey(monday)),
    );
    return {
      wk: { value: toDayKey(monday) },
      uid,
      active_challenges: running.length,
      minutes_this_week: minutesOf(ofWeek),
      workouts_this_week: ofWeek.length,
    };
  });
}

/** Nothing here records when a seat was taken: today's count is traced back by the members' first workouts. */
export function weekEndRows(members: MemberActivity[], activatedToday: number, today: Date): WeekEndRow[] {
  // Members without workouts drop out here, as the minimum of no times would be Infinity.
  const beginnings = members.flatMap(({ workouts }) =>
    workouts.length ? Math.min(...workouts.map(({ time }) => time)) : [],
  );
  if (!beginnings.length) return [];
  const mondays = eachWeekOfInterval({ start: Math.min(...beginnings), end: today }, { weekStartsOn: 1 });
  // With 10 seats activated today and 3 members who began after a given Sunday, that week shows 7.
  // The lower bound of 0 holds when more members began later than seats are counted.
  return mondays
    .map((monday) => endOfISOWeek(monday))
    .map((sunday) => ({
      week_end_date: { value: toDayKey(sunday) },
      totalActivatedRedemptions: Math.max(0, activatedToday - beginnings.filter((time) => time > +sunday).length),
    }));
}

export function memberTotalsRow({ uid, workouts }: MemberActivity, { startDate, endDate }: ReportRange) {
  const inRange = between(workouts, new Date(startDate), new Date(endDate));
  // Three workouts on two days leave two keys here; sorted, the last one is the latest day.
  const days = [...new Set(inRange.map(({ time }) => toDayKey(time)))].sort();
  return {
    uid,
    workouts: inRange.length,
    minutes: minutesOf(inRange),
    activeDays: days.length,
    lastWorkout: days.at(-1) ?? null,
  };
}
