import { type FunctionalComponent, h } from '@stencil/core';
import { type Challenge, challengeTitle } from '../../../../global/challenges/challenge';
import { translate } from '../../../../global/translations/translate';
import { renderCardLink, renderCardMenu, renderCover } from '../../catalogue/picture-card/picture-card';
import { ChallengeBadge } from '../challenge-badge';

interface ChallengeCardProps {
  challenge: Pick<Challenge, 'title' | 'backgroundImageUrl'>;
  /** Without an address the card is a button, whose tap is for its surroundings to hear. */
  href?: string;
  /** The line under the title. */
  status?: string | null;
  /** The member hasn't joined yet. */
  invites?: boolean;
  /** Opens what else can be done with the challenge. */
  onOptions?: () => void;
}

/** The look of every way into a challenge: banner, invitation and joined challenge. Children stand at its foot. */
export const ChallengeCard: FunctionalComponent<ChallengeCardProps> = (
  { challenge, href, status, invites, onOptions },
  children,
) => (
  <div class="kv-picture-card banner kv-challenge-entry">
    {renderCover(challenge.backgroundImageUrl)}
    <ChallengeBadge />
    <h3>{challengeTitle(challenge)}</h3>
    <div class="foot">
      <p>{status}</p>
      {invites && (
        <p class="join">
          {translate('JOIN_CHALLENGE')}
          <ion-icon name="arrow-forward" aria-hidden="true" />
        </p>
      )}
    </div>
    {children}
    {href && href !== '#' ? (
      renderCardLink(href, challengeTitle(challenge))
    ) : (
      <button class="opener" type="button" aria-label={challengeTitle(challenge)} />
    )}
    {onOptions && renderCardMenu(translate('JOIN_OR_DECLINE_CHALLENGE'), onOptions)}
  </div>
);

export const renderChallengeCardPlaceholder = () => (
  <div key="placeholder" class="kv-picture-card kv-challenge-entry kv-skeleton" />
);
