import type { SubscriptionStatus } from '../global/purchases/account-status';

/** Whether the member has access, and the texts that say so. */
export interface SubscriptionState {
  subscriptionLoaded: boolean;
  label: string | null;
  description?: string | null;
  sourceTranslation: string | null;
  status: SubscriptionStatus | null;
  /** Display text. */
  expiration: string | null;
  source: string | null;
  hasAccess: boolean;
  freeWorkoutLimit: number;
  freeWorkoutCount: number;
  freeWorkoutsLeft: number;
  shouldShowPaywall: boolean;
  /** The current page belongs to the free workouts. */
  isFreeWorkout: boolean;
  showExpiringSoon: boolean;
  isAuthenticated: boolean;
  canPlayWorkout: boolean;
  accessCode?: string;
}

export const initialSubscriptionState = (): SubscriptionState => ({
  subscriptionLoaded: false,
  label: null,
  description: null,
  sourceTranslation: null,
  status: null,
  expiration: null,
  source: null,
  hasAccess: false,
  freeWorkoutLimit: 1,
  freeWorkoutCount: 0,
  freeWorkoutsLeft: 0,
  shouldShowPaywall: false,
  isFreeWorkout: false,
  showExpiringSoon: false,
  isAuthenticated: false,
  canPlayWorkout: false,
});
