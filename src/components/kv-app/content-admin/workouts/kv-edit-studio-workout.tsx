/*
 * Lets staff edit one studio class, opened from a record handed over or from the slug in the
 * address. A `ContentEditor` holds the document; the component opens it before the first render
 * and ends it when it leaves the page. The rows report through `change`, which puts the fields
 * into the editor and then asks it to save. What is still missing is worked out again on each
 * render, for the notice at the top and for the question whether "Save" is possible.
 */
import { Component, Element, h, Prop } from '@stencil/core';
import { categoryActivityDefaults } from '../../../../global/content-administration/category-defaults';
import { getStudioWorkoutDocBySlug } from '../../../../global/content-administration/docs-by-type';
import {
  missingStudioFields,
  type StudioWorkoutDoc,
} from '../../../../global/content-administration/studio-workout-doc';
import { showAlert } from '../../../../global/ui/alert';
import { renderBaseObjectInput, renderDeleteUnpublishedSection } from '../kit/base-form';
import { ContentEditor } from '../kit/content-editor';
import { renderEditor } from '../kit/editor-page';
import { renderTranslationsSection, SLUG_IN_USE } from '../kit/editor-parts';
import { FormSection, NumberRow, TextRow } from '../kit/fields';
import { renderOtherPropertiesInput } from './other-properties';

/** Staff's editor of one studio class. Every field is written at once; "Save" waits until the class is complete. */
@Component({ tag: 'kv-edit-studio-workout', styleUrls: ['../kit/editor.css', 'kv-edit-studio-workout.css'] })
export class KvEditStudioWorkout {
  @Element() el!: HTMLElement;

  /** A row of the list, or a new record. */
  @Prop() studioWorkout?: StudioWorkoutDoc;

  /** From the address. */
  @Prop() slug?: string;

  private editor = new ContentEditor<StudioWorkoutDoc>(this, 'studioWorkouts', { find: getStudioWorkoutDocBySlug });

  componentWillLoad() {
    this.editor.open({ record: this.studioWorkout, slug: this.slug });
  }

  disconnectedCallback() {
    this.editor.end();
  }

  private change = (fields: StudioWorkoutDoc, madeFrom?: StudioWorkoutDoc) => {
    const { editor } = this;
    // A refused slug ends the change here, so nothing is set and nothing is saved. The callback is
    // what tells staff the reason.
    if (fields.slug && !editor.acceptsSlug(fields.slug, () => showAlert(SLUG_IN_USE))) return;
    // A category brings its activity defaults along. They are spread last, so a default wins over
    // a field of the same name in `fields`, and both reach the document in one step.
    if (fields.category) editor.setTogether({ ...fields, ...categoryActivityDefaults(fields.category) });
    else editor.set(fields, madeFrom);
    void editor.save();
  };

  render() {
    const { editor, change } = this;
    // The editor may have no document yet; an empty one is checked then, so that this line can't
    // fail.
    const missing = missingStudioFields(editor.doc ?? {});
    // One missing field is enough to hold back "Save": a list of length 0 gives true, any other
    // length false.
    const canSave = (doc: StudioWorkoutDoc) => !missingStudioFields(doc).length;
    return renderEditor(editor, { title: 'Studio Workout Details', canSave }, (doc) => [
      <p class="missing-fields kv-quiet" hidden={!missing.length}>
        Still to be set: {missing.join(', ')}
      </p>,
      renderTranslationsSection(editor),
      renderBaseObjectInput(doc, change),
      <FormSection title="Studio Workout Properties">
        <div class={{ unset: doc.videoSource === undefined }}>
          <TextRow label="Video Source" value={doc.videoSource} onChange={(videoSource) => change({ videoSource })} />
        </div>
        <div class={{ unset: doc.instructor === undefined }}>
          <TextRow label="Instructor" value={doc.instructor} onChange={(instructor) => change({ instructor })} />
        </div>
        <div class={{ unset: doc.length === undefined }}>
          <NumberRow label="Length (minutes)" value={doc.length} onChange={(length = 0) => change({ length })} />
        </div>
      </FormSection>,
      renderOtherPropertiesInput(doc, change, true),
      renderDeleteUnpublishedSection(editor),
    ]);
  }
}
