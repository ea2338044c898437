/*
 * Keeps the active plan's slug together with the goal and level cut from it. Both the user
 * document and a selection by hand go through withPlan, so the three fields always change
 * together.
 */
import { firstDashPart, secondDashPart } from '../global/plans/plan-slugs';
import { type Action, ActionType } from './action-types';

/** The member's goal plan. Its slug is goal, "-", level, such as "leaner-beginner". */
export interface PlansState {
  activePlanSlug: string | null;
  activePlanLoaded: boolean;
  selectedGoal: string | null;
  selectedLevel?: string | null;
}

export const initialPlansState = (): PlansState => ({
  activePlanSlug: null,
  activePlanLoaded: false,
  selectedGoal: null,
  selectedLevel: null,
});

export function plansReducer(state = initialPlansState(), action: Action): PlansState {
  switch (action.type) {
    case ActionType.SET_USER_DOC:
      // A document without a plan still counts as loaded: a null slug with activePlanLoaded true
      // means there is no plan, not that it is still awaited.
      return { ...withPlan(state, action.userDoc?.plan?.currentPlanSlug ?? null), activePlanLoaded: true };
    case ActionType.SET_SELECTED_PLAN_SLUG:
      return withPlan(state, action.slug);
    case ActionType.SIGN_OUT:
      return initialPlansState();
    default:
      return state;
  }
}

/**
 * "leaner-beginner" gives the goal "leaner" and the level "beginner".
 */
const withPlan = (state: PlansState, slug: string | null): PlansState => ({
  ...state,
  activePlanSlug: slug,
  selectedGoal: firstDashPart(slug),
  selectedLevel: secondDashPart(slug),
});
