/*
 * Holds the banner of the current challenge, replaced whole by each set action and put back to an
 * empty one at sign-out.
 */
import { type ChallengeBanner, getBannerDefaults } from '../global/challenges/challenge-banner';
import { type Action, ActionType } from './action-types';

/** The challenge that members are invited to at the moment. */
export type ChallengeBannerState = ChallengeBanner;

/**
 * The spread comes first, so the active list starts empty whatever the defaults hold.
 */
export const initialChallengeBannerState = (): ChallengeBannerState => ({ ...getBannerDefaults(), active: [] });

export function challengeBannerReducer(state = initialChallengeBannerState(), action: Action): ChallengeBannerState {
  switch (action.type) {
    case ActionType.SET_ACTIVE_CHALLENGE_BANNER:
      // A null or undefined banner clears the current one.
      return action.challengeBanner ?? initialChallengeBannerState();
    case ActionType.SIGN_OUT:
      return initialChallengeBannerState();
    default:
      return state;
  }
}
