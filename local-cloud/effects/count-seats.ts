import type { DocumentChange, Effect } from './effect';

/** organizations/{orgId}/roster/members. Nobody but the backend and the access rules reads it. */
export interface Roster {
  uids: string[];
  /** Everybody who ever took a seat. It stays taken, and is theirs again when they come back. */
  seated: string[];
}

function joinedOrLeft({ ref, before, after }: DocumentChange): string[] {
  const holder = ref.parent.parent;
  return holder?.parent.id === 'organizations' && !(before && after) ? [holder.id] : [];
}

/** Counts a seat for each newcomer to an organisation, and keeps its roster. */
export const countSeats: Effect = {
  watches: { members: joinedOrLeft },

  async update({ firestore }, orgId) {
    const organization = firestore.doc(`organizations/${orgId}`);
    const rosterDocument = organization.collection('roster').doc('members');
    const [members, org, stored] = await Promise.all([
      organization.collection('members').select().get(),
      organization.get(),
      rosterDocument.get(),
    ]);
    if (!org.exists) return;
    const uids = members.docs.map(({ id }) => id);
    const seatedBefore: string[] = stored.get('seated') ?? [];
    const roster: Roster = { uids, seated: [...new Set([...seatedBefore, ...uids])] };
    const activated = (org.get('totalActivatedRedemptions') ?? 0) + roster.seated.length - seatedBefore.length;
    const left = Math.max(0, (org.get('totalAvailableRedemptions') ?? 0) - activated);

    await firestore
      .batch()
      .set(rosterDocument, roster)
      .update(organization, { totalActivatedRedemptions: activated, totalRedemptionsLeft: left })
      .commit();
  },
};
