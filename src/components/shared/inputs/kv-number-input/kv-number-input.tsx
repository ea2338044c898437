import { Component, Event, type EventEmitter, h, Prop, Watch } from '@stencil/core';
import { showErrorToast } from '../../../../global/toast/toast';
import { notANumber } from '../../../../global/translations/not-a-number';
import { numberToEdit, readNumber } from '../../../../global/translations/numbers';
import { keepTyping } from '../../../../global/ui/ask-before-discarding';
import { isBeingEdited } from '../form/typing';

/** A field for one number above zero. Whatever else is typed, the page's number comes back when the field is left. */
@Component({ tag: 'kv-number-input', styleUrl: 'kv-number-input.css' })
export class KvNumberInput {
  /** The field takes no input. */
  @Prop() disabled = false;

  /** The page's number, which follows what was typed. */
  @Prop() value?: number;

  /** What a screen reader calls the field. */
  @Prop() label?: string;

  /** A number was typed. */
  @Event() kvChange!: EventEmitter<{ value: number }>;

  private field?: HTMLInputElement;

  componentDidLoad() {
    // The page has the number as soon as it is typed, and the field is emptied each time.
    if (this.field) keepTyping(this.field);
    this.takeValue();
  }

  /** While somebody types, the text is theirs: the page may round or bound a number that is only half there. */
  @Watch('value')
  takeValue() {
    if (this.field && !isBeingEdited(this.field)) this.show();
  }

  private show() {
    if (this.field) this.field.value = numberToEdit(this.value);
  }

  private get typed() {
    return readNumber(this.field?.value ?? '') ?? 0;
  }

  private read = () => {
    if (this.typed > 0) this.kvChange.emit({ value: this.typed });
  };

  private leave = () => {
    if (this.field?.value.trim() && this.typed <= 0) void showErrorToast(notANumber());
    this.show();
  };

  render() {
    return (
      <input
        ref={(field) => {
          this.field = field;
        }}
        inputmode="decimal"
        autocomplete="off"
        aria-label={this.label}
        // Seen by nobody: the field is empty while it has the focus, and a screen reader is to say the number.
        placeholder={numberToEdit(this.value)}
        disabled={this.disabled}
        onFocus={({ target }) => ((target as HTMLInputElement).value = '')}
        onInput={this.read}
        onBlur={this.leave}
      />
    );
  }
}
