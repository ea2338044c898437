import type { DocumentData } from 'firebase-admin/firestore';
import { REWARD_CREDENTIAL_FIELDS } from '../../src/global/organizations/organization';
import type { Effect } from './effect';

/** Stands in the organisation in place of a key: its pages only ask whether there is one. */
const KEPT = 'kept';

const newKeys = (org?: DocumentData) => REWARD_CREDENTIAL_FIELDS.filter((field) => org?.[field] && org[field] !== KEPT);

/** Takes the keys of the reward platforms out of the organisation, which all its administrators read. */
export const keepRewardKeys: Effect = {
  watches: { organizations: ({ ref, after }) => (newKeys(after).length ? [ref.id] : []) },

  async update({ firestore }, orgId) {
    const organization = firestore.doc(`organizations/${orgId}`);
    await firestore.runTransaction(async (transaction) => {
      const org = (await transaction.get(organization)).data();
      const fields = newKeys(org);
      if (!org || !fields.length) return;
      // No rule opens this place to anybody.
      const keys = Object.fromEntries(fields.map((field) => [field, org[field]]));
      transaction.set(organization.collection('secrets').doc('rewardKeys'), keys, { merge: true });
      transaction.update(organization, Object.fromEntries(fields.map((field) => [field, KEPT])));
    });
  },
};
