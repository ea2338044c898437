/*
 * Edits one text field of a content document in its languages side by side. The document comes
 * from the props or is found by slug, and a live reading then fills `translationDocsMap`, from
 * which the page is drawn. A typed text enters `unsaved`, is shown in place of the cloud's, and
 * leaves again once it is stored. English is locked here: it supplies the fields to choose from.
 * "Done" retries what is left in `unsaved` and leaves the editor just when all of that is stored.
 */
import { Component, Element, h, Prop, State } from '@stencil/core';
import { settleWrite } from '../../../../../global/cloud/settle-write';
import { type AdminDataTypeName, adminListPath } from '../../../../../global/content-administration/admin-data-types';
import { saveTranslationDoc } from '../../../../../global/content-administration/content-docs';
import {
  findTranslatedDocument,
  listenTranslationDocs,
  type TranslatedDocument,
} from '../../../../../global/content-administration/content-translations';
import {
  type ContentTranslationDoc,
  isMachineLanguage,
  isWrittenByHuman,
  languagesOf,
  TRANSLATION_LANGUAGES,
  type TranslationsByLanguage,
  textsOf,
} from '../../../../../global/content-administration/translation-doc';
import { PageReads } from '../../../../../global/pages/page-reads';
import { goTo } from '../../../../../global/routing/go-to';
import { showErrorToast } from '../../../../../global/toast/toast';
import { translate } from '../../../../../global/translations/translate';
import { askBeforeDiscarding, keepTyping } from '../../../../../global/ui/ask-before-discarding';
import { dismissLoading, whileLoading } from '../../../../../global/ui/loading';
import { closeModal } from '../../../../../global/ui/modals';
import { finishTyping } from '../../../../shared/inputs/form/finish-typing';
import { submitting } from '../../../../shared/inputs/form/form';
import { FormSection, TextRow } from '../../kit/fields';
import { confirmAiTranslation } from '../confirm-ai-translation';

/** An article's body would fill the list of fields. */
const OPTION_LENGTH = 120;

const nameOf = (language: string) => TRANSLATION_LANGUAGES[language] ?? language;

/**
 * The language and the field together identify a text: `unsaved` holds at most one for each pair.
 */
interface TypedText {
  language: string;
  field: string;
  text: string;
}

/** One text of a content document in all languages. Each is stored when its field is left. */
@Component({ tag: 'firestore-data-translation-edit', styleUrl: 'firestore-data-translation-edit.css' })
export class FirestoreDataTranslationEdit {
  @Element() el!: HTMLElement;

  /** The document's collection. */
  @Prop() dataType?: string;

  @Prop() docId?: string;

  /** From the address; finds the document where the two above aren't given. */
  @Prop() slug?: string;

  @State() document?: TranslatedDocument;

  /** Nothing while they are loading. */
  @State() translationDocsMap?: TranslationsByLanguage;

  /**
   * A wish only: `render` falls back to the first English field when the document has none of this
   * name.
   */
  @State() chosenField = 'name';

  /** What the cloud doesn't have yet, or has refused: that stays in its field, and "Done" tries it again. */
  @State() unsaved: readonly TypedText[] = [];

  private reads = new PageReads(this);
  /** A field holds a text that it reports when it is left. */
  private isBeingTyped = false;

  componentWillLoad() {
    // What was typed before is stored by now: there is nothing to discard.
    keepTyping(this.el);
    // Both halves are needed. `unsaved` doesn't hold a text before its field is left, and
    // `isBeingTyped` is false again afterwards, even if the text was refused.
    askBeforeDiscarding(this.el, () => this.isBeingTyped || this.unsaved.length > 0);
  }

  /**
   * Reading starts here and not in `componentWillLoad`, which runs once: an element that is taken
   * out and put back has had its readings ended and needs new ones. The type and id go before the
   * slug.
   */
  connectedCallback() {
    const { dataType, docId, slug } = this;
    if (dataType && docId) this.listen({ dataType, docId });
    else if (slug) void this.reads.once('document', () => findTranslatedDocument(slug), this.listen.bind(this));
    else this.listen(undefined);
  }

  disconnectedCallback() {
    this.reads.end();
  }

  /**
   * Without a document the map becomes empty and not undefined, since undefined would be drawn as
   * still loading.
   */
  private listen(document?: TranslatedDocument) {
    this.document = document;
    if (!document) {
      this.translationDocsMap = {};
      return;
    }
    this.reads.live<TranslationsByLanguage>(
      'translations',
      (report, failed) => listenTranslationDocs(document, report, failed),
      (translations) => {
        // The machine's first result is worth seeing while it works on the rest.
        void dismissLoading();
        // Replaces just the cloud's texts. Those in `unsaved` are kept apart, so a live answer
        // can't overwrite a refused text in its field.
        this.translationDocsMap = translations;
      },
    );
  }

  /**
   * Writes just the given part of one language's document: a text, or the mark of who wrote it. A
   * refusal is reported by a toast and comes back as false, so callers needn't catch it.
   */
  private async save(language: string, field: string, fields: ContentTranslationDoc): Promise<boolean> {
    const { document } = this;
    // "Done" sends several at once, also of fields that aren't shown now.
    const onRefused = () => showErrorToast(`Not saved: ${nameOf(language)}, ${field}`);
    const write = document && saveTranslationDoc(document.docId, language, fields, document.dataType);
    return (await settleWrite(write, { onRefused })) !== 'failed';
  }

  /**
   * Puts the text into `unsaved` before writing it, so it is on record during the write and stays
   * there if that fails. The list is replaced and not altered, as Stencil draws again when a state
   * is assigned.
   */
  private saveText = async (typed: TypedText): Promise<boolean> => {
    const { language, field, text } = typed;
    const others = this.unsaved.filter((other) => other.language !== language || other.field !== field);
    this.unsaved = [...others, typed];
    const isSaved = await this.save(language, field, { [field]: text });
    // Compares the object, not the language and field. If "Soup" is still being written when
    // "Soupe" is entered in the same field, the entry has been replaced, and the success of the
    // first must not remove the second.
    if (isSaved) this.unsaved = this.unsaved.filter((other) => other !== typed);
    return isSaved;
  };

  /**
   * Without a field the request covers the whole document; with a field but no language it names
   * the field alone.
   */
  private askMachine(field?: string, language?: string) {
    if (!this.document) return;
    void confirmAiTranslation(this.document.docId, this.document.dataType, field ? 'field' : 'all', field, language);
  }

  private done = submitting(async () => {
    // A text is stored when its field is left, which a tap on a touch screen doesn't do by itself.
    finishTyping();
    // `saveText` assigns a new `unsaved` while `map` is running. The array being walked stays as
    // it was, so each entry is sent once.
    const saveAll = () => Promise.all(this.unsaved.map(this.saveText));
    // One refusal is enough to stay. The texts that were stored have left `unsaved` by then, so
    // the next "Done" sends just the rest.
    if (this.unsaved.length && (await whileLoading(saveAll)).includes(false)) return;
    // The editor can stand in a modal or be a page of its own. As a page it returns to the list of
    // the document's type, or to `/data-admin` when no document was found.
    if (this.el.closest('ion-modal')) return closeModal(this.el);
    await goTo(this.document ? adminListPath(this.document.dataType as AdminDataTypeName) : '/data-admin', 'back');
  });

  private renderMachineButton(label: string, field?: string) {
    return (
      <ion-button key={field ?? ''} disabled={!this.document} onClick={() => this.askMachine(field)}>
        <ion-icon slot="start" name="sparkles" aria-hidden="true" />
        {label}
      </ion-button>
    );
  }

  /** There from the start: the header would put a toolbar that comes later above its title. */
  private renderFieldChoice(english: Record<string, string>, field?: string) {
    // Texts of more than 120 characters are cut in the options: one of 300 shows its first 120 and
    // an ellipsis, while one of exactly 120 is shown whole.
    return (
      <ion-toolbar key="fields" hidden={!field}>
        <ion-select
          class="field-choice"
          label="Choose Translation"
          interface="popover"
          interfaceOptions={{ cssClass: 'kv-field-options' }}
          value={field}
          onIonChange={({ detail }) => (this.chosenField = detail.value)}
        >
          {Object.entries(english).map(([name, text]) => (
            <ion-select-option key={name} value={name}>
              {`${name}: ${text.length > OPTION_LENGTH ? `${text.slice(0, OPTION_LENGTH)}…` : text}`}
            </ion-select-option>
          ))}
        </ion-select>
      </ion-toolbar>
    );
  }

  private renderTools(language: string, field: string, isHuman: boolean) {
    const name = nameOf(language);
    // Stores the mark alone, without the text. It doesn't pass through `unsaved`, so "Done"
    // doesn't send it again.
    const mark = (byHuman: boolean) =>
      void this.save(language, field, { translationSource: { [field]: byHuman ? 'human' : 'ai' } });
    // A text marked as written by a person has no machine button in its row, so the mark has to be
    // taken off before that row can ask for a new translation.
    return (
      <div slot="end" class="language-tools">
        {!isHuman && (
          <ion-button
            size="small"
            fill="clear"
            aria-label={`Create ${name} translation`}
            onClick={() => this.askMachine(field, language)}
          >
            <ion-icon slot="icon-only" name="sparkles" aria-hidden="true" />
          </ion-button>
        )}
        <span>
          <ion-checkbox
            checked={isHuman}
            title="Written by a person"
            onIonChange={({ detail }) => mark(detail.checked)}
          >
            <ion-icon name="person" aria-label={`${name} was written by a person`} />
          </ion-checkbox>
        </span>
      </div>
    );
  }

  /**
   * Draws one row for each language. A line break in a single language makes the rows of all
   * languages multi-line, and a field with "description" in its name gets such rows in any case.
   */
  private renderLanguages(translations: TranslationsByLanguage, field: string) {
    // A one-line input would drop the line breaks of a text.
    const isLong =
      /description/i.test(field) || Object.values(translations).some((texts) => textsOf(texts)[field]?.includes('\n'));
    // Undefined when nothing is waiting, and just then the cloud's text is shown. An emptied field
    // gives an empty text, which `??` keeps, so the old text doesn't come back while the change is
    // unsaved.
    const typedIn = (language: string) =>
      this.unsaved.find((typed) => typed.language === language && typed.field === field)?.text;
    // Input and focusout events bubble, so one pair of handlers on the wrapper watches all the
    // rows.
    return (
      // With the key, nothing that was typed for one field stays in the rows of the next.
      <div
        key={field}
        class="kv-form kv-editor"
        onInput={() => (this.isBeingTyped = true)}
        onFocusout={() => (this.isBeingTyped = false)}
      >
        <FormSection>
          {languagesOf(translations).map((language) => (
            <TextRow
              label={nameOf(language)}
              rows={isLong ? 1 : undefined}
              value={typedIn(language) ?? textsOf(translations[language])[field]}
              onChange={language === 'en' ? undefined : (text) => void this.saveText({ language, field, text })}
            >
              {isMachineLanguage(language) &&
                this.renderTools(language, field, isWrittenByHuman(translations[language], field))}
              {language === 'en' && (
                <ion-icon slot="end" name="lock-closed" color="medium" size="small" aria-hidden="true" />
              )}
            </TextRow>
          ))}
        </FormSection>
      </div>
    );
  }

  private renderContent(field?: string) {
    // Has to come before the check for the map: a reading that fails before its first answer
    // leaves the map undefined, and the page would go on showing that it loads.
    if (this.reads.hasFailed()) return <kv-load-failed onRetry={this.reads.retry} />;
    if (!this.translationDocsMap) return <kv-loading-items />;
    if (field) return this.renderLanguages(this.translationDocsMap, field);
    // Reached when there are no English texts, which includes the empty map that `listen` sets
    // without a document.
    return (
      <kv-zero-state labelText="Add English Translations to generate other languages">
        <kv-logo slot="icon" />
      </kv-zero-state>
    );
  }

  render() {
    const english = textsOf(this.translationDocsMap?.en);
    // If `name` is chosen but the English texts are `title` and `description`, this gives `title`.
    // Without English texts it is undefined, which hides the field choice and leads to the empty
    // state.
    const field = this.chosenField in english ? this.chosenField : Object.keys(english).at(0);
    return [
      <ion-header class="kv-staff-header">
        <ion-toolbar key="title">
          <ion-title>
            <div>Update Translation: {english.name || this.document?.docId}</div>
          </ion-title>
          <ion-buttons slot="end">
            {this.renderMachineButton('All')}
            {field && english[field] && this.renderMachineButton(field, field)}
            <ion-button key="done" color="primary" onClick={this.done}>
              {translate('DONE')}
            </ion-button>
          </ion-buttons>
        </ion-toolbar>
        {this.renderFieldChoice(english, field)}
      </ion-header>,
      <ion-content>{this.renderContent(field)}</ion-content>,
    ];
  }
}
