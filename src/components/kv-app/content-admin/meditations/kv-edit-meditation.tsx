/*
 * Edits one meditation in a form that is drawn from the draft of a `ContentEditor`. The record
 * comes from the list, or is looked up by the slug in the address. Fields report what changed to
 * `change`, which guards the slug and passes the rest to the editor, and the editor's document is
 * then drawn again. The editor has to be opened before the first render and ended when the element
 * is taken out.
 */
import { Component, Element, h, Prop } from '@stencil/core';
import { getMeditationDocBySlug } from '../../../../global/content-administration/docs-by-type';
import {
  MEDITATION_DEFAULTS,
  MEDITATION_SUB_SECTIONS,
  type MeditationDoc,
} from '../../../../global/content-administration/meditation-doc';
import { forOwnCustomer } from '../../../../global/learning-library/library-doc';
import { showAlert } from '../../../../global/ui/alert';
import { openCsvImport } from '../csv-import/open-csv-import';
import { renderBaseObjectInput } from '../kit/base-form';
import { ContentEditor } from '../kit/content-editor';
import { renderEditor } from '../kit/editor-page';
import {
  renderAddMultipleButton,
  renderDeleteButton,
  renderTranslationsSection,
  SLUG_IN_USE,
} from '../kit/editor-parts';
import { FormSection, SelectField, TextRow } from '../kit/fields';

/** Staff's editor of one meditation. It writes nothing before "Save". */
@Component({ tag: 'kv-edit-meditation', styleUrl: '../kit/editor.css' })
export class KvEditMeditation {
  @Element() el!: HTMLElement;

  /** A row of the list, or a new record. */
  @Prop() meditation?: MeditationDoc;

  /** From the address. */
  @Prop() slug?: string;

  /**
   * An address whose slug finds no document opens a new record instead. What `forOwnCustomer`
   * gives is spread last and so wins over the defaults.
   */
  private editor = new ContentEditor<MeditationDoc>(this, 'meditations', {
    // Without a language and a customer, no list would show what is made here.
    find: async (slug) => (await getMeditationDocBySlug(slug)) ?? { ...MEDITATION_DEFAULTS, ...forOwnCustomer() },
  });

  componentWillLoad() {
    this.editor.open({ record: this.meditation, slug: this.slug });
  }

  disconnectedCallback() {
    this.editor.end();
  }

  /**
   * Takes just the fields that changed. `{ writtenBy: 'A' }` has no slug and goes straight to the
   * draft, while a slug that the editor doesn't accept never gets there. An emptied slug passes
   * without a check, but `canSave` then holds back the saving.
   */
  private change = (fields: MeditationDoc) => {
    if (!fields.slug || this.editor.acceptsSlug(fields.slug, () => showAlert(SLUG_IN_USE))) this.editor.set(fields);
  };

  /**
   * The import is opened after the editor's closing has been awaited, so the two don't overlap.
   */
  private uploadCSV = async () => {
    await this.editor.close();
    await openCsvImport('meditations');
  };

  render() {
    const { editor, change } = this;
    const buttons = renderAddMultipleButton(this.uploadCSV);
    const canSave = ({ slug }: MeditationDoc) => Boolean(slug);
    return renderEditor(editor, { title: 'Edit Meditation Details', buttons, canSave }, (doc) => [
      renderTranslationsSection(editor),
      renderBaseObjectInput(doc, change),
      <FormSection title="Other Meditation Fields">
        <TextRow
          label="Duration"
          placeholder="Enter duration in minutes"
          value={doc.duration}
          onChange={(duration) => change({ duration })}
        />
        <SelectField
          label="Sub-Section"
          options={Object.entries(MEDITATION_SUB_SECTIONS)}
          value={doc.subSection}
          onChange={(subSection) => change({ subSection })}
        />
        <TextRow
          label="Presented By"
          placeholder="Enter name"
          value={doc.presentedBy}
          onChange={(presentedBy) => change({ presentedBy })}
        />
        <TextRow
          label="Written By"
          placeholder="Enter name"
          value={doc.writtenBy}
          onChange={(writtenBy) => change({ writtenBy })}
        />
      </FormSection>,
      renderDeleteButton(editor),
    ]);
  }
}
