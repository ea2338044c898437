import { isValid } from 'date-fns';
import type { Firestore } from 'firebase-admin/firestore';
import type { StepLogDoc } from '../../src/global/steps/step-log';
import { soundLog } from '../../src/global/workout-logs/sound-log';
import { creditedMinutes, type WorkoutLog } from '../../src/global/workout-logs/workout-log';
import type { MemberLogs } from './member-totals';

/** Where a member belongs, by records that the member can't write at will. */
interface Memberships {
  orgId: string | null;
  groups: string[];
  assignmentIds: string[];
  challengeIds: string[];
}

/**
 * The member's logs as they count. A log says itself whom it is for, and its member may write there what they like:
 * whatever counts for an organisation, a group, an assignment or a challenge reads the logs here. `formerOrgId` credits
 * them to an organisation to which the member may belong no more.
 */
export async function readCreditedLogs(
  firestore: Firestore,
  uid: string,
  formerOrgId?: string | null,
): Promise<MemberLogs & { memberships: Memberships }> {
  const read = async <Log>(name: keyof MemberLogs) =>
    (await firestore.collection(`users/${uid}/${name}`).get()).docs.map(
      (doc) => ({ ...doc.data(), id: doc.id }) as Log,
    );
  const [present, workoutLogs, learningLibraryLogs, stepLogs] = await Promise.all([
    readMemberships(firestore, uid),
    read<WorkoutLog>('workoutLogs'),
    read<WorkoutLog>('learningLibraryLogs'),
    read<StepLogDoc>('stepLogs'),
  ]);
  const memberships = formerOrgId === undefined ? present : { ...present, orgId: formerOrgId };
  return {
    memberships,
    workoutLogs: creditedTo(memberships, workoutLogs),
    learningLibraryLogs: creditedTo(memberships, learningLibraryLogs),
    stepLogs,
  };
}

async function readMemberships(firestore: Firestore, uid: string): Promise<Memberships> {
  const joined = async (entries: string) => {
    const { docs } = await firestore.collectionGroup(entries).where('uid', '==', uid).get();
    return docs.filter((entry) => !entry.get('deleted')).flatMap(({ ref }) => ref.parent.parent?.id ?? []);
  };
  const [member, assignmentIds, challengeIds] = await Promise.all([
    firestore.doc(`users/${uid}`).get(),
    joined('assignmentMembers'),
    joined('challengeMembers'),
  ]);
  return {
    orgId: member.get('account.orgId') ?? null,
    groups: member.get('account.groups') ?? [],
    assignmentIds,
    challengeIds,
  };
}

/** Without those whose time is no date: no day could count them. */
export function creditedTo(
  { orgId, groups, assignmentIds, challengeIds }: Memberships,
  logs: WorkoutLog[],
): WorkoutLog[] {
  const among = (own: string[], claimed: unknown) => own.filter((id) => Array.isArray(claimed) && claimed.includes(id));
  return logs
    .map(soundLog)
    .filter(({ timestampMillis }) => isValid(new Date(timestampMillis ?? 0)))
    .map((log) => ({
      ...log,
      minutesCompleted: creditedMinutes(log),
      orgId: log.orgId === orgId ? orgId : null,
      groups: among(groups, log.groups),
      assignmentIds: among(assignmentIds, log.assignmentIds),
      challengeIds: among(challengeIds, log.challengeIds),
    }));
}
