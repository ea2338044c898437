import type { ContentEnvironment } from '../../packages/kv-api';
import type { TextByLanguage } from '../translations/languages';

export const BANNER_ENVIRONMENTS = ['prod', 'beta', 'alpha', 'dev'];

/** Invites members to join one of a few challenges. Days are "yyyy-MM-dd". */
export interface ChallengeBanner {
  id: string | null;
  /** The environments in which the banner shows. */
  active: ContentEnvironment[];
  challengeOptions: { challengeId: string }[];
  showJoinChallengeBanner: string | null;
  challengeStartDate: string | null;
  hideJoinChallengeBanner: string | null;
  backgroundImageUrl: string | null;
  learnMoreUrl: string | null;
  title: TextByLanguage;
  description: TextByLanguage;
}
