import { Component, Element, h, Listen, Prop, State, Watch } from '@stencil/core';
import {
  editWorkoutAddExercises,
  removeEditWorkoutExercise,
  resetEditWorkoutState,
} from '../../../actions/edit-workout';
import { clearExerciseFilters, searchExercises } from '../../../actions/library';
import { type ExerciseFilters, emptyExerciseFilters } from '../../../global/catalogue/library-filters';
import {
  filterExercises,
  getSearchableExercises,
  type SearchableExercise,
} from '../../../global/catalogue/search-exercises';
import { REST_SLUG } from '../../../global/custom-workouts/custom-workout';
import { entryName } from '../../../global/custom-workouts/entry-name';
import { pushPage } from '../../../global/routing/go-to';
import { translate } from '../../../global/translations/translate';
import { closeModal } from '../../../global/ui/modals';
import { integerRange } from '../../../global/utils/lists';
import { dispatchResizeEvent } from '../../../global/utils/page';
import { exerciseImageUrl } from '../../../global/workouts/images';
import type { ExerciseWithOptions, HydratedExercise } from '../../../packages/kv-api';
import { appStore, type Dispatched } from '../../../stores/app-store';
import { openFilters, renderSearchResults, reportNoExercises } from '../../shared/lists/search-list/search-list';

/** Empty places after the last entry, which show that more can follow. */
const EMPTY_PLACES = integerRange(1, 5);

/** The editor's first step: the member picks exercises and rests. */
@Component({ tag: 'kv-edit-workout-page', styleUrl: 'kv-edit-workout-page.css' })
export class KvEditWorkoutPage {
  @Element() el!: HTMLElement;

  /** The member's workout that is changed. Without it a new one is made. */
  @Prop() editExistingWorkoutId?: string;

  @State() email: string | null = null;
  @State() filters: ExerciseFilters = emptyExerciseFilters();
  @State() filterCount = 0;
  @State() searchTerm: string | null = null;
  @State() searchDisplayValue: string | undefined;
  @State() entries: ExerciseWithOptions[] = [];
  @State() name: string | null = null;
  @State() exercises?: readonly SearchableExercise[];
  @State() results?: readonly SearchableExercise[];

  clearExerciseFilters!: Dispatched<typeof clearExerciseFilters>;
  editWorkoutAddExercises!: Dispatched<typeof editWorkoutAddExercises>;
  removeEditWorkoutExercise!: Dispatched<typeof removeEditWorkoutExercise>;
  resetEditWorkoutState!: Dispatched<typeof resetEditWorkoutState>;
  searchExercises!: Dispatched<typeof searchExercises>;
  private releaseStore?: () => void;

  connectedCallback() {
    appStore.mapDispatchToProps(this, {
      clearExerciseFilters,
      editWorkoutAddExercises,
      removeEditWorkoutExercise,
      resetEditWorkoutState,
      searchExercises,
    });
    this.releaseStore = appStore.mapStateToProps(this, ({ auth, editWorkout, exercises }) => ({
      email: auth.user.email,
      // The text first: a search that finds nothing is reported with it.
      searchDisplayValue: exercises.searchDisplayValue,
      searchTerm: exercises.searchTerm,
      filters: exercises.filters,
      filterCount: exercises.filterCount,
      entries: editWorkout.exercisesWithOptions,
      name: editWorkout.name,
    }));
  }

  async componentDidLoad() {
    this.exercises = await getSearchableExercises();
  }

  /** This page lives as long as the editor, so the draft ends here however it was closed. */
  disconnectedCallback() {
    this.releaseStore?.();
    this.resetEditWorkoutState();
  }

  @Watch('exercises')
  @Watch('filters')
  @Watch('searchTerm')
  search() {
    if (!this.exercises) return;
    this.results = filterExercises(this.exercises, this.filters, this.searchTerm);
    if (!this.results.length) reportNoExercises(this.searchDisplayValue, this.searchTerm);
    this.showBestMatches();
  }

  /** Where the search bar stays in sight, it can be used from far down the list. */
  private showBestMatches() {
    const tools = this.el.querySelector('.tools');
    if (tools && getComputedStyle(tools).position === 'sticky') void tools.closest('ion-content')?.scrollToTop();
  }

  /** The windowed list had no size while another page stood over it. */
  @Listen('ionViewWillEnter')
  willEnter() {
    dispatchResizeEvent();
  }

  @Listen('kvTapExercise')
  exerciseTapped({ detail }: CustomEvent<HydratedExercise>) {
    this.editWorkoutAddExercises([detail.slug]);
  }

  private showLastEntry = () =>
    this.el.querySelector('kv-scrollable-row')?.scrollToSelectorIndex('.card-wrapper', this.entries.length - 1);

  private renderEntry = ({ slug }: ExerciseWithOptions, index: number) => {
    const name = entryName(slug);
    return (
      <div key={index} class="card-wrapper">
        <button
          type="button"
          class="preview"
          onClick={() => pushPage(this.el, 'kv-exercise-preview-page', { exerciseSlug: slug })}
        >
          <kv-workout-card
            lowerLabel={name}
            image={exerciseImageUrl(slug)}
            componentReady={index === this.entries.length - 1 ? this.showLastEntry : undefined}
          />
        </button>
        <button
          type="button"
          class="remove"
          aria-label={translate('REMOVE_ITEM', { name })}
          onClick={() => this.removeEditWorkoutExercise(index)}
        >
          <ion-icon name="close" aria-hidden="true" />
        </button>
      </div>
    );
  };

  private renderChosen() {
    const { entries } = this;
    return (
      <section class="chosen">
        <p role="status">{translate('SMART_EXERCISE_COUNT', entries.length)}</p>
        <kv-scrollable-row>
          <div class="strip">
            {this.exercises && entries.map(this.renderEntry)}
            {!entries.length && (
              <div key="hint" class="place">
                {translate('EDIT_EXERCISE_ZERO_STATE')}
              </div>
            )}
            {EMPTY_PLACES.map((place) => (
              <div key={`place-${place}`} class="place" />
            ))}
          </div>
        </kv-scrollable-row>
        <ion-button size="small" fill="outline" onClick={() => this.editWorkoutAddExercises([REST_SLUG])}>
          + {translate('REST')}
        </ion-button>
      </section>
    );
  }

  private renderCount() {
    const { results } = this;
    if (!results) return <span>...</span>;
    const count = translate('SMART_EXERCISE_COUNT', results.length);
    if (!results.length || results.length === this.exercises?.length) return <span>{count}</span>;
    return (
      <ion-button
        size="small"
        fill="outline"
        onClick={() => this.editWorkoutAddExercises(results.map(({ slug }) => slug))}
      >
        <ion-icon slot="start" name="add" aria-label={translate('ADD')} />
        {count}
      </ion-button>
    );
  }

  private renderExercise = (exercise: SearchableExercise) => (
    <kv-exercise-item exercise={exercise} icon="add-circle" showDifficulty />
  );

  render() {
    const { editExistingWorkoutId, results, searchTerm, email } = this;
    const title = editExistingWorkoutId
      ? this.name || translate('EDIT_CUSTOM_WORKOUT')
      : translate('CREATE_CUSTOM_WORKOUT');
    return [
      <ion-header>
        <ion-toolbar>
          <ion-buttons slot="start">
            <ion-button onClick={() => closeModal(this.el)}>{translate('CANCEL')}</ion-button>
          </ion-buttons>
          <ion-title>{title}</ion-title>
          <ion-buttons slot="end">
            <ion-button
              strong
              onClick={() => pushPage(this.el, 'kv-edit-workout-details-page', { editExistingWorkoutId })}
            >
              {translate('NEXT')}
            </ion-button>
          </ion-buttons>
        </ion-toolbar>
      </ion-header>,
      <ion-content>
        <div class="tools">
          {this.renderChosen()}
          <kv-count-row filterCount={this.filterCount} onKvOpenFilters={() => openFilters(this.el, 'exercise')}>
            {this.renderCount()}
          </kv-count-row>
          <kv-search-field
            placeholder={translate('SEARCH_EXERCISES')}
            value={this.searchDisplayValue}
            onKvSearch={({ detail }) => this.searchExercises(detail.key, detail.text)}
          />
        </div>
        {renderSearchResults({
          kind: 'exercise',
          results,
          renderItem: this.renderExercise,
          searchTerm,
          email,
          clearFilters: this.clearExerciseFilters,
        })}
      </ion-content>,
    ];
  }
}
