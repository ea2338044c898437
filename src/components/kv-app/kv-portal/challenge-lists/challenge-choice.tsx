import { h } from '@stencil/core';
import type { StoredChallenge } from '../../../../global/challenges/challenge';
import { translate } from '../../../../global/translations/translate';

/** An example has no days of its own. */
export const renderExample = (example: StoredChallenge, choose: () => unknown) => (
  <kv-challenge-card key={example.id} challenge={example} hideDate hideProgress onClick={choose} />
);

export const renderAddButton = (add: () => unknown) => (
  <ion-fab slot="fixed" vertical="bottom" horizontal="end">
    <ion-fab-button aria-label={translate('CREATE_A_CHALLENGE')} onClick={add}>
      <ion-icon name="add" aria-hidden="true" />
    </ion-fab-button>
  </ion-fab>
);

export const STOCK_PICTURE = '/assets/img/onboarding/activity-male.jpg';
