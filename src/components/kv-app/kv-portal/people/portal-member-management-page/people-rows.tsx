/*
 * Draws single rows for the lists of members, invites and the eligibility file. Members and
 * invites share one layout, which takes the tick box, the name and the edit button from the row's
 * controls and receives the chips ready-made; a row of the eligibility file is one large button
 * that copies. Nothing here keeps state: ticks, edits and copying go back to the page through
 * callbacks, and the page draws the rows anew.
 */
import { h } from '@stencil/core';
import type { Invite } from '../../../../../global/organizations/invite';
import type { NameSortChoice } from '../../../../../global/organizations/member-lists';
import type { EligibilityFileRow } from '../../../../../global/organizations/org-members';
import { formatDate } from '../../../../../global/translations/dates';
import { translate } from '../../../../../global/translations/translate';
import type { ListedMember } from './people-lists';

type Role = Invite['role'];

/** What the list lets an administrator do with a row. */
interface RowControls {
  nameSort: NameSortChoice['key'];
  isTicked: boolean;
  /**
   * Receives the state wanted after the tap, not the present one.
   */
  tick: (isTicked: boolean) => void;
  /** Without it the row has no edit button. */
  edit?: () => void;
}

const EMAIL_ERRORS = ['failed-temporary', 'failed-permanent', 'unsubscribed'];

const renderChip = (text: string, tone = 'plain', icon?: string) => (
  <span class={`chip ${tone}`}>
    {icon && <ion-icon name={icon} aria-hidden="true" />}
    {text}
  </span>
);

/**
 * Without a role the expression yields the empty value itself, which is drawn as nothing.
 */
const renderRole = (role: Role) =>
  role && renderChip(role === 'owner' ? translate('OWNER') : translate('EDITOR', 1), 'blue');

/**
 * A missing status becomes an empty string and so ends as pending, as does every status that is
 * neither an error nor a spam complaint.
 */
function renderEmailStatus({ emailStatus = '' }: Invite) {
  if (EMAIL_ERRORS.includes(emailStatus)) return renderChip(translate('EMAIL_ERROR'), 'error', 'warning');
  return emailStatus === 'complained'
    ? renderChip(translate('MARKED_SPAM'), 'orange')
    : renderChip(translate('PENDING'));
}

function renderRow(row: ListedMember | Invite, { nameSort, isTicked, tick, edit }: RowControls, end: unknown[]) {
  // Spoken name of the tick box and the edit button. A missing part joins as an empty string and
  // `trim` removes the stray blank, so a lone first name "Anna" stays "Anna"; with neither part
  // the e-mail address stands in.
  const name = [row.firstName, row.lastName].join(' ').trim() || (row.email ?? '');
  return (
    <div class="kv-person-row">
      <label class="tick">
        <input type="checkbox" aria-label={name} checked={isTicked} onChange={() => tick(!isTicked)} />
      </label>
      <kv-member-name class="person" member={row} nameSort={nameSort} />
      {end}
      <span class="edit">
        {edit && (
          <ion-button fill="clear" size="small" aria-label={translate('EDIT_NAMED', { name })} onClick={edit}>
            <ion-icon slot="icon-only" name="create-outline" aria-hidden="true" />
          </ion-button>
        )}
      </span>
    </div>
  );
}

export function renderMemberRow(person: ListedMember, role: Role, controls: RowControls) {
  // Members write the time themselves, and it may be none.
  const lastSeen = person.lastSeenInApp && formatDate(person.lastSeenInApp, 'PPP');
  // Entries that are false or undefined are skipped when drawn, whereas the last-seen element is
  // there even when it has no text.
  return renderRow(person, controls, [
    person.adminMemberOnly && renderChip(translate('EXTERNAL')),
    renderRole(role),
    <span class="last-seen kv-quiet show-when-sm">{lastSeen ? `${translate('LAST_SEEN')}: ${lastSeen}` : ''}</span>,
  ]);
}

export const renderInviteRow = (invite: Invite, controls: RowControls) =>
  renderRow(invite, controls, [renderRole(invite.role), renderEmailStatus(invite)]);

export const renderEligibilityRow = (row: EligibilityFileRow, nameSort: NameSortChoice['key'], copy: () => void) => (
  <button type="button" class="kv-person-row" onClick={copy}>
    <kv-member-name class="person" member={row} nameSort={nameSort} />
    {row.redeemedByUid && renderChip(translate('ACTIVE'), 'blue')}
    <ion-icon class="kv-quiet" name="copy-outline" aria-label={translate('COPY')} />
  </button>
);
