import { FieldValue, type Firestore } from 'firebase-admin/firestore';
import { type CurrentAccountStatus, DEFAULT_ACCOUNT_STATUS } from '../../src/global/purchases/account-status';
import type { StoredUserDoc, UserEntitlements } from '../../src/global/user-doc/user-doc';
import type { CloudServices } from '../cloud';
import { readById } from '../read-by-id';

/** Who gives the access, and whatever else differs from a running premium membership without an end. */
export type Grant = Pick<CurrentAccountStatus, 'source' | 'display_source'> & Partial<CurrentAccountStatus>;

/**
 * The one way into a subscription, for purchases, codes and partners alike. Nothing of a former one stays.
 * `allowPremium` names the code that gave the access, and whether the member must confirm the address first.
 */
export async function grantAccess(
  { auth, firestore }: CloudServices,
  uid: string,
  grant: Grant,
  allowPremium?: UserEntitlements['allowPremium'],
): Promise<CurrentAccountStatus> {
  const { email = null, emailVerified } = await auth.getUser(uid);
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
  await firestore
    .doc(`users/${uid}`)
    .set(
      { currentAccountStatus, entitlements: { allowPremium: allowPremium ?? FieldValue.delete() } },
      { mergeFields: ['currentAccountStatus', 'entitlements.allowPremium'] },
    );
  return currentAccountStatus;
}

/** Whether the member may play now; with an organisation, also whether they belong to it. */
export async function hasAccess(firestore: Firestore, uid: string, orgId?: string): Promise<boolean> {
  const member = await readById<StoredUserDoc>(firestore, 'users', uid);
  return member?.currentAccountStatus?.is_active_subscriber === true && (!orgId || member.account?.orgId === orgId);
}
