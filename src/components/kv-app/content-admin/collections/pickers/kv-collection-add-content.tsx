/*
 * Lets staff search workouts and other content and put together a collection's items. The search
 * text and filters live in the app store: typing dispatches searchWorkouts, the new state arrives
 * in `search`, and the watcher works out the results again. Picks go through `add` and removals
 * straight to setItems, which replaces the record. The modal's answer is the record as last
 * rendered.
 */
import { Component, Element, Event, type EventEmitter, h, Listen, Prop, State, Watch } from '@stencil/core';
import { clearWorkoutFilters, searchWorkouts } from '../../../../../actions/library';
import { fuzzyFilterByNameOrSlug } from '../../../../../global/catalogue/match-subsequence';
import { filterWorkouts } from '../../../../../global/catalogue/search-workouts';
import { getWorkoutLibraryItems, type LibraryItem } from '../../../../../global/catalogue/selectors';
import { kvApi } from '../../../../../global/content/content-client';
import {
  COLLECTION_ITEM_SOURCE_TYPES,
  type CollectionDoc,
  type CollectionItem,
  collectionItemFields,
} from '../../../../../global/content-administration/collection-doc';
import { CONTENT_TYPE_LABELS } from '../../../../../global/content-administration/content-doc';
import { deployedItem } from '../../../../../global/content-administration/slugs';
import { translate } from '../../../../../global/translations/translate';
import { contentImageUrl } from '../../../../../global/workouts/images';
import type { WorkoutsState } from '../../../../../reducers/workouts';
import { appStore, type Dispatched } from '../../../../../stores/app-store';
import { Select } from '../../../../shared/inputs/select';
import { renderWorkoutCount } from '../../../../shared/lists/search-list/workout-count';
import { acceptsMore, renderPicker, renderResultCount, scrollToFirstResult } from './picker';

/**
 * Workouts stand apart because they come from the library with its filters; the other types are
 * read from kvApi by their name.
 */
const SOURCE_TYPES = ['workouts', ...COLLECTION_ITEM_SOURCE_TYPES] as const;

type SourceType = (typeof SOURCE_TYPES)[number];

/**
 * `collectionItems` matters for collections, whose items are added in their place.
 */
type Offer = { slug: string; name?: string; collectionItems?: CollectionItem[] };

/** Picks a collection's items and stores nothing: "Save" closes its modal with `{ collection }`. */
@Component({ tag: 'kv-collection-add-content', styleUrl: 'picker.css' })
export class KvCollectionAddContent {
  @Element() el!: HTMLElement;

  /** Replaced with every change, never written into. */
  @Prop({ mutable: true }) collection: CollectionDoc = {};

  @State() selectedSearchDataType: SourceType = 'workouts';
  @State() workouts: readonly LibraryItem[] = [];
  /** The library's own, which its filter page edits. The text counts for every type. */
  @State() search!: WorkoutsState;
  /** Nothing while there is nothing to search in. */
  @State() results?: readonly Offer[];

  /** The record after a change. */
  @Event() collectionChanged!: EventEmitter<CollectionDoc>;

  /**
   * Both are filled in by mapDispatchToProps when the component connects.
   */
  searchWorkouts!: Dispatched<typeof searchWorkouts>;
  clearWorkoutFilters!: Dispatched<typeof clearWorkoutFilters>;

  private unbind?: () => void;

  /**
   * Runs before componentWillLoad, which already needs the dispatcher and the search state that
   * are bound here.
   */
  connectedCallback() {
    appStore.mapDispatchToProps(this, { searchWorkouts, clearWorkoutFilters });
    this.unbind = appStore.mapStateToProps(this, ({ workouts }) => ({ search: workouts }));
  }

  /**
   * The filters are shared with the library, so those left over from there would hide workouts
   * here. Returning the promise holds back the first render until the data is loaded.
   */
  componentWillLoad() {
    this.clearWorkoutFilters();
    return this.loadData();
  }

  disconnectedCallback() {
    this.unbind?.();
  }

  /**
   * Serves the first load and each refresh. The workouts must be in place before `find` reads
   * them; the scroll position is left alone, unlike after a new search.
   */
  @Listen('kvApiDataRefresh', { target: 'window' })
  async loadData() {
    this.workouts = await getWorkoutLibraryItems();
    this.results = this.find();
  }

  @Watch('search')
  @Watch('selectedSearchDataType')
  updateSearch() {
    this.results = this.find();
    scrollToFirstResult(this.el);
  }

  private get items() {
    return this.collection.collectionItems ?? [];
  }

  /**
   * Undefined means that there is no content to search, an empty list that nothing matched. The
   * filters apply to workouts alone; other types use just the search term.
   */
  private find(): readonly Offer[] | undefined {
    const { selectedSearchDataType: dataType, workouts } = this;
    const { filters, searchTerm, searchDisplayValue } = this.search;
    if (dataType === 'workouts') {
      return workouts.length ? filterWorkouts(workouts, filters, searchTerm, searchDisplayValue) : undefined;
    }
    const source: Offer[] = kvApi[dataType]?.get() ?? [];
    return source.length ? fuzzyFilterByNameOrSlug(source, searchTerm) : undefined;
  }

  /**
   * A new object each time, so that Stencil sees the change and the record passed in by the editor
   * stays untouched.
   */
  private setItems(items: CollectionItem[]) {
    this.collection = { ...this.collection, ...collectionItemFields(items) };
    this.collectionChanged.emit(this.collection);
  }

  /**
   * A picked collection adds its items, not itself, and they keep their header keys. If it holds a
   * and b and a is chosen already, acceptsMore refuses both.
   */
  private add(offers: readonly Offer[]) {
    const dataType = this.selectedSearchDataType;
    const added = offers.flatMap(({ slug, collectionItems }) =>
      dataType === 'collections' ? (collectionItems ?? []) : [{ slug, dataType }],
    );
    const slugsOf = (items: CollectionItem[]) => items.map(({ slug }) => slug);
    if (acceptsMore(slugsOf(this.items), slugsOf(added))) this.setItems([...this.items, ...added]);
  }

  private renderWorkoutCount() {
    return renderWorkoutCount(this.el, {
      found: this.results,
      total: this.workouts.length,
      filterCount: this.search.filterCount,
      // Adds the found workouts in one call, so a single one that is chosen already stops them
      // all.
      addAll: (found) => this.add(found),
    });
  }

  private renderSearch() {
    const dataType = this.selectedSearchDataType;
    return [
      <Select
        aria-label="Data Type"
        placeholder="Select Data Type"
        value={dataType}
        options={SOURCE_TYPES.map((type) => [type, CONTENT_TYPE_LABELS[type]] as const)}
        onChange={(type: SourceType) => (this.selectedSearchDataType = type)}
      />,
      dataType === 'workouts' ? this.renderWorkoutCount() : renderResultCount(this.results),
      <kv-search-field
        placeholder={dataType === 'workouts' ? translate('SEARCH_WORKOUTS') : `Search ${CONTENT_TYPE_LABELS[dataType]}`}
        value={this.search.searchDisplayValue}
        onKvSearch={({ detail }) => this.searchWorkouts(detail.key, detail.text)}
      />,
    ];
  }

  render() {
    return renderPicker(this.el, {
      title: 'Edit Collection Items',
      answer: { collection: this.collection },
      chosen: this.items.map(({ slug, dataType }) => {
        // An item that isn't found by its slug still gets a card: it has no name, and its stored
        // type selects the image.
        const content = deployedItem(slug);
        return { slug, name: content?.name, image: contentImageUrl(slug, content?.dataType ?? dataType) };
      }),
      hint: 'Click on results below to add workouts',
      onRemove: (position) => this.setItems(this.items.filter((_, at) => at !== position)),
      onReset: () => this.setItems([]),
      search: this.renderSearch(),
      results: this.results,
      onPick: (offer) => this.add([offer]),
    });
  }
}
