import type { RootState } from '../../reducers/root-state';
import { isCurrentAssignment } from '../organizations/assignment-dates';
import type { Assignment } from '../organizations/organization';
import type { WorkoutLog } from './workout-log';

type UserAssignmentsState = Pick<RootState['userAssignments'], 'assignments'>;

/** Those that the student finds under the current assignments. */
const open = (userAssignments?: UserAssignmentsState): Assignment[] =>
  userAssignments?.assignments.filter(({ status }) => status === 'published').filter(isCurrentAssignment) ?? [];

/** Names the class assignments that a workout counts for: until the due day ends, those that allow it. */
export function setLogAssignmentIds(userAssignments: UserAssignmentsState | undefined, log: WorkoutLog): void {
  log.assignmentIds = open(userAssignments)
    .filter(({ workouts = [] }) => !workouts.length || workouts.includes(log.slug ?? ''))
    .map(({ assignmentId }) => assignmentId);
}

/** An activity outside the application counts for the assignments that allow anything. */
export function setActivityAssignmentIds(userAssignments: UserAssignmentsState | undefined, log: WorkoutLog): void {
  log.assignmentIds = open(userAssignments)
    .filter(({ workouts = [] }) => !workouts.length)
    .map(({ assignmentId }) => assignmentId);
}
