import { h } from '@stencil/core';
import type { Group } from '../../../../../../global/organizations/groups';
import type { EditedInvite } from '../../../../../../global/organizations/org-invites';
import { translate } from '../../../../../../global/translations/translate';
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

export const isTableComplete = (invites: EditedInvite[]): boolean =>
  invites.length > 0 && columnsFor(true).every(([field]) => invites.every((invite) => isFieldValid(invite, field)));

interface InviteTable {
  invites: EditedInvite[];
  groups: Group[];
  isStaff: boolean;
  change: (row: number, fields: Partial<EditedInvite>) => void;
  remove: (row: number) => void;
}

const typed = ({ target }: Event) => (target as HTMLInputElement | HTMLSelectElement).value;

/** The browser's own controls, since a file may bring hundreds of rows. */
export function renderInviteTable({ invites, groups, isStaff, change, remove }: InviteTable) {
  const columns = columnsFor(isStaff);
  const languages = languageOptions();
  const groupOptions = [['', translate('NO_GROUP')] as const, ...groups.map(({ id, name }) => [id, name] as const)];

  const renderCell = (invite: EditedInvite, row: number, [field, header]: Column) => {
    const label = `${header} ${row + 1}`;
    const renderSelect = (
      options: typeof languages,
      chosen: string | undefined,
      fields: (value: string) => Partial<EditedInvite>,
    ) => (
      <select aria-label={label} onChange={(event) => change(row, fields(typed(event)))}>
        {options.map(([value, text]) => (
          <option value={value} selected={value === (chosen ?? '')}>
            {text}
          </option>
        ))}
      </select>
    );
    if (field === 'locale') return renderSelect(languages, invite.locale, (locale) => ({ locale }));
    if (field === 'groups') {
      return groups.length > 0 && renderSelect(groupOptions, invite.groups?.[0], (id) => ({ groups: id ? [id] : [] }));
    }
    const isPassword = field === 'temporaryPassword';
    return (
      <input
        class={field}
        type={isPassword ? 'password' : 'text'}
        autocomplete={isPassword ? 'new-password' : 'off'}
        aria-label={label}
        aria-invalid={String(!isFieldValid(invite, field))}
        value={invite[field] ?? ''}
        onInput={(event) => change(row, isPassword ? passwordFields(typed(event)) : { [field]: typed(event) })}
      />
    );
  };

  return (
    <table>
      <thead>
        <tr>
          <td />
          {columns.map(([, label]) => (
            <th scope="col">{label}</th>
          ))}
        </tr>
      </thead>
      <tbody>
        {invites.map((invite, row) => (
          <tr>
            <td>
              <ion-button
                fill="clear"
                size="small"
                color="danger"
                aria-label={translate('REMOVE')}
                onClick={() => remove(row)}
              >
                <ion-icon slot="icon-only" name="remove-circle-outline" aria-hidden="true" />
              </ion-button>
            </td>
            {columns.map((column) => (
              <td>{renderCell(invite, row, column)}</td>
            ))}
          </tr>
        ))}
      </tbody>
    </table>
  );
}
