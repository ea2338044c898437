import type { SubscriptionStatus } from '../global/purchases/account-status';
import { type Action, ActionType } from './action-types';
import {
  accessFlags,
  accessOf,
  freeWorkoutsLeft,
  subscriptionDescription,
  subscriptionStateFromStatus,
} from './subscription-rules';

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
  /** Paid for or redeemed in this run of the application, and no record has said so yet: those that come are older. */
  isJustPaid: boolean;
  /** No record has named the access yet, as after a code: the label is the one from before. */
  isUnnamed: boolean;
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
  isJustPaid: false,
  isUnnamed: false,
});

export function subscriptionReducer(state = initialSubscriptionState(), action: Action): SubscriptionState {
  switch (action.type) {
    case ActionType.CHECKING_ACTIVE_SUBSCRIPTION:
      return { ...state, subscriptionLoaded: false };
    case ActionType.SIGN_IN:
      return { ...state, isAuthenticated: true };
    case ActionType.SET_SUBSCRIPTION: {
      const changes = subscriptionStateFromStatus(action.subscription, state);
      return changes ? { ...state, ...changes } : state;
    }
    case ActionType.SET_PAYMENT_SUCCESS: {
      const label = action.purchasedProduct?.title ?? state.label;
      // The record may overtake the answer to the purchase. It knows more, and the next one may end the access.
      if (accessOf({ subscription: state }) === 'has') return { ...state, label };
      return {
        ...state,
        label,
        // They tell of the access before.
        description: null,
        sourceTranslation: null,
        status: 'active',
        hasAccess: true,
        isJustPaid: true,
        isUnnamed: !action.purchasedProduct,
        // Whoever just paid goes on to play, often without another page in between.
        ...accessFlags({ ...state, status: 'active', hasAccess: true }),
      };
    }
    case ActionType.SET_SUBSCRIPTION_CANCELLED:
      return {
        ...state,
        status: 'expiring',
        description: subscriptionDescription(state.expiration, 'expiring', state.source),
      };
    case ActionType.SET_USER_DOC: {
      const { account, currentAccountStatus, entitlements } = action.userDoc ?? {};
      const freeWorkoutLimit = account?.freeWorkoutLimit || 0;
      return {
        ...state,
        ...subscriptionStateFromStatus(currentAccountStatus, state),
        freeWorkoutLimit,
        freeWorkoutsLeft: freeWorkoutsLeft(state.freeWorkoutCount, freeWorkoutLimit),
        accessCode: entitlements?.allowPremium?.code,
      };
    }
    case ActionType.SET_ROUTE_DETAIL: {
      const isFreeWorkout = action.routeDetail.to.includes('/kids-workouts/');
      return { ...state, isFreeWorkout, ...accessFlags({ ...state, isFreeWorkout }) };
    }
    case ActionType.SIGN_OUT:
      return initialSubscriptionState();
    default:
      return state;
  }
}
