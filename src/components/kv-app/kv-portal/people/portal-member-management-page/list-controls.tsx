/** What stands above the lists of people: sorting, filters and the actions on what is ticked. */
import { h } from '@stencil/core';
import { hasSeatsForMembers } from '../../../../../global/organizations/admin-seats';
import type { Group } from '../../../../../global/organizations/groups';
import type { Invite } from '../../../../../global/organizations/invite';
import type { LoadedOrganization } from '../../../../../global/organizations/organization';
import { translate } from '../../../../../global/translations/translate';
import { withTicks } from '../ticks';
import {
  confirmAddEditors,
  confirmCancelInvites,
  confirmRemoveEditors,
  confirmRemoveMembers,
  confirmResendInvites,
} from './people-actions';
import { type ListChoice, type ListedMember, sortSelection } from './people-lists';

export interface BulkAction {
  label: string;
  color?: string;
  /** Resolves to whether it was done. */
  run: () => Promise<boolean>;
}

export function memberActions(
  currentOrg: () => LoadedOrganization,
  selected: ListedMember[],
  givesRoles: boolean,
  onRemoved: (removed: ListedMember[]) => void,
): BulkAction[] {
  const org = currentOrg();
  const { removable, admins, nonAdmins } = sortSelection(org, selected, givesRoles);
  return [
    removable.length > 0 && {
      label: translate('REMOVE_MEMBERS_FROM_ORG', removable.length),
      color: 'danger',
      run: () =>
        confirmRemoveMembers(
          org.id,
          selected.filter(({ uid }) => removable.includes(uid)),
          onRemoved,
        ),
    },
    nonAdmins.length > 0 &&
      hasSeatsForMembers(org, nonAdmins.length) && {
        label: translate('MAKE_MEMBERS_ADMINS', nonAdmins.length),
        color: 'secondary',
        run: () => confirmAddEditors(currentOrg, nonAdmins),
      },
    admins.length > 0 && {
      label: translate('REMOVE_ADMINS', admins.length),
      run: () => confirmRemoveEditors(org, admins),
    },
  ].filter((action) => action !== false);
}

export function inviteActions(invites: Invite[]): BulkAction[] {
  if (!invites.length) return [];
  return [
    { label: translate('CANCEL_INVITES', invites.length), color: 'danger', run: () => confirmCancelInvites(invites) },
    { label: translate('RESEND_INVITES', invites.length), color: 'warning', run: () => confirmResendInvites(invites) },
  ];
}

/** The box that ticks every row shown, or unticks them when one of them is ticked. */
export const renderTickAll = (ticked: number, total: number, press: () => void) => (
  <label key="all" class="tick">
    <input
      type="checkbox"
      aria-label={translate('SELECT_ALL')}
      // Set at every drawing: ticks on hidden rows keep the box as it was, whatever the click made of it.
      ref={(box) => box && Object.assign(box, { checked: ticked > 0, indeterminate: ticked > 0 && ticked < total })}
      onChange={press}
    />
  </label>
);

/** Open, it offers every filter; closed, it shows those that are on. */
export function renderFilters(
  groups: Group[],
  choice: ListChoice,
  isOpen: boolean,
  change: (choice: Partial<ListChoice>) => void,
) {
  const { onlyAdmins, groupIds } = choice;
  const filters = [
    { id: '', name: translate('ADMINS'), isOn: onlyAdmins, toggled: () => ({ onlyAdmins: !onlyAdmins }) },
    ...groups.map(({ id, name }) => ({
      id,
      name,
      isOn: groupIds.has(id),
      toggled: () => ({ groupIds: withTicks(groupIds, [id], !groupIds.has(id)) }),
    })),
  ].filter(({ name, isOn }) => name && (isOpen || isOn));
  return (
    <div key="filters" class="filters">
      {filters.map(({ id, name, isOn, toggled }) => (
        <button key={id} type="button" aria-pressed={String(isOn)} onClick={() => change(toggled())}>
          {name}
          {isOn && <ion-icon name="close" aria-hidden="true" />}
        </button>
      ))}
    </div>
  );
}
