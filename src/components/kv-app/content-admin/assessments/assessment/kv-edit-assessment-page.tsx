/*
 * Builds the ordered list of slugs that makes up an assessment's exercises. Staff pick from a list
 * narrowed by a typed search and by the library's filters, which live in the app store and are
 * matched against the exercise catalogue. Picks go into a draft that is replaced on each change.
 * Next passes the draft and the record it came from to the details page, whose callback writes
 * both back here after each change there. This page saves nothing itself, and asks before a
 * changed draft is discarded.
 */
import { Component, Element, h, Listen, Prop, State } from '@stencil/core';
import { clearExerciseFilters } from '../../../../../actions/library';
import {
  type AssessmentDoc,
  type AssessmentExerciseDoc,
  exerciseNameIn,
  listenAssessmentExerciseDocs,
  newAssessment,
} from '../../../../../global/assessments/assessment-docs';
import { type ExerciseFilters, emptyExerciseFilters } from '../../../../../global/catalogue/library-filters';
import { matchSubsequence } from '../../../../../global/catalogue/match-subsequence';
import {
  filterExercises,
  getSearchableExercises,
  type SearchableExercise,
} from '../../../../../global/catalogue/search-exercises';
import { PageReads } from '../../../../../global/pages/page-reads';
import { pushPage } from '../../../../../global/routing/go-to';
import { translate } from '../../../../../global/translations/translate';
import { askBeforeDiscarding } from '../../../../../global/ui/ask-before-discarding';
import { closeModal } from '../../../../../global/ui/modals';
import { withoutItemAt } from '../../../../../global/utils/lists';
import { dispatchResizeEvent } from '../../../../../global/utils/page';
import { deepEqual } from '../../../../../global/utils/records';
import { appStore, type Dispatched } from '../../../../../stores/app-store';
import { ChosenStrip } from '../../../../shared/lists/chosen-strip/chosen-strip';
import type { TypedSearch } from '../../../../shared/lists/search-list/kv-search-field/kv-search-field';
import { openFilters } from '../../../../shared/lists/search-list/search-list';
import { renderBackToolbar } from '../../../../shared/page-frames/back-header/back-header';
import { renderExercisePicture } from './exercise-picture';

/** Pixels, as in the styles. */
const ROW_HEIGHT = 84;

/**
 * Both the starting value and what clearing the search returns to.
 */
const NO_SEARCH: TypedSearch = { key: '', text: '' };

/** The assessment editor's first step: staff pick the exercises. */
@Component({ tag: 'kv-edit-assessment-page', styleUrl: 'assessment-editor.css' })
export class KvEditAssessmentPage {
  @Element() el!: HTMLElement;

  /** A row of the list; without one a new assessment is made. */
  @Prop() assessment?: AssessmentDoc;

  /** With the changes of both steps. */
  @State() draft: AssessmentDoc = newAssessment();

  /**
   * Undefined means not loaded yet, an empty array means that there are none; the list and the
   * count show the two differently.
   */
  @State() assessmentExercises?: AssessmentExerciseDoc[];
  /**
   * Needed for the filters alone. Until it has loaded, an active filter finds nothing.
   */
  @State() catalogue: readonly SearchableExercise[] = [];
  @State() filters: ExerciseFilters = emptyExerciseFilters();
  @State() filterCount = 0;
  @State() search = NO_SEARCH;

  /** The stored record that the draft was made from; nothing for a new one. */
  private madeFrom?: AssessmentDoc;

  /**
   * Assigned by mapDispatchToProps on connecting, so it can't be called earlier.
   */
  clearExerciseFilters!: Dispatched<typeof clearExerciseFilters>;
  private reads = new PageReads(this);
  private releaseStore?: () => void;

  connectedCallback() {
    appStore.mapDispatchToProps(this, { clearExerciseFilters });
    // Keeps the filters and their count in step with the store, where the filter dialog's choices
    // arrive. The returned function ends this and is called on disconnecting.
    this.releaseStore = appStore.mapStateToProps(this, ({ exercises: { filters, filterCount } }) => ({
      filters,
      filterCount,
    }));
    // Without a slug an exercise can't be named in an assessment.
    this.reads.live<AssessmentExerciseDoc[]>(
      'exercises',
      listenAssessmentExerciseDocs,
      (rows) => (this.assessmentExercises = rows.filter(({ slug }) => slug)),
    );
    void this.reads.once('catalogue', getSearchableExercises, (catalogue) => (this.catalogue = catalogue));
  }

  componentWillLoad() {
    // Shares the list's own object at first. That is harmless as long as changes replace the draft
    // and never write into it.
    this.draft = this.assessment ?? this.draft;
    this.madeFrom = this.assessment;
    // The draft as first shown, kept for comparison. The contents are compared, so adding an
    // exercise to a list that had some and removing it again raises no question.
    const opened = this.draft;
    askBeforeDiscarding(this.el, () => !deepEqual(this.draft, opened));
  }

  disconnectedCallback() {
    this.releaseStore?.();
    this.reads.end();
  }

  /** The windowed list had no size while another page stood over it. */
  @Listen('ionViewWillEnter')
  updateFilters() {
    dispatchResizeEvent();
  }

  /** The filters ask about the catalogue's exercise of the same slug. */
  private listedExercises(): AssessmentExerciseDoc[] {
    const { assessmentExercises: all = [], search } = this;
    const found = matchSubsequence(all, ['name', 'slug'], search.key, search.text);
    // With no filter set the catalogue is not consulted, so exercises that it lacks are listed
    // too.
    if (!this.filterCount) return [...found];
    // If the filters let 'squat' and 'plank' through and the search found 'squat' and 'test-hold',
    // just 'squat' remains. An assessment exercise without a counterpart in the catalogue
    // disappears as soon as a filter is set.
    const fitting = new Set<unknown>(filterExercises(this.catalogue, this.filters, null).map(({ slug }) => slug));
    return found.filter(({ slug }) => fitting.has(slug));
  }

  /**
   * All picks and removals made on this page pass through here. It builds a new draft with a new
   * list, which triggers the rendering and leaves the opened record untouched.
   */
  private choose(change: (chosen: string[]) => string[]) {
    this.draft = { ...this.draft, exercises: change(this.draft.exercises ?? []) };
  }

  private add(exercises: AssessmentExerciseDoc[]) {
    // Appends in the order given and does not look for duplicates, so an exercise can be picked
    // more than once. One without a slug adds nothing.
    this.choose((chosen) => [...chosen, ...exercises.flatMap(({ slug }) => slug ?? [])]);
  }

  /**
   * Both have to go: either the search or the filters alone could have emptied the list.
   */
  private showAll = () => {
    this.search = NO_SEARCH;
    this.clearExerciseFilters();
  };

  private nextHandler = () =>
    pushPage(this.el, 'kv-edit-assessment-details', {
      assessment: this.draft,
      stored: this.madeFrom,
      // Takes the base along with the draft, so that a second visit to the details page starts
      // from the same pair that the first one ended with.
      callback: (draft: AssessmentDoc, madeFrom?: AssessmentDoc) => {
        this.draft = draft;
        this.madeFrom = madeFrom;
      },
    });

  private renderCount(listed: AssessmentExerciseDoc[]) {
    if (!this.assessmentExercises) return <span>...</span>;
    const count = translate('SMART_EXERCISE_COUNT', listed.length);
    // Adding all at once is offered for a real selection: 8 listed out of 120 give a button that
    // adds those 8, while 0 or all 120 give plain text.
    const isNarrowed = listed.length > 0 && listed.length < this.assessmentExercises.length;
    return isNarrowed ? (
      <ion-button size="small" fill="outline" onClick={() => this.add(listed)}>
        <ion-icon slot="start" name="add" aria-label={translate('ADD')} />
        {count}
      </ion-button>
    ) : (
      <span>{count}</span>
    );
  }

  /**
   * A tap adds the exercise at the end of the draft. The row stays in the list and can be tapped
   * again.
   */
  private renderExercise = (exercise: AssessmentExerciseDoc) => (
    <ion-item key={exercise.id} button detail={false} onClick={() => this.add([exercise])}>
      {renderExercisePicture(exercise.slug ?? '')}
      <ion-label>{exercise.name}</ion-label>
      <ion-icon slot="end" name="add-circle" aria-label={translate('ADD')} />
    </ion-item>
  );

  /**
   * The order of the checks matters: not loaded or failed comes first, then no exercises at all,
   * then the rows. What is left is a search or filter without a match, where the button that
   * clears both makes sense.
   */
  private renderList(listed: AssessmentExerciseDoc[]) {
    const { assessmentExercises: all, reads } = this;
    if (!all) return reads.hasFailed() ? <kv-load-failed onRetry={reads.retry} /> : <kv-loading-items image="square" />;
    if (!all.length) return <kv-zero-state labelText="There are no assessment exercises yet" />;
    if (listed.length)
      return <kv-virtual-scroll items={listed} approxItemHeight={ROW_HEIGHT} renderItem={this.renderExercise} />;
    return (
      <kv-zero-state labelText={translate('CANT_FIND')}>
        <ion-button slot="button" fill="outline" onClick={this.showAll}>
          {translate('CLEAR_FILTERS')}
        </ion-button>
      </kv-zero-state>
    );
  }

  render() {
    const { assessmentExercises, draft } = this;
    // Worked out once per rendering, so the count, the button that adds all and the rows below
    // agree.
    const listed = this.listedExercises();
    return [
      <ion-header>
        {renderBackToolbar(
          draft.id ? 'Edit Assessment' : 'Create Assessment',
          undefined,
          <ion-button color="primary" onClick={this.nextHandler}>
            {translate('NEXT')}
          </ion-button>,
          <ion-button onClick={() => closeModal(this.el)}>{translate('CANCEL')}</ion-button>,
        )}
      </ion-header>,
      <ion-content>
        <ChosenStrip
          page={this.el}
          slugs={draft.exercises ?? []}
          nameOf={assessmentExercises && ((slug) => exerciseNameIn(assessmentExercises, slug))}
          onRemove={(index) => this.choose((chosen) => withoutItemAt(chosen, index))}
        />
        <kv-count-row filterCount={this.filterCount} onKvOpenFilters={() => openFilters(this.el, 'exercise')}>
          {this.renderCount(listed)}
        </kv-count-row>
        <kv-search-field
          placeholder={translate('SEARCH_EXERCISES')}
          value={this.search.text}
          onKvSearch={({ detail }) => (this.search = detail)}
        />
        {this.renderList(listed)}
      </ion-content>,
    ];
  }
}
