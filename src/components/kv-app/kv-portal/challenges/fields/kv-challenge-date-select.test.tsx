/*
 * Types durations into the date field of a running challenge and compares the lengths it reports,
 * before and after the field loses focus.
 */
import { expect, h, it, render } from '@stencil/vitest';
import { subDays } from 'date-fns';
import type { Challenge } from '../../../../../global/challenges/challenge';
import { getDaysInChallenge } from '../../../../../global/challenges/challenge-days';
import { datesFrom } from '../../../../../global/challenges/planned-days';
import { toDayKey } from '../../../../../global/clock/days';
import './kv-challenge-date-select';

it('a duration that would end a running challenge, or is none, counts only once the field is left', async () => {
  // Begun ten days ago for 20 days, it still runs. From the same start, 3 days are already over
  // and 30 are not.
  const challenge = { state: 'published', ...datesFrom(toDayKey(subDays(new Date(), 10)), 20) } as Challenge;
  const { root } = await render(<kv-challenge-date-select challenge={challenge} />);
  const reported: number[] = [];
  root.addEventListener('challengeChanged', (event) =>
    reported.push(getDaysInChallenge((event as CustomEvent).detail)),
  );
  const duration = root.querySelector('ion-input')!;
  const type = (value: string) => Object.assign(duration, { value }).dispatchEvent(new CustomEvent('ionInput'));
  const leave = () => duration.dispatchEvent(new FocusEvent('focusout', { bubbles: true }));

  // The empty text and the "3" are held back. The "30" is announced at once and clears what was
  // held, so leaving adds nothing.
  for (const text of ['', '3', '30']) type(text);
  leave();
  expect(reported).toEqual([30]);

  type('3');
  expect(reported).toEqual([30]);
  leave();
  expect(reported).toEqual([30, 3]);

  // Each grave entry replaces the one held before, so leaving reports only the last, 0.
  for (const text of ['3', '', '0']) type(text);
  leave();
  expect(reported).toEqual([30, 3, 0]);
});
