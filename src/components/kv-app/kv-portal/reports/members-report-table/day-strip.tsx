import { h } from '@stencil/core';
import { eachDayOfInterval, format, isSunday } from 'date-fns';
import { toDayKey } from '../../../../../global/clock/days';
import type { ReportDateRange } from '../../../../../global/date-range/date-range';
import type { ReportMember } from '../../../../../global/member-reports/report-rows';
import { formatDate } from '../../../../../global/translations/dates';
import { translate } from '../../../../../global/translations/translate';
import type { TableColumn } from '../../../../shared/tables/data-table';

/** A day is so many characters of a fixed-width font wide. The style sheet knows it too. */
const DAY_WIDTH = 4;
const BLANK_DAY = ' '.repeat(DAY_WIDTH);

interface StripDay {
  date: Date;
  key: string;
  text: string;
}

/** The days of the period, with each member's workout days marked. The totals count who trained or meditated. */
export function dayStripColumn(range: ReportDateRange, totalsOf?: ReportMember[]): TableColumn<ReportMember> {
  const days = eachDayOfInterval({ start: range.startDate, end: range.endDate }).map(
    (date): StripDay => ({ date, key: toDayKey(date), text: ` ${format(date, 'dd')} ` }),
  );
  const firstWeekRule = `${days.findIndex(({ date }) => isSunday(date)) * DAY_WIDTH}ch`;
  return {
    key: 'days',
    header: (
      <div role="img" aria-label={translate('WORKOUT_DAYS')}>
        {renderDayCells(days.map(({ date }) => formatDate(date, 'EEEEE')))}
      </div>
    ),
    cell: (member) => renderStrip(days, member, firstWeekRule),
    footer: totalsOf && renderDayCells(days.map(({ key }) => countActive(totalsOf, key) || '-')),
  };
}

const countActive = (members: ReportMember[], day: string) =>
  members.filter(({ workoutsByDate }) => workoutsByDate?.[day]?.workoutCount || workoutsByDate?.[day]?.meditationCount)
    .length;

const renderDayCells = (texts: (string | number | undefined)[]) => (
  <div class="day-cells">
    {texts.map((text) => (
      <span>{text}</span>
    ))}
  </div>
);

/**
 * One element for all days: a year of 150 members would otherwise be 55,000. The numbers are two texts that lie over
 * each other, and the circles are its background.
 */
function renderStrip(days: StripDay[], { workoutsByDate = {} }: ReportMember, firstWeekRule: string) {
  const isActive = ({ key }: StripDay) => Boolean(workoutsByDate[key]?.workoutCount);
  const circles = days.flatMap((day, index) => (isActive(day) ? [`${index * DAY_WIDTH}ch 0`] : []));
  const activeDays = days.filter(isActive).map(({ key }) => key);
  return (
    <div
      class="day-strip"
      role="img"
      aria-label={activeDays.join(', ') || '-'}
      data-plain={days.map((day) => (isActive(day) ? BLANK_DAY : day.text)).join('')}
      data-active={days.map((day) => (isActive(day) ? day.text : BLANK_DAY)).join('')}
      style={{
        '--first-week-rule': firstWeekRule,
        width: `${days.length * DAY_WIDTH}ch`,
        backgroundImage: circles.map(() => 'var(--circle)').join(),
        backgroundPosition: circles.join(),
      }}
    />
  );
}
