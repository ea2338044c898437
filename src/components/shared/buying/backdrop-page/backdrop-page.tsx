import { type FunctionalComponent, h } from '@stencil/core';

interface BackdropPageProps {
  /** The buttons on either side of the logo. */
  start?: unknown;
  end?: unknown;
}

/** The frame of the pages that sell or grant access: the logo, and one column over a picture. Needs backdrop-page.css. */
export const BackdropPage: FunctionalComponent<BackdropPageProps> = ({ start, end }, children) => [
  <ion-header class="kv-backdrop-header ion-no-border">
    <ion-toolbar>
      <ion-buttons slot="start">{start}</ion-buttons>
      <kv-logo color="#FFF" />
      <ion-buttons slot="end">{end}</ion-buttons>
    </ion-toolbar>
  </ion-header>,
  <ion-content class="kv-backdrop">
    <div class="kv-backdrop-column">{children}</div>
  </ion-content>,
];
