/*
 * Wraps a challenge's status or date range in the element that suits its place: a heading, a
 * captioned line or a plain line. The wording comes from the shared date helpers.
 */
import { h } from '@stencil/core';
import type { Challenge } from '../../../global/challenges/challenge';
import { challengeStatus, formatChallengeDateRange } from '../../../global/challenges/challenge-days';
import { translate } from '../../../global/translations/translate';

/**
 * Either end may be absent, and is handed to the formatter as it is.
 */
type Day = string | null | undefined;

export function renderChallengeStatusHeading(challenge: Challenge) {
  const status = challengeStatus(challenge);
  // An empty status is returned as it is, so no empty paragraph takes up space.
  return status && <p>{status}</p>;
}

export function renderChallengeDateRangeHeading(start: Day, end: Day) {
  const range = formatChallengeDateRange(start, end);
  return range && <h2 class="kv-challenge-dates">{range}</h2>;
}

export function renderChallengeDatesCaption(start: Day, end: Day) {
  const range = formatChallengeDateRange(start, end);
  return range && <p class="kv-challenge-dates ion-text-center">{`${translate('CHALLENGE_DATES')}: ${range}`}</p>;
}

export function renderChallengeDateRange(start: Day, end: Day) {
  const range = formatChallengeDateRange(start, end);
  return range && <p class="kv-challenge-dates ion-text-center">{range}</p>;
}
