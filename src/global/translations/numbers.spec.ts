/*
 * Checks that typed numbers are read by the notation of the language, and that written ones read
 * back to the same value. The number functions take their language from the shared `phraseStore`,
 * so each test that depends on it sets it, and it goes back to English afterwards.
 */
import { afterEach, expect, it } from 'vitest';
import { formatNumber, numberToEdit, readNumber } from './numbers';
import { phraseStore } from './translate';

afterEach(() => void phraseStore.locale('en'));

it.each([
  ['de', '70,5', 70.5],
  ['de', '70.5', 70.5],
  ['de', '8.000', 8000],
  ['de', '1.200,5', 1200.5],
  ['de', '0.125', 0.125],
  ['en', '1,200', 1200],
  ['en', '70.5', 70.5],
  ['en', '70,5', 70.5],
  ['en', '1,234,567.25', 1234567.25],
  ['en', '8.000', 8],
  ['fr', '12 000,5', 12000.5],
  ['hi', '12,34,567', 1234567],
  ['ja', '７０．５', 70.5],
  ['en', ' -5 ', -5],
  ['en', ',5', 0.5],
  // Somebody is still typing.
  ['en', '70.', 70],
])('reads in %s "%s"', (language, text, value) => {
  phraseStore.locale(language);
  expect(readNumber(text)).toBe(value);
});

// "1 2" fails because a space is dropped only before exactly three digits.
it.each(['', ' ', '-', ',', 'abc', '3a', '70 kg', '0x10', '1e3', 'Infinity', '1.2.3', '27.12.2026', '1,20,5', '1 2'])(
  'takes "%s" for no number',
  (text) => expect(readNumber(text)).toBeUndefined(),
);

it.each(['en', 'de', 'esla', 'fr', 'hi', 'pt', 'ru', 'th'])('reads in %s what the application writes', (language) => {
  phraseStore.locale(language);
  // In English "70.125" looks like a group of thousands; being the decimal sign makes its point a
  // fraction.
  for (const value of [0, 5.5, 70.125, 8000, 1234567.5]) {
    expect([readNumber(formatNumber(value)), readNumber(numberToEdit(value))]).toEqual([value, value]);
  }
  expect([numberToEdit(10_000), numberToEdit(null)]).toEqual(['10000', '']);
});
