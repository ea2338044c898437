/*
 * Checks the cleaning of records for the database, which happens in place, and the comparison of
 * two values by structure.
 */
import { arrayUnion } from 'firebase/firestore';
import { expect, it } from 'vitest';
import { deepEqual, removeUndefinedDeep } from './records';

it('leaves what a database can take', () => {
  const date = new Date(0);
  const union = arrayUnion('a');
  const record = { a: 1, b: undefined, c: { d: Number.NaN, e: 'text' }, f: null, g: [{ h: undefined }], date, union };
  expect(removeUndefinedDeep(record)).toBe(record);
  expect(record).toStrictEqual({ a: 1, c: { e: 'text' }, f: null, g: [{}], date, union });
  // The union is no plain object, so isRecord keeps the cleaning from going into it.
  expect(union).toStrictEqual(arrayUnion('a'));
});

const circle = (more = {}) => {
  const record: Record<string, unknown> = { name: 'circle', ...more };
  // The comparison of two circles ends because deepEqual takes a pair that it has met before as
  // equal.
  record.self = record;
  return record;
};

// The records with only a and only b have as many keys, so it takes the check of the key in b to
// tell them apart.
it.each([
  [Number.NaN, Number.NaN, true],
  [0, -0, false],
  [{ a: [1, { b: 2 }] }, { a: [1, { b: 2 }] }, true],
  [{ a: 1 }, { a: 1, b: undefined }, false],
  [{ a: undefined }, { b: undefined }, false],
  [{ a: null }, { a: {} }, false],
  [new Date(5), new Date(5), true],
  [new Date(5), new Date(6), false],
  [/a/g, /a/i, false],
  [circle(), circle(), true],
  [circle(), circle({ name: 'other' }), false],
])('%o and %o: equal %s', (a, b, expected) => {
  expect(deepEqual(a, b)).toBe(expected);
});
