import { isDeepStrictEqual } from 'node:util';
import type { DocumentSnapshot } from 'firebase-admin/firestore';
import type { CurrentAccountStatus } from '../../src/global/purchases/account-status';
import { ownStatus } from '../payments/customer';
import type { DocumentChange, Effect } from './effect';

type Status = Partial<CurrentAccountStatus> | undefined;

/** What the store service knows of a member, storePurchases/{uid}: this stands in for it. */
export type StorePurchase = Pick<CurrentAccountStatus, 'source' | 'display_source'> & { expires_date: number };

/**
 * What the rules let members write themselves; no sale or grant of the backend looks like it.
 * Running or not: cancelling it on the billing page before it was checked must not save it.
 */
const looksRestored = (status: Status): boolean =>
  status?.subscription_translation_id === 'KAVORA_PREMIUM' && status.is_paying_customer === true;

/** What members had before their restore, by uid. */
const formerStatuses = new Map<string, Status>();

/** Who was removed from the organisation meanwhile doesn't get back the access that it paid for. */
function formerStatusOf(member: DocumentSnapshot): Status {
  const former = formerStatuses.get(member.id);
  const isSponsored = member.get('account.orgId') || member.get('entitlements.allowPremium.code');
  return former?.source !== 'organization' || isSponsored ? former : undefined;
}

function restoringMember({ ref, before, after }: DocumentChange): string[] {
  const [former, claimed] = [before?.currentAccountStatus, after?.currentAccountStatus];
  if (!looksRestored(claimed) || isDeepStrictEqual(former, claimed)) return [];
  if (!looksRestored(former)) formerStatuses.set(ref.id, former);
  return [ref.id];
}

/** A restored purchase holds on the store's own terms; one that the store doesn't know is taken back. */
export const checkRestoredPurchases: Effect = {
  watches: { users: restoringMember },

  async update({ firestore }, uid) {
    const own = await ownStatus(firestore, uid);
    await firestore.runTransaction(async (transaction) => {
      const member = firestore.doc(`users/${uid}`);
      const [stored, known] = await transaction.getAll(member, firestore.doc(`storePurchases/${uid}`));
      const claimed: Status = stored.get('currentAccountStatus');
      if (!looksRestored(claimed)) return;
      const purchase = known.data() as StorePurchase | undefined;
      const isRunning = purchase && purchase.expires_date > Date.now();
      transaction.update(member, {
        currentAccountStatus: isRunning ? { ...claimed, ...purchase } : (formerStatusOf(stored) ?? own),
      });
    });
  },
};
