import type { Failed } from '../global/cloud/listen-to';
import { createMemberListener } from '../global/cloud/member-listener';
import type { WriteOutcome } from '../global/cloud/settle-write';
import { type EditedAssignment, listenStudentAssignments, saveAssignment } from '../global/organizations/assignments';
import type { Assignment } from '../global/organizations/organization';
import { ActionType } from '../reducers/action-types';
import type { Thunk } from './thunk';

/** Saves what a teacher changed, or a new assignment, and says how that ended. */
export const updateAssignment =
  (edited: EditedAssignment): Thunk<Promise<WriteOutcome>> =>
  async (dispatch) => {
    const { assignment, outcome } = await saveAssignment(edited);
    if (outcome !== 'failed') dispatch({ type: ActionType.UPDATE_ASSIGNMENT, updatedAssignment: assignment });
    return outcome;
  };

const switchListener = createMemberListener();

/** Keeps the store equal to the assignments that the member's classes were given; stopping empties the list. */
export const setUserAssignments =
  (on = true, heard?: () => void, notHeard?: Failed): Thunk<Promise<void>> =>
  async (dispatch) => {
    const setAssignments = (userAssignments: Assignment[]) => {
      dispatch({ type: ActionType.GET_USER_ASSIGNMENT_DATA, userAssignments });
      heard?.();
    };
    switchListener(on, (ended) =>
      listenStudentAssignments(setAssignments, (error) => {
        ended(error);
        notHeard?.(error);
      }),
    );
    if (!on) setAssignments([]);
  };

/**
 * Reads the list anew: the listener hears of the student's own entries, not of what a teacher changes around them. Tells
 * the page that asks whether the list has come.
 */
export const refreshUserAssignments =
  (heard: () => void, notHeard: Failed): Thunk<Promise<void>> =>
  (dispatch) => {
    switchListener(false);
    return dispatch(setUserAssignments(true, heard, notHeard));
  };
