import type { Effect } from './effect';

/**
 * A link finds its team by the id alone, in whichever challenge, and whoever opens it may join. Members who found a team
 * can give it the id of another one: the link stays with the one that had it first.
 */
export const keepTeamLinks: Effect = {
  watches: { challengeGroups: ({ ref, before }) => (before ? [] : [ref.id]) },

  async update({ firestore }, teamId) {
    const { docs } = await firestore.collectionGroup('challengeGroups').where('id', '==', teamId).get();
    const [, ...later] = docs.sort((a, b) => a.createTime.valueOf().localeCompare(b.createTime.valueOf()));
    await Promise.all(later.map(({ ref }) => ref.update({ deleted: true })));
  },
};
