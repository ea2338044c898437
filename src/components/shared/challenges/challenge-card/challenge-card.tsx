import { type FunctionalComponent, h } from '@stencil/core';
import { type Challenge, challengeTitle } from '../../../../global/challenges/challenge';
import { translate } from '../../../../global/translations/translate';
import { renderCardLink, renderCardMenu, renderCover } from '../../catalogue/picture-card/picture-card';

interface ChallengeCardProps {
  challenge: Pick<Challenge, 'title' | 'backgroundImageUrl'>;
  href: string;
  /** The line under the title. */
  status?: string | null;
  /** The member hasn't joined yet. */
  invites?: boolean;
  /** Opens what else can be done with the challenge. */
  onOptions?: () => void;
}

/** The look of every way into a challenge: banner, invitation and joined challenge. */
export const ChallengeCard: FunctionalComponent<ChallengeCardProps> = ({
  challenge,
  href,
  status,
  invites,
  onOptions,
}) => (
  <div class="kv-picture-card banner kv-challenge-entry">
    {renderCover(challenge.backgroundImageUrl)}
    <span class="kv-new-badge">{translate('CHALLENGE', 1)}</span>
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
    {renderCardLink(href, challengeTitle(challenge))}
    {onOptions && renderCardMenu('Join or Decline Challenge', onOptions)}
  </div>
);
