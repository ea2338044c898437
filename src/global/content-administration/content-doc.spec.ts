/*
 * Checks that a number, a Date and a date string for the same moment give the same pair of fields,
 * zero included.
 */
import { expect, it } from 'vitest';
import { toReleaseDateFields } from './content-doc';

it('keeps a release date in both forms and refuses what is no date', () => {
  const epoch = { releaseDate: '1970-01-01T00:00:00.000Z', releaseTimestamp: 0 };
  for (const value of [0, new Date(0), '1970-01-01']) expect(toReleaseDateFields(value)).toEqual(epoch);
  expect(() => toReleaseDateFields('soon')).toThrow('Invalid date.');
  // The Date constructor would take true for one millisecond, so the type is checked first.
  expect(() => toReleaseDateFields(true as never)).toThrow('Invalid input.');
});
