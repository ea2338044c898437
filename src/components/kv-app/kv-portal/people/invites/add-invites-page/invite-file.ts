/** The file of invites. Its headers are in the administrator's language. */

import { cellUnder, type FileRow, parseCsv } from '../../../../../../global/csv/csv';
import type { Group } from '../../../../../../global/organizations/groups';
import type { EditedInvite } from '../../../../../../global/organizations/org-invites';
import { translate } from '../../../../../../global/translations/translate';
import { passwordFields } from '../invite-drafts';

/**
 * Not translated, unlike the other headers. The template, the import and the table's column title
 * share it, so they change together.
 */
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

/** Throws for a file without rows, and for one with other columns, such as a colleague's in another language. */
export function parseInviteFile(text: string): FileRow[] {
  // An empty list must be caught first: every() is true for it, and a file without rows would be
  // blamed for a missing column.
  const rows = parseCsv(text);
  if (!rows.length) throw new Error(translate('CSV_WITHOUT_ROWS'));
  const column = translate('EMAIL');
  // Only the address column is required. Other missing columns are read as empty text and can be
  // filled in afterwards in the table.
  if (rows.every((row) => cellUnder(row, column) === undefined)) {
    throw new Error(translate('CSV_COLUMN_MISSING', { column }));
  }
  return rows;
}

/**
 * A missing column and an empty cell both give an empty name, which stands for no group.
 */
const groupCell = (row: FileRow) => cellUnder(row, translate('GROUP', 1))?.trim() ?? '';

/** The groups that the file names and the organisation lacks. */
export function newGroupNames(rows: FileRow[], groups: NamedGroup[]): string[] {
  const known = new Set(groups.map(({ name }) => name.trim()));
  // Names are compared trimmed but with their case, so "dock" counts as new beside "Dock". A name
  // used in many rows is offered once.
  return [...new Set(rows.map(groupCell))].filter((name) => name && !known.has(name));
}

export function invitesFromFile(
  rows: FileRow[],
  groups: NamedGroup[],
  blank: EditedInvite,
  isStaff: boolean,
): EditedInvite[] {
  // Trimmed like the cells, or "Dock " in the file would miss its group.
  const idsByName = new Map(groups.map(({ name, id }) => [name.trim(), id]));
  return rows.map((row) => {
    const cell = (header: string) => cellUnder(row, header)?.trim() ?? '';
    const groupId = idsByName.get(groupCell(row));
    // The blank comes first, so that the file's values replace its empty ones while its language
    // and inviter stay. The password is passed on untrimmed, as spaces may belong to it, and is
    // left out unless isStaff is set.
    return {
      ...blank,
      firstName: cell(translate('FIRST_NAME')),
      lastName: cell(translate('LAST_NAME')),
      email: cell(translate('EMAIL')),
      message: cell(translate('MESSAGE')) || null,
      groups: groupId ? [groupId] : [],
      ...(isStaff && passwordFields(cellUnder(row, PASSWORD_HEADER))),
    };
  });
}
