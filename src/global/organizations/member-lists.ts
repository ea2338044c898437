import type { SortDirection } from '../utils/sort-direction';
import { containsText } from '../utils/texts';
import type { Person } from './org-members';

/** How a list of members is ordered. */
export interface NameSortChoice {
  key: 'firstName' | 'lastName' | 'lastSeenInApp';
  order: SortDirection;
}

export const DEFAULT_NAME_SORT: NameSortChoice = { key: 'firstName', order: 'asc' };

export const matchesMemberSearch = (person: Person, term?: string | null): boolean =>
  !term || containsText(namesOf(person).join(' '), term) || containsText(person.email, term);

export const matchesMemberSearchWithId = (person: Person, term?: string | null): boolean =>
  matchesMemberSearch(person, term) || containsText(person.uniqueId, term ?? '');

/** The filter is a group's id, "ALL_MEMBERS" or "NO_GROUP". */
export function isMemberInGroup({ groups }: { groups?: string[] | null }, filter?: string | null): boolean {
  if (filter === 'ALL_MEMBERS') return true;
  if (filter === 'NO_GROUP') return !groups?.length;
  return Boolean(filter && groups?.includes(filter));
}

/** Tells the rows of a list apart, in which those who are only invited have no uid. */
export const memberKey = (row: { uid?: string | null; inviteId?: string }): string => row.inviteId ?? row.uid ?? '';

/** Values that can't be compared, such as a text and a number, tie. */
function compare(a: unknown, b: unknown, direction: SortDirection): number {
  const [first, second] = (direction === 'asc' ? [a, b] : [b, a]) as number[];
  return Number(first > second) - Number(first < second);
}

/** Whatever their case and accents: by its code, an "Ä" would stand after "Z". Blanks around them don't count either. */
const letters = new Intl.Collator('en', { sensitivity: 'base' });

const compareLetters = (a: unknown, b: unknown, direction: SortDirection): number =>
  typeof a === 'string' && typeof b === 'string'
    ? letters.compare(a.trim(), b.trim()) * (direction === 'asc' ? 1 : -1)
    : compare(a, b, direction);

/** By one field, whatever its case. */
export const compareByKey = <Row>(a: Row, b: Row, key: keyof Row, direction: SortDirection): number =>
  compareLetters(a[key], b[key], direction);

/** By one column. What is missing is the least: a tie with everybody would leave the others unsorted too. */
export function compareMembers<Row>(key: keyof Row, direction: SortDirection, a?: Row, b?: Row): number {
  if (!a || !b) return 0;
  const least = typeof a[key] === 'string' || typeof b[key] === 'string' ? '' : 0;
  const [first, second] = [a[key] || least, b[key] || least];
  return compareLetters(first, second, direction) || compare(first, second, direction);
}

/** The order of groups: capitals first. */
export const compareByName = (a?: { name?: string | null }, b?: { name?: string | null }): number =>
  a && b ? compare(a.name ?? '', b.name ?? '', 'asc') : 0;

/** Without the blank that a phone's keyboard sets after a word. */
const namesOf = ({ firstName, lastName }: Person) => [firstName?.trim(), lastName?.trim()].filter(Boolean);

/** The name in the order of the sort key; without one, whatever else tells who it is. */
export function memberName(person: Person, sortKey = 'firstName'): string {
  const { email, uniqueId } = person;
  const names = namesOf(person);
  const name = sortKey === 'firstName' ? names.join(' ') : names.reverse().join(', ');
  return name || email || uniqueId || '';
}
