/** The dialogs that change a report's period. Each answers with the very record that it was given when cancelled. */

import { parseDayStart, toDayKey, todayDayKey } from '../clock/days';
import { translate } from '../translations/translate';
import { presentActionSheet } from '../ui/action-sheet';
import { presentAlert, showAlert } from '../ui/alert';
import { pickDate } from '../ui/date-popover';
import { customRange, daysInRange, lastThirtyDaysRange, monthRange, type ReportDateRange } from './date-range';

/** A report reads a document for every member and month. */
const MAX_DAYS = 365;

type Choose = (current: ReportDateRange) => ReportDateRange | Promise<ReportDateRange>;

/** Offers the last thirty days, a month, or days of one's own choice: a year of them at most, unless `noLimit`. */
export async function chooseReportDateRange(
  current: ReportDateRange,
  { noLimit = false } = {},
): Promise<ReportDateRange> {
  const chooseDays = noLimit ? chooseCustomDateRange : chooseCustomDateRangeWithinYear;
  const choose = await presentActionSheet<Choose>({
    cssClass: 'left-align',
    buttons: [
      { text: translate('LAST_THIRTY_DAYS'), icon: 'time', data: lastThirtyDaysRange },
      { text: translate('MONTHLY_STATS'), icon: 'calendar', data: chooseReportMonth },
      { text: translate('CUSTOM_DATE_RANGE'), icon: 'options', data: chooseDays },
      { text: translate('CANCEL'), role: 'cancel' },
    ],
  });
  return choose ? choose(current) : current;
}

/** Asks for a first and a last day. */
export const chooseCustomDateRange = (current: ReportDateRange) => askForDays(current, { confirm: translate('SAVE') });

const chooseCustomDateRangeWithinYear = (current: ReportDateRange) =>
  askForDays(current, {
    confirm: translate('SEARCH'),
    limit: { days: MAX_DAYS, text: translate('CUSTOM_DATE_RANGE_DESC_365') },
  });

/** The picker is as silent about an unchanged month as about being cancelled, so both choose the month it opened on. */
async function chooseReportMonth({ startDate }: ReportDateRange): Promise<ReportDateRange> {
  const picked = await pickDate(startDate, 'month-year');
  // Only year and month are read: with the offset of another season, the first of a month would be the day before.
  return monthRange(parseDayStart(picked && `${picked.slice(0, 7)}-01`) ?? startDate);
}

async function askForDays(
  current: ReportDateRange,
  { confirm, limit }: { confirm: string; limit?: { days: number; text: string } },
): Promise<ReportDateRange> {
  let chosen = current;

  const objectionTo = (range: ReportDateRange) => {
    if (range.endDate < range.startDate) return translate('END_DATE_AFTER_START_DATE');
    return limit && daysInRange(range) > limit.days ? limit.text : undefined;
  };
  /** False keeps the alert open. */
  const accept = ({ start, end }: { start?: string; end?: string }): boolean => {
    const range = customRange(start, end);
    if (!range) return false;
    const objection = objectionTo(range);
    if (objection) void showAlert(objection);
    else chosen = range;
    return !objection;
  };

  const [start, end] = [translate('START_DATE'), translate('END_DATE')];
  await presentAlert({
    header: translate('CUSTOM_DATE_RANGE'),
    cssClass: 'kv-days-alert',
    htmlAttributes: { style: { '--first-label': JSON.stringify(start), '--second-label': JSON.stringify(end) } },
    message: limit?.text,
    inputs: [
      dayField('start', start, current.startDate),
      { ...dayField('end', end, current.endDate), max: todayDayKey() },
    ],
    buttons: [
      { text: translate('CANCEL'), role: 'cancel' },
      { text: confirm, handler: accept },
    ],
  });
  return chosen;
}

/** An alert shows labels only beside radios and check boxes: screen readers get them here, and modals.css draws them. */
const dayField = (name: string, label: string, date: Date) => ({
  type: 'date' as const,
  name,
  label,
  value: toDayKey(date),
  attributes: { 'aria-label': label },
});
