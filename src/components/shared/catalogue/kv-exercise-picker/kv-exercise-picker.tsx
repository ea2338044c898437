import { Component, Element, Event, type EventEmitter, h, Listen, Prop, State, Watch } from '@stencil/core';
import { clearExerciseFilters, searchExercises } from '../../../../actions/library';
import { type ExerciseFilters, emptyExerciseFilters } from '../../../../global/catalogue/library-filters';
import {
  filterExercises,
  getSearchableExercises,
  type SearchableExercise,
} from '../../../../global/catalogue/search-exercises';
import { REST_SLUG } from '../../../../global/custom-workouts/custom-workout';
import { entryName } from '../../../../global/custom-workouts/entry-name';
import { translate } from '../../../../global/translations/translate';
import type { ExerciseWithOptions } from '../../../../packages/kv-api';
import { appStore, type Dispatched } from '../../../../stores/app-store';
import { ChosenStrip } from '../../lists/chosen-strip/chosen-strip';
import {
  openFilters,
  renderSearchResults,
  reportNoExercises,
  showBestMatches,
} from '../../lists/search-list/search-list';

/**
 * A page's content for picking exercises and rests: the chosen ones in a row, the library below. The page keeps the list
 * and stands in a stack, on which filters and previews open. A tapped exercise reaches it as `kvTapExercise`.
 */
@Component({ tag: 'kv-exercise-picker', styleUrl: 'kv-exercise-picker.css' })
export class KvExercisePicker {
  @Element() el!: HTMLElement;

  /** What has been picked. */
  @Prop() entries: readonly Pick<ExerciseWithOptions, 'slug'>[] = [];

  @State() email: string | null = null;
  @State() filters: ExerciseFilters = emptyExerciseFilters();
  @State() filterCount = 0;
  @State() searchTerm: string | null = null;
  @State() searchDisplayValue: string | undefined;
  @State() exercises?: readonly SearchableExercise[];
  @State() results?: readonly SearchableExercise[];

  /** A rest, or all that the search found, is to be appended: the slugs. */
  @Event() kvAddEntries!: EventEmitter<string[]>;

  /** The entry at this position is to go. */
  @Event() kvRemoveEntry!: EventEmitter<number>;

  clearExerciseFilters!: Dispatched<typeof clearExerciseFilters>;
  searchExercises!: Dispatched<typeof searchExercises>;
  private releaseStore?: () => void;

  connectedCallback() {
    appStore.mapDispatchToProps(this, { clearExerciseFilters, searchExercises });
    this.releaseStore = appStore.mapStateToProps(this, ({ auth, exercises }) => ({
      email: auth.user.email,
      // The text first: a search that finds nothing is reported with it.
      searchDisplayValue: exercises.searchDisplayValue,
      searchTerm: exercises.searchTerm,
      filters: exercises.filters,
      filterCount: exercises.filterCount,
    }));
  }

  componentDidLoad() {
    return this.loadExercises();
  }

  /** They may arrive after the editor has opened. */
  @Listen('kvApiDataRefresh', { target: 'window' })
  async loadExercises() {
    this.exercises = await getSearchableExercises();
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  @Watch('filters')
  @Watch('searchTerm')
  search() {
    this.findExercises();
    this.scrollUp();
  }

  @Watch('exercises')
  findExercises() {
    if (!this.exercises?.length) return;
    this.results = filterExercises(this.exercises, this.filters, this.searchTerm);
    if (!this.results.length) reportNoExercises(this.searchDisplayValue, this.searchTerm);
  }

  /** Where the search bar stays in sight, it can be used from far down the list. */
  private scrollUp() {
    const tools = this.el.querySelector('.tools');
    if (tools && getComputedStyle(tools).position === 'sticky') showBestMatches(tools.closest('ion-content'));
  }

  private renderChosen() {
    return (
      <ChosenStrip
        page={this.el}
        slugs={this.entries.map(({ slug }) => slug)}
        nameOf={this.exercises && entryName}
        onRemove={(index) => this.kvRemoveEntry.emit(index)}
      >
        <ion-button size="small" fill="outline" onClick={() => this.kvAddEntries.emit([REST_SLUG])}>
          + {translate('REST')}
        </ion-button>
      </ChosenStrip>
    );
  }

  private renderCount() {
    const { results } = this;
    if (!results) return <span>...</span>;
    const count = translate('SMART_EXERCISE_COUNT', results.length);
    if (!results.length || results.length === this.exercises?.length) return <span>{count}</span>;
    return (
      <ion-button size="small" fill="outline" onClick={() => this.kvAddEntries.emit(results.map(({ slug }) => slug))}>
        <ion-icon slot="start" name="add" aria-label={translate('ADD')} />
        {count}
      </ion-button>
    );
  }

  private renderExercise = (exercise: SearchableExercise) => (
    <kv-exercise-item exercise={exercise} icon="add-circle" showDifficulty />
  );

  render() {
    const { results, searchTerm, email } = this;
    return (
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
      </ion-content>
    );
  }
}
