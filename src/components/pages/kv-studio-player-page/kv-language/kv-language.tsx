import type { RadioGroupCustomEvent } from '@ionic/core';
import { Component, Element, h, Prop } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';
import { closePopover } from '../../../../global/ui/popover';
import type { LanguageOption } from '../subtitles';

/** The subtitles of a class, in a popover that closes with the chosen language's code. */
@Component({ tag: 'kv-language', styleUrl: 'kv-language.css' })
export class KvLanguage {
  @Element() el!: HTMLElement;

  @Prop() kvLanguageOptions: LanguageOption[] = [];

  /** The code of the subtitles that are shown. */
  @Prop() language?: string;

  private choose = ({ detail }: RadioGroupCustomEvent<string>) => closePopover(this.el, detail.value);

  render() {
    return (
      <ion-list lines="none">
        <ion-list-header>{translate('SUBTITLES')}</ion-list-header>
        <ion-radio-group value={this.language} aria-label={translate('SUBTITLES')} onIonChange={this.choose}>
          {this.kvLanguageOptions.map(({ displayName, value }) => (
            <ion-item>
              <ion-radio value={value}>{displayName}</ion-radio>
            </ion-item>
          ))}
        </ion-radio-group>
      </ion-list>
    );
  }
}
