import { addMonths } from 'date-fns';
import { FieldValue, type Firestore } from 'firebase-admin/firestore';
import type { StoredUserDoc } from '../../src/global/user-doc/user-doc';
import { grantAccess } from '../access/grant-access';
import { joinOrganization } from '../access/join-organization';
import { isDocumentId, readById } from '../read-by-id';
import { callable } from './cloud-function';

/** accessCodes/{CODE}, the id in capitals. */
export interface AccessCode {
  /** Who pays for the access, as members read it. */
  sponsor: string;
  /** The organisation that its members join. */
  orgId?: string;
  /** How long the access lasts; without it, for as long as the sponsor wants. */
  months?: number;
  seats: number;
  /** The uids of those who took a seat. */
  redeemedBy: string[];
  /** Those of them who have yet to get their access: that is under way, or the backend was stopped before. */
  unfinished?: string[];
  requireEmailVerification?: boolean;
}

/** A refusal names the text that the member gets to read. */
export const consumeAccessCode = callable(async ({ accessCode }, { uid }, cloud) => {
  const code = typeof accessCode === 'string' ? accessCode.trim().toUpperCase() : '';
  // As after a reload of the code's link. Its term stays as it is.
  if (await hasAccessByCode(cloud.firestore, uid, code)) return { error: false };
  const seat = await takeSeat(cloud.firestore, code, uid);
  if (typeof seat === 'string') return { error: true, code: seat };

  const { sponsor, orgId, months, requireEmailVerification = false } = seat;
  const term = months
    ? { subscription_status: 'expiring' as const, expires_date: addMonths(Date.now(), months).getTime() }
    : {};
  await grantAccess(
    cloud,
    uid,
    async () => {
      if (orgId) await joinOrganization(cloud, uid, { orgId });
      return { source: 'organization', display_source: sponsor, ...term };
    },
    { code, requireEmailVerification },
  );
  await cloud.firestore.doc(`accessCodes/${code}`).update({ unfinished: FieldValue.arrayRemove(uid) });
  return { error: false };
});

async function hasAccessByCode(firestore: Firestore, uid: string, code: string): Promise<boolean> {
  const member = await readById<StoredUserDoc>(firestore, 'users', uid);
  return (
    member?.entitlements?.allowPremium?.code === code && member.currentAccountStatus?.is_active_subscriber === true
  );
}

/** Of two who reach for the last seat, one gets it. */
async function takeSeat(firestore: Firestore, id: string, uid: string): Promise<AccessCode | string> {
  if (!isDocumentId(id)) return 'CODE_NOT_FOUND';
  return firestore.runTransaction(async (transaction) => {
    const [stored, member] = await transaction.getAll(
      firestore.doc(`accessCodes/${id}`),
      firestore.doc(`users/${uid}`),
    );
    const code = stored.data() as AccessCode | undefined;
    if (!code) return 'CODE_NOT_FOUND';
    if (!isSeatFree(code, uid, member.get('account.orgId'))) return 'CODE_ALREADY_USED';
    const mark = FieldValue.arrayUnion(uid);
    transaction.update(stored.ref, { redeemedBy: mark, unfinished: mark });
    return code;
  });
}

function isSeatFree({ redeemedBy, unfinished, seats, months, orgId }: AccessCode, uid: string, memberOrgId?: string) {
  const isAnyFree = redeemedBy.length < seats;
  if (!redeemedBy.includes(uid)) return isAnyFree;
  if (unfinished?.includes(uid)) return true;
  // Their own seat is theirs again, unless that would lengthen its term. Who has left the organisation, or was removed
  // from it, comes back only where it has room.
  return !months && (!orgId || orgId === memberOrgId || isAnyFree);
}
