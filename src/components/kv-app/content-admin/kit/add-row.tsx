import { type FunctionalComponent, h } from '@stencil/core';

/** The last row of a list in a form, which adds an entry. */
export const AddRow: FunctionalComponent<{ label: string; onClick: () => void }> = ({ label, onClick }) => (
  <ion-item key={label} button detail={false} onClick={onClick}>
    <ion-icon slot="start" name="add-circle" aria-hidden="true" />
    <ion-label>{label}</ion-label>
  </ion-item>
);
