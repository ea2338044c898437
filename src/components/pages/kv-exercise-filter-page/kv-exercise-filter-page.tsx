/*
 * Shows the exercise filters but leaves the selection itself to the store. A tap on an option, a
 * chip or the body goes through toggle, which dispatches the new filters; the store then hands
 * back a new search state, and the page renders again with a fresh count. The exercises are loaded
 * apart from the store, before the first render and again at each data refresh.
 */
import { Component, Element, h, Listen, State } from '@stencil/core';
import { clearExerciseFilters, setExerciseFilters } from '../../../actions/library';
import { trackEvent } from '../../../global/analytics/analytics';
import { CARE_AREA_NAMES, FOCUS_AREA_NAMES } from '../../../global/body/region-names';
import { selectedOptions, withOptionToggled } from '../../../global/catalogue/filter-groups';
import type { ExerciseFilters } from '../../../global/catalogue/library-filters';
import {
  filterExercises,
  getSearchableExercises,
  type SearchableExercise,
} from '../../../global/catalogue/search-exercises';
import { leavePage } from '../../../global/pages/leave-page';
import { translate } from '../../../global/translations/translate';
import type { ExercisesState } from '../../../reducers/exercises';
import { appStore, type Dispatched } from '../../../stores/app-store';
import {
  renderFilterSections,
  renderResultCount,
  renderResultStatus,
} from '../../shared/catalogue/filter-sections/filter-sections';
import { renderBackToolbar } from '../../shared/page-frames/back-header/back-header';
import { bodyMapLayers, sectionsAboveBodyMap, sectionsBelowBodyMap } from './exercise-filter-sections';

const LIBRARY_ROUTE = '/exercise-library';

/** The filters of every exercise search, with a body to point at. The title counts what they leave. */
@Component({
  tag: 'kv-exercise-filter-page',
  styleUrls: ['../../shared/catalogue/filter-sections/filter-sections.css', 'kv-exercise-filter-page.css'],
})
export class KvExerciseFilterPage {
  @Element() el!: HTMLKvExerciseFilterPageElement;

  @State() activeBodySegment: 'front' | 'back' = 'front';

  /**
   * Filled by connectedCallback, which runs before the first render; render reads it without a
   * check.
   */
  @State() search!: ExercisesState;

  setExerciseFilters!: Dispatched<typeof setExerciseFilters>;
  clearExerciseFilters!: Dispatched<typeof clearExerciseFilters>;

  /** With their keywords, so that the title promises what the list will show. */
  @State() exercises: readonly SearchableExercise[] = [];
  private unbind?: () => void;

  /**
   * Runs each time the element is attached, where componentWillLoad runs once, so the subscription
   * made here pairs with the release in disconnectedCallback.
   */
  connectedCallback() {
    appStore.mapDispatchToProps(this, { setExerciseFilters, clearExerciseFilters });
    this.unbind = appStore.mapStateToProps(this, ({ exercises }) => ({ search: exercises }));
  }

  /**
   * Stencil waits for the returned promise before the first render, so the first count is not
   * taken from the empty starting list.
   */
  componentWillLoad() {
    return this.loadExercises();
  }

  @Listen('kvApiDataRefresh', { target: 'window' })
  async loadExercises() {
    this.exercises = await getSearchableExercises();
  }

  disconnectedCallback() {
    this.unbind?.();
  }

  /**
   * An arrow function in a field, since it is handed to renderFilterSections as a bare callback
   * and must keep its this.
   */
  private toggle = (filter: keyof ExerciseFilters, option: string) => {
    const { filters, value } = withOptionToggled(this.search.filters, filter, option);
    this.setExerciseFilters(filters);
    void trackEvent('filtered_exercise_library', { filter, option, value });
  };

  /**
   * Serves both SAVE and APPLY_FILTERS: each toggle has already been dispatched to the store, so
   * the buttons only have to leave.
   */
  private goBack = () => leavePage(this.el, LIBRARY_ROUTE);

  /**
   * Draws one side of the body at a time, while the chips below list the selected areas whatever
   * the side, so one on the hidden side can still be seen and removed.
   */
  private renderBodyMap() {
    const { activeBodySegment } = this;
    const { filters } = this.search;
    return (
      <section key="body">
        <h2>{translate('FOCUS_AREAS')}</h2>
        <ion-segment
          mode="ios"
          value={activeBodySegment}
          onIonChange={({ detail }) => (this.activeBodySegment = detail.value === 'back' ? 'back' : 'front')}
        >
          <ion-segment-button mode="ios" value="front">
            {translate('FRONT')}
          </ion-segment-button>
          <ion-segment-button mode="ios" value="back">
            {translate('BACK_SIDE')}
          </ion-segment-button>
        </ion-segment>
        <kv-body
          side={activeBodySegment}
          bodyParts={selectedOptions(filters.focusAreas)}
          careAreas={selectedOptions(filters.careAreas)}
          {...bodyMapLayers(filters)}
          onKvTapMuscle={({ detail }) => this.toggle('focusAreas', detail.value)}
          onKvTapJoint={({ detail }) => this.toggle('careAreas', detail.value)}
        />
        {this.renderChips('focusAreas', translate('FOCUS_AREAS'), FOCUS_AREA_NAMES)}
        {this.renderChips('careAreas', translate('CARE_AREAS'), CARE_AREA_NAMES)}
      </section>
    );
  }

  /**
   * The names need an entry for each area that can be selected, because they are called without a
   * check. A chip stands only for a selected area, so tapping it takes the area out again.
   */
  private renderChips(group: 'focusAreas' | 'careAreas', title: string, names: Record<string, () => string>) {
    const areas = selectedOptions(this.search.filters[group]);
    if (!areas.length) return undefined;
    return (
      <div key={group} class="chips">
        <h3>{title}</h3>
        {areas.map((area) => (
          <button key={area} type="button" class="option" aria-pressed="true" onClick={() => this.toggle(group, area)}>
            {names[area]()}
            <ion-icon name="close" aria-hidden="true" />
          </button>
        ))}
      </div>
    );
  }

  render() {
    const { exercises } = this;
    const { filters, searchTerm, searchDisplayValue } = this.search;
    // Uses the same function and the same kinds of input as the exercise library, so that the
    // count equals the length of its list.
    const count = filterExercises(exercises, filters, searchTerm, searchDisplayValue).length;
    const title = renderResultCount('SMART_EXERCISE_COUNT', count);
    const save = <ion-button onClick={this.goBack}>{translate('SAVE')}</ion-button>;
    return [
      <ion-header>{renderBackToolbar(title, LIBRARY_ROUTE, save)}</ion-header>,
      <ion-content>
        <main>
          {renderResultStatus('SMART_EXERCISE_COUNT', count)}
          {renderFilterSections(sectionsAboveBodyMap(), filters, this.toggle)}
          {this.renderBodyMap()}
          {renderFilterSections(sectionsBelowBodyMap(exercises), filters, this.toggle)}
        </main>
      </ion-content>,
      <ion-footer class="footer-cta no-animation">
        <ion-button fill="outline" onClick={() => this.clearExerciseFilters()}>
          {translate('CLEAR_FILTERS')}
        </ion-button>
        <ion-button onClick={this.goBack}>{translate('APPLY_FILTERS')}</ion-button>
      </ion-footer>,
    ];
  }
}
