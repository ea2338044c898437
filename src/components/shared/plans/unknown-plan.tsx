import { h } from '@stencil/core';
import { translate } from '../../../global/translations/translate';

/** Only an old or mistyped address leads to a plan that doesn't exist. */
export const renderUnknownPlan = () => (
  <kv-zero-state labelText={translate('PLAN_NOT_AVAILABLE')}>
    <ion-button slot="button" fill="outline" href="/goals">
      {translate('EXPLORE_OTHER_PLANS')}
    </ion-button>
  </kv-zero-state>
);
