import { h } from '@stencil/core';
import { formatChallengeDateRange, getChallengeStatusText } from '../../../global/challenges/challenge-days';
import { translate } from '../../../global/translations/translate';

type Day = string | null | undefined;

export function renderChallengeStatusHeading(start: Day, end: Day) {
  const status = getChallengeStatusText(start, end);
  return status && <p class="kv-challenge-status">{status}</p>;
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
