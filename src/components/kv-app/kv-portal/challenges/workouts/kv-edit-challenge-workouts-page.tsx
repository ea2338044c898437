/*
 * Builds up a choice of workouts from search results and hands it over on saving. The search lives
 * in the app store and comes in as `search`; a change there runs `find`, which filters the loaded
 * workouts and collections into the two lists that are shown. Tapping a result goes through
 * `editChallengeAddWorkout`, while the ordering page can replace the whole choice. Until `save`,
 * the choice is only this page's state.
 */
import { Component, Element, h, Listen, Prop, State, type VNode, Watch } from '@stencil/core';
import { clearWorkoutFilters, searchWorkouts } from '../../../../../actions/library';
import { filterWorkouts } from '../../../../../global/catalogue/search-workouts';
import { getAllCollections, getWorkoutLibraryItems, type LibraryItem } from '../../../../../global/catalogue/selectors';
import type { Challenge } from '../../../../../global/challenges/challenge';
import { leavePage } from '../../../../../global/pages/leave-page';
import { goTo, pushPage } from '../../../../../global/routing/go-to';
import { translate } from '../../../../../global/translations/translate';
import { showAlert } from '../../../../../global/ui/alert';
import { dispatchResizeEvent } from '../../../../../global/utils/page';
import { contentImageUrl } from '../../../../../global/workouts/images';
import { searchContent } from '../../../../../global/workouts/lookups';
import type { ContentCollection } from '../../../../../packages/kv-api';
import type { WorkoutsState } from '../../../../../reducers/workouts';
import { appStore, type Dispatched } from '../../../../../stores/app-store';
import { renderEditorHeader } from '../../../../shared/inputs/form/form';
import { isOtherSearch, showBestMatches } from '../../../../shared/lists/search-list/search-list';
import { onFirstTap, renderWorkoutCount } from '../../../../shared/lists/search-list/workout-count';
import {
  type ChosenWorkouts,
  chosenWorkoutsOf,
  filterCollectionsBySearchKey,
  withoutWorkout,
  withWorkoutsAdded,
} from './chosen-workouts';

/** So few are quickly removed one by one. */
const FEW_WORKOUTS = 4;

/** Picks a challenge's own workouts: one at a time, all that a search finds, or a whole collection. */
@Component({ tag: 'kv-edit-challenge-workouts-page', styleUrl: 'kv-edit-challenge-workouts-page.css' })
export class KvEditChallengeWorkoutsPage {
  @Element() el!: HTMLElement;

  @Prop() challenge?: Partial<Challenge>;

  /** Gets the workouts when they are saved. Without it they begin a new challenge. */
  @Prop() callback?: (chosen: ChosenWorkouts) => void;

  /**
   * Replaced as a whole at each change and never altered in place, since Stencil renders again
   * only for a new object.
   */
  @State() chosen!: ChosenWorkouts;
  @State() search!: WorkoutsState;
  /**
   * Switches the result list and the labels. The search term is shared, so it stays when the mode
   * changes.
   */
  @State() collectionSearch = false;
  /** Both are missing while there is nothing to search in. */
  @State() filteredWorkouts?: readonly LibraryItem[];
  @State() filteredCollections?: readonly ContentCollection[];

  /**
   * Both are put in place by `mapDispatchToProps` when the page is connected, and can't be called
   * before that.
   */
  searchWorkouts!: Dispatched<typeof searchWorkouts>;
  clearWorkoutFilters!: Dispatched<typeof clearWorkoutFilters>;

  /**
   * Everything that can be searched, unfiltered. These are not state, so `find` has to run after
   * they change for the results to follow.
   */
  private workouts: readonly LibraryItem[] = [];
  private collections: readonly ContentCollection[] = [];
  private content?: HTMLIonContentElement;
  private unbind?: () => void;

  /**
   * Stencil runs this before `componentWillLoad`, which already needs the dispatchers and
   * `search`. It also runs again if the element is put back into the document, whereas the choice
   * is set up only once.
   */
  connectedCallback() {
    appStore.mapDispatchToProps(this, { searchWorkouts, clearWorkoutFilters });
    this.unbind = appStore.mapStateToProps(this, ({ workouts }) => ({ search: workouts }));
  }

  /**
   * The filters are in the shared store, so they are cleared to begin without those of an earlier
   * search. Returning the promise holds the first render back until the content is there.
   */
  componentWillLoad() {
    this.chosen = chosenWorkoutsOf(this.challenge);
    this.clearWorkoutFilters();
    return this.loadContent();
  }

  disconnectedCallback() {
    this.unbind?.();
  }

  @Listen('ionViewWillEnter')
  measureAgain() {
    dispatchResizeEvent();
  }

  /**
   * Runs at the start and again whenever the window reports fresh data. The current search is
   * applied to the new lists, and the choice is left alone.
   */
  @Listen('kvApiDataRefresh', { target: 'window' })
  async loadContent() {
    this.workouts = await getWorkoutLibraryItems();
    this.collections = getAllCollections();
    this.find();
  }

  /**
   * The store may hand over a new state that is no other search, and that must not move the list.
   * The results are renewed first, so that the scrolling meets the new ones.
   */
  @Watch('search')
  followSearch(search: WorkoutsState, previous?: WorkoutsState) {
    if (!isOtherSearch(search, previous)) return;
    this.find();
    showBestMatches(this.content);
  }

  /**
   * An empty source means that nothing is loaded yet and gives `undefined`, which shows as
   * loading; a search without matches gives an empty list instead. Workouts heed the filters and
   * the term, collections only the term.
   */
  private find() {
    const { workouts, collections } = this;
    const { filters, searchTerm, searchDisplayValue } = this.search;
    this.filteredWorkouts = workouts.length
      ? filterWorkouts(workouts, filters, searchTerm, searchDisplayValue)
      : undefined;
    this.filteredCollections = collections.length ? filterCollectionsBySearchKey(collections, searchTerm) : undefined;
  }

  /**
   * New workouts are added even if others in the same call were chosen already. With `a` and `b`
   * chosen, adding `b` and `c` gives `a`, `b`, `c` and one alert. The default covers a collection
   * that lists no items.
   */
  private editChallengeAddWorkout(slugs: readonly string[] = []) {
    const { chosen, hadRepeats } = withWorkoutsAdded(this.chosen, slugs);
    this.chosen = chosen;
    if (hadRepeats) void showAlert(translate('WORKOUTS_NOT_ADDED_HEADER'), translate('WORKOUTS_NOT_ADDED'));
  }

  /**
   * The organisation's id is read from the surrounding `kv-portal` at each call, so this works
   * only while the page stands inside one.
   */
  private get builderPath() {
    return `/organization/${this.el.closest('kv-portal')?.orgId}/challenge-builder`;
  }

  private leave = () => leavePage(this.el, this.builderPath);

  /**
   * Without a callback the choice travels along to the builder as the start of a challenge of type
   * `collection`. With one, the caller gets the workouts and headings alone, before the page
   * leaves.
   */
  private save = () => {
    if (!this.callback)
      return goTo(this.builderPath, 'root', { challenge: { ...this.chosen, challengeType: 'collection' } });
    this.callback(this.chosen);
    return this.leave();
  };

  private order = () =>
    pushPage(this.el, 'kv-challenge-workouts-details-page', {
      challenge: this.chosen,
      // Called only when the ordering page saves. It changes the choice here, which still has to
      // be saved by this page.
      callback: (chosen: ChosenWorkouts) => (this.chosen = chosen),
    });

  /**
   * The button to clear appears from the fifth workout on. It also drops the headings, unlike the
   * removal of a single workout, which keeps its heading for later.
   */
  private renderActions() {
    return (
      <div class="actions">
        <ion-button
          key="mode"
          size="small"
          fill="clear"
          onClick={() => (this.collectionSearch = !this.collectionSearch)}
        >
          {translate(this.collectionSearch ? 'SEARCH_WORKOUTS' : 'SEARCH_COLLECTIONS')}
        </ion-button>
        {this.chosen.workoutSlugs.length > FEW_WORKOUTS && (
          <ion-button
            key="clear"
            size="small"
            fill="clear"
            color="danger"
            onClick={() => (this.chosen = chosenWorkoutsOf())}
          >
            {translate('CLEAR_WORKOUTS')}
          </ion-button>
        )}
        <ion-button key="order" size="small" fill="clear" onClick={this.order}>
          {`${translate('NEXT')}, ${translate('CREATE_WORKOUT_DIVIDERS')}`}
          <ion-icon slot="end" name="arrow-forward" aria-hidden="true" />
        </ion-button>
      </div>
    );
  }

  private renderWorkoutCount() {
    return renderWorkoutCount(this.el, {
      found: this.filteredWorkouts,
      total: this.workouts.length,
      filterCount: this.search.filterCount,
      // Adds what the present search found, so repeats are dropped and reported as for a single
      // tap.
      addAll: (found) => this.editChallengeAddWorkout(found.map(({ slug }) => slug)),
    });
  }

  private renderCollectionCount() {
    const found = this.filteredCollections;
    return (
      <p class="found" role="status">
        {found ? translate('COLLECTIONS_FOUND', { count: found.length }) : '...'}
      </p>
    );
  }

  private renderWorkout = (workout: LibraryItem, index: number) => (
    <kv-workout-item
      workout={workout}
      icon="add-circle-outline"
      lastItem={index + 1 === this.filteredWorkouts?.length}
      onClick={onFirstTap(() => this.editChallengeAddWorkout([workout.slug]))}
    />
  );

  /**
   * A tap adds the collection's workouts one by one to the choice; the collection itself isn't
   * remembered.
   */
  private renderCollection = ({ name, slug, collectionItemSlugs }: ContentCollection) => (
    <ion-item
      class="collection"
      button
      detail={false}
      onClick={onFirstTap(() => this.editChallengeAddWorkout(collectionItemSlugs))}
    >
      <ion-thumbnail slot="start">
        <img key={slug} loading="lazy" src={contentImageUrl(slug, 'series')} alt="" />
      </ion-thumbnail>
      <ion-label>{name}</ion-label>
      <ion-icon slot="end" name="add-circle-outline" aria-hidden="true" />
    </ion-item>
  );

  /**
   * Tells three cases apart: not loaded, found, and nothing found, where the filters can be
   * cleared. The key makes a new list when the mode changes, since the two kinds of item are drawn
   * differently.
   */
  private renderResults<Item>(
    kind: string,
    found: readonly Item[] | undefined,
    renderItem: (item: Item, index: number) => VNode,
  ) {
    if (!found) return <kv-loading-items image="square" />;
    if (found.length) return <kv-virtual-scroll key={kind} items={found} renderItem={renderItem} />;
    return (
      <kv-zero-state labelText={translate('CANT_FIND')}>
        <ion-button slot="button" fill="clear" onClick={() => this.clearWorkoutFilters()}>
          <ion-icon slot="start" name="close" aria-hidden="true" />
          {translate('CLEAR_FILTERS')}
        </ion-button>
      </kv-zero-state>
    );
  }

  render() {
    const { chosen, collectionSearch } = this;
    const title = [
      translate('EDIT_CHALLENGE_WORKOUTS'),
      <span class="kv-quiet">{translate('SMART_WORKOUT_COUNT', chosen.workoutSlugs.length)}</span>,
    ];
    // The cards have the order of `workoutSlugs`, so the index that a removal reports leads back
    // to the slug: 1 is the second workout.
    return [
      renderEditorHeader(title, this.leave, this.save),
      <ion-toolbar>
        <kv-chosen-cards
          cards={chosen.workoutSlugs.map((slug) => ({ slug, name: searchContent(slug)?.name }))}
          hint={translate('CLICK_RESULTS_TO_ADD')}
          onKvRemove={({ detail }) => (this.chosen = withoutWorkout(this.chosen, chosen.workoutSlugs[detail]))}
        />
        {this.renderActions()}
        <kv-search-field
          placeholder={translate(collectionSearch ? 'SEARCH_COLLECTIONS' : 'SEARCH_WORKOUTS')}
          value={this.search.searchDisplayValue}
          onKvSearch={({ detail }) => this.searchWorkouts(detail.key, detail.text)}
        />
        {collectionSearch ? this.renderCollectionCount() : this.renderWorkoutCount()}
      </ion-toolbar>,
      <ion-content ref={(content) => (this.content = content)}>
        <main>
          {collectionSearch
            ? this.renderResults('collections', this.filteredCollections, this.renderCollection)
            : this.renderResults('workouts', this.filteredWorkouts, this.renderWorkout)}
        </main>
      </ion-content>,
    ];
  }
}
