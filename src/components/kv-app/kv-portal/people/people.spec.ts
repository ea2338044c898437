/*
 * Checks the functions behind the people pages without drawing anything: filtering and sorting,
 * the sorting of a selection for bulk actions, seats, candidates for administrators, picking, and
 * changes shown ahead of the rows. The people below are shared by the tests, which spread them
 * into new objects and never alter them. Only the last group touches the clock, and it puts the
 * real one back after each test.
 */
import { afterEach, describe, expect, it, vi } from 'vitest';
import { hasSeatsForExternalAdmins, hasSeatsForMembers } from '../../../../global/organizations/admin-seats';
import { DEFAULT_NAME_SORT } from '../../../../global/organizations/member-lists';
import { toOrganization } from '../../../../global/organizations/organization';
import { listCandidates } from './add-org-admins-page/admin-candidates';
import { asForeseen, foresee } from './foreseen';
import { withPicked } from './kv-select-members-page/picking';
import { sortPeople } from './kv-sort-name-popover/name-sort';
import {
  eligibilityText,
  type ListChoice,
  shownRows,
  sortSelection,
  withExternalAdmins,
} from './portal-member-management-page/people-lists';

/**
 * The gaps and odd spellings matter: ann's first name is in lower case, cy has no groups, and the
 * outsider has no last name.
 */
const ann = { uid: 'ann', firstName: 'ann', lastName: 'Lee', email: 'ann@a.example', groups: ['dock'] };
const bo = { uid: 'bo', firstName: 'Bo', lastName: 'Adler', groups: ['office'], uniqueId: 'X17' };
const cy = { uid: 'cy', firstName: 'Cy', lastName: 'Moor' };
const outsider = { uid: 'out', firstName: 'Oda' };
/**
 * Bo is in both lists and must still come out once; the outsider is only among the external
 * admins.
 */
const everybody = withExternalAdmins([cy, bo, ann], [bo, outsider]);
const uidsOf = (people: { uid: string }[]) => people.map(({ uid }) => uid);

describe('the list of members', () => {
  // Groups widen each other, so dock and office show ann and bo, and `onlyAdmins` then narrows
  // that to bo. "N LE" runs across the end of "ann" and the start of "Lee" whatever the case,
  // while bo's `uniqueId` is not searched. The outsider stays last even in descending order,
  // having no last name.
  it.each<[Partial<ListChoice>, string[]]>([
    [{}, ['ann', 'bo', 'cy', 'out']],
    [{ sort: { key: 'lastName', order: 'desc' } }, ['cy', 'ann', 'bo', 'out']],
    [{ groupIds: new Set(['dock', 'office']) }, ['ann', 'bo']],
    [{ groupIds: new Set(['dock', 'office']), onlyAdmins: true }, ['bo']],
    [{ term: 'N LE' }, ['ann']],
    [{ term: 'X17' }, []],
  ])('with %o shows %o', (choice, shown) => {
    const chosen = { term: '', sort: DEFAULT_NAME_SORT, groupIds: new Set<string>(), onlyAdmins: false, ...choice };
    expect(uidsOf(shownRows(everybody, chosen, ({ uid }) => uid === 'bo'))).toEqual(shown);
  });

  it('puts those of one first name in the order of their last names', () => {
    // A plain string comparison would put "adler" after "Zander", since lower-case letters come
    // later. The uid repeats the last name, so the result can be read directly.
    const annas = ['Zander', 'adler', 'Moor'].map((lastName) => ({ uid: lastName, firstName: 'Anna', lastName }));
    expect(uidsOf(sortPeople(annas, DEFAULT_NAME_SORT))).toEqual(['adler', 'Moor', 'Zander']);
  });

  it('removes neither the owner nor an admin from outside', () => {
    // Ann owns the organisation, so she is missing from `removable` but still counted among the
    // non-admins. The outsider is an editor, so the role can be taken away, but there is no
    // membership to remove.
    const org = toOrganization('works', { owner: 'ann', editors: ['bo', 'out'] });
    expect(sortSelection(org, everybody)).toEqual({
      removable: ['cy', 'bo'],
      admins: ['bo', 'out'],
      nonAdmins: ['cy', 'ann'],
    });
    // For who gives no roles, the rules would refuse all the rest.
    expect(sortSelection(org, everybody, false)).toEqual({ removable: ['cy'], admins: [], nonAdmins: [] });
  });

  it('copies a sign-up link that survives any name, or who has used it', () => {
    const row = { id: '1', orgId: 'works', deleted: false, bucketSource: 'works', uniqueId: 'A&1', lastName: 'Mü #2' };
    // Put in unescaped, the "&" would split the query and the "#" would cut it off. Parsing the
    // link again shows that both values come back whole.
    const link = new URL(eligibilityText(row, [], 'https://app.example'));
    expect([link.pathname, ...link.searchParams.values()]).toEqual(['/signup/works', 'A&1', 'Mü #2']);
    expect(eligibilityText({ ...row, redeemedByUid: 'ann' }, [ann], '')).toBe('Lee, ann <ann@a.example>');
  });
});

it.each([
  [5, 1, true, true],
  [5, 2, true, false],
  [5, 3, false, false],
  [undefined, 1, false, false],
])('%s seats and two editors take %d more: members %s, outsiders %s', (adminSeatLimit, count, ...fits) => {
  // Of 5 seats two are taken. Two more members fit and a third does not, whereas outsiders stop
  // fitting at the second. Without a limit neither kind fits, even for one.
  const org = { adminSeatLimit, editors: ['a', 'b'] };
  expect([hasSeatsForMembers(org, count), hasSeatsForExternalAdmins(org, count)]).toEqual(fits);
});

it('offers admins from elsewhere first, and only people who have a row', () => {
  const here = { editors: ['bo'] };
  // "gone" is an editor elsewhere but has no row, so it is dropped. Cy is an admin only elsewhere
  // and comes first, then bo, who is one here already, then ann, who is none.
  const candidates = listCandidates(here, [here, { editors: ['gone', 'cy'] }], { ann, bo, cy });
  expect(candidates.map(({ uid, isAdmin }) => [uid, isAdmin])).toEqual([
    ['cy', true],
    ['bo', true],
    ['ann', false],
  ]);
});

it('picks by uid, and leaves those alone who are not shown', () => {
  // The copy of ann is another object with the same uid: compared by reference, she would be added
  // twice here and stay picked in the next check.
  expect(uidsOf(withPicked<{ uid: string }>([cy, ann], [{ ...ann }, bo], true))).toEqual(['cy', 'ann', 'bo']);
  expect(uidsOf(withPicked<{ uid: string }>([cy, ann], [{ ...ann }, bo], false))).toEqual(['cy']);
});

describe('what was just changed', () => {
  afterEach(() => void vi.useRealTimers());
  // Ann gains a group, and the null for cy stands for a person who is gone from the list.
  const joined = { ann: [{ path: ['groups'], added: ['office'], removed: [] }], cy: null };
  const renamed = (field: string, value: string) => ({ ann: [{ path: [field], value }] });

  it('is shown until the rows do, and not a moment longer: a colleague may change it back', () => {
    const early = foresee([ann, bo, cy], {}, joined);
    expect(asForeseen([ann, bo, cy], early)).toEqual([{ ...ann, groups: ['dock', 'office'] }, bo]);
    // These rows already show ann's new group and lack cy, so nothing is left to foresee.
    expect(foresee([{ ...ann, groups: ['dock', 'office'] }, bo], {}, joined)).toEqual({});
  });

  it('adds up, and gives way to a row that shows something newer', () => {
    // The inner result is passed on as what was foreseen before, so the two renames are kept
    // together. An unrelated new email in the row doesn't disturb them.
    const both = foresee([ann], foresee([ann], {}, renamed('lastName', 'Reed')), renamed('firstName', 'Anna'));
    expect(asForeseen([{ ...ann, email: 'new' }], both)).toEqual([
      { ...ann, email: 'new', firstName: 'Anna', lastName: 'Reed' },
    ]);
    // "Reeds" is neither the old "Lee" nor the foreseen "Reed", so the row has moved on. It is
    // then shown as it is, and the foreseen first name is dropped too.
    const newer = { ...ann, lastName: 'Reeds' };
    expect(asForeseen([newer], both)).toEqual([newer]);
  });

  it('is forgotten when no row ever shows it, as after a late refusal', () => {
    // The clock has to be faked before `foresee` runs, so that making the change and looking at it
    // 61 seconds later go by the same clock. By then both the rename and cy's removal have lapsed.
    vi.useFakeTimers();
    const foreseen = foresee([ann, cy], {}, { ...renamed('lastName', 'Reed'), cy: null });
    vi.advanceTimersByTime(61_000);
    expect(asForeseen([ann, cy], foreseen)).toEqual([ann, cy]);
  });
});
