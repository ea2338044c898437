import { type FunctionalComponent, h } from '@stencil/core';
import { translate } from '../../../global/translations/translate';

/** Marks a picture as that of a challenge. Its look is in challenge-card.css. */
export const ChallengeBadge: FunctionalComponent<{ label?: string }> = ({ label = translate('CHALLENGE', 1) }) => (
  <span class="kv-challenge-badge">{label}</span>
);
