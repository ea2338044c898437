import { type FunctionalComponent, h } from '@stencil/core';
import { type Language, SUPPORTED_LANGUAGES, type TextByLanguage } from '../../../../global/translations/languages';
import { translate } from '../../../../global/translations/translate';
import { FormSection, SelectField } from '../form/form';
import { roomFor } from './text-room';

interface DescriptionFormProps {
  texts: Partial<TextByLanguage>;
  /** The one that is being written. */
  language: Language;
  /** Each language's name is followed by its code. */
  showsCodes?: boolean;
  onLanguage: (language: Language) => void;
  onText: (language: Language, html: string) => void;
}

/** The description of a challenge or a banner, one language at a time. */
export const DescriptionForm: FunctionalComponent<DescriptionFormProps> = ({
  texts,
  language,
  showsCodes,
  onLanguage,
  onText,
}) => (
  <div class="kv-form">
    <FormSection>
      <SelectField<Language>
        label={translate('LANGUAGE')}
        value={language}
        options={SUPPORTED_LANGUAGES.map((code) => [
          code,
          showsCodes ? `${translate(code)} (${code})` : translate(code),
        ])}
        onChange={onLanguage}
      />
    </FormSection>
    <kv-rich-text-editor
      key={language}
      html={texts[language]}
      placeholder={translate('ENTER_CHALLENGE_DESC')}
      maxBytes={roomFor(language, texts)}
      onKvTextChange={({ detail }) => onText(language, detail)}
    />
  </div>
);
