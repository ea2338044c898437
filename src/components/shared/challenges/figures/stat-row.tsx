import { h } from '@stencil/core';
import type { ChallengePerson } from '../../../../global/challenges/challenge-participants';
import { formatNumber } from '../../../../global/translations/numbers';
import { translate } from '../../../../global/translations/translate';

// The parts of a block with the class "kv-stat-row". Whoever shows one adds figures.css to their styles.

/** Rows further down come into sight by scrolling, where numbers that count up would only flicker. */
const COUNTING_ROWS = 20;

export const fullName = ({ firstName, lastName }: Pick<ChallengePerson, 'firstName' | 'lastName'>): string =>
  [firstName, lastName].join(' ').trim() || translate('UNNAMED_MEMBER');

/** Nobody wins a medal for nothing. */
export const renderPlace = (index: number, amount: number) => (
  <span class={{ place: true, podium: amount > 0 && index < 3, winner: amount > 0 && index === 0 }}>{index + 1}</span>
);

export const renderAmount = (amount: number, unitKey: string | undefined, index: number) => (
  <span class="amount">
    {index < COUNTING_ROWS ? (
      <kv-animate-number class="kv-figure" number={amount} />
    ) : (
      <span class="kv-figure">{formatNumber(amount)}</span>
    )}
    <small>{translate(unitKey, amount)}</small>
  </span>
);
