import type { WorkoutLog } from '../../src/global/workout-logs/workout-log';
import { readCreditedLogs } from './credited-logs';
import type { DocumentChange, Effect } from './effect';

/** In whole minutes, as teachers and students read them. */
export const assignmentMinutes = (logs: WorkoutLog[], assignmentId: string): number =>
  Math.round(
    logs
      .filter(({ assignmentIds }) => assignmentIds?.includes(assignmentId))
      .reduce((minutes, { minutesCompleted }) => minutes + (Number(minutesCompleted) || 0), 0),
  );

const studentOfLog = ({ ref, before, after }: DocumentChange): string[] =>
  ref.parent.parent && (before?.assignmentIds?.length || after?.assignmentIds?.length) ? [ref.parent.parent.id] : [];

/** Keeps a student's minutes toward each assignment in step with the logs. Who is given one again has them back. */
export const countAssignmentMinutes: Effect = {
  watches: {
    workoutLogs: studentOfLog,
    assignmentMembers: ({ ref, before }) => (before ? [] : [ref.id]),
  },

  async update({ firestore }, uid) {
    const { memberships, workoutLogs } = await readCreditedLogs(firestore, uid);
    const count = async (assignmentId: string) => {
      const entry = await firestore.doc(`assignments/${assignmentId}/assignmentMembers/${uid}`).get();
      const progressMinutes = assignmentMinutes(workoutLogs, assignmentId);
      if (entry.exists && progressMinutes !== (entry.get('progressMinutes') ?? 0)) {
        await entry.ref.update({ progressMinutes });
      }
    };
    await Promise.all(memberships.assignmentIds.map(count));
  },
};
