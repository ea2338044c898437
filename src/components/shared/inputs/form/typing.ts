/**
 * The one rule of all fields: what somebody is typing is never replaced, and never reported twice. So a page's text
 * reaches a field through here and not as its `value`, which every drawing would write again.
 */
import { notANumber } from '../../../../global/translations/not-a-number';
import { numberToEdit, readNumber } from '../../../../global/translations/numbers';
import { discardQuestion } from '../../../../global/ui/discard-question';

type Field = HTMLIonInputElement | HTMLIonTextareaElement;

interface FieldState {
  /** The text that the page has for the field. */
  given: string;
  /** The text that the page knows of: it came from there, or was reported. */
  known: string;
  /** The page's text came while somebody was in the field, and waits until it is left. */
  isLate?: boolean;
}

const states = new WeakMap<Field, FieldState>();

const textOf = (field: Field) => String(field.value ?? '');

/** Whether somebody is in the field. */
export const isBeingEdited = (field: Element): boolean => field.contains(document.activeElement);

interface Typing {
  /** The text that the page has for the field. */
  text: string;
  /** Hears every key. */
  onType?: (text: string) => void;
  /** Hears a finished text, when the field is left or on Enter. May answer why it can't be taken: the field says so. */
  onFinish?: (text: string) => string | undefined;
  /** The page may reject or reshape a finished text, so a field that is left shows what the page has. */
  isChecked?: boolean;
}

/** What an `ion-input` or `ion-textarea` gets in place of a `value` and listeners. */
export const typing = ({ text, onType, onFinish, isChecked }: Typing) => ({
  ref: (field?: Field) => field && give(field, text),
  onIonInput: ({ target }: Event) => {
    const field = target as Field;
    complain(field, undefined);
    onType?.(textOf(field));
  },
  onIonChange: ({ target }: Event) => {
    const field = target as Field;
    if (!onFinish) return;
    const question = discardQuestion();
    if (!question) return finish(field, onFinish);
    // It has taken the focus out of the field, and gives it back. Only who stays has finished the text.
    const text = textOf(field);
    void question.then((isDiscarded) => {
      if (isDiscarded) return;
      field.value = text;
      finish(field, onFinish);
    });
  },
  onIonBlur: ({ target }: Event) => {
    const field = target as Field;
    const state = states.get(field);
    if (state && !field.errorText && (isChecked || state.isLate)) show(field, state.given);
  },
});

function give(field: Field, text: string) {
  const state = states.get(field);
  if (state?.given === text) return;
  if (!state || !(isBeingEdited(field) || field.errorText)) show(field, text);
  else Object.assign(state, { given: text, isLate: textOf(field) !== text });
}

function show(field: Field, text: string) {
  states.set(field, { given: text, known: text });
  field.value = text;
  complain(field, undefined);
}

/** The kit announces a change again when a field is left whose text was put back meanwhile. */
function finish(field: Field, report: NonNullable<Typing['onFinish']>) {
  const state = states.get(field);
  const text = textOf(field);
  if (!state || state.known === text) return;
  const complaint = report(text);
  if (!complaint) Object.assign(state, { known: text, isLate: false });
  complain(field, complaint);
}

function complain(field: Field, complaint: string | undefined) {
  if (field.errorText === complaint) return;
  field.errorText = complaint;
  for (const name of ['ion-invalid', 'ion-touched']) field.classList.toggle(name, Boolean(complaint));
}

export interface NumberTyping {
  value?: number | null;
  /** Hears every number as it grows, and nothing while the field holds none. */
  onType?: (value: number | undefined) => void;
  /** Hears a finished number, and nothing for a field that was emptied. What is no number is not reported. */
  onFinish?: (value: number | undefined) => void;
  /** Why a finished number can't be taken. The field says so, and doesn't report it. */
  objectTo?: (value: number) => string | undefined;
  /** It may lie below zero. */
  isSigned?: boolean;
}

/** The same for a number, in the member's notation. What is none stays to be put right, and the field says so. */
export function typingNumber({ value, onType, onFinish, objectTo, isSigned }: NumberTyping) {
  const read = (text: string) => {
    const typed = readNumber(text);
    return typed === undefined || typed >= 0 || isSigned ? typed : undefined;
  };
  return {
    inputmode: 'decimal' as const,
    ...typing({
      text: numberToEdit(value),
      isChecked: true,
      onType: (text) => onType?.(read(text)),
      onFinish: (text) => {
        const finished = read(text);
        if (finished === undefined && text.trim()) return notANumber();
        const objection = finished === undefined ? undefined : objectTo?.(finished);
        if (!objection) onFinish?.(finished);
        return objection;
      },
    }),
  };
}
