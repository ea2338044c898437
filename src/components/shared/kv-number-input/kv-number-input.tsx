import { Component, Element, Event, type EventEmitter, h, Prop, Watch } from '@stencil/core';

/** A field for one number that never reports an empty or zero value: the last good one takes its place. */
@Component({ tag: 'kv-number-input', styleUrl: 'kv-number-input.css' })
export class KvNumberInput {
  @Element() el!: HTMLKvNumberInputElement;

  @Prop() disabled = false;

  @Prop() value?: number;

  /** A number was typed, or the last good one came back. */
  @Event() kvChange!: EventEmitter<{ value: number }>;

  private lastValidValue?: number;

  componentWillLoad() {
    this.lastValidValue = this.value;
  }

  /** The field's text belongs to whoever types, so it is set here and not drawn anew with every key. */
  componentDidLoad() {
    this.show(this.value);
  }

  @Watch('value')
  takeValue() {
    this.lastValidValue = this.value;
    this.show(this.value);
  }

  private get field() {
    return this.el.querySelector('input') as HTMLInputElement;
  }

  private show(value?: number) {
    this.field.value = value === undefined || value === null ? '' : String(value);
  }

  private read = () => {
    const text = this.field.value;
    if (text === '') return;
    if (!Number(text)) {
      this.fallBack();
      return;
    }
    const value = Number.parseFloat(text);
    this.lastValidValue = value;
    this.kvChange.emit({ value });
  };

  private empty = () => {
    this.field.value = '';
  };

  private leave = () => {
    if (this.field.value === '') this.fallBack();
  };

  private fallBack() {
    this.show(this.lastValidValue);
    if (this.lastValidValue !== undefined) this.kvChange.emit({ value: this.lastValidValue });
  }

  render() {
    return (
      <input
        type="tel"
        inputmode="decimal"
        aria-label={this.el.getAttribute('aria-label') ?? undefined}
        disabled={this.disabled}
        onFocus={this.empty}
        onInput={this.read}
        onBlur={this.leave}
      />
    );
  }
}
