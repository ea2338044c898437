import type { Firestore } from 'firebase-admin/firestore';
import { creditedMinutes } from '../../../src/global/workout-logs/workout-log';

export interface Workout {
  time: number;
  minutes: number;
}

/** A member of an organisation, with all their workouts: its own reports count those from before they joined too. */
export interface MemberActivity {
  uid: string;
  orgId: string;
  workouts: Workout[];
}

/** The days of a challenge, "yyyy-MM-dd", both included. */
export interface ChallengeDays {
  first: string;
  last: string | null;
}

/** Of one organisation or of all, in two queries however many members there are. */
export async function readMemberActivity(firestore: Firestore, orgId?: string): Promise<MemberActivity[]> {
  const [operator, value] = orgId ? (['==', orgId] as const) : (['>', ''] as const);
  const [users, logs] = await Promise.all([
    firestore.collection('users').where('account.orgId', operator, value).select('account.orgId').get(),
    firestore.collectionGroup('workoutLogs').select('timestampMillis', 'minutesCompleted').get(),
  ]);
  const members = new Map<string, MemberActivity>(
    users.docs.map((user) => [user.id, { uid: user.id, orgId: user.get('account.orgId'), workouts: [] }]),
  );
  for (const log of logs.docs) {
    const { timestampMillis: time, minutesCompleted } = log.data();
    const member = members.get(log.ref.parent.parent?.id ?? '');
    const isDated = typeof time === 'number' && time > 0 && time <= Date.now();
    if (isDated) member?.workouts.push({ time, minutes: creditedMinutes({ minutesCompleted }) });
  }
  return [...members.values()];
}

/** By member: the days of the published challenges that they are in. */
export async function readChallengeDays(firestore: Firestore, orgId: string): Promise<Map<string, ChallengeDays[]>> {
  const [challenges, entries] = await Promise.all([
    firestore
      .collection('challenges')
      .where('state', 'in', ['published', 'ended'])
      .select('challengeStartDate', 'challengeEndDate')
      .get(),
    firestore.collectionGroup('challengeMembers').where('orgId', '==', orgId).select('deleted').get(),
  ]);
  const byId = new Map(challenges.docs.map((challenge) => [challenge.id, challenge.data()]));
  const byMember = new Map<string, ChallengeDays[]>();
  for (const entry of entries.docs) {
    const { challengeStartDate: first, challengeEndDate: last = null } =
      byId.get(entry.ref.parent.parent?.id ?? '') ?? {};
    if (first && !entry.get('deleted')) byMember.set(entry.id, [...(byMember.get(entry.id) ?? []), { first, last }]);
  }
  return byMember;
}
