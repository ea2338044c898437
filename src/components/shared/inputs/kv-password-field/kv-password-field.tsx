import { Component, Event, type EventEmitter, h, Prop, State } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';
import { TextField } from '../form/form';

/** A form's row for a password, with an eye that shows what was typed. */
@Component({ tag: 'kv-password-field', styleUrl: 'kv-password-field.css' })
export class KvPasswordField {
  @Prop() label = '';

  @Prop() value = '';

  /** Tells password managers to suggest one instead of filling in the one that they know. */
  @Prop() isNew = false;

  /** Marks the row. */
  @Prop() invalid = false;

  @State() isShown = false;

  /** The text after every key. */
  @Event({ bubbles: false }) typed!: EventEmitter<string>;

  render() {
    return (
      <TextField
        label={this.label}
        value={this.value}
        invalid={this.invalid}
        type={this.isShown ? 'text' : 'password'}
        autocomplete={this.isNew ? 'new-password' : 'current-password'}
        onInput={(text) => this.typed.emit(text)}
      >
        <ion-button
          slot="end"
          fill="clear"
          color="medium"
          aria-label={this.isShown ? translate('HIDE_PASSWORD') : translate('SHOW_PASSWORD')}
          onClick={() => (this.isShown = !this.isShown)}
        >
          <ion-icon slot="icon-only" name={this.isShown ? 'eye-off' : 'eye'} aria-hidden="true" />
        </ion-button>
      </TextField>
    );
  }
}
