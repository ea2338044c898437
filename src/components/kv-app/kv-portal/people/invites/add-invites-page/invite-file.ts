/** The file of invites. Its headers are in the administrator's language. */

import type { FileRow } from '../../../../../../global/csv/csv';
import type { Group } from '../../../../../../global/organizations/groups';
import type { EditedInvite } from '../../../../../../global/organizations/org-invites';
import { translate } from '../../../../../../global/translations/translate';
import { passwordFields } from '../invite-drafts';

export const PASSWORD_HEADER = 'Password (Optional)';

type NamedGroup = Pick<Group, 'id' | 'name'>;

export const inviteTemplate = (isStaff: boolean): FileRow => ({
  [translate('FIRST_NAME')]: 'Alex',
  [translate('LAST_NAME')]: 'S',
  [translate('EMAIL')]: 'alex@company.example',
  [translate('GROUP', 1)]: 'Team 1',
  [translate('MESSAGE')]: translate('INVITE_TEMPLATE_MESSAGE'),
  ...(isStaff && {
    [PASSWORD_HEADER]:
      'Only Kavora super admins can use this feature right now. Add a password here if you want to create an account instantly. If you leave this field off, an email will be sent. ',
  }),
});

const groupCell = (row: FileRow) => row[translate('GROUP', 1)] ?? '';

/** The groups that the file names and the organisation lacks. */
export function newGroupNames(rows: FileRow[], groups: NamedGroup[]): string[] {
  const known = new Set(groups.map(({ name }) => name));
  return [...new Set(rows.map(groupCell))].filter((name) => name.trim() && !known.has(name));
}

export function invitesFromFile(
  rows: FileRow[],
  groups: NamedGroup[],
  blank: EditedInvite,
  isStaff: boolean,
): EditedInvite[] {
  const idsByName = new Map(groups.map(({ name, id }) => [name, id]));
  return rows.map((row) => {
    const cell = (header: string) => row[header]?.trim() ?? '';
    const groupId = idsByName.get(groupCell(row));
    return {
      ...blank,
      firstName: cell(translate('FIRST_NAME')),
      lastName: cell(translate('LAST_NAME')),
      email: cell(translate('EMAIL')),
      message: cell(translate('MESSAGE')) || null,
      groups: groupId ? [groupId] : [],
      ...(isStaff && passwordFields(row[PASSWORD_HEADER])),
    };
  });
}
