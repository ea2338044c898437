import { h } from '@stencil/core';
import { translate } from '../../../global/translations/translate';

/** A form's row for a phone that lets the application show no notifications. */
export const renderPermissionWarning = () => (
  <ion-item key="warning" color="danger">
    <ion-icon slot="start" name="warning" aria-hidden="true" />
    <ion-label class="ion-text-wrap">{translate('UPDATE_REMINDER')}</ion-label>
  </ion-item>
);
