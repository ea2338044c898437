/*
 * Lets a member narrow the workout library by toggling filter options, and counts in the title how
 * many workouts remain. The filters live in the store: a toggle dispatches the new set, the
 * mapping hands it back as search, and the render that follows counts again. The workouts are
 * loaded separately and kept in the component, once before the first render and again whenever the
 * window announces fresh data.
 */
import { Component, h, Listen, State } from '@stencil/core';
import { clearWorkoutFilters, setWorkoutFilters } from '../../../actions/library';
import { trackEvent } from '../../../global/analytics/analytics';
import { withOptionToggled } from '../../../global/catalogue/filter-groups';
import type { WorkoutFilters } from '../../../global/catalogue/library-filters';
import { filterWorkouts } from '../../../global/catalogue/search-workouts';
import { getLibraryFacets, getWorkoutLibraryItems, type LibraryItem } from '../../../global/catalogue/selectors';
import { translate } from '../../../global/translations/translate';
import type { WorkoutsState } from '../../../reducers/workouts';
import { appStore, type Dispatched } from '../../../stores/app-store';
import {
  renderFilterSections,
  renderResultCount,
  renderResultStatus,
} from '../../shared/catalogue/filter-sections/filter-sections';
import { renderBackToolbar } from '../../shared/page-frames/back-header/back-header';
import { workoutFilterSections } from './workout-filter-sections';

/** The filters of every workout search. The title counts what they leave. */
@Component({ tag: 'kv-workout-filter-page', styleUrl: '../../shared/catalogue/filter-sections/filter-sections.css' })
export class KvWorkoutFilterPage {
  @State() workouts: readonly LibraryItem[] = [];

  /**
   * Filters and search terms together, as the store holds them. Render reads it without a check,
   * so the mapping in connectedCallback has to come before the first render.
   */
  @State() search!: WorkoutsState;

  setWorkoutFilters!: Dispatched<typeof setWorkoutFilters>;
  clearWorkoutFilters!: Dispatched<typeof clearWorkoutFilters>;

  private unbind?: () => void;

  connectedCallback() {
    appStore.mapDispatchToProps(this, { setWorkoutFilters, clearWorkoutFilters });
    this.unbind = appStore.mapStateToProps(this, ({ workouts }) => ({ search: workouts }));
  }

  componentWillLoad() {
    // Returning the promise makes Stencil hold the first render until the workouts are there, so
    // the title does not start with a count of 0.
    return this.loadWorkouts();
  }

  disconnectedCallback() {
    this.unbind?.();
  }

  /**
   * On a refresh, the old list stays in use until the new one has arrived, and also if loading
   * fails. The assignment then brings the count and the options up to date.
   */
  @Listen('kvApiDataRefresh', { target: 'window' })
  async loadWorkouts() {
    this.workouts = await getWorkoutLibraryItems();
  }

  /**
   * Works from the filters now in the store and changes them through the action, not in place. The
   * option's resulting value is sent along for analytics, and nothing waits for that.
   */
  private toggle = (filter: keyof WorkoutFilters, option: string) => {
    const { filters, value } = withOptionToggled(this.search.filters, filter, option);
    this.setWorkoutFilters(filters);
    void trackEvent('filtered_workout_library', { filter, option, value });
  };

  render() {
    const { workouts } = this;
    const { filters, searchTerm, searchDisplayValue } = this.search;
    // The search term counts too, so the number matches the search as a whole and not just the
    // filters. The options below are drawn from all workouts instead of the filtered ones, so that
    // choosing one does not make others disappear.
    const count = filterWorkouts(workouts, filters, searchTerm, searchDisplayValue).length;
    return [
      <ion-header>{renderBackToolbar(renderResultCount('SMART_WORKOUT_COUNT', count), '/workout-library')}</ion-header>,
      <ion-content>
        <main>
          {renderResultStatus('SMART_WORKOUT_COUNT', count)}
          {renderFilterSections(workoutFilterSections(getLibraryFacets(workouts)), filters, this.toggle)}
          <ion-button expand="block" fill="outline" onClick={() => this.clearWorkoutFilters()}>
            {translate('REMOVE_FILTERS')}
          </ion-button>
        </main>
      </ion-content>,
    ];
  }
}
