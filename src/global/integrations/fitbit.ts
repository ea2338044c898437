import type { UserIntegrations } from '../user-doc/user-doc';

/** The member counts on Fitbit, but the connection has lost its token: it takes a new sign-in there. */
export function fitbitNeedsAuthorization(integrations: UserIntegrations, stepSource?: string | null): boolean {
  const { fitbit } = integrations;
  const isUsed = fitbit?.readWorkoutsFrom || fitbit?.writeWorkoutsTo || stepSource === 'fitbit';
  return Boolean(isUsed && !fitbit?.access_token);
}
