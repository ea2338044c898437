import { Component, Element, h, Prop, State } from '@stencil/core';
import type { Challenge } from '../../../../../global/challenges/challenge';
import { leavePage } from '../../../../../global/pages/leave-page';
import type { Language, TextByLanguage } from '../../../../../global/translations/languages';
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

  /** Gets what was typed, by language, when the page is left. */
  @Prop() callback?: (description: Partial<TextByLanguage>) => void;

  @State() selectLanguage: Language = editingLanguage();

  private texts: Partial<TextByLanguage> = {};
  private typed: Partial<TextByLanguage> = {};

  componentWillLoad() {
    keepTyping(this.el);
    const texts = { ...this.challenge?.description };
    const language = this.selectLanguage;
    // The English text is there to be translated, unless its photos would not fit in twice.
    if (!texts[language] && texts.en && bytesOf(texts.en) <= roomFor(language, texts)) texts[language] = texts.en;
    this.texts = texts;
  }

  disconnectedCallback() {
    this.handBack();
  }

  private handBack() {
    if (Object.keys(this.typed).length) this.callback?.(this.typed);
    this.typed = {};
  }

  private write(language: Language, html: string) {
    this.texts = { ...this.texts, [language]: html };
    this.typed = { ...this.typed, [language]: html };
  }

  private save = () => {
    this.handBack();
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
          onText={(language, html) => this.write(language, html)}
        />
      </ion-content>,
      renderFooter(<ion-button onClick={this.save}>{translate('SAVE')}</ion-button>),
    ];
  }
}
