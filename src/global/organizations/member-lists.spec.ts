/*
 * Pins down how lists of people are searched, filtered, sorted and named, by running the pure
 * helpers on small literal rows. No state is shared, so the cases can run in any order. Search and
 * naming both rest on the trimmed names, while sorting reads one field of each row.
 */
import { describe, expect, it } from 'vitest';
import {
  compareMembers,
  isMemberInGroup,
  matchesMemberSearch,
  matchesMemberSearchWithId,
  memberName,
} from './member-lists';

describe('a list of members', () => {
  it('is searched across first and last name, by address, and by id only where that is asked for', () => {
    const ann = { firstName: 'Ann', lastName: 'Lee', email: 'al@Acme.example', uniqueId: 'R1001' };
    const terms = ['', 'NN le', 'acme', 'lee ann', 'r100'];
    // "NN le" spans the blank that joins the two names, whereas "lee ann" fails because they are
    // joined first name first.
    expect(terms.map((term) => matchesMemberSearch(ann, term))).toEqual([true, true, true, false, false]);
    expect(matchesMemberSearchWithId(ann, 'r100')).toBe(true);
    // A null name is dropped before joining, so it never turns into the text "null".
    expect(matchesMemberSearch({ firstName: null }, 'null')).toBe(false);
    expect(matchesMemberSearch({ firstName: 'Ann ', lastName: 'Lee' }, 'ann lee ')).toBe(true);
  });

  it.each([
    ['ALL_MEMBERS', [true, true, true]],
    ['NO_GROUP', [true, true, false]],
    ['sales', [false, false, true]],
    ['', [false, false, false]],
  ])('is filtered by "%s"', (filter, expected) => {
    expect([{}, { groups: [] }, { groups: ['sales'] }].map((row) => isMemberInGroup(row, filter))).toEqual(expected);
  });

  it.each([
    [
      [' Zorn', undefined, 'de Vries', 'Özil', 'lee', 'Lee', 'Abbot'],
      [undefined, 'Abbot', 'de Vries', 'Lee', 'lee', 'Özil', ' Zorn'],
    ],
    [
      [30, undefined, 4],
      [undefined, 4, 30],
    ],
  ])('sorts %j with what is missing first', (values, ascending) => {
    // Each value is wrapped in a row, since Array.sort puts bare undefined elements last without
    // asking the comparator.
    const sorted = (direction: 'asc' | 'desc') =>
      values
        .map((value) => ({ value }))
        .sort((a, b) => compareMembers('value', direction, a, b))
        .map(({ value }) => value);
    // "Lee" and "lee" tie in the collator, and the second comparison by code puts the capital
    // first.
    expect(sorted('asc')).toEqual(ascending);
    expect(sorted('desc').reverse()).toEqual(ascending);
  });

  it.each([
    [{ firstName: ' Ann ', lastName: 'Lee' }, 'Ann Lee', 'Lee, Ann'],
    [{ firstName: ' ', lastName: 'Lee' }, 'Lee', 'Lee'],
    [{ email: 'al@acme.example', uniqueId: 'R1' }, 'al@acme.example', 'al@acme.example'],
    [{ uniqueId: 'R1' }, 'R1', 'R1'],
  ])('names %j', (person, byFirstName, byLastName) => {
    expect([memberName(person), memberName(person, 'lastName')]).toEqual([byFirstName, byLastName]);
  });
});
