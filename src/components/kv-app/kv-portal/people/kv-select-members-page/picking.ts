import type { Group } from '../../../../../global/organizations/groups';
import { translate } from '../../../../../global/translations/translate';

interface Pickable {
  uid: string;
}

/** Ticks the rows or unticks them. Whoever is picked and not among them stays, and nobody is picked twice. */
export function withPicked<Member extends Pickable>(picked: Member[], rows: Member[], isPicked: boolean): Member[] {
  const uidsOf = (members: Member[]) => new Set(members.map(({ uid }) => uid));
  const [before, touched] = [uidsOf(picked), uidsOf(rows)];
  return isPicked
    ? [...picked, ...rows.filter(({ uid }) => !before.has(uid))]
    : picked.filter(({ uid }) => !touched.has(uid));
}

/** Says what the search and the group filter were looking for. */
export function nobodyFoundText(term: string, filterGroupId: string, groups: Group[]): string | undefined {
  const isKey = filterGroupId === 'ALL_MEMBERS' || filterGroupId === 'NO_GROUP';
  const group = isKey ? translate(filterGroupId) : groups.find(({ id }) => id === filterGroupId)?.name;
  const search = [term, group].filter(Boolean).join(' + ');
  return search ? translate('NO_MEMBERS_SEARCH', { search }) : undefined;
}
