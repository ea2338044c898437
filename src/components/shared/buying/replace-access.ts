import { isCharged } from '../../../global/purchases/account-status';
import { translate } from '../../../global/translations/translate';
import { confirmAction } from '../../../global/ui/alert';
import type { UserState } from '../../../reducers/user';
import { memberWithin } from '../../../stores/member';

const RECORD_PATIENCE_MS = 10_000;

/** The record that says what a member has to lose. Nothing when it doesn't come. */
export const recordOfAccess = (): Promise<UserState | undefined> => memberWithin(RECORD_PATIENCE_MS);

/** Asks whoever has something to lose by a code. */
export async function mayReplaceAccess({ account, currentAccountStatus }: UserState): Promise<boolean> {
  const isPaying = isCharged(currentAccountStatus);
  if (!isPaying && !account.orgId) return true;
  const message = isPaying ? translate('ATTENTION_PAYING') : translate('ATTENTION_DESC');
  return confirmAction({ header: translate('ATTENTION'), message, confirm: translate('YES') });
}
