/*
 * Edits a banner's description one language at a time and reports the texts of all languages with
 * every change. The description is read once, before the first render, into a private copy; from
 * then on typing changes that copy and the callback passes it out. Since each change has already
 * been reported, both save buttons merely leave the page.
 */
import { Component, Element, h, Prop, State } from '@stencil/core';
import type { ChallengeBanner } from '../../../../global/challenges/challenge-banner';
import { leavePage } from '../../../../global/pages/leave-page';
import {
  emptyTranslationsByLanguage,
  type Language,
  type TextByLanguage,
} from '../../../../global/translations/languages';
import { translate } from '../../../../global/translations/translate';
import { keepTyping } from '../../../../global/ui/ask-before-discarding';
import { renderSaveButton } from '../../../shared/inputs/form/form';
import { DescriptionForm } from '../../../shared/inputs/rich-text/description-form';
import { renderBackToolbar } from '../../../shared/page-frames/back-header/back-header';
import { editingLanguage } from '../../kv-portal/challenges/fields/field-parts';

/** A banner's description. Whoever opened the page hears of each change, so every way out keeps the texts. */
@Component({ tag: 'kv-edit-banner-description', styleUrl: '../../../shared/inputs/form/form.css' })
export class KvEditBannerDescription {
  @Element() el!: HTMLElement;

  /** The editor's working copy. */
  @Prop() editChallengeBanner?: ChallengeBanner;

  /** Hears the texts of all languages after every change. */
  @Prop() callback?: (texts: TextByLanguage) => void;

  /** What the text is, for the title. */
  @Prop() field = '';

  @State() selectLanguage: Language = editingLanguage();

  private texts = emptyTranslationsByLanguage();

  componentWillLoad() {
    keepTyping(this.el);
    // The order of the spreads matters: stored languages overlay the empty ones. A missing banner
    // or description adds nothing, so the form still gets the empty set.
    this.texts = { ...this.texts, ...this.editChallengeBanner?.description };
  }

  private write = (language: Language, html: string) => {
    // A new object each time, so one already handed to the callback is not altered by later
    // typing.
    this.texts = { ...this.texts, [language]: html };
    this.callback?.(this.texts);
  };

  private leave = () => leavePage(this.el);

  render() {
    const title = translate('EDIT_FIELD', { field: this.field });
    return [
      <ion-header>{renderBackToolbar(title, '/', renderSaveButton(this.leave))}</ion-header>,
      <ion-content>
        <DescriptionForm
          showsCodes
          texts={this.texts}
          language={this.selectLanguage}
          onLanguage={(code) => (this.selectLanguage = code)}
          onText={this.write}
        />
      </ion-content>,
      <ion-footer class="ion-padding">
        <ion-button expand="block" onClick={this.leave}>
          {translate('SAVE')}
        </ion-button>
      </ion-footer>,
    ];
  }
}
