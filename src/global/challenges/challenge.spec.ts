import { afterAll, expect, it } from 'vitest';
import { setClock } from '../clock/clock';
import { getChallengeStatusText } from './challenge-days';

afterAll(() => setClock());

it.each([
  [10, 'CHALLENGE_STARTS'],
  [11, 'CHALLENGE_STARTS_TODAY'],
  [15, 'CHALLENGE_STARTED'],
  [16, 'CHALLENGE_ENDS'],
  [20, 'CHALLENGE_ENDS_TODAY'],
  [21, 'CHALLENGE_ENDED'],
])('on May %i a challenge from the 11th to the 20th says %s', (day, expected) => {
  setClock(() => new Date(2030, 4, day, 12).getTime());
  expect(getChallengeStatusText('2030-05-11', '2030-05-20')).toBe(expected);
});
