/*
 * Shows staff two lists, assessments and exercises, and a segment that switches between them. Both
 * lists are listened to from connecting to disconnecting, whichever is shown, so a switch starts
 * no new read. Each report replaces a state field and so redraws the page. The rows' buttons lead
 * to the editors and, for an assessment, to the player, while a switch also updates the address.
 */
import { Component, Element, h, Prop, State } from '@stencil/core';
import {
  type AssessmentDoc,
  type AssessmentExerciseDoc,
  listenAssessmentDocs,
  listenAssessmentExerciseDocs,
} from '../../../../global/assessments/assessment-docs';
import { adminListPath } from '../../../../global/content-administration/admin-data-types';
import type { ContentRow } from '../../../../global/content-administration/content-docs';
import { PageReads } from '../../../../global/pages/page-reads';
import { pushPage, showAddress } from '../../../../global/routing/go-to';
import { renderBackToolbar } from '../../../shared/page-frames/back-header/back-header';
import { editorPath, openEditor } from '../kit/open-editor';
import { renderPlainList } from '../kit/plain-list';

const openAssessmentModal = (assessment?: AssessmentDoc) => openEditor('kv-edit-assessment-page', { assessment });

/**
 * Passes an address made from the row's slug, which the assessment's editor above is opened
 * without. For a new exercise both the row and the slug are undefined.
 */
const openAssessmentExerciseModal = (assessmentExercise?: AssessmentExerciseDoc) =>
  openEditor(
    'kv-edit-assessment-exercise-page',
    { assessmentExercise },
    { address: editorPath('assessmentExercises', assessmentExercise?.slug) },
  );

/** The kit's button reads its label once, and a row may be renamed: the label is the icon's. */
const renderRowButton = (icon: string, color: string, label: string, onClick: () => unknown) => (
  <ion-button slot="end" size="default" fill="clear" color={color} onClick={onClick}>
    <ion-icon key={label} slot="icon-only" name={icon} aria-label={label} />
  </ion-button>
);

/**
 * The key joins the data type and the id, so rows of the two lists stay distinct even if their ids
 * are equal. The buttons appear in the order in which they are passed.
 */
const renderRow = (row: ContentRow, ...buttons: unknown[]) => (
  <ion-item key={`${row.dataType}/${row.id}`}>
    <ion-label>
      <div class="name">{row.name}</div>
      <env-chips baseItem={row} />
    </ion-label>
    {buttons}
  </ion-item>
);

/**
 * The default keeps the word "undefined" out of the label of a row without a name.
 */
const renderEditButton = ({ name = '' }: ContentRow, edit: () => unknown) =>
  renderRowButton('pencil', 'primary', `Edit ${name}`, edit);

/** Staff's lists of assessments and of the exercises that they are made of. */
@Component({ tag: 'kv-assessment-admin-page', styleUrl: '../kit/plain-list.css' })
export class KvAssessmentAdminPage {
  @Element() el!: HTMLElement;

  /** The list that is shown. */
  @Prop({ mutable: true }) activeSegment: 'assessments' | 'assessmentExercises' = 'assessments';

  /**
   * Undefined until the first report, which is different from an empty list that has been
   * reported.
   */
  @State() assessments?: ContentRow<AssessmentDoc>[];

  @State() assessmentExercises?: ContentRow<AssessmentExerciseDoc>[];

  private reads = new PageReads(this);

  /**
   * Stencil calls this each time the element is attached, and `disconnectedCallback` ends the
   * reads each time it is detached. In `componentWillLoad`, which runs once, the listeners would
   * not come back after the element had been moved.
   */
  connectedCallback() {
    this.reads.live<ContentRow<AssessmentDoc>[]>(
      'assessments',
      listenAssessmentDocs,
      (rows) => (this.assessments = rows),
    );
    this.reads.live<ContentRow<AssessmentExerciseDoc>[]>(
      'exercises',
      listenAssessmentExerciseDocs,
      (rows) => (this.assessmentExercises = rows),
    );
  }

  disconnectedCallback() {
    this.reads.end();
  }

  /**
   * The segment's value arrives untyped. Only 'assessmentExercises' is taken as it is; anything
   * else, undefined included, falls back to 'assessments'.
   */
  private showSegment(segment: unknown) {
    this.activeSegment = segment === 'assessmentExercises' ? segment : 'assessments';
    // Reads the property just set, so the address names the list that is shown even after a
    // fallback.
    showAddress(adminListPath(this.activeSegment));
  }

  /** Over the whole frame, with the exercises' clips in the camera's place. */
  private playAssessment({ slug }: AssessmentDoc) {
    // The assessment is named by its slug alone; the row itself is not passed on.
    const props = { assessmentSlug: slug, skipSetup: true, videoSrc: 'exercise-slug' };
    // The enclosing `kv-gym` is the frame to cover. Where there is none, the page itself serves as
    // the starting point.
    return pushPage(this.el.closest('kv-gym') ?? this.el, 'kv-assessment-player-page', props);
  }

  /**
   * This and `renderExercise` are arrow properties because `renderPlainList` receives them as bare
   * functions, and `playAssessment` needs `this`.
   */
  private renderAssessment = (row: ContentRow<AssessmentDoc>) =>
    renderRow(
      row,
      renderEditButton(row, () => openAssessmentModal(row)),
      renderRowButton('play', 'assessment', `Play ${row.name ?? ''}`, () => this.playAssessment(row)),
    );

  private renderExercise = (row: ContentRow<AssessmentExerciseDoc>) =>
    renderRow(
      row,
      renderEditButton(row, () => openAssessmentExerciseModal(row)),
    );

  render() {
    const { activeSegment, reads, assessments, assessmentExercises } = this;
    // The state fields bear the same names as the segment's values, so `this[activeSegment]` picks
    // the rows of the shown list. Renaming a field or a value alone would break this.
    const lead = (
      <kv-firestore-data-deployment dataType={activeSegment} deploymentDataForValidation={this[activeSegment]} />
    );
    return [
      <ion-header>
        {renderBackToolbar('Assessment Admin', '/settings')}
        <ion-toolbar>
          <ion-segment
            color="primary"
            value={activeSegment}
            onIonChange={({ detail }) => this.showSegment(detail.value)}
          >
            <ion-segment-button value="assessments">Assessments</ion-segment-button>
            <ion-segment-button value="assessmentExercises">Exercises</ion-segment-button>
          </ion-segment>
        </ion-toolbar>
      </ion-header>,
      activeSegment === 'assessments'
        ? renderPlainList({
            reads,
            lead,
            rows: assessments,
            renderRow: this.renderAssessment,
            // Wrapped so that an argument passed to `onAdd`, such as a click event, is not taken
            // for an assessment to edit. The same holds for the exercises below.
            onAdd: () => openAssessmentModal(),
          })
        : renderPlainList({
            reads,
            lead,
            rows: assessmentExercises,
            renderRow: this.renderExercise,
            onAdd: () => openAssessmentExerciseModal(),
          }),
    ];
  }
}
