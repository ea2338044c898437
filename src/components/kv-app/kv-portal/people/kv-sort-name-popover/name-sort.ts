import { compareMembers, type NameSortChoice } from '../../../../../global/organizations/member-lists';
import type { OrgMember } from '../../../../../global/organizations/org-members';
import { presentPopover } from '../../../../../global/ui/popover';

export const sortPeople = <Person extends Partial<Pick<OrgMember, NameSortChoice['key']>>>(
  people: readonly Person[],
  { key, order }: NameSortChoice,
): Person[] => [...people].sort((a, b) => compareMembers<Person>(key, order, a, b));

/** Resolves to the new order, or to null when none was chosen. */
export async function openSortByNamePopover(event: Event, current: NameSortChoice): Promise<NameSortChoice | null> {
  // The answer comes when the popover has gone, and the list should not wait for that.
  const look = { event, animated: false };
  return (await presentPopover<NameSortChoice>('kv-sort-name-popover', { selectedValue: current }, look)) ?? null;
}
