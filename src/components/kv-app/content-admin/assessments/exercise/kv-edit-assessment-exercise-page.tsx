/*
 * Draws the form in which staff edit one exercise document, with its recordings and its three
 * lists of criteria. A ContentEditor holds the document: it is opened before the first render,
 * from a slug or from a given row, and ended when the element goes away. The fields show what the
 * editor holds and hand changed fields back through its `set`. The action sheet appends starting
 * criteria to a list, the test modal gets the document as it stands, and saving stamps the release
 * time before the editor writes and closes.
 */
import { Component, Element, h, Prop } from '@stencil/core';
import { type AssessmentExerciseDoc, newAssessmentExercise } from '../../../../../global/assessments/assessment-docs';
import { now } from '../../../../../global/clock/clock';
import { getContentDocBySlug } from '../../../../../global/content-administration/content-docs';
import { showToast } from '../../../../../global/toast/toast';
import { translate } from '../../../../../global/translations/translate';
import { presentActionSheet } from '../../../../../global/ui/action-sheet';
import { anyTag } from '../../../../../global/ui/component-call';
import { presentModal } from '../../../../../global/ui/modals';
import { withItemChanged } from '../../../../../global/utils/lists';
import type { Criteria } from '../../../../../packages/pose-library';
import { finishTypingAround } from '../../../../shared/inputs/form/finish-typing';
import { renderAddFab } from '../../../../shared/lists/add-fab';
import { ALL_ENVIRONMENT_BOXES, EnvironmentSection } from '../../kit/base-form';
import { ContentEditor } from '../../kit/content-editor';
import { renderEditor } from '../../kit/editor-page';
import { FormSection, NumberRow, TextRow } from '../../kit/fields';
import { openEditor } from '../../kit/open-editor';
import {
  NEW_COACHING_CRITERION,
  NEW_POSITION_CRITERION,
  NEW_REP_CRITERION,
  renderCoachingCriterion,
  renderPositionCriterion,
  renderRepCriterion,
} from './criterion-sections';

/**
 * The element type of one list. It ties the list's name, the starting values and the render
 * function together, so a coaching criterion cannot be added to `repCriteria`.
 */
type Criterion<List extends keyof Criteria> = Criteria[List][number];

const LARGE = { cssClass: 'kv-large-modal' };

/** Staff's editor of what the camera counts and coaches in one exercise. It writes nothing before "Save". */
@Component({ tag: 'kv-edit-assessment-exercise-page', styleUrl: 'kv-edit-assessment-exercise-page.css' })
export class KvEditAssessmentExercisePage {
  @Element() el!: HTMLElement;

  /** A row of the list. */
  @Prop() assessmentExercise?: AssessmentExerciseDoc;

  /** From the address. Where no document has the slug, a new exercise begins with it. */
  @Prop() urlSlug?: string;

  private openedAt = now();

  private editor: ContentEditor<AssessmentExerciseDoc> = new ContentEditor<AssessmentExerciseDoc>(
    this,
    'assessmentExercises',
    {
      // Only a missing document leads to a new exercise. If the read itself fails, the error
      // passes on, so an existing exercise is not mistaken for a new one.
      find: async (slug) =>
        (await getContentDocBySlug<AssessmentExerciseDoc>('assessmentExercises', slug)) ?? newAssessmentExercise(slug),
    },
  );

  /**
   * The slug wins where both properties are given. With neither, or with an empty slug and no row,
   * a new exercise is opened.
   */
  componentWillLoad() {
    this.editor.open(
      this.urlSlug ? { slug: this.urlSlug } : { record: this.assessmentExercise ?? newAssessmentExercise() },
    );
  }

  disconnectedCallback() {
    this.editor.end();
  }

  /**
   * Gives an empty list both while no document is open and where the document lacks this list, so
   * callers can spread and map the result without a check.
   */
  private criteria<List extends keyof Criteria>(list: List): Criterion<List>[] {
    return this.editor.doc?.[list] ?? [];
  }

  /**
   * Appends to a copy of the list and then scrolls to the new section. The list's name is the
   * document's field and also the CSS class that `renderCriteria` puts on each section, so the two
   * have to stay the same.
   */
  private async addCriterion<List extends keyof Criteria>(list: List, criterion: Criterion<List>) {
    this.editor.set({ [list]: [...this.criteria(list), criterion] });
    // It stands at the end of its kind, out of sight, once the form has been drawn.
    await new Promise(requestAnimationFrame);
    // One frame may not be enough: the first callback can run ahead of the form's own redraw in
    // that frame, and the query below would then find the section before the new one.
    await new Promise(requestAnimationFrame);
    // Sections of one kind stand in list order, so the last match is the one just added. If none
    // is found, nothing scrolls.
    [...this.el.querySelectorAll(`.${list}`)].at(-1)?.scrollIntoView({ block: 'center' });
  }

  /**
   * The name is taken over together with the slug and replaces one that was typed. Closing the
   * library without a choice leaves both as they are.
   */
  private openExerciseSearchModal = async () => {
    const chosen = await openEditor<{ slug: string; name: string }>('kv-exercise-library-page', { allowSelect: true });
    if (chosen) this.editor.set({ slug: chosen.slug, name: chosen.name });
  };

  private testExercise = async (event: Event) => {
    // Comes before `doc` is read, so that a value which a field reports during this call is part
    // of what is tested.
    if (!finishTypingAround(event)) return;
    const { doc } = this.editor;
    // Stops for a missing document, a missing list and an empty list alike.
    if (!doc?.repCriteria?.length)
      return showToast({ message: 'Please add rep config before testing', duration: 1500 });
    // Passes on the document held by the editor, so changes can be tried before they are saved.
    await presentModal(
      anyTag('kv-test-assessment-exercise-modal'),
      { exerciseSlug: doc.slug, exerciseData: [doc] },
      LARGE,
    );
  };

  private openActionSheet = async () => {
    const go = await presentActionSheet<() => unknown>({
      buttons: [
        { text: 'Generate Data', data: () => presentModal('kv-generate-data-assessment-exercise-modal', {}, LARGE) },
        { text: 'Add Rep Criteria', data: () => this.addCriterion('repCriteria', NEW_REP_CRITERION) },
        { text: 'Add Coaching Criteria', data: () => this.addCriterion('coachingCriteria', NEW_COACHING_CRITERION) },
        { text: 'Add Position Criteria', data: () => this.addCriterion('positionCriteria', NEW_POSITION_CRITERION) },
        { text: translate('CANCEL'), role: 'cancel' },
      ],
    });
    // Each action button carries a function as its data, and the chosen one runs only here. Cancel
    // carries none, so there is nothing to call.
    await go?.();
  };

  /**
   * Pairs each criterion of a list with a `change` function that knows its place, so the section
   * renderers need to know neither the list nor the index.
   */
  private renderCriteria<List extends keyof Criteria>(
    list: List,
    render: (criterion: Criterion<List>, change: (fields: Partial<Criterion<List>>) => void) => unknown,
  ) {
    // Criteria are told apart by position, in the key as in the change. The callback asks for the
    // list again when it runs instead of using the one that was drawn, so two changes before a
    // redraw do not undo each other.
    return this.criteria(list).map((criterion, index) => (
      <div key={`${list}-${index}`} class={list}>
        {render(criterion, (fields) =>
          this.editor.set({ [list]: withItemChanged(this.criteria(list), index, fields) }),
        )}
      </div>
    ));
  }

  /**
   * An arrow function, as it is handed to `renderEditor` without its object. The two voice rows
   * have the slug in their keys because they read it only on connecting: another slug has to
   * create new elements.
   */
  private renderForm = (doc: AssessmentExerciseDoc) => {
    // Called below without the editor in front, so `set` must work when detached from its object.
    const { set } = this.editor;
    // Accepts a number or text: 30 and '30' both give 30. A missing length becomes NaN, which is
    // shown as an empty field, while emptying the field stores 0.
    const length = Number.parseFloat(String(doc.defaultExerciseLength));
    return [
      <FormSection>
        <TextRow label="Name" value={doc.name} onChange={(name) => set({ name })} />
        <ion-item key="slug">
          <ion-label>Slug: {doc.slug}</ion-label>
          <ion-button slot="end" fill="outline" onClick={this.openExerciseSearchModal}>
            Select exercise slug
          </ion-button>
        </ion-item>
        <NumberRow
          isWhole
          label="Default Exercise Length"
          value={Number.isNaN(length) ? undefined : length}
          onChange={(seconds = 0) => set({ defaultExerciseLength: seconds })}
        />
      </FormSection>,
      <EnvironmentSection
        doc={doc}
        boxes={ALL_ENVIRONMENT_BOXES}
        onChange={(flags) => set(flags as AssessmentExerciseDoc)}
      />,
      <FormSection title="Name Audio">
        <kv-assessment-voice key={`voice-${doc.slug}`} kind="name" slug={doc.slug} />
      </FormSection>,
      <FormSection title="Instructional Audio">
        <kv-assessment-voice key={`voice-${doc.slug}`} kind="instructions" slug={doc.slug} />
      </FormSection>,
      this.renderCriteria('repCriteria', renderRepCriterion),
      this.renderCriteria('positionCriteria', renderPositionCriterion),
      this.renderCriteria('coachingCriteria', renderCoachingCriterion),
    ];
  };

  /** What is saved counts as new from the moment in which somebody began to edit it. */
  private save = () => {
    // Has to precede `saveAndClose`, or the stamp would not be in what is written.
    this.editor.set({ releaseTimestamp: this.openedAt });
    return this.editor.saveAndClose();
  };

  /**
   * The add button needs a document to append to, so it is left out until the editor has one.
   */
  render() {
    const buttons = <ion-button onClick={this.testExercise}>Test</ion-button>;
    return [
      renderEditor(this.editor, { title: 'Edit exercise', buttons, onSave: this.save }, this.renderForm),
      this.editor.doc && renderAddFab('Add criteria or generate data', this.openActionSheet),
    ];
  }
}
