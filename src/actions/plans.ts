import { setCurrentPlanSlug } from '../global/user-doc/user-doc-writes';
import { ActionType } from '../reducers/action-types';
import type { Thunk } from './thunk';

/** Makes a plan the member's active one, in the store at once. What they did of the former plan is kept. */
export const updateUserPlanSlug =
  (slug: string): Thunk =>
  (dispatch) => {
    void setCurrentPlanSlug(slug);
    dispatch({ type: ActionType.SET_SELECTED_PLAN_SLUG, slug });
  };
