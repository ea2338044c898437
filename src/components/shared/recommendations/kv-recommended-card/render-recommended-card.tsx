import { h } from '@stencil/core';
import { getRecommendedCardOptions, getStartedCardOptions } from '../../../../global/recommendations/recommended-card';

/** A member whose choice has left the content is invited to the questionnaire, and can still choose again. */
export const renderRecommendedCard = (...choices: Parameters<typeof getRecommendedCardOptions>) => (
  <kv-recommended-card
    options={getRecommendedCardOptions(...choices) ?? { ...getStartedCardOptions(), showEllipsis: true }}
  />
);
