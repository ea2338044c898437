/*
 * Recounts an organisation's seats whenever a row among its members comes or goes. The trigger
 * names the organisation, and the update counts afresh instead of adding or subtracting, so a
 * repeated event does no harm.
 */
import type { DocumentChange, Effect } from './effect';

function joinedOrLeft({ ref, before, after }: DocumentChange): string[] {
  const holder = ref.parent.parent;
  return holder?.parent.id === 'organizations' && !(before && after) ? [holder.id] : [];
}

/** Each of an organisation's members takes a seat. */
export const countSeats: Effect = {
  watches: { members: joinedOrLeft },

  async update({ firestore }, orgId) {
    const organization = firestore.doc(`organizations/${orgId}`);
    const [members, org] = await Promise.all([organization.collection('members').count().get(), organization.get()]);
    if (!org.exists) return;
    const activated = members.data().count;
    // Never below zero: 10 available and 12 members leave 0, not -2.
    const left = Math.max(0, (org.get('totalAvailableRedemptions') ?? 0) - activated);
    await organization.update({ totalActivatedRedemptions: activated, totalRedemptionsLeft: left });
  },
};
