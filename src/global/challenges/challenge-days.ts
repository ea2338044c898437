import { addDays, differenceInCalendarDays, subMinutes } from 'date-fns';
import { today } from '../clock/clock';
import { parseDayEnd, parseDayStart, toDayKey, todayDayKey } from '../clock/days';
import { formatDate, relativeTimeFromNow } from '../translations/dates';
import { translate } from '../translations/translate';
import type { Challenge } from './challenge';

/** "yyyy-MM-dd", or not chosen yet. */
type Day = string | null | undefined;

type Dated = (Pick<Challenge, 'challengeStartDate' | 'challengeEndDate'> & Partial<Pick<Challenge, 'state'>>) | null;

const startOf = (day: string) => parseDayStart(day) as Date;

/** 0 for today, negative for a day that has passed. */
export const daysUntil = (day: string): number => differenceInCalendarDays(startOf(day), today());

/** Both days included; 0 while one is missing. */
export const getDaysBetweenTwoChallengeDates = (start: Day, end: Day): number =>
  start && end ? differenceInCalendarDays(startOf(end), startOf(start)) + 1 : 0;

export const getDaysInChallenge = (challenge?: Dated): number =>
  getDaysBetweenTwoChallengeDates(challenge?.challengeStartDate, challenge?.challengeEndDate);

export const getNewChallengeEndDateFromStartAndDuration = (start: Day, days?: number | null): string | null =>
  start && days && days > 0 ? toDayKey(addDays(startOf(start), days - 1)) : null;

/** The share of the challenge's time that has passed: below 0 before it, above 1 after it, and 0 without a pace to keep. */
export function getChallengeTimeProgress(challenge?: Dated): number {
  if (!challenge?.challengeStartDate || !challenge.challengeEndDate || challenge.state === 'ended') return 0;
  const start = startOf(challenge.challengeStartDate).getTime();
  const end = subMinutes(addDays(startOf(challenge.challengeEndDate), 1), 1).getTime();
  return (today().getTime() - start) / (end - start);
}

/** Where a challenge stands in time: in its first half it tells of its start, later of its end. */
export function getChallengeStatusText(start: Day, end: Day): string | null {
  if (!start) return null;
  if (end && end < todayDayKey()) return translate('CHALLENGE_ENDED');
  if (start === todayDayKey()) return translate('CHALLENGE_STARTS_TODAY');

  const fromStart = { date_distance: relativeTimeFromNow(startOf(start)) };
  if (start > todayDayKey()) return translate('CHALLENGE_STARTS', fromStart);
  if (!end) return null;

  const daysLeft = daysUntil(end) + 1;
  const half = Math.floor(getDaysBetweenTwoChallengeDates(start, end) / 2);
  if (daysLeft > half) return translate('CHALLENGE_STARTED', fromStart);
  if (daysLeft === 1) return translate('CHALLENGE_ENDS_TODAY');
  return translate('CHALLENGE_ENDS', { date_distance: relativeTimeFromNow(parseDayEnd(end)) });
}

/** The status line of a challenge; one that was ended early says so whatever its days, and what never began has not ended. */
export function challengeStatus({ state, challengeStartDate: start, challengeEndDate: end }: Challenge): string | null {
  if (state === 'ended') return translate('CHALLENGE_ENDED');
  if (state === 'draft' && end && end < todayDayKey()) return formatChallengeDateRange(start, end);
  return getChallengeStatusText(start, end);
}

/** Such as "May 1 - May 14, 2030". */
export function formatChallengeDateRange(start: Day, end: Day): string | null {
  if (!start || !end) return null;
  const [first, last] = [startOf(start), startOf(end)];
  const isOneYear = first.getFullYear() === last.getFullYear();
  return `${formatDate(first, isOneYear ? 'MMM d' : 'MMM d, yyyy')} - ${formatDate(last, 'MMM d, yyyy')}`;
}
