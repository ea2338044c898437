import { todayDayKey } from '../clock/days';
import { type Challenge, challengeHasEnded } from './challenge';
import { getDaysInChallenge, getNewChallengeEndDateFromStartAndDuration } from './challenge-days';

type Dates = Pick<Challenge, 'challengeStartDate' | 'challengeEndDate'>;

const DEFAULT_DAYS = 7;

/** A duration that is no positive number leaves the challenge without an end. */
export const datesFrom = (start: string | null | undefined, days: number): Dates => {
  const challengeStartDate = start ?? todayDayKey();
  return { challengeStartDate, challengeEndDate: getNewChallengeEndDateFromStartAndDuration(challengeStartDate, days) };
};

/**
 * A week for a draft that has no usable dates, from today where its own would be over. Never for one that is published:
 * it might end at once, for everybody.
 */
export function defaultDates(challenge: Challenge): Dates | undefined {
  if (challenge.state !== 'draft' || getDaysInChallenge(challenge) > 0) return undefined;
  const week = datesFrom(challenge.challengeStartDate, DEFAULT_DAYS);
  return challengeHasEnded(week) ? datesFrom(todayDayKey(), DEFAULT_DAYS) : week;
}
