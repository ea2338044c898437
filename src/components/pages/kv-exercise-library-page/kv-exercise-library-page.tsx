/*
 * Lists the exercises that match the search state in the store, and handles taps on them. The
 * loaded exercises stay in a plain field; findExercises narrows them into filteredExercises, which
 * is what gets rendered. That happens after a load, at a data refresh, and when the store brings
 * another search. Typed text goes the other way: it is dispatched to the store first and comes
 * back as a new search.
 */
import { Component, Element, h, Listen, Prop, State, Watch } from '@stencil/core';
import { clearExerciseFilters, searchExercises } from '../../../actions/library';
import { trackEvent } from '../../../global/analytics/analytics';
import {
  filterExercises,
  getSearchableExercises,
  type SearchableExercise,
} from '../../../global/catalogue/search-exercises';
import { translate } from '../../../global/translations/translate';
import { closeModal } from '../../../global/ui/modals';
import { dispatchResizeEvent } from '../../../global/utils/page';
import type { ExercisesState } from '../../../reducers/exercises';
import { appStore, type Dispatched } from '../../../stores/app-store';
import {
  isOtherSearch,
  openFilters,
  renderLibraryToolbar,
  renderSearchResults,
  reportNoExercises,
  showBestMatches,
} from '../../shared/lists/search-list/search-list';
import { renderBackButton } from '../../shared/page-frames/back-header/back-header';
import { renderMenuButton } from '../../shared/page-frames/menu-header/menu-header';

/** Every exercise in one list to search and filter, or to pick one from. */
@Component({ tag: 'kv-exercise-library-page', styleUrl: '../../shared/lists/search-list/library-page.css' })
export class KvExerciseLibraryPage {
  @Element() el!: HTMLKvExerciseLibraryPageElement;

  /** Makes the page a picker in a modal, which closes with the tapped exercise. */
  @Prop() allowSelect = false;

  /**
   * Undefined until a search has run over loaded exercises; meanwhile the count reads '...' and
   * not zero.
   */
  @State() filteredExercises?: readonly SearchableExercise[];

  @State() search!: ExercisesState;

  @State() email: string | null = null;

  @State() isSignedOut = false;

  searchExercises!: Dispatched<typeof searchExercises>;
  clearExerciseFilters!: Dispatched<typeof clearExerciseFilters>;

  /**
   * Not a state, since a change here shows only once findExercises has run.
   */
  private exercises: readonly SearchableExercise[] = [];
  private content?: HTMLIonContentElement;
  private unbind?: () => void;

  connectedCallback() {
    appStore.mapDispatchToProps(this, { searchExercises, clearExerciseFilters });
    // isSignedOut needs authLoaded as well, so that the back button does not flash up in place of
    // the menu while the sign-in is still unknown.
    this.unbind = appStore.mapStateToProps(this, ({ exercises, auth }) => ({
      search: exercises,
      email: auth.user?.email,
      isSignedOut: auth.authLoaded && !auth.isAuthenticated,
    }));
  }

  /**
   * Stencil holds the first render until the list is loaded. The tracking call is not awaited, so
   * it delays nothing.
   */
  async componentWillLoad() {
    await this.loadExercises();
    void trackEvent('viewed_exercise_library');
  }

  disconnectedCallback() {
    this.unbind?.();
  }

  @Listen('ionViewWillEnter')
  measureAgain() {
    dispatchResizeEvent();
  }

  /** They may arrive after the page. */
  @Listen('kvApiDataRefresh', { target: 'window' })
  async loadExercises() {
    this.exercises = await getSearchableExercises();
    this.findExercises();
  }

  /**
   * Other parts of the search state may change too; only what isOtherSearch accepts leads to a new
   * list and a call to showBestMatches.
   */
  @Watch('search')
  followSearch(search: ExercisesState, previous?: ExercisesState) {
    if (!isOtherSearch(search, previous)) return;
    this.findExercises();
    showBestMatches(this.content);
  }

  private findExercises() {
    // Before the exercises are there, an empty result would say nothing about the search, so none
    // is stored or reported. loadExercises calls again once they have arrived.
    if (!this.exercises.length) return;
    const { filters, searchTerm, searchDisplayValue } = this.search;
    this.filteredExercises = filterExercises(this.exercises, filters, searchTerm, searchDisplayValue);
    if (!this.filteredExercises.length) reportNoExercises(searchDisplayValue, searchTerm);
  }

  /**
   * In the picker, the modal closes with a shallow copy of the exercise as its result. Otherwise
   * this only tracks the tap, as the item has an href to lead on.
   */
  private tap(exercise: SearchableExercise) {
    if (this.allowSelect) void closeModal(this.el, { ...exercise });
    else void trackEvent('tapped_exercise_library_exercise', { exercise_slug: exercise.slug });
  }

  /**
   * lastItem compares against the filtered list, not the loaded one: among 3 results, index 2
   * gives 2 + 1 = 3 and is the last.
   */
  private renderExercise = (exercise: SearchableExercise, index: number) => (
    <kv-exercise-item
      exercise={exercise}
      href={this.allowSelect ? undefined : `/exercise-library/${exercise.slug}`}
      icon="play-circle"
      showDifficulty
      lastItem={index + 1 === this.filteredExercises?.length}
      onKvTapExercise={() => this.tap(exercise)}
    />
  );

  render() {
    const { filteredExercises, search } = this;
    return [
      <ion-header>
        {renderLibraryToolbar(
          this.el,
          translate('EXERCISE_LIBRARY'),
          // Only members have the menu.
          this.isSignedOut ? renderBackButton('/') : renderMenuButton(),
        )}
        <ion-toolbar>
          <kv-search-field
            placeholder={translate('SEARCH_EXERCISES')}
            value={search.searchDisplayValue}
            onKvSearch={({ detail }) => this.searchExercises(detail.key, detail.text)}
          />
          <kv-count-row filterCount={search.filterCount} onKvOpenFilters={() => openFilters(this.el, 'exercise')}>
            {filteredExercises ? translate('SMART_EXERCISE_COUNT', filteredExercises.length) : '...'}
          </kv-count-row>
        </ion-toolbar>
      </ion-header>,
      <ion-content ref={(content) => (this.content = content)}>
        <main>
          {renderSearchResults({
            kind: 'exercise',
            results: filteredExercises,
            renderItem: this.renderExercise,
            searchTerm: search.searchTerm,
            email: this.email,
            clearFilters: this.clearExerciseFilters,
          })}
        </main>
      </ion-content>,
    ];
  }
}
