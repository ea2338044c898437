import { differenceInCalendarDays } from 'date-fns';
import { today } from '../clock/clock';
import { kvApi } from '../content/content-client';
import { relativeTimeFromNow } from '../translations/dates';
import type { Language, TextByLanguage } from '../translations/languages';
import { translate } from '../translations/translate';
import { parseDayEnd, parseDayStart, todayDayKey } from '../utils/days';

/** A goal that the members of an organisation pursue together, challenges/{id}. Days are "yyyy-MM-dd". */
export interface Challenge {
  id: string;
  orgId: string | null;
  state: 'draft' | 'published' | 'ended' | 'deleted';
  /** Members of every organisation may join. */
  public?: boolean;
  showInvite?: boolean;
  /** The members who declined. */
  hideChallengeInvite?: string[];
  title: Partial<TextByLanguage>;
  backgroundImageUrl?: string | null;
  challengeStartDate: string | null;
  challengeEndDate: string | null;
}

/** The challenges that a member has joined, by id. */
export type JoinedChallenges = Record<string, unknown>;

export const challengeTitle = ({ title }: Pick<Challenge, 'title'>): string =>
  title?.[kvApi.language as Language] || title?.en || '';

export const isChallengeInviteVisible = ({ hideChallengeInvite }: Challenge, uid = ''): boolean =>
  !hideChallengeInvite?.includes(uid);

const isPast = (day: string | null) => !!day && day < todayDayKey();

export const challengeHasEnded = ({ state, challengeEndDate }: Challenge): boolean =>
  state === 'ended' || isPast(challengeEndDate);

/** 0 for today, negative for a day that has passed. */
export const daysUntil = (day: string): number => differenceInCalendarDays(parseDayStart(day) as Date, today());

/** Where a challenge stands in time: in its first half it tells of its start, later of its end. */
export function getChallengeStatusText(start: string | null, end: string | null): string | null {
  if (!start) return null;
  if (isPast(end)) return translate('CHALLENGE_ENDED');
  if (start === todayDayKey()) return translate('CHALLENGE_STARTS_TODAY');

  const fromStart = { date_distance: relativeTimeFromNow(parseDayStart(start)) };
  if (!isPast(start)) return translate('CHALLENGE_STARTS', fromStart);
  if (!end) return null;

  const daysLeft = daysUntil(end) + 1;
  const length = daysLeft - daysUntil(start);
  if (daysLeft > Math.floor(length / 2)) return translate('CHALLENGE_STARTED', fromStart);
  if (daysLeft === 1) return translate('CHALLENGE_ENDS_TODAY');
  return translate('CHALLENGE_ENDS', { date_distance: relativeTimeFromNow(parseDayEnd(end)) });
}
