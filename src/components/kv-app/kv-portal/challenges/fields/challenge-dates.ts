import type { Challenge } from '../../../../../global/challenges/challenge';
import {
  getDaysInChallenge,
  getNewChallengeEndDateFromStartAndDuration,
} from '../../../../../global/challenges/challenge-days';
import { todayDayKey } from '../../../../../global/clock/days';

type Dates = Pick<Challenge, 'challengeStartDate' | 'challengeEndDate'>;

const DEFAULT_DAYS = 7;

/** A duration that is no positive number leaves the challenge without an end. */
export const datesFrom = (start: string | null | undefined, days: number): Dates => {
  const challengeStartDate = start ?? todayDayKey();
  return { challengeStartDate, challengeEndDate: getNewChallengeEndDateFromStartAndDuration(challengeStartDate, days) };
};

/** A week for a draft that has no usable dates. Never for one that is published: it might end at once, for everybody. */
export const defaultDates = (challenge: Challenge): Dates | undefined =>
  challenge.state === 'draft' && getDaysInChallenge(challenge) <= 0
    ? datesFrom(challenge.challengeStartDate, DEFAULT_DAYS)
    : undefined;

/** Whether the dates would leave a published challenge over, or without an end: as the "3" of a "30" that is being typed. */
export const wouldStop = ({ state }: Pick<Challenge, 'state'>, { challengeEndDate }: Dates): boolean =>
  state !== 'draft' && (!challengeEndDate || challengeEndDate < todayDayKey());
