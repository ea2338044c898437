import { type FunctionalComponent, h } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';

interface PeriodHeaderProps {
  title?: string;
  /** Below it, such as the year that it lies in. */
  note?: string;
  /** An arrow without somewhere to go is invisible. */
  previous?: () => void;
  next?: () => void;
  /** Stands in place of the forward arrow. */
  close?: () => void;
}

const renderButton = (icon: string, label: string, onClick?: () => void) => (
  <ion-button key={icon} fill="clear" aria-label={label} disabled={!onClick} onClick={onClick}>
    <ion-icon slot="icon-only" name={icon} aria-hidden="true" />
  </ion-button>
);

/** The name of a period between the arrows that lead to its neighbours. Its page lists period-header.css. */
export const PeriodHeader: FunctionalComponent<PeriodHeaderProps> = ({ title, note, previous, next, close }) => (
  <div class="kv-period-header">
    {renderButton('chevron-back', translate('PREVIOUS'), previous)}
    <h2 aria-live="polite">
      {title}
      {note && <small> {note}</small>}
    </h2>
    {close
      ? renderButton('close', translate('SHOW_WHOLE_MONTH'), close)
      : renderButton('chevron-forward', translate('NEXT'), next)}
  </div>
);
