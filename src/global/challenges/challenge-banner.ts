import type { ContentEnvironment } from '../../packages/kv-api';
import { todayDayKey } from '../clock/days';
import { emptyTranslationsByLanguage, type TextByLanguage } from '../translations/languages';

export const BANNER_ENVIRONMENTS: readonly ContentEnvironment[] = ['dev', 'alpha', 'beta', 'prod'];

/** Invites members to join one of a few challenges. Days are "yyyy-MM-dd". */
export interface ChallengeBanner {
  id: string | null;
  /** The environments in which the banner shows. */
  active: ContentEnvironment[];
  challengeOptions: { challengeId: string | null }[];
  showJoinChallengeBanner: string | null;
  challengeStartDate: string | null;
  hideJoinChallengeBanner: string | null;
  backgroundImageUrl: string | null;
  learnMoreUrl: string | null;
  title: TextByLanguage;
  description: TextByLanguage;
}

export const getBannerDefaults = (): ChallengeBanner => ({
  id: null,
  active: [...BANNER_ENVIRONMENTS],
  challengeOptions: [],
  showJoinChallengeBanner: null,
  challengeStartDate: null,
  hideJoinChallengeBanner: null,
  backgroundImageUrl: null,
  learnMoreUrl: null,
  title: emptyTranslationsByLanguage(),
  description: emptyTranslationsByLanguage(),
});

export const showsToday = ({ showJoinChallengeBanner: from, hideJoinChallengeBanner: until }: ChallengeBanner) =>
  Boolean(from && until && from <= todayDayKey() && until > todayDayKey());

/** The challenges that a banner offers. Staff may have left an option empty. */
export const offeredChallengeIds = ({ challengeOptions }: ChallengeBanner): string[] =>
  (challengeOptions ?? []).flatMap(({ challengeId }) => challengeId || []);
