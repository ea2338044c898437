import { h } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';

/** Stands in a card that has nothing to show for its period. */
export const renderNoData = (icon: string, text = translate('NO_DATA_FOR_DATE_RANGE')) => (
  <kv-zero-state key="no-data" labelText={text}>
    <ion-icon slot="icon" name={icon} aria-hidden="true" />
  </kv-zero-state>
);
