import { Component, Element, Event, type EventEmitter, h, Prop, State, Watch } from '@stencil/core';
import { keepTyping } from '../../../../global/ui/ask-before-discarding';

/** A field for a code, with the button that applies it and the answer. */
@Component({ tag: 'kv-code-input', styleUrl: 'kv-code-input.css' })
export class KvCodeInput {
  @Element() el!: HTMLElement;

  @Prop() buttonText?: string;

  /** What the field holds. */
  @Prop({ mutable: true }) code?: string;

  @Prop() placeholder?: string;

  /** Why the last code was refused. */
  @Prop() errorText?: string;

  /** Takes the place of the form. */
  @Prop() successText?: string;

  /** A code is on its way. Only the sender knows when that ends: an answer may equal the last one, or never be asked for. */
  @Prop() loading = false;

  /** The refusal is about what the field holds. */
  @State() error = false;

  /** The member wants this code applied. Never for an empty field. */
  @Event() applyCode!: EventEmitter<{ code: string }>;

  componentWillLoad() {
    keepTyping(this.el);
    this.markRefusal();
  }

  @Watch('errorText')
  markRefusal() {
    this.error = Boolean(this.errorText);
  }

  private apply = (submit: Event) => {
    submit.preventDefault();
    const code = this.code?.trim();
    if (code && !this.loading) this.applyCode.emit({ code });
  };

  render() {
    if (this.successText) {
      return (
        // A status that comes with its text is heard by few screen readers.
        <ion-chip color="secondary" role="alert">
          <ion-icon name="checkmark" aria-hidden="true" />
          <ion-label>{this.successText}</ion-label>
        </ion-chip>
      );
    }
    return [
      <form class={{ refused: this.error }} onSubmit={this.apply}>
        <input
          class="referral-code-input"
          value={this.code}
          placeholder={this.placeholder}
          aria-label={this.placeholder}
          aria-invalid={String(this.error)}
          autocomplete="off"
          autocapitalize="off"
          spellcheck={false}
          onInput={({ target }) => (this.code = (target as HTMLInputElement).value)}
          onFocus={() => (this.error = false)}
        />
        <ion-button type="submit" color={this.error ? 'danger' : 'secondary'}>
          {this.loading && <ion-spinner slot="start" />}
          {this.buttonText}
        </ion-button>
      </form>,
      <p class="refusal" role="alert">
        {this.errorText}
      </p>,
    ];
  }
}
