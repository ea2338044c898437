/*
 * Draws the centred button with which a member signs out.
 */
import { h } from '@stencil/core';
import { translate } from '../../../global/translations/translate';

/**
 * The click handler calls `signOut` without arguments, so the event is not passed on.
 */
export const renderSignOutButton = (signOut: () => void) => (
  <div class="ion-text-center">
    <ion-button fill="outline" color="danger" onClick={() => signOut()}>
      {translate('SIGN_OUT')}
    </ion-button>
  </div>
);
