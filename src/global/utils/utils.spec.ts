/*
 * Checks the helpers for days, distances and lists. The first day cases set the time zone through
 * TZ, and the clean-up gives the machine's own back before the next test.
 */
import { afterEach, describe, expect, it, vi } from 'vitest';
import { parseDayEnd, parseDayStart, toDayKey, toLocalIsoWithOffset } from './days';
import { metersToDistances, metersToUnit } from './distances';
import { integerRange, lastItemValue, shuffleInPlace } from './lists';

describe('days', () => {
  afterEach(() => vi.unstubAllEnvs());

  it.each([
    ['Asia/Kolkata', '2024-05-02T01:30:05+05:30'],
    ['America/Sao_Paulo', '2024-05-01T17:00:05-03:00'],
    ['UTC', '2024-05-01T20:00:05Z'],
  ])('are those of the clock on the wall in %s', (timeZone, expected) => {
    vi.stubEnv('TZ', timeZone);
    // Month 4 is May. 20:00:05 in UTC is 01:30:05 on 2 May in Kolkata, so the day key moves on as
    // well.
    const moment = new Date(Date.UTC(2024, 4, 1, 20, 0, 5));
    expect(toLocalIsoWithOffset(moment)).toBe(expected);
    expect(toDayKey(moment)).toBe(expected.slice(0, 10));
  });

  it('begin and end in local time', () => {
    expect(parseDayStart('2024-05-01')).toEqual(new Date(2024, 4, 1));
    // A day ends at its last whole second, without milliseconds; slashes and missing zeros are
    // read too.
    expect(parseDayEnd('2024/5/1')).toEqual(new Date(2024, 4, 1, 23, 59, 59));
    expect(parseDayEnd('')).toBeNull();
  });
});

it('distances are given with one decimal', () => {
  expect(metersToDistances(1609.344)).toEqual({ miles: 1, kilometers: 1.6 });
  expect(metersToUnit(1000, 'km')).toBe(0.6);
  expect(metersToUnit(1000, 'kilometers')).toBe(1);
  expect(metersToUnit(undefined, 'kilometers')).toBe(0);
});

it('lists', () => {
  expect(integerRange(2, 4)).toEqual([2, 3, 4]);
  expect(integerRange(4, 2)).toEqual([]);
  // Of two items the index 1 is the last and gives 'full'; index 0 gives undefined.
  expect([0, 1].map((index) => lastItemValue(['a', 'b'], index))).toEqual([undefined, 'full']);
  const list = integerRange(1, 50);
  expect(shuffleInPlace(list)).toBe(list);
  // Sorting a copy shows that no number was lost or doubled, whatever order the shuffle left.
  expect([...list].sort((a, b) => a - b)).toEqual(integerRange(1, 50));
});
