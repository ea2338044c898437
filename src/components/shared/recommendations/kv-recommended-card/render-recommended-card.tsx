import { h } from '@stencil/core';
import {
  type CardMember,
  getRecommendedCardOptions,
  getStartedCardOptions,
  getSuggestedCardOptions,
} from '../../../../global/recommendations/recommended-card';
import type { ContentCollection } from '../../../../packages/kv-api';

/** Where the content lacks what the member chose, they see what suits their answers, and can choose again. */
export function renderRecommendedCard(collections: ContentCollection[], member: CardMember) {
  const hasAnswered = !!member.account.onboardingChoice;
  const instead = () => (hasAnswered ? getSuggestedCardOptions(collections, member) : getStartedCardOptions());
  return (
    <kv-recommended-card
      options={getRecommendedCardOptions(collections, member) ?? { ...instead(), showEllipsis: true }}
    />
  );
}
