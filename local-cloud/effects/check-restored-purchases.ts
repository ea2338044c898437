import { isDeepStrictEqual } from 'node:util';
import { FieldValue } from 'firebase-admin/firestore';
import type { CurrentAccountStatus } from '../../src/global/purchases/account-status';
import type { StoredUserDoc } from '../../src/global/user-doc/user-doc';
import { endAccess, setAside } from '../access/end-access';
import { isRunning } from '../payments/customer';
import { readById } from '../read-by-id';
import type { DocumentChange, Effect } from './effect';

type Status = Partial<CurrentAccountStatus> | undefined;

/** What the store service knows of a member, storePurchases/{uid}: this stands in for it. */
export type StorePurchase = Pick<CurrentAccountStatus, 'source' | 'display_source'> & { expires_date: number };

/**
 * What the rules let members write themselves; no sale or grant of the backend looks like it.
 * Running or not: cancelling it on the billing page before it was checked must not save it. One that has ended stays so.
 */
const looksRestored = (status: Status): boolean =>
  status?.subscription_translation_id === 'KAVORA_PREMIUM' &&
  status.is_paying_customer === true &&
  status.subscription_status !== 'expired';

/** Members as they were before their restore, by uid. */
const formerMembers = new Map<string, StoredUserDoc>();

function restoringMember({ ref, before, after }: DocumentChange): string[] {
  const [former, claimed] = [before?.currentAccountStatus, after?.currentAccountStatus];
  if (!looksRestored(claimed) || isDeepStrictEqual(former, claimed)) return [];
  if (!looksRestored(former)) formerMembers.set(ref.id, before ?? {});
  return [ref.id];
}

/** A restored purchase holds on the store's own terms; one that the store doesn't know is taken back. */
export const checkRestoredPurchases: Effect = {
  watches: { users: restoringMember },

  async update({ firestore }, uid) {
    const member = firestore.doc(`users/${uid}`);
    const claimed: Status = (await member.get()).get('currentAccountStatus');
    if (!looksRestored(claimed)) return;
    const former = formerMembers.get(uid);
    await setAside(firestore, uid, former);
    const purchase = await readById<StorePurchase>(firestore, 'storePurchases', uid);
    if (purchase && purchase.expires_date > Date.now()) {
      await member.update({
        // Nothing here renews it, whatever the record said of a former one.
        currentAccountStatus: { ...claimed, ...purchase, auto_renew_status: false },
        'entitlements.allowPremium': FieldValue.delete(),
      });
      return;
    }
    const ended = former?.currentAccountStatus;
    await endAccess(firestore, uid, ended && isRunning(ended) ? undefined : ended);
  },
};
