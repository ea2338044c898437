import { Component, Element, Host, h, Prop } from '@stencil/core';
import { toLocalIsoWithOffset } from '../../../../global/clock/days';
import { translate } from '../../../../global/translations/translate';
import { closePopover } from '../../../../global/ui/popover';
import { nameParts } from './name-parts';

/** A date picker in a popover, which closes with the picked value, or with nothing when the date was left as it was. */
@Component({ tag: 'kv-date', styleUrl: 'kv-date.css' })
export class KvDate {
  @Element() el!: HTMLElement;

  /** The value to start from; now when it is empty. */
  @Prop() dateString?: string;

  /** What can be picked, such as "date" or "date-time". */
  @Prop() presentation?: HTMLIonDatetimeElement['presentation'];

  private currentDateTime = toLocalIsoWithOffset();
  private newDate?: string;
  private stopNaming?: () => void;

  componentDidLoad() {
    const picker = this.el.querySelector('ion-datetime');
    if (picker) this.stopNaming = nameParts(picker);
  }

  disconnectedCallback() {
    this.stopNaming?.();
  }

  private pick = (event: CustomEvent<{ value?: string | string[] | null }>) => {
    const { value } = event.detail;
    if (typeof value === 'string') this.newDate = value;
  };

  /** Without a date to start from, what the picker shows is a change. */
  private save = () => closePopover(this.el, this.newDate ?? (this.dateString ? undefined : this.currentDateTime));

  render() {
    return (
      <Host>
        <ion-datetime
          // By it the kit finds where the focus can go on after the last button.
          class="ion-focusable"
          size="cover"
          value={this.dateString || this.currentDateTime}
          presentation={this.presentation}
          // Thailand counts its years from another one; no other date of ours does.
          locale={`${document.documentElement.lang || 'en'}-u-ca-gregory`}
          onIonChange={this.pick}
        >
          <span slot="time-label">{translate('TIME')}</span>
        </ion-datetime>
        <ion-toolbar>
          <ion-buttons slot="end">
            <ion-button class="cancel" onClick={() => closePopover(this.el)}>
              {translate('CANCEL')}
            </ion-button>
            <ion-button onClick={this.save}>{translate('SAVE')}</ion-button>
          </ion-buttons>
        </ion-toolbar>
      </Host>
    );
  }
}
