/*
 * Splits the report's members into the tables of one segment, narrowed by the search. It works on
 * its arguments alone and leaves them unchanged.
 */
import type { ReportMember } from '../../../../../global/member-reports/report-rows';
import { type Group, groupsOwnedBy } from '../../../../../global/organizations/groups';
import { compareByName, isMemberInGroup, matchesMemberSearch } from '../../../../../global/organizations/member-lists';

export type ReportSegment = 'BY_GROUP' | 'NO_GROUP' | 'ALL_MEMBERS';

/** What one table of the report shows. */
export interface ReportList {
  members: ReportMember[];
  group?: Group;
}

const matching = (members: ReportMember[], search: string) =>
  members.filter((member) => matchesMemberSearch(member, search));

/** A search that finds nobody shows everybody. */
function matchingOrAll(members: ReportMember[], search: string) {
  const found = matching(members, search);
  return found.length ? found : members;
}

/** The tables of a segment, none of them empty. Who owns groups sees only those. */
export function reportLists(
  segment: ReportSegment,
  members: ReportMember[],
  { groups, viewerUid, search }: { groups: Group[]; viewerUid?: string | null; search: string },
): ReportList[] {
  const lists: Record<ReportSegment, () => ReportList[]> = {
    ALL_MEMBERS: () => [{ members: matchingOrAll(members, search) }],
    NO_GROUP() {
      const ids = new Set(groups.map(({ id }) => id));
      // Compares with the groups that exist, so a member whose group ids are all unknown is listed
      // here too.
      const inNoGroup = members.filter((member) => !member.groups?.some((id) => ids.has(id)));
      return [{ members: matchingOrAll(inNoGroup, search) }];
    },
    BY_GROUP() {
      const owned = groupsOwnedBy(groups, viewerUid);
      // No fallback to everybody here: a search without a match leaves each group empty, and so no
      // tables at all.
      const found = matching(members, search);
      // The spread keeps `sort`, which works in place, from reordering the caller's `groups`.
      return [...(owned.length ? owned : groups)]
        .sort(compareByName)
        .map((group) => ({ group, members: found.filter((member) => isMemberInGroup(member, group.id)) }));
    },
  };
  // The entries are functions, so only the chosen segment is worked out.
  return lists[segment]().filter((list) => list.members.length);
}
