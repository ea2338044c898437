/**
 * The parts of a form: sections of rows, inside an element with the class "kv-form". Whoever shows one adds form.css to
 * their styles. The fields keep nothing themselves: what is typed is the page's to hold.
 */
import type { JSX as Kit } from '@ionic/core';
import { type FunctionalComponent, h } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';
import { type Options, Select } from '../select';
import { typing, typingNumber } from './typing';

/** Rows that belong together, under a heading. */
export const FormSection: FunctionalComponent<{ title?: unknown }> = ({ title }, rows) => (
  <section class="kv-form-section">
    {title && <h2>{title}</h2>}
    <div class="rows">{rows}</div>
  </section>
);

type InputHint = 'type' | 'inputmode' | 'autocomplete' | 'autocapitalize' | 'maxlength' | 'placeholder';

export interface TextFieldProps extends Pick<Kit.IonInput, InputHint> {
  label: string;
  value?: string | number | null;
  /** Hears every key, so that nothing is lost when a button is tapped next. Without it the field is only to be read. */
  onInput?: (text: string) => void;
  /** Marks the row; a `FormError` says why. */
  invalid?: boolean;
}

/** A line of text. Its children stand at the row's end. */
export const TextField: FunctionalComponent<TextFieldProps> = ({ onInput, invalid = false, value, ...input }, end) => (
  <ion-item key={input.label} class={{ 'kv-field': true, invalid }}>
    <ion-input
      {...input}
      labelPlacement="floating"
      clearOnEdit={false}
      readonly={!onInput}
      class={{ 'ion-invalid': invalid, 'ion-touched': invalid }}
      {...typing({ text: String(value ?? ''), onType: onInput })}
    />
    {end}
  </ion-item>
);

interface NumberFieldProps extends Pick<TextFieldProps, 'label' | 'placeholder' | 'maxlength'> {
  value?: number | null;
  /** Hears every number as it grows, and nothing while the field holds none. */
  onInput?: (value: number | undefined) => void;
  /** Hears the number when the field is left, where the "2" of a "200" would do harm. */
  onFinish?: (value: number | undefined) => void;
}

/** A number in the member's notation. Its children stand at the row's end. */
export const NumberField: FunctionalComponent<NumberFieldProps> = ({ onInput, onFinish, value, ...input }, end) => (
  <ion-item key={input.label} class="kv-field">
    <ion-input
      {...input}
      labelPlacement="floating"
      readonly={!onInput && !onFinish}
      {...typingNumber({ value, onType: onInput, onFinish })}
    />
    {end}
  </ion-item>
);

interface TextAreaProps extends Pick<TextFieldProps, 'label' | 'placeholder'> {
  value?: string | null;
  /** How high it starts; it grows with the text. */
  rows?: number;
  onInput: (text: string) => void;
}

/** Several lines of text. */
export const TextArea: FunctionalComponent<TextAreaProps> = ({ onInput, value, ...area }) => (
  <ion-item key={area.label} class="kv-field">
    <ion-textarea {...area} labelPlacement="floating" autoGrow {...typing({ text: value ?? '', onType: onInput })} />
  </ion-item>
);

interface SelectFieldProps<Value> {
  label: string;
  value?: Value | null;
  options: Options<Value>;
  onChange: (value: Value) => void;
  disabled?: boolean;
}

/** One of several values. */
export const SelectField = <Value,>(select: SelectFieldProps<Value>) => (
  <ion-item key={select.label} class="kv-field">
    <Select {...select} labelPlacement="floating" interfaceOptions={OPTIONS_LOOK} />
  </ion-item>
);

const OPTIONS_LOOK = { cssClass: 'kv-field-options' };

interface ChoicesRowProps<Value> {
  label: string;
  value?: readonly Value[] | null;
  options: Options<Value>;
  /** Without it the row is only to be read. */
  onChange?: (values: Value[]) => void;
  disabled?: boolean;
}

/** What each list of choices held when it was opened. */
const openedWith = new WeakMap<EventTarget, readonly unknown[]>();

/** Somebody else may have changed the value while the list stood open: only what was ticked or unticked counts. */
function choicesOver<Value>(current: readonly Value[], chosen: readonly Value[], opened: readonly unknown[]): Value[] {
  const kept = current.filter((value) => chosen.includes(value) || !opened.includes(value));
  return [...kept, ...chosen.filter((value) => !opened.includes(value) && !kept.includes(value))];
}

/** Any number of several values. */
export const ChoicesRow = <Value,>({ onChange, disabled, ...select }: ChoicesRowProps<Value>) => (
  <ion-item key={select.label} class="kv-field">
    <Select<Value, readonly Value[]>
      {...select}
      multiple
      interface="alert"
      labelPlacement="floating"
      disabled={disabled || !onChange}
      onClick={({ currentTarget }) => currentTarget && openedWith.set(currentTarget, select.value ?? [])}
      onChange={(values, field) =>
        onChange?.(choicesOver(select.value ?? [], values ?? [], openedWith.get(field) ?? select.value ?? []))
      }
    />
  </ion-item>
);

export interface LinkRowProps {
  label: string;
  icon?: string;
  /** Small print under the label. */
  note?: string | null;
  href?: string;
  onClick?: () => void;
  disabled?: boolean;
}

/** A row that leads on. Its children name their slot, "start" or "end". */
export const LinkRow: FunctionalComponent<LinkRowProps> = ({ label, icon, note, ...link }, slotted) => (
  <ion-item key={label} button detail {...link}>
    {icon && <ion-icon slot="start" name={icon} aria-hidden="true" />}
    <ion-label class="ion-text-wrap">
      {/* The kit's label would put a note that comes later above the text. */}
      <div>
        {label}
        {note && <div class="kv-quiet">{note}</div>}
      </div>
    </ion-label>
    {slotted}
  </ion-item>
);

/** Why the form was not accepted. A screen reader says it when it appears. */
export const FormError: FunctionalComponent<{ text?: string }> = ({ text }) =>
  text ? (
    <p key="error" class="kv-form-error" role="alert">
      {text}
    </p>
  ) : null;

/** For the end of a toolbar. */
export const renderSaveButton = (save: () => void) => (
  <ion-button color="primary" onClick={save}>
    {translate('SAVE')}
  </ion-button>
);

/** The header of an editor that is left with or without its changes. */
export const renderEditorHeader = (title: unknown, cancel: () => void, save: () => void) => (
  <ion-header>
    <ion-toolbar>
      <ion-buttons slot="start">
        <ion-button onClick={cancel}>{translate('CANCEL')}</ion-button>
      </ion-buttons>
      <ion-title class="kv-editor-title">
        <div>{title}</div>
      </ion-title>
      <ion-buttons slot="end">{renderSaveButton(save)}</ion-buttons>
    </ion-toolbar>
  </ion-header>
);

/**
 * Makes a form's `onSubmit`, which both its button and the Enter key cause. Keep it in a field of the component: while
 * one submit is under way, it lets no second one through.
 */
export function submitting(submit: () => Promise<unknown>): (event?: Event) => Promise<void> {
  let isUnderWay = false;
  return async (event) => {
    event?.preventDefault();
    if (isUnderWay) return;
    isUnderWay = true;
    await submit().finally(() => (isUnderWay = false));
  };
}
