/*
 * Holds what the form for one invite and the table for many have in common: the blank draft both
 * start from, the pairing of a password with its flag, the language choices and the rules for a
 * valid field.
 */
import { getCurrentUid } from '../../../../../global/cloud/current-uid';
import { kvApi } from '../../../../../global/content/content-client';
import { isInviteAddress, isTemporaryPassword } from '../../../../../global/organizations/invite-checks';
import type { EditedInvite } from '../../../../../global/organizations/org-invites';
import { SUPPORTED_LANGUAGES } from '../../../../../global/translations/languages';
import { translate } from '../../../../../global/translations/translate';
import { getUserFullName } from '../../../../../stores/app-store';

/**
 * A function and not a constant, so that the language, the inviter and the groups array are taken
 * afresh for each draft.
 */
export const blankInvite = (orgId: string): EditedInvite => ({
  orgId,
  firstName: '',
  lastName: '',
  email: '',
  groups: [],
  message: null,
  locale: kvApi.language,
  invitedByUid: getCurrentUid(),
  invitedByName: getUserFullName(),
});

/** An empty password leaves no trace in the invite. */
export const passwordFields = (password: string | undefined): Partial<EditedInvite> => ({
  temporaryPassword: password || undefined,
  temporaryPasswordInvite: password ? true : undefined,
});

export const languageOptions = () => SUPPORTED_LANGUAGES.map((code) => [code as string, translate(code)] as const);

export function isFieldValid(invite: EditedInvite, field: keyof EditedInvite): boolean {
  switch (field) {
    case 'email':
      return isInviteAddress(invite.email);
    case 'temporaryPassword':
      // The password is optional: only one that was typed has to pass the check.
      return !invite.temporaryPassword || isTemporaryPassword(invite.temporaryPassword);
    case 'firstName':
    case 'lastName':
    case 'locale':
      // A value of nothing but spaces counts as missing.
      return Boolean(invite[field]?.trim());
    default:
      return true;
  }
}
