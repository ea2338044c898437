/*
 * Checks how moments become day keys and how day texts become local dates, with the time zone set
 * through the environment.
 */
import { afterEach, describe, expect, it, vi } from 'vitest';
import { isDayKey, parseDayEnd, parseDayStart, toDayKey, toLocalIsoWithOffset } from './days';

describe('days', () => {
  afterEach(() => vi.unstubAllEnvs());

  it.each([
    ['Asia/Kolkata', '2024-05-02T01:30:05+05:30'],
    ['America/Sao_Paulo', '2024-05-01T17:00:05-03:00'],
    ['UTC', '2024-05-01T20:00:05Z'],
  ])('are those of the clock on the wall in %s', (timeZone, expected) => {
    vi.stubEnv('TZ', timeZone);
    // 20:00:05 UTC is 01:30:05 of the next day at +05:30, so the key has to be 2024-05-02 there.
    const moment = new Date(Date.UTC(2024, 4, 1, 20, 0, 5));
    expect(toLocalIsoWithOffset(moment)).toBe(expected);
    expect(toDayKey(moment)).toBe(expected.slice(0, 10));
  });

  it('are only those that exist', () => {
    const texts = ['2024-02-29', '2023-02-29', '2026-99-99', '2024-5-1', '2024-05-01T10:00', '', null];
    expect(texts.filter(isDayKey)).toEqual(['2024-02-29']);
  });

  it('begin and end in local time', () => {
    expect(parseDayStart('2024-05-01')).toEqual(new Date(2024, 4, 1));
    // Any non-digit separates the parts, and the milliseconds stay zero as midnight left them.
    expect(parseDayEnd('2024/5/1')).toEqual(new Date(2024, 4, 1, 23, 59, 59));
    expect(parseDayEnd('')).toBeNull();
  });
});
