import type { PickerColumnChangeEventDetail } from '@ionic/core';
import { Component, Element, Host, h, Prop } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';
import { closeModal } from '../../../../global/ui/modals';
import { integerRange } from '../../../../global/utils/lists';

/** A wheel of whole numbers, for `presentModal`. */
@Component({ tag: 'kv-number-picker', styleUrl: 'kv-number-picker.css' })
export class KvNumberPicker {
  @Element() el!: HTMLKvNumberPickerElement;

  /** What the number is for. */
  @Prop() label = '';

  @Prop() min = 0;

  @Prop() max = 0;

  /** Where the wheel starts; at its nearer end when it doesn't have this number. */
  @Prop() value = 0;

  /** The text of a number on the wheel. */
  @Prop() describe: (value: number) => string = String;

  /** Hears the number unless the member cancels. */
  @Prop() picked?: (value: number) => void;

  private shown = 0;

  componentWillLoad() {
    this.shown = Math.min(Math.max(this.value, this.min), this.max);
  }

  private turn = ({ detail }: CustomEvent<PickerColumnChangeEventDetail>) => {
    this.shown = Number(detail.value);
  };

  private finish = () => {
    this.picked?.(this.shown);
    void closeModal(this.el);
  };

  render() {
    return (
      <Host>
        <header>
          <ion-button fill="clear" onClick={() => closeModal(this.el)}>
            {translate('CANCEL')}
          </ion-button>
          <h2>{this.label}</h2>
          <ion-button fill="clear" onClick={this.finish}>
            {translate('DONE')}
          </ion-button>
        </header>
        <ion-picker>
          <ion-picker-column aria-label={this.label} value={this.shown} onIonChange={this.turn}>
            {integerRange(this.min, this.max).map((number) => (
              <ion-picker-column-option value={number}>{this.describe(number)}</ion-picker-column-option>
            ))}
          </ion-picker-column>
        </ion-picker>
      </Host>
    );
  }
}
