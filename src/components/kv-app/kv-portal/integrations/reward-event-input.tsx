import { Component, Event, type EventEmitter, Host, h, Prop } from '@stencil/core';

/** A labelled field of a reward platform's set-up: a text, an amount, or the choice between public and private. */
@Component({ tag: 'reward-event-input', styleUrl: 'reward-event-input.css' })
export class RewardEventInput {
  /** The heading. */
  @Prop() eventName?: string;

  @Prop() eventDescription?: string;

  @Prop() placeholder?: string;

  /** "radio" makes it the choice. */
  @Prop() inputType?: string;

  /** "input-amount" makes it the amount. */
  @Prop() inputClass?: string;

  /** Hides what is typed. */
  @Prop() masked = false;

  /** The text field's text, on every key. */
  @Event() inputValueChanged!: EventEmitter<string>;

  private renderField() {
    const { placeholder } = this;
    const label = this.eventName ?? this.eventDescription;
    if (this.inputClass === 'input-amount') {
      return <ion-input class="field amount" type="number" aria-label={label} placeholder={placeholder} />;
    }
    if (this.inputType === 'radio') {
      return (
        <ion-radio-group aria-label={label}>
          <ion-radio value="public">Public</ion-radio>
          <ion-radio value="private">Private</ion-radio>
        </ion-radio-group>
      );
    }
    return (
      <ion-input
        class="field"
        type={this.masked ? 'password' : 'text'}
        // Or the browser would fill in the administrator's own password.
        autocomplete={this.masked ? 'new-password' : 'off'}
        clearOnEdit={false}
        aria-label={label}
        placeholder={placeholder}
        onIonInput={({ detail }) => this.inputValueChanged.emit(detail.value ?? '')}
      />
    );
  }

  render() {
    return (
      <Host>
        <div class="label">
          {this.eventName && <h3>{this.eventName}</h3>}
          <p>{this.eventDescription}</p>
        </div>
        {this.renderField()}
      </Host>
    );
  }
}
