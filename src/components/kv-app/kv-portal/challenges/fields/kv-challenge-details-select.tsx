/*
 * Renders the inputs and previews for a challenge's texts, picture and link. The name and the link
 * are typed in place, while translations, description and picture are edited on pages of their
 * own, which answer through a callback. Each of these ways ends in `announce`, which emits a whole
 * challenge and leaves the edited one in `challenge`, so that the next edit builds on it.
 */
import { Component, Element, Event, type EventEmitter, Host, h, Prop } from '@stencil/core';
import { type Challenge, challengeTitle, namesOf } from '../../../../../global/challenges/challenge';
import { isWebAddress } from '../../../../../global/routing/address';
import { pushPage } from '../../../../../global/routing/go-to';
import { translate } from '../../../../../global/translations/translate';
import { FormError, FormSection, LinkRow, TextField } from '../../../../shared/inputs/form/form';
import { takeTexts } from '../../../../shared/inputs/kv-edit-translations-page/take-texts';
import { titledAs } from './challenge-name';
import { announce, editingLanguage } from './field-parts';

/** A challenge's name, description, picture and link. */
@Component({ tag: 'kv-challenge-details-select', styleUrl: 'fields.css' })
export class KvChallengeDetailsSelect {
  @Element() el!: HTMLElement;

  /**
   * Mutable because `announce` assigns it twice: the challenge that an edit was made from while
   * the event runs, and afterwards the current one with the edited fields.
   */
  @Prop({ mutable: true }) challenge!: Challenge;

  /** The whole challenge, after an edit. */
  @Event() challengeChanged!: EventEmitter<Challenge>;

  /**
   * The first function given to `takeTexts` reads `this.challenge` when it is called, not when the
   * page opens, so it sees names that have changed in between. `namesOf` is needed on both sides
   * because an old title can be a plain string instead of texts by language.
   */
  private translateName = () =>
    pushPage(this.el, 'kv-edit-translations-page', {
      field: translate('NAME'),
      translations: namesOf(this.challenge),
      callback: takeTexts(
        () => namesOf(this.challenge),
        (title) => announce(this, { title }),
      ),
    });

  /**
   * Opened by the row and by a click on the preview. The page gets the whole challenge, but only
   * `description` is announced from its answer.
   */
  private editDescription = () =>
    pushPage(this.el, 'kv-edit-challenge-description-page', {
      field: translate('DESCRIPTION'),
      challenge: this.challenge,
      callback: takeTexts(
        () => this.challenge.description,
        (description) => announce(this, { description }),
      ),
    });

  private chooseImage = () =>
    pushPage(this.el, 'kv-select-image-page', {
      selectedImage: this.challenge.backgroundImageUrl,
      // A picture's address replaces the old one as a whole, so unlike the texts it needs no look
      // at the current value.
      callback: (backgroundImageUrl: string) => announce(this, { backgroundImageUrl }),
    });

  render() {
    const { challenge } = this;
    const { description, backgroundImageUrl, learnMoreUrl } = challenge;
    // The name field reads and writes this one language. With "de" and only an English name it
    // stays empty, while the description's preview falls back to English.
    const language = editingLanguage();
    // An empty link is fine, as a challenge needs none. Other text that is no web address marks
    // the field and shows the error, but is announced all the same, so typing is never
    // interrupted.
    const isLinkUnusable = !!learnMoreUrl && !isWebAddress(learnMoreUrl);
    return (
      <Host class="kv-challenge-fields">
        <FormSection>
          <TextField
            label={translate('CHALLENGE_NAME')}
            placeholder={translate('ENTER_CHALLENGE_NAME')}
            value={namesOf(challenge)[language] ?? ''}
            onInput={(name) => announce(this, titledAs(challenge, name, language))}
          />
          <LinkRow
            icon="language-outline"
            label={translate('NAME')}
            note={`${translate('ADD_TRANSLATIONS')} ${translate('OPTIONAL')}`}
            onClick={this.translateName}
          />
          <LinkRow icon="document-text-outline" label={translate('DESCRIPTION')} onClick={this.editDescription} />
          <quill-viewer
            class="preview"
            quillHtml={description?.[language] || description?.en}
            quillNullHtml={`<p class="ql-placeholder">${translate('ENTER_CHALLENGE_DESC')}</p>`}
            onClick={this.editDescription}
          />
          <LinkRow icon="image-outline" label={translate('BACKGROUND_IMAGE')} onClick={this.chooseImage} />
          {backgroundImageUrl && (
            // biome-ignore lint/a11y/useKeyWithClickEvents: the row above does the same for the keyboard
            <img
              key="image"
              class="preview"
              src={backgroundImageUrl}
              alt={challengeTitle(challenge)}
              onClick={this.chooseImage}
            />
          )}
          <TextField
            label={translate('LEARN_MORE_URL')}
            placeholder={translate('ENTER_URL')}
            type="url"
            inputmode="url"
            value={learnMoreUrl ?? ''}
            invalid={isLinkUnusable}
            onInput={(text) => announce(this, { learnMoreUrl: text })}
          />
        </FormSection>
        <FormError text={isLinkUnusable ? translate('NOT_A_WEB_ADDRESS') : undefined} />
      </Host>
    );
  }
}
