import type { RootState } from '../../reducers/root-state';
import { now } from '../clock/clock';
import type { Assignment } from '../organizations/organization';
import type { WorkoutLog } from './workout-log';

type UserAssignmentsState = RootState['userAssignments'];

/** Midnight UTC at the start of the due day; an assignment without one is never due. */
const dueInstant = ({ dueDate }: Assignment): Date => new Date(dueDate || Number.NaN);

const published = (userAssignments?: UserAssignmentsState): Assignment[] =>
  userAssignments?.assignments.filter(({ status }) => status === 'published') ?? [];

/** Names the class assignments that a workout counts for: until the due day begins, those that allow it. */
export function setLogAssignmentIds(userAssignments: UserAssignmentsState | undefined, log: WorkoutLog): void {
  log.assignmentIds = published(userAssignments)
    .filter((assignment) => dueInstant(assignment).getTime() > now())
    .filter(({ workouts = [] }) => !workouts.length || workouts.includes(log.slug ?? ''))
    .map(({ assignmentId }) => assignmentId);
}

/** An activity outside the application counts until the due day ends, for the assignments that allow anything. */
export function setActivityAssignmentIds(userAssignments: UserAssignmentsState | undefined, log: WorkoutLog): void {
  log.assignmentIds = published(userAssignments)
    .filter((assignment) => {
      const due = dueInstant(assignment);
      return due.setDate(due.getDate() + 1) > now();
    })
    .filter(({ workouts = [] }) => !workouts.length)
    .map(({ assignmentId }) => assignmentId);
}
