/*
 * Draws the invites as a sheet and decides whether they can be sent. One list of columns drives
 * the headers, the cells and the check for completeness. The table holds no state: cells report
 * their edits through change and remove by row index, and the caller passes the new list back in.
 * Repeated addresses are pointed out beside their row but don't count as incomplete.
 */
import { h } from '@stencil/core';
import type { Group } from '../../../../../../global/organizations/groups';
import { memberName } from '../../../../../../global/organizations/member-lists';
import type { EditedInvite } from '../../../../../../global/organizations/org-invites';
import { translate } from '../../../../../../global/translations/translate';
import { ChoiceCell, keepRow, LinesCell, renderSheet, TextCell } from '../../../../../shared/tables/sheet';
import { isFieldValid, languageOptions, passwordFields } from '../invite-drafts';
import { PASSWORD_HEADER } from './invite-file';

type Field = 'firstName' | 'lastName' | 'email' | 'groups' | 'locale' | 'message' | 'temporaryPassword';
type Column = [field: Field, label: string];

const columnsFor = (isStaff: boolean): Column[] => [
  ['firstName', translate('FIRST_NAME')],
  ['lastName', translate('LAST_NAME')],
  ['email', translate('EMAIL')],
  ['groups', translate('GROUP', 1)],
  ['locale', translate('LANGUAGE')],
  ['message', translate('MESSAGE')],
  ...(isStaff ? [['temporaryPassword', PASSWORD_HEADER] satisfies Column] : []),
];

/**
 * Checks the password whether or not its column is shown. That does no harm to invites without
 * one, since an empty password is valid.
 */
const isComplete = (invite: EditedInvite): boolean => columnsFor(true).every(([field]) => isFieldValid(invite, field));

/** By the row of each address that stands further up already, that earlier row: a second invite would stay open for ever. */
function repeatedAddresses(invites: EditedInvite[]): Map<number, number> {
  const firstRows = new Map<string, number>();
  const repeated = new Map<number, number>();
  for (const [row, { email }] of invites.entries()) {
    const address = email.trim().toLowerCase();
    const first = firstRows.get(address);
    // Compared with undefined because the first row has index 0. Empty addresses are not repeats
    // of each other, so several fresh rows raise no complaint.
    if (address && first !== undefined) repeated.set(row, first);
    else firstRows.set(address, row);
  }
  return repeated;
}

/**
 * The length is checked because every() is true for an empty list.
 */
export const isTableComplete = (invites: EditedInvite[]): boolean => invites.length > 0 && invites.every(isComplete);

/** Among hundreds of rows, nobody finds the one that keeps them all from being sent. */
export function incompleteRowHint(invites: EditedInvite[]): string | undefined {
  const index = invites.findIndex((invite) => !isComplete(invite));
  // With a single row there is no doubt about which one is meant.
  if (index < 0 || invites.length === 1) return undefined;
  return translate('INVITE_ROW_INCOMPLETE', { row: index + 1, name: memberName(invites[index]) });
}

interface InviteTable {
  invites: EditedInvite[];
  groups: Group[];
  isStaff: boolean;
  change: (row: number, fields: Partial<EditedInvite>) => void;
  remove: (row: number) => void;
}

export function renderInviteTable({ invites, groups, isStaff, change, remove }: InviteTable) {
  const columns = columnsFor(isStaff);
  const languages = languageOptions();
  // The empty id stands for no group, and the group cell turns it back into an empty list.
  const groupOptions = [['', translate('NO_GROUP')] as const, ...groups.map(({ id, name }) => [id, name] as const)];

  const renderCell = (invite: EditedInvite, row: number, [field, header]: Column) => {
    const label = `${header} ${row + 1}`;
    if (field === 'locale') {
      const choose = (locale: string) => change(row, { locale });
      return <ChoiceCell label={label} options={languages} value={invite.locale ?? ''} onChange={choose} />;
    }
    if (field === 'groups') {
      if (!groups.length) return null;
      // A cell shows and sets one group, so a choice replaces the invite's whole list.
      const choose = (id: string) => change(row, { groups: id ? [id] : [] });
      return <ChoiceCell label={label} options={groupOptions} value={invite.groups?.[0] ?? ''} onChange={choose} />;
    }
    if (field === 'message') {
      return <LinesCell label={label} value={invite.message ?? ''} onChange={(message) => change(row, { message })} />;
    }
    // A password must go through passwordFields, which keeps temporaryPasswordInvite in step with
    // it. Other text fields are set on their own.
    const isSecret = field === 'temporaryPassword';
    return (
      <TextCell
        label={label}
        isSecret={isSecret}
        isWide={field === 'email'}
        invalid={!isFieldValid(invite, field)}
        value={invite[field] ?? ''}
        onChange={(text) => change(row, isSecret ? passwordFields(text) : { [field]: text })}
      />
    );
  };

  const renderRow = (invite: EditedInvite, row: number) => ({
    cells: columns.map((column) => renderCell(invite, row, column)),
    removeRow: () => remove(row),
  });
  const repeated = repeatedAddresses(invites);

  return renderSheet(
    columns.map(([, header]) => header),
    invites.map((invite, row) => {
      // The complaint stays outside keepRow because it depends on other rows: correcting an
      // earlier address changes it while this invite, its row and the groups stay the same.
      const first = repeated.get(row);
      const complaint = first === undefined ? undefined : translate('ADDRESS_IN_ROW', { row: first + 1 });
      return { ...keepRow(invite, [row, groups], () => renderRow(invite, row)), complaint };
    }),
  );
}
