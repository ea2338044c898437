import { type FunctionalComponent, h } from '@stencil/core';
import { type Challenge, challengeTitle } from '../../../../global/challenges/challenge';
import { translate } from '../../../../global/translations/translate';

interface ChallengeChoiceProps {
  challenge: Challenge;
  onChoose: () => unknown;
}

/** Makes a button of a challenge's card. */
export const ChallengeChoice: FunctionalComponent<ChallengeChoiceProps> = ({ challenge, onChoose }, card) => (
  <div key={challenge.id ?? undefined} class="kv-challenge-choice">
    {card}
    <button type="button" aria-label={challengeTitle(challenge)} onClick={onChoose} />
  </div>
);

/** An example has no days of its own. */
export const renderExample = (example: Challenge, onChoose: () => unknown) => (
  <ChallengeChoice challenge={example} onChoose={onChoose}>
    <kv-challenge-card challenge={example} hideDate hideProgress />
  </ChallengeChoice>
);

export const renderAddButton = (add: () => unknown) => (
  <ion-fab slot="fixed" vertical="bottom" horizontal="end">
    <ion-fab-button aria-label={translate('CREATE_A_CHALLENGE')} onClick={add}>
      <ion-icon name="add" aria-hidden="true" />
    </ion-fab-button>
  </ion-fab>
);

export const STOCK_PICTURE = '/assets/img/onboarding/activity-male.jpg';
