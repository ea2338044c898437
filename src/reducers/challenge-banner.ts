import type { ChallengeBanner } from '../global/challenges/challenge-banner';
import { emptyTranslationsByLanguage } from '../global/translations/languages';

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
