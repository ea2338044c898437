import type { Firestore } from 'firebase-admin/firestore';
import type { UserDoc } from '../../src/global/user-doc/user-doc';
import type { WorkoutLog } from '../../src/global/workout-logs/workout-log';
import { allTimeStats, type MemberLogs, monthlyStats, type StepLogDoc } from './member-totals';

const LOG_COLLECTIONS = ['workoutLogs', 'learningLibraryLogs', 'stepLogs'] as const;

/** Keeps every member's totals and months in step with the logs. Returns the function that ends it. */
export async function keepMemberTotals(firestore: Firestore): Promise<() => void> {
  const queue = new Map<string, Promise<void>>();
  const update = (uid: string) => {
    const after = (queue.get(uid) ?? Promise.resolve()).then(() => updateMemberTotals(firestore, uid));
    queue.set(
      uid,
      after.catch((error) => console.error(`The totals of ${uid} are behind:`, error)),
    );
  };

  const stops = await Promise.all(
    LOG_COLLECTIONS.map(
      (name) =>
        new Promise<() => void>((resolve, reject) => {
          let hasStarted = false;
          const stop = firestore.collectionGroup(name).onSnapshot((snapshot) => {
            const owners = snapshot.docChanges().map(({ doc }) => doc.ref.parent.parent?.id);
            // The logs that were there before have been counted by whoever wrote them.
            if (hasStarted) for (const uid of new Set(owners)) if (uid) update(uid);
            hasStarted = true;
            resolve(() => stop());
          }, reject);
        }),
    ),
  );
  return () => {
    for (const stop of stops) stop();
  };
}

/** Computes the member's totals and months anew from all logs, so it does no harm to do it twice. */
export async function updateMemberTotals(firestore: Firestore, uid: string): Promise<void> {
  const member = firestore.doc(`users/${uid}`);
  const [document, months, ...collections] = await Promise.all([
    member.get(),
    member.collection('stats').listDocuments(),
    ...LOG_COLLECTIONS.map((name) => member.collection(name).get()),
  ]);
  const [workoutLogs, learningLibraryLogs, stepLogs] = collections.map(({ docs }) =>
    docs.map((doc) => ({ ...doc.data(), id: doc.id })),
  );
  const logs: MemberLogs = {
    workoutLogs: workoutLogs as WorkoutLog[],
    learningLibraryLogs: learningLibraryLogs as WorkoutLog[],
    stepLogs: stepLogs as (StepLogDoc & { id: string })[],
  };
  const stats = monthlyStats(logs, (document.data() as Partial<UserDoc> | undefined)?.account ?? {});

  const batch = firestore.batch();
  batch.set(member, { allTimeStats: allTimeStats(logs) }, { merge: true });
  for (const month of stats) batch.set(member.collection('stats').doc(month.monthYear), month);
  for (const month of months) if (!stats.some(({ monthYear }) => monthYear === month.id)) batch.delete(month);
  await batch.commit();
}
