import { FieldValue, type Firestore, type Precondition } from 'firebase-admin/firestore';
import { type CurrentAccountStatus, DEFAULT_ACCOUNT_STATUS } from '../../src/global/purchases/account-status';
import type { StoredUserDoc, UserEntitlements } from '../../src/global/user-doc/user-doc';
import type { AccessCode } from '../functions/consume-access-code';
import { isRunning, readCustomer } from '../payments/customer';
import { readById } from '../read-by-id';
import { confirmedPurchase, looksRestored } from './store-purchases';

/** Access that other access has taken the place of, until that ends: in the list `held` of heldAccess/{uid}. */
interface HeldAccess {
  status: Partial<CurrentAccountStatus>;
  /** The code that gave it. */
  allowPremium?: UserEntitlements['allowPremium'];
  /** The organisation that gives it to its members alone. */
  orgId?: string;
}

/** Keeps a member's access for later. Their own subscription on the web stands with the payments. */
export async function setAside(firestore: Firestore, uid: string, member: StoredUserDoc = {}): Promise<void> {
  const { currentAccountStatus: status, entitlements, account } = member;
  if (!status || !isRunning(status) || status.source === 'stripe') return;
  const access: HeldAccess = { status };
  if (entitlements?.allowPremium) access.allowPremium = entitlements.allowPremium;
  if (status.source === 'organization') {
    const code = entitlements?.allowPremium?.code;
    const orgId = code ? (await readById<AccessCode>(firestore, 'accessCodes', code))?.orgId : account?.orgId;
    if (orgId) access.orgId = orgId;
    else if (!code) return;
  }
  await firestore.doc(`heldAccess/${uid}`).set({ held: FieldValue.arrayUnion(access) }, { merge: true });
}

const endOf = ({ status }: HeldAccess): number => (status.auto_renew_status ? 0 : status.expires_date) || Infinity;

/**
 * Ends the access that a member has now. What runs on takes its place: their own subscription, or else what lasts longest
 * of all that was set aside. `ended` stays on record where there is nothing. Rejects where `onlyIf` doesn't hold.
 */
export async function endAccess(
  firestore: Firestore,
  uid: string,
  ended: Partial<CurrentAccountStatus> = { ...DEFAULT_ACCOUNT_STATUS, uid },
  onlyIf: Precondition = {},
): Promise<void> {
  const member = firestore.doc(`users/${uid}`);
  const [customer, aside, memberOrgId] = await Promise.all([
    readCustomer(firestore, uid),
    readById<{ held: HeldAccess[] }>(firestore, 'heldAccess', uid),
    member.get().then((stored) => stored.get('account.orgId')),
  ]);
  const held = (aside?.held ?? []).map(async (access) => {
    if (!looksRestored(access.status)) return access;
    const status = await confirmedPurchase(firestore, uid, access.status);
    return status ? { ...access, status } : [];
  });
  const [longest] = (await Promise.all(held))
    .flat()
    .filter(({ status, orgId }) => isRunning(status) && (!orgId || orgId === memberOrgId))
    .sort((a, b) => endOf(b) - endOf(a));
  const next: HeldAccess | undefined = customer && isRunning(customer.status) ? customer : longest;
  const change = {
    currentAccountStatus: next?.status ?? ended,
    'entitlements.allowPremium': next?.allowPremium ?? FieldValue.delete(),
  };
  await member.update(change, onlyIf);
}

/** Ends what has run out since the last time. */
export async function endRunOutAccess(firestore: Firestore): Promise<void> {
  const { docs } = await firestore
    .collection('users')
    .where('currentAccountStatus.expires_date', '>', 0)
    .where('currentAccountStatus.expires_date', '<=', Date.now())
    .get();
  for (const member of docs) {
    const status: CurrentAccountStatus = member.get('currentAccountStatus');
    if (!status.is_active_subscriber || isRunning(status)) continue;
    const ended = { ...status, subscription_status: 'expired' as const, is_active_subscriber: false };
    // Who pays at this very moment keeps what they have paid for. The next look finds all others.
    await endAccess(firestore, member.id, ended, { lastUpdateTime: member.updateTime }).catch(console.warn);
  }
}
