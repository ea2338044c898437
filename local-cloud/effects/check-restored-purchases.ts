/*
 * Checks a purchase that a member's document claims as restored. The watcher picks out changed
 * claims and remembers the member as they were before; `update` then reads the document anew and
 * either stores the confirmed purchase or ends the access.
 */
import { isDeepStrictEqual } from 'node:util';
import { FieldValue } from 'firebase-admin/firestore';
import type { CurrentAccountStatus } from '../../src/global/purchases/account-status';
import type { StoredUserDoc } from '../../src/global/user-doc/user-doc';
import { endAccess, setAside } from '../access/end-access';
import { confirmedPurchase, looksRestored } from '../access/store-purchases';
import { isRunning } from '../payments/customer';
import type { DocumentChange, Effect } from './effect';

/** Of the database. */
const FAILED_PRECONDITION = 9;

type Status = Partial<CurrentAccountStatus> | undefined;

/** Members as they were before their restore, by uid. */
const formerMembers = new Map<string, StoredUserDoc>();

function restoringMember({ ref, before, after }: DocumentChange): string[] {
  const [former, claimed] = [before?.currentAccountStatus, after?.currentAccountStatus];
  if (!looksRestored(claimed) || isDeepStrictEqual(former, claimed)) return [];
  // A second claim on top of a restored one must not replace the remembered state, which would
  // then be a claim itself.
  if (!looksRestored(former)) formerMembers.set(ref.id, before ?? {});
  return [ref.id];
}

/** A restored purchase holds on the store's own terms; one that the store doesn't know is taken back. */
export const checkRestoredPurchases: Effect = {
  watches: { users: restoringMember },

  async update(cloud, uid) {
    const { firestore } = cloud;
    const member = firestore.doc(`users/${uid}`);
    const stored = await member.get();
    const claimed: Status = stored.get('currentAccountStatus');
    if (!claimed || !looksRestored(claimed)) return;
    const former = formerMembers.get(uid);
    await setAside(firestore, uid, former);
    const currentAccountStatus = await confirmedPurchase(firestore, uid, claimed);
    // Makes the write fail if the document has changed since it was read, so a decision on an old
    // claim can't overwrite a newer status.
    const asRead = { lastUpdateTime: stored.updateTime };
    const ended = former?.currentAccountStatus;
    try {
      // A former status that is still running isn't handed on as the ended one.
      if (currentAccountStatus) {
        await member.update({ currentAccountStatus, 'entitlements.allowPremium': FieldValue.delete() }, asRead);
      } else await endAccess(firestore, uid, ended && isRunning(ended) ? undefined : ended, asRead);
    } catch (error) {
      // Starts over from a fresh read, and stops there if the status no longer looks restored.
      // Other errors are passed on.
      if ((error as { code?: number }).code !== FAILED_PRECONDITION) throw error;
      // Somebody was faster, perhaps with access that is the member's.
      await checkRestoredPurchases.update(cloud, uid);
    }
  },
};
