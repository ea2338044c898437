import { FieldValue } from 'firebase-admin/firestore';
import type { StoredUserDoc } from '../../src/global/user-doc/user-doc';
import { endAccess, setAside } from '../access/end-access';
import type { Effect } from './effect';
import { organizationOf } from './member-row';

/** A deleted group leaves its id in no member and no invite. */
export const forgetDeletedGroups: Effect = {
  watches: { groups: ({ ref, after }) => (after ? [] : [ref.id]) },

  async update({ firestore }, groupId) {
    const forget = async (collection: string, field: string) => {
      const { docs } = await firestore.collection(collection).where(field, 'array-contains', groupId).get();
      await Promise.all(docs.map(({ ref }) => ref.update({ [field]: FieldValue.arrayRemove(groupId) })));
    };
    await Promise.all([forget('users', 'account.groups'), forget('invites', 'groups')]);
  },
};

/** Which code gave its access to a member who was removed, by uid: the removal takes that from the record too. */
const formerEntitlements = new Map<string, StoredUserDoc['entitlements']>();

/** Who is removed from an organisation loses the access that it paid for, and keeps what they have without it. */
export const endOrganizationAccess: Effect = {
  watches: {
    users({ ref, before, after }) {
      if (!after || !organizationOf(before) || organizationOf(after)) return [];
      formerEntitlements.set(ref.id, before?.entitlements);
      return [ref.id];
    },
  },

  async update({ firestore }, uid) {
    const member = await firestore.doc(`users/${uid}`).get();
    if (organizationOf(member.data()) || member.get('currentAccountStatus.source') !== 'organization') return;
    // A code of their own may give it, which then comes back at once.
    await setAside(firestore, uid, { ...member.data(), entitlements: formerEntitlements.get(uid) });
    await endAccess(firestore, uid);
  },
};
