import type { JSX as Kit } from '@ionic/core';
import { h } from '@stencil/core';
import { translate } from '../../../global/translations/translate';

/** Each value with its label, in the order shown. */
export type Options<Value> = readonly (readonly [Value, string | undefined])[];

interface SelectProps<Value, Chosen> extends Omit<Kit.IonSelect, 'value'> {
  'aria-label'?: string;
  options: Options<Value>;
  /** With `multiple`, a list. */
  value?: Chosen | null;
  /** Comes before the options do. */
  onClick?: (tap: MouseEvent) => void;
  /** Also gets the field itself. */
  onChange?: (chosen: Chosen, field: EventTarget) => void;
}

/** A choice from a list, in a popover unless told otherwise. As a form's row it is a `SelectField` or a `ChoicesRow`. */
export const Select = <Value, Chosen = Value>({ options, value, onChange, ...look }: SelectProps<Value, Chosen>) => (
  <ion-select
    interface="popover"
    okText={translate('OK')}
    cancelText={translate('CANCEL')}
    {...look}
    value={value ?? undefined}
    onIonChange={({ detail, target }) => onChange?.(detail.value, target)}
  >
    {options.map(([option, text]) => (
      <ion-select-option key={String(option)} value={option}>
        {text}
      </ion-select-option>
    ))}
  </ion-select>
);
