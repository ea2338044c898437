/*
 * Pins down the dates a challenge is given, with the start day counted as the first: seven days
 * from 30 March end on 5 April.
 */
import { expect, it } from 'vitest';
import { datesFrom, defaultDates } from './planned-days';

// An end before the start counts as no usable date. An end on the start day makes one full day, so
// that draft is left alone.
it.each([
  ['draft', null, '2030-04-05'],
  ['draft', '2030-03-20', '2030-04-05'],
  ['draft', '2030-03-30', undefined],
  ['published', null, undefined],
] as const)('a %s that ends on %s gets the end %s by being opened', (state, challengeEndDate, end) => {
  expect(defaultDates({ id: 'a', state, challengeStartDate: '2030-03-30', challengeEndDate })?.challengeEndDate).toBe(
    end,
  );
});

it.each([
  [1, '2030-03-30'],
  [4, '2030-04-02'],
  [0, null],
  [-3, null],
  [Number.NaN, null],
])('%d days end on %s', (days, challengeEndDate) => {
  expect(datesFrom('2030-03-30', days)).toEqual({ challengeStartDate: '2030-03-30', challengeEndDate });
});
