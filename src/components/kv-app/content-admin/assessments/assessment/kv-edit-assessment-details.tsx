/*
 * Edits an assessment's texts, flags and exercise order on top of the draft made in the first
 * step. A ContentEditor holds the working record, and all field changes go through one method that
 * updates it and then reports the result to the first step. That report keeps the earlier page's
 * draft in step, so going back and forth loses nothing. Saving closes the editor if it succeeds.
 */
import { Component, Element, h, Prop, State } from '@stencil/core';
import {
  type AssessmentDoc,
  type AssessmentExerciseDoc,
  exerciseNameIn,
  listenAssessmentExerciseDocs,
} from '../../../../../global/assessments/assessment-docs';
import { translate } from '../../../../../global/translations/translate';
import { askBeforeDiscarding } from '../../../../../global/ui/ask-before-discarding';
import { whileLoading } from '../../../../../global/ui/loading';
import { withoutItemAt } from '../../../../../global/utils/lists';
import {
  ReorderList,
  renderRemoveButton,
  renderReorderHandle,
  withItemMoved,
} from '../../../../shared/lists/reorder-list/reorder-list';
import { ALL_ENVIRONMENT_BOXES, EnvironmentSection, renderDeleteUnpublishedSection } from '../../kit/base-form';
import { ContentEditor } from '../../kit/content-editor';
import { renderEditor } from '../../kit/editor-page';
import { FormSection, TextRow } from '../../kit/fields';
import { renderExercisePicture } from './exercise-picture';

/** The assessment editor's second step, which alone saves. */
@Component({ tag: 'kv-edit-assessment-details', styleUrl: 'assessment-editor.css' })
export class KvEditAssessmentDetails {
  @Element() el!: HTMLElement;

  /** The record as the first step hands it on. */
  @Prop() assessment: AssessmentDoc = {};

  /** The stored record that it was made from; nothing for a new one. */
  @Prop() stored?: AssessmentDoc;

  /** Hears both after each change, so that going back loses none and repeats nothing that a colleague has stored. */
  @Prop() callback?: (assessment: AssessmentDoc, stored?: AssessmentDoc) => void;

  /**
   * Supplies the names for the slugs in the record, and is undefined until the first rows arrive.
   */
  @State() assessmentExercises?: AssessmentExerciseDoc[];

  private editor = new ContentEditor<AssessmentDoc>(this, 'assessments');

  connectedCallback() {
    this.editor.reads.live<AssessmentExerciseDoc[]>(
      'exercises',
      listenAssessmentExerciseDocs,
      (rows) => (this.assessmentExercises = rows),
    );
  }

  componentWillLoad() {
    // The stored record is opened first and the draft set after it, so the changes of the first
    // step lie on top of what is stored. A new assessment has no stored record and opens on the
    // draft itself.
    this.editor.open({ record: this.stored ?? this.assessment });
    this.editor.set(this.assessment, this.stored);
    // The first step holds the changes of both, and asks for them.
    askBeforeDiscarding(this.el, () => false);
  }

  disconnectedCallback() {
    this.editor.end();
  }

  private change = (fields: AssessmentDoc) => {
    // Must come before the callback, which passes on the editor's record as it is after the
    // change. A copy is handed over, so the first step holds an object of its own.
    this.editor.set(fields);
    this.callback?.({ ...this.editor.doc }, this.editor.stored);
  };

  /**
   * The given function returns a new list from the current one; a record without exercises counts
   * as an empty list.
   */
  private changeExercises(change: (exercises: string[]) => string[]) {
    this.change({ exercises: change(this.editor.doc?.exercises ?? []) });
  }

  private saveHandler = async () => {
    // Without a successful save the page stays open with the edits in place.
    if (await whileLoading(this.editor.save)) await this.editor.close();
  };

  /**
   * Removal goes by position and not by slug, since an exercise may occur twice: from 'squat',
   * 'plank', 'squat', removing index 2 leaves 'squat', 'plank'.
   */
  private renderExercise = (slug: string, index: number) => {
    // Can be missing while the exercises are still loading, so the buttons' labels fall back to
    // the slug.
    const name = exerciseNameIn(this.assessmentExercises, slug);
    return (
      <ion-item>
        {renderRemoveButton(name || slug, () => this.changeExercises((exercises) => withoutItemAt(exercises, index)))}
        {renderExercisePicture(slug)}
        <ion-label>{name}</ion-label>
        {renderReorderHandle(name || slug)}
      </ion-item>
    );
  };

  render() {
    const { editor, change } = this;
    // The voice row is keyed by the slug, so typing another slug builds it anew instead of leaving
    // it with the previous one's state.
    return renderEditor(editor, { title: 'Assessment Details', onSave: this.saveHandler }, (doc) => [
      <FormSection>
        <TextRow label={translate('NAME')} value={doc.name} onChange={(name) => change({ name })} />
        <TextRow label="Slug" value={doc.slug} onChange={(slug) => change({ slug })} />
        <TextRow
          label={translate('DESCRIPTION')}
          rows={3}
          value={doc.description}
          onChange={(description) => change({ description })}
        />
      </FormSection>,
      <FormSection title="Welcome Audio">
        <kv-assessment-voice key={`voice-${doc.slug}`} kind="welcome" slug={doc.slug} />
      </FormSection>,
      <EnvironmentSection
        doc={doc}
        boxes={ALL_ENVIRONMENT_BOXES}
        onChange={(flags) => change(flags as AssessmentDoc)}
      />,
      renderDeleteUnpublishedSection(editor),
      <FormSection title={translate('EXERCISE', 2)}>
        <ReorderList onMove={(from, to) => this.changeExercises((exercises) => withItemMoved(exercises, from, to))}>
          {doc.exercises?.map(this.renderExercise)}
        </ReorderList>
      </FormSection>,
    ]);
  }
}
