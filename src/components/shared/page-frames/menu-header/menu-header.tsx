import { h } from '@stencil/core';

/** The header of a page that the side menu leads to. */
export const renderMenuHeader = (title: string) => (
  <ion-header>
    <ion-toolbar>
      <ion-buttons slot="start">
        <ion-menu-button />
      </ion-buttons>
      <ion-title>{title}</ion-title>
    </ion-toolbar>
  </ion-header>
);
