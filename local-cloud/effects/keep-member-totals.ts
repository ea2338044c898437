import { isDeepStrictEqual } from 'node:util';
import type { DocumentData } from 'firebase-admin/firestore';
import { readCreditedLogs } from './credited-logs';
import { type DocumentChange, type Effect, parentOf } from './effect';
import { allTimeStats, monthlyStats } from './member-totals';

const placeOf = ({ account }: DocumentData) => [account?.orgId ?? null, account?.groups ?? []];

/** The months name the organisation and the groups that they count for. */
const movedMember = ({ ref, before, after }: DocumentChange): string[] =>
  before && after && !isDeepStrictEqual(placeOf(before), placeOf(after)) ? [ref.id] : [];

/** Keeps a member's totals and months in step with the logs. */
export const keepMemberTotals: Effect = {
  watches: { workoutLogs: parentOf, learningLibraryLogs: parentOf, stepLogs: parentOf, users: movedMember },

  async update({ firestore }, uid) {
    const member = firestore.doc(`users/${uid}`);
    const [{ memberships, ...logs }, months, { exists }] = await Promise.all([
      readCreditedLogs(firestore, uid),
      member.collection('stats').listDocuments(),
      member.get(),
    ]);
    const stats = monthlyStats(logs, memberships);

    const batch = firestore.batch();
    // The logs of a deleted account go too, and bring no record back.
    if (exists) batch.set(member, { allTimeStats: allTimeStats(logs) }, { merge: true });
    for (const month of stats) batch.set(member.collection('stats').doc(month.monthYear), month);
    for (const month of months) if (!stats.some(({ monthYear }) => monthYear === month.id)) batch.delete(month);
    await batch.commit();
  },
};
