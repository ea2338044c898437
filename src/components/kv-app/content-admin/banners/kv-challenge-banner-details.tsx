/*
 * Renders the text and address rows of the banner editor without keeping a copy of the banner.
 * Typing in a field and the callbacks handed to the two pushed pages all end in one method, which
 * lays the changed fields over the banner from the prop and emits the result. The only state held
 * here is whether the title has been typed in, which decides what an empty title shows.
 */
import { Component, Element, Event, type EventEmitter, h, Prop, State } from '@stencil/core';
import type { ChallengeBanner } from '../../../../global/challenges/challenge-banner';
import { pushPage } from '../../../../global/routing/go-to';
import { translate } from '../../../../global/translations/translate';
import { typing } from '../../../shared/inputs/form/typing';
import { takeTexts } from '../../../shared/inputs/kv-edit-translations-page/take-texts';
import { editingLanguage } from '../../kv-portal/challenges/fields/field-parts';
import { LinkRow } from '../kit/fields';

/** The rows of a banner's texts and addresses, for a `FormSection`. */
@Component({ tag: 'kv-challenge-banner-details', styleUrl: 'kv-challenge-banner-details.css' })
export class KvChallengeBannerDetails {
  @Element() el!: HTMLElement;

  /** The editor's working copy. */
  @Prop() editChallengeBanner!: ChallengeBanner;

  /** Once something is typed the English title no longer stands in, or the field could not be emptied. */
  @State() isTitleTyped = false;

  /** The whole banner, after a change. */
  @Event() challengeChanged!: EventEmitter<ChallengeBanner>;

  /**
   * Read once when the component is created, so one instance shows and writes the same language
   * throughout.
   */
  private language = editingLanguage();

  private change(fields: Partial<ChallengeBanner>) {
    // The event carries a whole new banner and the prop is not mutated. The base is the current
    // prop, so the parent has to pass each change back down before the next one is made.
    this.challengeChanged.emit({ ...this.editChallengeBanner, ...fields });
  }

  private typeTitle(text: string) {
    this.isTitleTyped = true;
    // Only the editing language is replaced: with 'es', { en: 'Run' } becomes { en: 'Run', es:
    // 'Corre' }. A missing title spreads to nothing and leaves just the typed language.
    this.change({ title: { ...this.editChallengeBanner.title, [this.language]: text } });
  }

  /**
   * Both functions given to takeTexts read the prop when they are called, so returning texts are
   * laid over the banner as it is then, not as it was when the page opened.
   */
  private translateTitle = () =>
    pushPage(this.el, 'kv-edit-translations-page', {
      field: 'Title',
      translations: this.editChallengeBanner.title,
      callback: takeTexts(
        () => this.editChallengeBanner.title,
        (title) => this.change({ title }),
      ),
    });

  private editDescription = () =>
    pushPage(this.el, 'kv-edit-banner-description', {
      field: translate('DESCRIPTION'),
      editChallengeBanner: this.editChallengeBanner,
      callback: takeTexts(
        () => this.editChallengeBanner.description,
        (description) => this.change({ description }),
      ),
    });

  private renderAddress(field: 'backgroundImageUrl' | 'learnMoreUrl', label: string) {
    return (
      <ion-item key={field} class="kv-field">
        <ion-input
          type="url"
          inputmode="url"
          label={label}
          labelPlacement="stacked"
          placeholder={translate('ENTER_URL')}
          clearInput
          {...typing({
            text: this.editChallengeBanner[field] ?? '',
            // A blank address is emitted as null, not as an empty string: typing two spaces gives
            // null, which the line above shows as empty text.
            onType: (text) => this.change({ [field]: text.trim() || null }),
          })}
        />
      </ion-item>
    );
  }

  render() {
    const { title, description } = this.editChallengeBanner;
    // Undefined without a description; then, as with an empty text, no viewer is rendered below.
    const html = description?.[this.language];
    return [
      <LinkRow
        label="Title"
        icon="language"
        note={`${translate('ADD_TRANSLATIONS')} ${translate('OPTIONAL')}`}
        onClick={this.translateTitle}
      />,
      <ion-item key="name" class="kv-field">
        <ion-textarea
          aria-label="Challenge Name"
          placeholder="Enter Challenge Banner Title"
          rows={1}
          autoGrow
          {...typing({
            text: title?.[this.language] || (this.isTitleTyped ? '' : (title?.en ?? '')),
            // With 'es' and only { en: 'Run' } stored, the field starts with 'Run'. Clearing it
            // stores an empty 'es', which is falsy, so without isTitleTyped the line above would
            // bring 'Run' straight back.
            onType: (text) => this.typeTitle(text),
          })}
        />
      </ion-item>,
      <LinkRow label={translate('DESCRIPTION')} icon="document-text-outline" onClick={this.editDescription} />,
      html && <quill-viewer key="description" quillHtml={html} onClick={this.editDescription} />,
      this.renderAddress('backgroundImageUrl', translate('BACKGROUND_IMAGE')),
      this.renderAddress('learnMoreUrl', translate('LEARN_MORE_URL')),
    ];
  }
}
