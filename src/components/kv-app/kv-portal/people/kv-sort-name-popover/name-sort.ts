import { compareMembers, type NameSortChoice } from '../../../../../global/organizations/member-lists';
import type { OrgMember } from '../../../../../global/organizations/org-members';
import { presentPopover } from '../../../../../global/ui/popover';

/** People of the same first name stand by their last names, and the other way round. */
export const sortPeople = <Person extends Partial<Pick<OrgMember, NameSortChoice['key']>>>(
  people: readonly Person[],
  { key, order }: NameSortChoice,
): Person[] =>
  [...people].sort(
    (a, b) =>
      compareMembers<Person>(key, order, a, b) ||
      compareMembers<Person>('lastName', order, a, b) ||
      compareMembers<Person>('firstName', order, a, b),
  );

/** Resolves to the new order as soon as it is chosen, since closing takes some frames; to null when none was. */
export const openSortByNamePopover = (event: Event, current: NameSortChoice): Promise<NameSortChoice | null> =>
  new Promise((chosen, failed) => {
    const props = { selectedValue: current, chosen };
    presentPopover('kv-sort-name-popover', props, { event, animated: false }).then(() => chosen(null), failed);
  });
