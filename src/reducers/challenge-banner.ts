import type { ChallengeBanner } from '../global/challenges/challenge-banner';
import { emptyTranslationsByLanguage } from '../global/translations/languages';
import { type Action, ActionType } from './action-types';

/** The challenge that members are invited to at the moment. */
export type ChallengeBannerState = ChallengeBanner;

export const initialChallengeBannerState = (): ChallengeBannerState => ({
  active: [],
  challengeOptions: [],
  id: null,
  showJoinChallengeBanner: null,
  challengeStartDate: null,
  hideJoinChallengeBanner: null,
  backgroundImageUrl: null,
  learnMoreUrl: null,
  title: emptyTranslationsByLanguage(),
  description: emptyTranslationsByLanguage(),
});

export function challengeBannerReducer(state = initialChallengeBannerState(), action: Action): ChallengeBannerState {
  switch (action.type) {
    case ActionType.SET_ACTIVE_CHALLENGE_BANNER:
      return action.challengeBanner ?? initialChallengeBannerState();
    case ActionType.SIGN_OUT:
      return initialChallengeBannerState();
    default:
      return state;
  }
}
