import { h } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';
import { stepStore } from '../../../../stores/steps';

/** When steps last came in; nothing before any did. */
export const renderLastSynced = () =>
  stepStore.lastSync && (
    <small class="ion-text-center">
      {translate('LAST_SYNCED')}: {stepStore.lastSync}
    </small>
  );
