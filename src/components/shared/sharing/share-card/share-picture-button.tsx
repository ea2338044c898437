import { h } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';

/** The wide button under something that can be shared as a picture. */
export const renderSharePictureButton = (onClick: () => unknown, icon = 'share-social') => (
  <ion-button expand="block" onClick={onClick}>
    <ion-icon slot="start" name={icon} aria-hidden="true" />
    {translate('SHARE')}
  </ion-button>
);
