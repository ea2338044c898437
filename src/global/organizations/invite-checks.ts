/** What the portal's forms and the backend both ask of an invite. */

export const MIN_TEMPORARY_PASSWORD_LENGTH = 8;

export const isInviteAddress = (email: unknown): email is string =>
  typeof email === 'string' && email.includes('@') && email.includes('.');

export const isTemporaryPassword = (password: unknown): password is string =>
  typeof password === 'string' && password.length >= MIN_TEMPORARY_PASSWORD_LENGTH;
