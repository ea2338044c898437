import { goTo } from '../routing/go-to';

/** Takes the place of the refused page, so that going back doesn't run into it again. */
export const goToMissingPermission = (orgId: string): Promise<void> =>
  goTo(`/organization/${orgId}/missing-permission`, 'root');
