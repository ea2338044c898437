/*
 * Keeps a filtered view of the exercise library in step with the search in the app store. Two
 * inputs feed it, the store's search state and the library, which is loaded once the component has
 * been drawn and again at each data refresh; a change to either leads to `findExercises`, which
 * fills `results` for the list and the count. Picks are never stored here: additions and removals
 * go out as events, and the chosen strip changes only when new `entries` come in.
 */
import { Component, Element, Event, type EventEmitter, h, Listen, Prop, State, Watch } from '@stencil/core';
import { clearExerciseFilters, searchExercises } from '../../../../actions/library';
import {
  filterExercises,
  getSearchableExercises,
  type SearchableExercise,
} from '../../../../global/catalogue/search-exercises';
import { REST_SLUG } from '../../../../global/custom-workouts/custom-workout';
import { entryName } from '../../../../global/custom-workouts/entry-name';
import { translate } from '../../../../global/translations/translate';
import type { ExerciseWithOptions } from '../../../../packages/kv-api';
import type { ExercisesState } from '../../../../reducers/exercises';
import { appStore, type Dispatched } from '../../../../stores/app-store';
import { ChosenStrip } from '../../lists/chosen-strip/chosen-strip';
import {
  isOtherSearch,
  openFilters,
  renderSearchResults,
  reportNoExercises,
  showBestMatches,
} from '../../lists/search-list/search-list';
import { onFirstTap } from '../../lists/search-list/workout-count';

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
  @State() search!: ExercisesState;
  @State() exercises?: readonly SearchableExercise[];
  /**
   * Undefined until the first filtering, which the count shows as dots; an empty array means that
   * a search ran and matched nothing.
   */
  @State() results?: readonly SearchableExercise[];

  /** A rest, or all that the search found, is to be appended: the slugs. */
  @Event() kvAddEntries!: EventEmitter<string[]>;

  /** The entry at this position is to go. */
  @Event() kvRemoveEntry!: EventEmitter<number>;

  clearExerciseFilters!: Dispatched<typeof clearExerciseFilters>;
  searchExercises!: Dispatched<typeof searchExercises>;
  private releaseStore?: () => void;

  /**
   * Subscribes at each attachment, as `disconnectedCallback` releases the store and an element may
   * be attached again.
   */
  connectedCallback() {
    appStore.mapDispatchToProps(this, { clearExerciseFilters, searchExercises });
    this.releaseStore = appStore.mapStateToProps(this, ({ auth, exercises }) => ({
      email: auth.user.email,
      search: exercises,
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

  /**
   * Store updates that `isOtherSearch` does not count as another search end here, so they neither
   * filter again nor move the list.
   */
  @Watch('search')
  followSearch(search: ExercisesState, previous?: ExercisesState) {
    if (!isOtherSearch(search, previous)) return;
    this.findExercises();
    this.scrollUp();
  }

  /**
   * Runs for a new library as well as for another search. A search that comes before the library
   * returns early and is not lost, since setting `exercises` calls this again with the search of
   * that moment. An empty library leaves the earlier results in place.
   */
  @Watch('exercises')
  findExercises() {
    if (!this.exercises?.length) return;
    const { filters, searchTerm, searchDisplayValue } = this.search;
    this.results = filterExercises(this.exercises, filters, searchTerm, searchDisplayValue);
    if (!this.results.length) reportNoExercises(searchDisplayValue, searchTerm);
  }

  /** Where the search bar stays in sight, it can be used from far down the list. */
  private scrollUp() {
    const tools = this.el.querySelector('.tools');
    if (tools && getComputedStyle(tools).position === 'sticky') showBestMatches(tools.closest('ion-content'));
  }

  /**
   * `entryName` is handed over only once the library has arrived; until then the strip gets no way
   * to name its entries.
   */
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
    // The count becomes a button only when the search has narrowed the library: with 300
    // exercises, 12 matches can be added in one go, while 0 or all 300 stay plain text.
    if (!results.length || results.length === this.exercises?.length) return <span>{count}</span>;
    return (
      <ion-button
        size="small"
        fill="outline"
        onClick={onFirstTap(() => this.kvAddEntries.emit(results.map(({ slug }) => slug)))}
      >
        <ion-icon slot="start" name="add" aria-label={translate('ADD')} />
        {count}
      </ion-button>
    );
  }

  /**
   * An arrow field, because `renderSearchResults` receives it as a bare function.
   */
  private renderExercise = (exercise: SearchableExercise) => (
    <kv-exercise-item exercise={exercise} icon="add-circle" showDifficulty />
  );

  render() {
    const { results, search, email } = this;
    return (
      <ion-content>
        <div class="tools">
          {this.renderChosen()}
          <kv-count-row filterCount={search.filterCount} onKvOpenFilters={() => openFilters(this.el, 'exercise')}>
            {this.renderCount()}
          </kv-count-row>
          <kv-search-field
            placeholder={translate('SEARCH_EXERCISES')}
            value={search.searchDisplayValue}
            onKvSearch={({ detail }) => this.searchExercises(detail.key, detail.text)}
          />
        </div>
        {renderSearchResults({
          kind: 'exercise',
          results,
          renderItem: this.renderExercise,
          searchTerm: search.searchTerm,
          email,
          clearFilters: this.clearExerciseFilters,
        })}
      </ion-content>
    );
  }
}
