/**
 * The rows of a content editor, for a `FormSection`. Unlike a member's `TextField` they report a finished edit, on
 * leaving the field or on Enter, because many editors write each one at once.
 */
import { type FunctionalComponent, h } from '@stencil/core';
import { format } from 'date-fns';
import { pickFieldDate, toPickerDate } from '../../../../global/ui/date-popover';
import { LinkRow } from '../../../shared/inputs/form/form';
import { typing, typingNumber } from '../../../shared/inputs/form/typing';

export { DateField } from '../../../shared/inputs/date-field/date-field';
export { ChoicesRow, FormError, FormSection, LinkRow, SelectField } from '../../../shared/inputs/form/form';

interface RowProps<Value, Reported = Value> {
  label: string;
  value?: Value | null;
  /** Without it the row is only to be read. */
  onChange?: (value: Reported) => void;
  disabled?: boolean;
}

interface TextRowProps extends RowProps<string> {
  placeholder?: string;
  /** Makes it a text area, which starts this high and grows. */
  rows?: number;
  /** The editor may refuse or reshape the text, so the field goes back to what the document holds. */
  isChecked?: boolean;
  /** Why a finished text can't be taken. The field says so, and doesn't report it. */
  objectTo?: (text: string) => string | undefined;
}

/** Its children stand at the row's end. */
export const TextRow: FunctionalComponent<TextRowProps> = (
  { onChange, rows, isChecked, objectTo, value, ...input },
  end,
) => {
  const report = (text: string) => objectTo?.(text) ?? void onChange?.(text);
  const field = {
    ...input,
    labelPlacement: 'stacked',
    readonly: !onChange,
    ...typing({ text: value ?? '', isChecked, onFinish: report }),
  } as const;
  return (
    <ion-item key={input.label} class="kv-field">
      {rows ? <ion-textarea {...field} rows={rows} autoGrow /> : <ion-input {...field} />}
      {end}
    </ion-item>
  );
};

interface NumberRowProps extends RowProps<number, number | undefined> {
  placeholder?: string;
  /** Decimals are cut off. */
  isWhole?: boolean;
  /** It may lie below zero. */
  isSigned?: boolean;
}

/** Reports nothing as its value when it was emptied, which a save leaves out: set null to clear a stored number. */
export const NumberRow: FunctionalComponent<NumberRowProps> = (
  { onChange, isWhole, isSigned, value, ...input },
  slotted,
) => {
  const report = (typed?: number) => onChange?.(isWhole && typed !== undefined ? Math.trunc(typed) : typed);
  return (
    <ion-item key={input.label} class="kv-field">
      <ion-input
        {...input}
        labelPlacement="stacked"
        readonly={!onChange}
        {...typingNumber({ value, onFinish: report, isSigned })}
      />
      {slotted}
    </ion-item>
  );
};

interface TickRowProps extends RowProps<boolean> {
  /** Small print under the label. */
  note?: string | false;
  /** A switch in place of the box. */
  isSwitch?: boolean;
}

export const TickRow: FunctionalComponent<TickRowProps> = ({ label, note, value, onChange, disabled, isSwitch }) => {
  const control = {
    checked: Boolean(value),
    disabled: disabled || !onChange,
    onIonChange: ({ detail }: CustomEvent<{ checked: boolean }>) => onChange?.(detail.checked),
  };
  const text = [label, note && <div class="kv-quiet">{note}</div>];
  return (
    <ion-item key={label}>
      {isSwitch ? (
        <ion-toggle {...control}>{text}</ion-toggle>
      ) : (
        <ion-checkbox {...control} labelPlacement="end" justify="start">
          {text}
        </ion-checkbox>
      )}
    </ion-item>
  );
};

/** A date with its time, in milliseconds; `DateField` is for a day. A cancelled picker reports nothing. */
export const MomentRow: FunctionalComponent<RowProps<number>> = ({ label, value, onChange, disabled }) => {
  const pick = async () => {
    const picked = await pickFieldDate(value, 'date-time');
    // The picker keeps the offset that it started with, also for a day on the other side of a change of clocks.
    if (picked) onChange?.(new Date(picked.slice(0, 'yyyy-MM-ddTHH:mm'.length)).getTime());
  };
  return (
    <LinkRow label={label} icon="calendar-outline" disabled={disabled} onClick={pick}>
      <span slot="end">{typeof value === 'number' ? format(toPickerDate(value), 'PP p') : 'Not set'}</span>
    </LinkRow>
  );
};

/** Short rows side by side, as far as there is room. */
export const RowGroup: FunctionalComponent = (_, rows) => <div class="kv-row-group">{rows}</div>;
