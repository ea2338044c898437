import { h } from '@stencil/core';

/** The round button that floats over a list and adds to it. It belongs directly inside the `ion-content`. */
export const renderAddFab = (label: string, add: () => unknown, disabled = false) => (
  <ion-fab slot="fixed" vertical="bottom" horizontal="end">
    <ion-fab-button aria-label={label} disabled={disabled} onClick={add}>
      <ion-icon name="add" aria-hidden="true" />
    </ion-fab-button>
  </ion-fab>
);
