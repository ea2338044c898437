import { FieldValue, type Firestore } from 'firebase-admin/firestore';
import { type CurrentAccountStatus, DEFAULT_ACCOUNT_STATUS } from '../../src/global/purchases/account-status';
import type { StoredUserDoc, UserEntitlements } from '../../src/global/user-doc/user-doc';
import type { CloudServices } from '../cloud';
import { readById } from '../read-by-id';
import { setAside } from './end-access';

/** Who gives the access, and whatever else differs from a running premium membership without an end. */
export type Grant = Pick<CurrentAccountStatus, 'source' | 'display_source'> & Partial<CurrentAccountStatus>;

/**
 * The one way into a subscription, for purchases, codes and partners alike. A former one that goes on is set aside. Where
 * the member joins an organisation, `give` does that: only before does the record say whose the former access was.
 * `allowPremium` names the code that gave the access or the partner, who may reward workouts, and whether the member must
 * confirm the address first.
 */
export async function grantAccess(
  { auth, firestore }: CloudServices,
  uid: string,
  give: Grant | (() => Promise<Grant>),
  allowPremium?: UserEntitlements['allowPremium'],
): Promise<CurrentAccountStatus> {
  const { email = null, emailVerified } = await auth.getUser(uid);
  const member = firestore.doc(`users/${uid}`);
  const former: StoredUserDoc = (await member.get()).data() ?? {};
  const grant = typeof give === 'function' ? await give() : give;
  if (!isSameAccess(former, grant, allowPremium?.code)) await setAside(firestore, uid, former);
  const currentAccountStatus: CurrentAccountStatus = {
    ...DEFAULT_ACCOUNT_STATUS,
    subscription_status: 'active',
    subscription_translation_id: 'KAVORA_PREMIUM',
    is_active_subscriber: true,
    purchase_date: Date.now(),
    original_purchase_date: Date.now(),
    uid,
    email,
    email_verified: emailVerified,
    email_verification_required: allowPremium?.requireEmailVerification ?? false,
    ...grant,
  };
  await member.set(
    { currentAccountStatus, entitlements: { allowPremium: allowPremium ?? FieldValue.delete() } },
    { mergeFields: ['currentAccountStatus', 'entitlements.allowPremium'] },
  );
  return currentAccountStatus;
}

/** Partners give it anew with each sign-in. */
const isSameAccess = ({ currentAccountStatus, entitlements }: StoredUserDoc, grant: Grant, code?: string): boolean =>
  currentAccountStatus?.source === grant.source &&
  currentAccountStatus.display_source === grant.display_source &&
  entitlements?.allowPremium?.code === code;

/** Whether the member may play now; with an organisation, also whether they belong to it. */
export async function hasAccess(firestore: Firestore, uid: string, orgId?: string): Promise<boolean> {
  const member = await readById<StoredUserDoc>(firestore, 'users', uid);
  return member?.currentAccountStatus?.is_active_subscriber === true && (!orgId || member.account?.orgId === orgId);
}
