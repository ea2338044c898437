import { Component, Element, h, Prop, State } from '@stencil/core';
import { leavePage } from '../../../../global/pages/leave-page';
import { type Language, SUPPORTED_LANGUAGES, type TextByLanguage } from '../../../../global/translations/languages';
import { translate } from '../../../../global/translations/translate';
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

  /** Hears after every change the texts that were edited here: somebody else may be writing the others. */
  @Prop() callback?: (texts: Partial<TextByLanguage>) => void;

  @State() edited: Partial<TextByLanguage> = {};

  private change(language: Language, text: string) {
    this.edited = { ...this.edited, [language]: text };
    this.callback?.(this.edited);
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
                value={this.edited[language] ?? this.translations?.[language]}
                onInput={(text) => this.change(language, text)}
              />
            ))}
          </FormSection>
        </div>
      </ion-content>,
    ];
  }
}
