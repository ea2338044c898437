import { createMemberListener } from '../global/cloud/member-listener';
import { listenStudentAssignments } from '../global/organizations/assignments';
import type { Assignment } from '../global/organizations/organization';
import { ActionType } from '../reducers/action-types';
import type { Thunk } from './thunk';

const switchListener = createMemberListener();

/** Keeps the store equal to the assignments that the member's classes were given; stopping empties the list. */
export const setUserAssignments =
  (on = true): Thunk<Promise<void>> =>
  async (dispatch) => {
    const setAssignments = (userAssignments?: Assignment[]) =>
      dispatch({ type: ActionType.GET_USER_ASSIGNMENT_DATA, userAssignments });
    switchListener(on, (ended) =>
      listenStudentAssignments(setAssignments, (error) => {
        ended(error);
        setAssignments(undefined);
      }),
    );
    if (!on) setAssignments([]);
  };
