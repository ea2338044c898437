/*
 * Shows the library as a list to search and filter, and turns into a picker when a selection
 * callback is passed in. The search term and filters live in the store, not in the component:
 * typing dispatches searchWorkouts, the changed state comes back through the mapped search, and
 * its watcher filters the workouts again. The unfiltered library is kept apart from the filtered
 * list, so a data refresh can replace the first and run the same search on it. Taps are tracked in
 * both modes, but change the selection in the picker alone.
 */
import { Component, Element, h, Listen, Prop, State, Watch } from '@stencil/core';
import { clearWorkoutFilters, searchWorkouts } from '../../../actions/library';
import { logFirebaseEvent, trackEvent } from '../../../global/analytics/analytics';
import { filterWorkouts } from '../../../global/catalogue/search-workouts';
import { getLibraryWithAssessments } from '../../../global/catalogue/selectors';
import { navigationHistory } from '../../../global/routing/navigation-history';
import { translate } from '../../../global/translations/translate';
import { dispatchResizeEvent } from '../../../global/utils/page';
import { itemRoute } from '../../../global/workouts/slugs';
import type { ContentItem } from '../../../packages/kv-api';
import type { WorkoutsState } from '../../../reducers/workouts';
import { appStore, type Dispatched } from '../../../stores/app-store';
import type { TypedSearch } from '../../shared/lists/search-list/kv-search-field/kv-search-field';
import {
  isOtherSearch,
  openFilters,
  renderLibraryToolbar,
  renderSearchResults,
  showBestMatches,
} from '../../shared/lists/search-list/search-list';
import { renderBackButton } from '../../shared/page-frames/back-header/back-header';

/** Every workout, class, meditation and assessment in one list to search and filter, or to pick from. */
@Component({ tag: 'kv-workout-library-page', styleUrl: '../../shared/lists/search-list/library-page.css' })
export class KvWorkoutLibraryPage {
  @Element() el!: HTMLKvWorkoutLibraryPageElement;

  /** Makes the page a picker. It hears of the whole selection after every change. */
  @Prop() selectWorkoutSlugs?: (slugs: string[]) => void;

  /** The selection, in the order of the taps. */
  @Prop({ mutable: true }) selectedWorkoutSlugs: string[] = [];

  /** The selection is for a class assignment. The page is the same. */
  @Prop() assignment = false;

  /**
   * Undefined while the library is empty, which render shows as '...' in place of a count. An
   * empty array means that nothing matched.
   */
  @State() filteredWorkouts?: readonly ContentItem[];

  @State() search!: WorkoutsState;

  @State() email: string | null = null;

  searchWorkouts!: Dispatched<typeof searchWorkouts>;
  clearWorkoutFilters!: Dispatched<typeof clearWorkoutFilters>;

  /**
   * The unfiltered library. It needs no state of its own, as a change to it shows through
   * filteredWorkouts, which findWorkouts sets right after.
   */
  private workouts: readonly ContentItem[] = [];
  private content?: HTMLIonContentElement;
  /**
   * Ends the store subscription made in connectedCallback. Without that the store would keep
   * updating a page that has been removed.
   */
  private unbind?: () => void;

  connectedCallback() {
    appStore.mapDispatchToProps(this, { searchWorkouts, clearWorkoutFilters });
    // The mapping has to come before loadWorkouts, because findWorkouts takes the filters and the
    // term out of this.search.
    this.unbind = appStore.mapStateToProps(this, ({ workouts, auth }) => ({
      search: workouts,
      email: auth.user?.email,
    }));
    this.loadWorkouts();
  }

  componentDidLoad() {
    void trackEvent('viewed_workout_library');
    navigationHistory.push(location.pathname);
  }

  disconnectedCallback() {
    this.unbind?.();
  }

  @Listen('ionViewWillEnter')
  measureAgain() {
    dispatchResizeEvent();
  }

  /**
   * Runs on connecting and again when the window reports refreshed data. It swaps the library and
   * keeps the current search.
   */
  @Listen('kvApiDataRefresh', { target: 'window' })
  loadWorkouts() {
    this.workouts = getLibraryWithAssessments();
    this.findWorkouts();
  }

  @Watch('search')
  followSearch(search: WorkoutsState, previous?: WorkoutsState) {
    // When isOtherSearch says no, neither the filtering nor showBestMatches runs, and the list
    // stays as it is.
    if (!isOtherSearch(search, previous)) return;
    this.findWorkouts();
    showBestMatches(this.content);
  }

  private findWorkouts() {
    const { filters, searchTerm, searchDisplayValue } = this.search;
    const { workouts } = this;
    // An empty library gives undefined and not an empty result, so that it isn't logged below as a
    // search without matches.
    this.filteredWorkouts = workouts.length
      ? filterWorkouts(workouts, filters, searchTerm, searchDisplayValue)
      : undefined;
    // A term is required, so filters that leave nothing by themselves are not logged.
    if (searchTerm && this.filteredWorkouts?.length === 0) {
      logFirebaseEvent('kv_fa_search_no_workouts', { search_term: searchTerm });
    }
  }

  /**
   * An arrow field, so that this is still the page when the search field calls it.
   */
  private searchFor = ({ detail: { key, text } }: CustomEvent<TypedSearch>) => {
    this.searchWorkouts(key, text);
    void trackEvent('searched_workout_library', { searchTerm: key });
  };

  private tap(slug: string) {
    void trackEvent('tapped_workout_library_workout', { workout_slug: slug });
    if (this.selectWorkoutSlugs) this.toggleSelected(slug);
  }

  private toggleSelected(slug: string) {
    const slugs = this.selectedWorkoutSlugs;
    // Makes a new array instead of changing the old one, so that Stencil sees the change and draws
    // again. With a and b selected, a tap on a leaves b, and another tap on a gives b, a.
    this.selectedWorkoutSlugs = slugs.includes(slug) ? slugs.filter((other) => other !== slug) : [...slugs, slug];
    this.selectWorkoutSlugs?.(this.selectedWorkoutSlugs);
  }

  /**
   * A picker row has no href, so a tap selects and does not navigate. Otherwise the row links to
   * the item and the tap is just tracked. With three results, index 2 is the last item.
   */
  private renderWorkout(workout: ContentItem, index: number) {
    const selectable = Boolean(this.selectWorkoutSlugs);
    return (
      <kv-workout-item
        workout={workout}
        href={selectable ? undefined : itemRoute('workout-library', workout)}
        selectable={selectable}
        selected={selectable && this.selectedWorkoutSlugs.includes(workout.slug)}
        lastItem={index + 1 === this.filteredWorkouts?.length}
        onClick={() => this.tap(workout.slug)}
      />
    );
  }

  render() {
    const { filteredWorkouts, search } = this;
    return [
      <ion-header>
        {renderLibraryToolbar(this.el, translate('WORKOUT_LIBRARY'), renderBackButton('/'))}
        <ion-toolbar>
          <kv-search-field
            placeholder={translate('SEARCH_WORKOUTS')}
            value={search.searchDisplayValue}
            onKvSearch={this.searchFor}
          />
          <kv-count-row filterCount={search.filterCount} onKvOpenFilters={() => openFilters(this.el, 'workout')}>
            {filteredWorkouts ? translate('SMART_WORKOUT_COUNT', filteredWorkouts.length) : '...'}
          </kv-count-row>
        </ion-toolbar>
      </ion-header>,
      <ion-content ref={(content) => (this.content = content)}>
        <main>
          {renderSearchResults({
            kind: 'workout',
            results: filteredWorkouts,
            // A new function makes the list draw its rows again, which a changed selection needs.
            renderItem: (workout, index) => this.renderWorkout(workout, index),
            searchTerm: search.searchTerm,
            email: this.email,
            clearFilters: this.clearWorkoutFilters,
          })}
        </main>
      </ion-content>,
    ];
  }
}
