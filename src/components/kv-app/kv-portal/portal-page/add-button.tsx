import { h } from '@stencil/core';

/** The main action of a list, at the end of its toolbar. */
export const renderAddButton = (label: string, onClick: () => void) => (
  <ion-button fill="solid" color="primary" shape="round" aria-label={label} onClick={onClick}>
    <ion-icon slot="icon-only" name="add" aria-hidden="true" />
  </ion-button>
);
