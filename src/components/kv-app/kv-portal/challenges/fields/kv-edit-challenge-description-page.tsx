import { Component, Element, h, Prop, State } from '@stencil/core';
import type { Challenge } from '../../../../../global/challenges/challenge';
import { leavePage } from '../../../../../global/pages/leave-page';
import {
  emptyTranslationsByLanguage,
  type Language,
  type TextByLanguage,
} from '../../../../../global/translations/languages';
import { translate } from '../../../../../global/translations/translate';
import { keepTyping } from '../../../../../global/ui/ask-before-discarding';
import { renderSaveButton } from '../../../../shared/inputs/form/form';
import { DescriptionForm } from '../../../../shared/inputs/rich-text/description-form';
import { bytesOf, roomFor } from '../../../../shared/inputs/rich-text/text-room';
import { renderBackToolbar } from '../../../../shared/page-frames/back-header/back-header';
import { renderFooter } from '../builder-footer';
import { editingLanguage } from './field-parts';

/** A challenge's description, one language at a time. Every way out keeps the texts. */
@Component({ tag: 'kv-edit-challenge-description-page', styleUrl: '../builder.css' })
export class KvEditChallengeDescriptionPage {
  @Element() el!: HTMLElement;

  @Prop() challenge?: Pick<Challenge, 'description'>;

  /** What the text is, for the title. */
  @Prop() field = '';

  /** Gets the texts of all languages when the page is left. */
  @Prop() callback?: (description: TextByLanguage) => void;

  @State() selectLanguage: Language = editingLanguage();

  private texts = emptyTranslationsByLanguage();

  componentWillLoad() {
    keepTyping(this.el);
    const texts = { ...this.texts, ...this.challenge?.description };
    const language = this.selectLanguage;
    // The English text is there to be translated, unless its photos would not fit in twice.
    if (!texts[language] && texts.en && bytesOf(texts.en) <= roomFor(language, texts)) texts[language] = texts.en;
    this.texts = texts;
  }

  /** Also by the device's back button. */
  disconnectedCallback() {
    this.callback?.(this.texts);
  }

  private save = () => {
    this.callback?.(this.texts);
    void leavePage(this.el);
  };

  render() {
    return [
      <ion-header>
        {renderBackToolbar(translate('EDIT_FIELD', { field: this.field }), '/', renderSaveButton(this.save))}
      </ion-header>,
      <ion-content>
        <DescriptionForm
          texts={this.texts}
          language={this.selectLanguage}
          onLanguage={(language) => (this.selectLanguage = language)}
          onText={(language, html) => (this.texts = { ...this.texts, [language]: html })}
        />
      </ion-content>,
      renderFooter(<ion-button onClick={this.save}>{translate('SAVE')}</ion-button>),
    ];
  }
}
