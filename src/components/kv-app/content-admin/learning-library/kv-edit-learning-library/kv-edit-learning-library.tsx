/*
 * Lets staff edit one library document in a form, either a video or an article. ContentEditor
 * finds the document, holds the unsaved edits and reports changes; this component adds the form
 * and, for articles, a second document with the translated texts. That translation is listened to
 * as soon as an article with an id is known, and its edits are collected apart from the editor's.
 * SAVE first fills in missing fields, then goes one of two ways: an article is written with its
 * translation, a video through saveVideo, which asks for languages. The editor closes only if that
 * succeeded.
 */
import { Component, Element, h, Prop, State } from '@stencil/core';
import { doc as documentAt } from 'firebase/firestore';
import { firestoreDb } from '../../../../../global/cloud/firebase';
import { listenTo } from '../../../../../global/cloud/listen-to';
import { settleWrite } from '../../../../../global/cloud/settle-write';
import {
  getContentDocBySlug,
  queryFirstFirestoreDoc,
  saveLearningLibraryTranslation,
} from '../../../../../global/content-administration/content-docs';
import {
  type ArticleTranslation,
  forOwnCustomer,
  type LibraryDoc,
} from '../../../../../global/learning-library/library-doc';
import { nutritionSubSectionLabels } from '../../../../../global/nutrition/nutrition';
import { LANGUAGE_NAMES_EN, SUPPORTED_LANGUAGES } from '../../../../../global/translations/languages';
import { whileLoading } from '../../../../../global/ui/loading';
import { openCsvImport } from '../../csv-import/open-csv-import';
import { ALL_ENVIRONMENT_BOXES, EnvironmentSection } from '../../kit/base-form';
import { ContentEditor } from '../../kit/content-editor';
import { renderEditor } from '../../kit/editor-page';
import { renderAddMultipleButton, renderDeleteButton } from '../../kit/editor-parts';
import { ChoicesRow, FormSection, MomentRow, SelectField, TextRow } from '../../kit/fields';
import { renderBlogLinks } from './blog-links';
import { proposedLanguages, saveVideo } from './save-video';

/**
 * The first of each pair is the stored value, the second is what the form shows.
 */
const MEDIA_TYPES: [NonNullable<LibraryDoc['mediaType']>, string][] = [
  ['article', 'Article'],
  ['video', 'Video'],
];

const LANGUAGES = SUPPORTED_LANGUAGES.map((code): [string, string] => [code, LANGUAGE_NAMES_EN[code]]);

/** A video's slug names a document in each language; its address leads to the English one. */
const findBySlug = async (slug: string) =>
  (await queryFirstFirestoreDoc<LibraryDoc>('learningLibrary', [
    ['slug', '==', slug],
    ['language', '==', 'en'],
  ])) ?? getContentDocBySlug<LibraryDoc>('learningLibrary', slug);

/** What every stored document has. Members get none without a customer. */
const missingFields = ({ doc = {}, stored }: ContentEditor<LibraryDoc>): LibraryDoc => ({
  ...(!stored && Object.fromEntries(ALL_ENVIRONMENT_BOXES.map(([flag]) => [flag, Boolean(doc[flag])]))),
  ...(!doc.mediaType && { mediaType: 'video' }),
  ...(!doc.customKeys && forOwnCustomer()),
});

/** Edits a video, or an article in one language: its translation, and what the blog doesn't supply. Only SAVE writes. */
@Component({ tag: 'kv-edit-learning-library', styleUrl: '../../kit/editor.css' })
export class KvEditLearningLibrary {
  @Element() el!: HTMLElement;

  /** A row of the list, or the defaults of a new video. */
  @Prop() learningLibrary?: LibraryDoc;

  /** From the address, where there is no row. */
  @Prop() slug?: string;

  /** As it is stored. */
  @State() learningLibraryTranslation: ArticleTranslation = {};

  /**
   * Unsaved edits of the translation, with the touched fields only. Kept apart from the stored
   * texts, so that a newer report of those doesn't wipe what was typed, and so that SAVE can tell
   * whether there is anything to write.
   */
  @State() translationChanges: ArticleTranslation = {};

  /** The languages that SAVE proposes for a video, once staff have chosen some. */
  @State() alsoSaveLanguages?: string[];

  /** The language of the article's row, when it was opened as one; its document is English whatever the row. */
  private articleLanguage?: string;

  private editor: ContentEditor<LibraryDoc> = new ContentEditor<LibraryDoc>(this, 'learningLibrary', {
    find: findBySlug,
    // An article opened from a German row is stored with "en" but has to appear as "de". The
    // spread makes a copy, so the item passed in keeps its own language.
    shown: (item) => (this.articleLanguage ? { ...item, language: this.articleLanguage } : item),
    onChanged: (item) => this.followTranslation(item),
  });

  componentWillLoad() {
    this.editor.open({ record: this.learningLibrary, slug: this.slug });
  }

  disconnectedCallback() {
    this.editor.end();
  }

  private followTranslation({ mediaType, language = 'en' }: LibraryDoc) {
    const { id } = this.editor;
    // Of all the changes reported, only the first that shows an article with an id gets past this
    // line. Setting articleLanguage right after it keeps later ones out, so there is one listener,
    // and the language stays that of the row even when the item changes.
    if (this.articleLanguage || mediaType !== 'article' || !id) return;
    this.articleLanguage = language;
    // For id 42 opened in German this is learningLibrary/42/translations/de. Each language has a
    // document of its own below the article's.
    const translation = firestoreDb && documentAt(firestoreDb, 'learningLibrary', id, 'translations', language);
    // The listener belongs to the editor's reads rather than to this component. A translation that
    // doesn't exist yet is kept as an empty object, so the form shows empty fields.
    this.editor.reads.live<ArticleTranslation | undefined>(
      'translation',
      (report, failed) => listenTo(translation, report, failed),
      (stored) => (this.learningLibraryTranslation = stored ?? {}),
    );
  }

  /**
   * Later edits of a field replace earlier ones and the other fields stay. A new object is
   * assigned because Stencil draws again when a state gets another value, not when an object is
   * changed inside.
   */
  private translateField(fields: ArticleTranslation) {
    this.translationChanges = { ...this.translationChanges, ...fields };
  }

  private async saveArticle(): Promise<boolean> {
    // The language is taken before the save and serves for the whole of it. It is "en" for an
    // article that was not opened as one, for instance when the media type has just been switched.
    const { editor, translationChanges, articleLanguage: language = 'en' } = this;
    if (!this.articleLanguage) editor.set({ language });
    // The article goes first. If it is not saved, the translation is not written either, and the
    // editor stays open with both sets of edits.
    if (!(await editor.save())) return false;
    const { id } = editor;
    // Read after the save, not before it. Without an id there is nowhere to put a translation, and
    // without edits there is nothing to put there; both count as done.
    if (!id || !Object.keys(translationChanges).length) return true;
    const write = saveLearningLibraryTranslation(id, language, { ...translationChanges, language });
    // Only a failed write counts against SAVE. One that is still pending passes, and the editor
    // closes.
    return (await settleWrite(write)) !== 'failed';
  }

  private save = async () => {
    // Has to come before the document is read on the next line: the media type filled in here
    // decides which way the save goes, and a document without one becomes a video.
    this.editor.set(missingFields(this.editor));
    const item = this.editor.doc ?? {};
    // Languages picked in the form win over the proposal. If none were touched, an English video
    // proposes every supported language and a German one just "de". An empty choice is still a
    // choice and isn't replaced.
    const languages = this.alsoSaveLanguages ?? proposedLanguages(item);
    const isSaved = await (item.mediaType === 'article'
      ? whileLoading(() => this.saveArticle())
      : saveVideo(this.editor, languages));
    if (isSaved) await this.editor.close();
  };

  private uploadCSV = async () => {
    // Inside a modal the editor is closed first, so that the import doesn't open on top of it.
    // Where the form isn't in a modal, it is left as it is.
    if (this.el.closest('ion-modal')) await this.editor.close();
    await openCsvImport('learningLibrary');
  };

  /**
   * Gives a video and an article different rows. A video's texts are all fields of the document.
   * An article takes only its name and slug from there, the name being locked, while the
   * translated name, content and short description come from the translation.
   */
  private renderTexts(item: LibraryDoc) {
    const { set } = this.editor;
    const slug = {
      value: item.slug,
      disabled: !!this.articleLanguage,
      // Trimmed because the slug is compared exactly when a document is looked up; a space pasted
      // along with it would make another slug.
      onChange: (text: string) => set({ slug: text.trim() }),
    };
    const name = (
      <TextRow
        label="Name"
        placeholder="Enter Name"
        value={item.name}
        disabled={item.mediaType === 'article'}
        onChange={(text) => set({ name: text })}
      />
    );
    const summary = { label: 'Short Description', placeholder: 'Appears under workout card' };
    if (item.mediaType !== 'article') {
      return [
        name,
        <TextRow label="Slug" placeholder="Slug" {...slug} />,
        <TextRow
          label="Description"
          placeholder="Appears on workout page"
          rows={3}
          value={item.description}
          onChange={(description) => set({ description })}
        />,
        <TextRow
          {...summary}
          value={item.shortDescription}
          onChange={(shortDescription) => set({ shortDescription })}
        />,
      ];
    }
    // Edits are spread last and win field by field. With "Apfel" stored as the name and "Obst"
    // typed, the form shows "Obst", while an untouched content still follows what is stored.
    const texts = { ...this.learningLibraryTranslation, ...this.translationChanges };
    // Builds the props that the three translated rows share. They are locked for English, whose
    // texts come from the blog; in other languages an edit goes to translationChanges and not to
    // the editor.
    const translated = (field: keyof ArticleTranslation) => ({
      value: texts[field],
      disabled: this.articleLanguage === 'en',
      onChange: (text: string) => this.translateField({ [field]: text }),
    });
    return [
      name,
      <TextRow label="Translated Name" placeholder="Enter Translated Name" {...translated('name')} />,
      <TextRow label="Article Slug" placeholder="Wordpress Article Slug" {...slug} />,
      <TextRow label="Rendered Content" placeholder="Appears on workout page" rows={8} {...translated('content')} />,
      <TextRow {...summary} {...translated('shortDescription')} />,
    ];
  }

  private renderForm = (item: LibraryDoc) => {
    const { set } = this.editor;
    const isArticle = item.mediaType === 'article';
    // Not the same as isArticle. That one follows the media type chosen in the form, while this is
    // true only once an article with an id has been followed. A new document switched to "Article"
    // can therefore still be switched back.
    const isFromBlog = !!this.articleLanguage;
    return [
      <FormSection>
        <SelectField
          label="Media Type"
          value={item.mediaType ?? 'video'}
          options={MEDIA_TYPES}
          disabled={isFromBlog}
          onChange={(mediaType) => set({ mediaType })}
        />
      </FormSection>,
      isArticle && renderBlogLinks(item),
      <FormSection title={this.articleLanguage === 'en' && 'Editable only from wordpress'}>
        {this.renderTexts(item)}
        <SelectField
          label="Language"
          value={item.language}
          options={LANGUAGES}
          disabled={isArticle}
          onChange={(language) => set({ language })}
        />
        <TextRow
          label="Duration"
          placeholder="Enter duration in minutes"
          value={item.duration}
          disabled={isFromBlog}
          onChange={(duration) => set({ duration })}
        />
        <TextRow
          label="Presented By"
          placeholder="Enter name"
          value={item.presentedBy}
          onChange={(presentedBy) => set({ presentedBy })}
        />
        <TextRow
          label="Written By"
          placeholder="Enter name"
          value={item.writtenBy}
          disabled={isFromBlog}
          onChange={(writtenBy) => set({ writtenBy })}
        />
        <MomentRow
          label="Release Date"
          value={item.releaseTimestamp}
          disabled={isFromBlog}
          onChange={(releaseTimestamp) => set({ releaseTimestamp })}
        />
      </FormSection>,
      <FormSection title="Collection Section">
        <SelectField
          label="Sub-Section"
          value={item.subSection}
          options={Object.entries(nutritionSubSectionLabels())}
          onChange={(subSection) => set({ subSection })}
        />
      </FormSection>,
      <EnvironmentSection doc={item} boxes={ALL_ENVIRONMENT_BOXES} onChange={set} />,
      !isArticle && (
        <FormSection title="Save this version to these languages">
          <ChoicesRow
            label="Copy to Languages"
            value={this.alsoSaveLanguages ?? proposedLanguages(item)}
            options={Object.entries(LANGUAGE_NAMES_EN)}
            onChange={(languages) => (this.alsoSaveLanguages = languages)}
          />
        </FormSection>
      ),
      renderDeleteButton(this.editor, this.articleLanguage && 'This deletes the article in every language.'),
    ];
  };

  render() {
    const buttons = renderAddMultipleButton(this.uploadCSV);
    const frame = {
      title: 'Edit Learning Library Details',
      buttons,
      // A document can't do without either: the slug is how it is found, and the language tells it
      // from its namesakes.
      canSave: ({ slug, language }: LibraryDoc) => Boolean(slug && language),
      onSave: this.save,
    };
    return renderEditor(this.editor, frame, this.renderForm);
  }
}
