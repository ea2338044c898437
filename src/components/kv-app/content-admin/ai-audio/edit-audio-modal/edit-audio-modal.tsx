/*
 * Holds an audio item as a working copy, replaces that copy on each edit, and hands it back when
 * the modal closes. For an item with an id it reads the stored document once and listens to the
 * translations, whose file details are looked up before they are shown. Recording works on the
 * copy in memory and needs no save first. Saving compares the copy with the stored document,
 * writes the fields that differ, and then closes. The translations and their joint recording are
 * offered on an English item alone.
 */
import { Component, Element, h, Prop, State } from '@stencil/core';
import { getAiAudio, listenAiAudioTranslations, saveAiAudio } from '../../../../../global/ai-audio/ai-audio-docs';
import { recordAiVoice, withGcsFileInfo } from '../../../../../global/ai-audio/ai-audio-files';
import type { AiAudioItem } from '../../../../../global/ai-audio/ai-audio-item';
import { PageReads } from '../../../../../global/pages/page-reads';
import { getLanguageEnglishName } from '../../../../../global/translations/languages';
import { translate } from '../../../../../global/translations/translate';
import { confirmAction, showAlert } from '../../../../../global/ui/alert';
import { closeModal } from '../../../../../global/ui/modals';
import { FormSection, SelectField, submitting, TextArea, TextField } from '../../../../shared/inputs/form/form';

const USE_TYPES: [string, string][] = [
  ['assessments', 'Assessments'],
  ['assessment-exercises', 'Assessment Exercises'],
];

/**
 * The fields that a save compares and may write. Language, filepath and the file flags are left
 * out, so changes to them travel back with the item but are not sent to saveAiAudio.
 */
const SCRIPT_FIELDS = ['filename', 'script', 'voiceId', 'useType', 'slug'] as const;

const REPLACE_ONE = "This will replace the current recording, you can't undo this. Proceed?";
const REPLACE_ALL =
  "This will replace the current recording for all languages except English. You can't undo this. Proceed?";

const mayReplace = (subHeader: string) => confirmAction({ subHeader, confirm: translate('YES') });

/**
 * The text doubles as the key, so two buttons side by side need different texts.
 */
const renderAction = (text: string, onClick: (tap: Event) => unknown, isOn = true) => (
  <ion-button key={text} expand="block" fill="outline" color="danger" disabled={!isOn} onClick={onClick}>
    {text}
  </ion-button>
);

/** Edits the script of one spoken file and has it spoken, in its own language or in all translations. */
@Component({ tag: 'edit-audio-modal', styleUrls: ['../../kit/editor.css', 'edit-audio-modal.css'] })
export class EditAudioModal {
  @Element() el!: HTMLElement;

  /** Every edit replaces it with a changed copy, and the modal closes with the last. */
  @Prop({ mutable: true }) audioItem: AiAudioItem = {};

  @State() aiAudioItemTranslations: AiAudioItem[] = [];

  private reads = new PageReads(this);
  /** The item may bring edits along that were never saved, so the document itself says what has changed. */
  private stored?: AiAudioItem;
  private stopListening?: Promise<(() => void) | undefined>;

  componentWillLoad() {
    const { id } = this.audioItem;
    // A new item has no id yet: nothing is read, stored stays undefined and the list of
    // translations stays empty.
    if (!id) return;
    void this.reads.once(
      'script',
      () => getAiAudio(id),
      (stored) => (this.stored = stored),
    );
    // The promise is kept, not the function it resolves to, because the modal may be gone before
    // listening has begun.
    this.stopListening = listenAiAudioTranslations(id, (rows, error) => {
      if (error) return;
      // One rejected lookup rejects the whole batch, so the list is replaced as a whole or not at
      // all.
      const withFiles = () => Promise.all(rows.map(withGcsFileInfo));
      void this.reads.once('files', withFiles, (items) => (this.aiAudioItemTranslations = items));
    }).catch((error) => void console.error('translations not read', error));
  }

  disconnectedCallback() {
    this.reads.end();
    // Also stops a listener that is set up after the modal has gone. The catch above turns a
    // failed start into undefined, hence the optional call.
    void this.stopListening?.then((stop) => stop?.());
  }

  /**
   * Merges over the item as it is now. Replacing the object instead of altering it is what makes
   * Stencil render again.
   */
  private change(fields: AiAudioItem) {
    this.audioItem = { ...this.audioItem, ...fields };
  }

  /**
   * Serves the Close button and a finished save alike, so edits that were not saved are handed
   * back too.
   */
  private dismiss = () => closeModal(this.el, { audioItem: { ...this.audioItem } });

  private createVoice = submitting(async () => {
    if (this.audioItem.hasGcsFile && !(await mayReplace(REPLACE_ONE))) return;
    // A recording that yields nothing merges an empty object and changes nothing. The merge starts
    // from the item as it is after the wait, so text typed meanwhile is kept unless the result has
    // the same field.
    this.change((await recordAiVoice(this.audioItem)) ?? {});
  });

  private createVoicesForAllLanguages = submitting(async () => {
    if (!(await mayReplace(REPLACE_ALL))) return;
    const failed: string[] = [];
    // Walks the list as it stood at the start, one recording after another. Replacing the property
    // inside the loop does not disturb the walk. A row without a language counts as English and is
    // skipped.
    for (const { language = 'en' } of this.aiAudioItemTranslations) {
      // Each as it is when its turn comes: a colleague may be correcting the texts meanwhile.
      const item = this.aiAudioItemTranslations.find((translation) => translation.language === language);
      if (language === 'en' || !item?.script) continue;
      const recorded = await recordAiVoice(item);
      if (!recorded) failed.push(getLanguageEnglishName(language) ?? language);
      // Maps over the current list, since the listener may have replaced it during the recording.
      // A failed recording spreads nothing, so that row keeps its old values and its language goes
      // into the closing message.
      this.aiAudioItemTranslations = this.aiAudioItemTranslations.map((translation) =>
        translation.language === language ? { ...translation, ...recorded } : translation,
      );
    }
    // The toast of each is long gone, and a row with an earlier recording looks as if all were well.
    if (failed.length) void showAlert('Not recorded', failed.join(', '));
  });

  private saveToFirestore = submitting(async () => {
    const item = this.audioItem;
    // Without a stored document all five fields are written. Otherwise null and undefined count as
    // equal: with a stored slug of null, a missing slug and a script changed from 'Hi' to 'Hello',
    // just the script is sent along with the id.
    const changed = SCRIPT_FIELDS.filter(
      (field) => !this.stored || (item[field] ?? null) !== (this.stored[field] ?? null),
    );
    const saved = await saveAiAudio({
      id: item.id,
      ...Object.fromEntries(changed.map((field) => [field, item[field]])),
    });
    // Without a result the modal stays open with the edits in it.
    if (!saved) return;
    // Must come before closing, so that a new item is handed back with the id it has just
    // received.
    this.change({ id: saved.id, hasFirestoreEntry: true });
    await this.dismiss();
  });

  private renderTranslations() {
    if (!this.aiAudioItemTranslations.length) return;
    return [
      <FormSection title="Translations">
        {this.aiAudioItemTranslations.map((item) => (
          <gcs-ai-audio-item key={item.language} audioItem={item} showLanguage />
        ))}
      </FormSection>,
      renderAction('Create Speech for Translations', this.createVoicesForAllLanguages),
    ];
  }

  render() {
    const { filename, script, voiceId, useType, slug, filepath, language = 'en' } = this.audioItem;
    // Both a filename containing '.mp3' and a script are needed: 'intro' with a script leaves
    // recording and saving disabled, 'intro.mp3' enables them.
    const isComplete = Boolean(filename?.includes('.mp3') && script);
    const isEnglish = language === 'en';
    return [
      <ion-header>
        <ion-toolbar>
          <ion-title>Edit Audio Item</ion-title>
          <ion-buttons slot="end">
            <ion-button onClick={this.dismiss}>Close</ion-button>
          </ion-buttons>
        </ion-toolbar>
      </ion-header>,
      <ion-content>
        <div class="kv-form kv-editor">
          <FormSection>
            <gcs-ai-audio-item audioItem={this.audioItem} onFileStored={({ detail }) => (this.audioItem = detail)} />
            <TextField label="Filename" value={filename} onInput={(text) => this.change({ filename: text })} />
            <TextArea label="English Copy" value={script} onInput={(text) => this.change({ script: text })} />
            <TextField label="Voice ID" value={voiceId} />
            <SelectField
              label="Data Type"
              value={useType}
              options={USE_TYPES}
              onChange={(use) => this.change({ useType: use })}
            />
            <TextField label="Language" value={language} />
            <TextField label="Slug" value={slug} onInput={(text) => this.change({ slug: text })} />
            <TextField label="Filepath" value={filepath} />
          </FormSection>
          {renderAction(
            `Generate Voice: ${getLanguageEnglishName(language) ?? language}`,
            this.createVoice,
            isComplete,
          )}
          {renderAction('Save English Script to Firestore', this.saveToFirestore, isComplete && isEnglish)}
          {isEnglish && this.renderTranslations()}
        </div>
      </ion-content>,
    ];
  }
}
