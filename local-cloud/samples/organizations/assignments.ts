/*
 * Defines the school's assignments by days relative to today and works out who has them and how
 * far each student has got. It is used in two steps: withAssignmentIds first marks the logs with
 * the assignments they count for, and assignmentDocuments later reads the marked logs back from
 * the finished documents to total the minutes.
 */
import { addDays } from 'date-fns';
import { toDayKey } from '../../../src/global/clock/days';
import type { Assignment } from '../../../src/global/organizations/organization';
import type { WorkoutLog } from '../../../src/global/workout-logs/workout-log';
import { assignmentMinutes } from '../../effects/count-assignments';
import type { Documents } from './organization-documents';
import { SAMPLE_CLASSES, SAMPLE_ORGANIZATIONS, SAMPLE_SCHOOL } from './sample-organizations';

/**
 * Negative numbers lie in the past. The keys are compared as strings further down, so their text
 * order has to be the order of the days.
 */
const day = (fromToday: number) => toDayKey(addDays(new Date(), fromToday));

/**
 * The pair holds days from today: [-6, 5] began six days ago and is due in five. The extra fields
 * come last and so replace the defaults, such as the first class or the thirty minutes.
 */
const assignment = (name: string, title: string, [start, due]: number[], fields?: Partial<Assignment>) => ({
  assignmentId: `sample-${name}`,
  orgId: SAMPLE_SCHOOL,
  groupId: SAMPLE_CLASSES[0],
  status: 'published',
  title,
  assignDate: day(start),
  dueDate: day(due),
  requiredMinutes: 30,
  workouts: [] as string[],
  ...fields,
});

const ASSIGNMENTS = [
  assignment('move', 'Move every day', [-6, 5], { description: 'Any workout counts. Pick what you enjoy!' }),
  assignment('stretch', 'Stretch before sports day', [-2, 0], { requiredMinutes: 10, workouts: ['runners-stretch'] }),
  assignment('warm-up', 'First week warm-up', [-20, -10], { requiredMinutes: 20 }),
  assignment('push-ups', 'Push-up week', [7, 14], { status: 'draft', workouts: ['push-up-ladder'] }),
  assignment('active', 'An active fortnight', [-10, 4], { groupId: SAMPLE_CLASSES[1], requiredMinutes: 60 }),
];

/**
 * Searches both accounts and colleagues. The first class has seven students, Stevie and six
 * colleagues; the teacher is in no group and is left out.
 */
const studentsOf = (groupId: string) =>
  SAMPLE_ORGANIZATIONS.flatMap(({ accounts, colleagues }) => [...accounts, ...colleagues]).filter(({ groups }) =>
    groups?.includes(groupId),
  );

/** A sample member's logs, each naming the assignments that it would have been saved for. */
export const withAssignmentIds = (logs: WorkoutLog[], groups: string[] = []): WorkoutLog[] =>
  logs.map((log) => {
    // A log without a timestamp counts as played in 1970, before any assignment began.
    const playedOn = toDayKey(log.timestampMillis ?? 0);
    // Both end days count, and an empty workout list accepts any workout. A first-class student's
    // 'runners-stretch' from two days ago counts for 'sample-move' and 'sample-stretch'; another
    // workout of that day counts for 'sample-move' alone.
    const assignmentIds = ASSIGNMENTS.filter(({ groupId }) => groups.includes(groupId))
      .filter(({ assignDate, dueDate }) => assignDate <= playedOn && playedOn <= dueDate)
      .filter(({ workouts }) => !workouts.length || workouts.includes(log.slug ?? ''))
      .map(({ assignmentId }) => assignmentId);
    return { ...log, assignmentIds };
  });

/** The school's assignments and their students, with the minutes that follow from the logs among the documents. */
export const assignmentDocuments = (documents: Documents): Documents =>
  ASSIGNMENTS.flatMap((fields) => {
    const { assignmentId, orgId, groupId } = fields;
    const students = studentsOf(groupId);
    const entries = students.map((student): Documents[number] => {
      // The slash after the uid matters: without it, maple-grove-1 would also collect the logs of
      // maple-grove-10.
      const logs = documents.filter(([path]) => path.startsWith(`users/${student.uid}/workoutLogs/`));
      const progressMinutes = assignmentMinutes(
        logs.map(([, log]) => log),
        assignmentId,
      );
      return [
        `assignments/${assignmentId}/assignmentMembers/${student.uid}`,
        { ...student, orgId, assignmentId, progressMinutes },
      ];
    });
    // The count comes from the same list as the member entries, so the two agree.
    return [[`assignments/${assignmentId}`, { ...fields, assignedCount: students.length }], ...entries];
  });
