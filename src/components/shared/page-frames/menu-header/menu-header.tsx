import { h } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';

export const renderMenuButton = () => <ion-menu-button aria-label={translate('MENU_BUTTON')} />;

/** The header of a page that the side menu leads to. */
export const renderMenuHeader = (title: string) => (
  <ion-header>
    <ion-toolbar>
      <ion-buttons slot="start">{renderMenuButton()}</ion-buttons>
      <ion-title>{title}</ion-title>
    </ion-toolbar>
  </ion-header>
);
