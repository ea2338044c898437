import { Component, Element, h, Prop, State } from '@stencil/core';
import { leavePage } from '../../../../global/pages/leave-page';
import {
  emptyTranslationsByLanguage,
  type Language,
  SUPPORTED_LANGUAGES,
  type TextByLanguage,
} from '../../../../global/translations/languages';
import { translate } from '../../../../global/translations/translate';
import { keepTyping } from '../../../../global/ui/ask-before-discarding';
import { renderBackToolbar } from '../../page-frames/back-header/back-header';
import { FormSection, renderSaveButton, TextField } from '../form/form';

/** One text in every language. Whoever opened the page hears of each change, so leaving it has nothing to save. */
@Component({ tag: 'kv-edit-translations-page', styleUrl: '../form/form.css' })
export class KvEditTranslationsPage {
  @Element() el!: HTMLElement;

  /** What the text is, for the title. */
  @Prop() field = '';

  /** The texts to start from. */
  @Prop() translations?: Partial<TextByLanguage>;

  /** Hears the texts of all languages after every change. `takeTexts` makes one. */
  @Prop() callback?: (texts: TextByLanguage) => void;

  @State() editTranslations = emptyTranslationsByLanguage();

  componentWillLoad() {
    keepTyping(this.el);
    this.editTranslations = { ...this.editTranslations, ...this.translations };
  }

  private change(language: Language, text: string) {
    this.editTranslations = { ...this.editTranslations, [language]: text };
    this.callback?.(this.editTranslations);
  }

  render() {
    const save = renderSaveButton(() => leavePage(this.el));
    return [
      <ion-header>{renderBackToolbar(translate('EDIT_FIELD', { field: this.field }), '/', save)}</ion-header>,
      <ion-content>
        <div class="kv-form">
          <FormSection>
            {SUPPORTED_LANGUAGES.map((language) => (
              <TextField
                label={`${translate(language)} (${language})`}
                placeholder={translate('ENTER_TRANSLATION')}
                value={this.editTranslations[language]}
                onInput={(text) => this.change(language, text)}
              />
            ))}
          </FormSection>
        </div>
      </ion-content>,
    ];
  }
}
