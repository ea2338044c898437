import { Component, Event, type EventEmitter, h, Prop, Watch } from '@stencil/core';

/** A field for one number that never reports an empty or zero value: the last good one takes its place. */
@Component({ tag: 'kv-number-input', styleUrl: 'kv-number-input.css' })
export class KvNumberInput {
  /** The field takes no input. */
  @Prop() disabled = false;

  /** The number to show, and to come back to. */
  @Prop() value?: number;

  /** What a screen reader calls the field. */
  @Prop() label?: string;

  /** A number was typed, or the last good one came back. */
  @Event() kvChange!: EventEmitter<{ value: number }>;

  private field?: HTMLInputElement;
  private lastValidValue?: number;

  componentDidLoad() {
    this.takeValue();
  }

  @Watch('value')
  takeValue() {
    this.lastValidValue = this.value;
    this.show(this.value);
  }

  /** The field's text belongs to whoever types, so it is set here and not drawn anew with every key. */
  private show(value?: number) {
    if (this.field) this.field.value = String(value ?? '');
  }

  private read = () => {
    const text = this.field?.value;
    if (!text) return;
    const value = Number.parseFloat(text);
    if (!value || !Number.isFinite(Number(text))) {
      this.fallBack();
      return;
    }
    this.lastValidValue = value;
    this.kvChange.emit({ value });
  };

  private leave = () => {
    if (!this.field?.value) this.fallBack();
  };

  private fallBack() {
    this.show(this.lastValidValue);
    if (this.lastValidValue) this.kvChange.emit({ value: this.lastValidValue });
  }

  render() {
    return (
      <input
        ref={(field) => {
          this.field = field;
        }}
        type="tel"
        autocomplete="off"
        aria-label={this.label}
        disabled={this.disabled}
        onFocus={() => this.show(undefined)}
        onInput={this.read}
        onBlur={this.leave}
      />
    );
  }
}
