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
