/*
 * Lists the named collections of the catalogue in a modal, sorted by name and narrowed by a search
 * bar. The full list goes into the search bar, which reports the matches back by an event, and
 * only those matches are drawn as rows. Tapping a row closes the modal with that collection, while
 * Cancel closes it with no value, which the opener has to expect.
 */
import { Component, Element, h, Listen, State } from '@stencil/core';
import { getAllCollections } from '../../../../global/catalogue/selectors';
import { translate } from '../../../../global/translations/translate';
import { closeModal } from '../../../../global/ui/modals';
import { contentImageUrl } from '../../../../global/workouts/images';
import { showStandInPicture } from '../../../../global/workouts/local-picture';
import type { ContentCollection } from '../../../../packages/kv-api';

/**
 * Kept outside the class so that each render hands the search bar the same array.
 */
const SEARCH_KEYS = ['name', 'slug', 'description', 'shortDescription'];

/** All collections to choose from. Its modal answers with the one that was tapped, or with nothing. */
@Component({ tag: 'kv-collection-list' })
export class KvCollectionList {
  @Element() el!: HTMLKvCollectionListElement;

  @State() collections: ContentCollection[] = [];
  @State() filteredCollections: ContentCollection[] = [];

  componentWillLoad() {
    this.load();
  }

  /**
   * Runs before the first render and again whenever the window reports new catalogue data. The
   * filter makes a new array, so the sort leaves the order of the catalogue's own list alone.
   */
  @Listen('kvApiDataRefresh', { target: 'window' })
  load() {
    // A collection without a name can't be told from another one.
    this.collections = getAllCollections()
      .filter(({ name }) => name)
      .sort((a, b) => a.name.localeCompare(b.name));
    // Starts from the whole list, so rows appear before anything is searched. A refresh also puts
    // all of them back until the search bar reports again.
    this.filteredCollections = this.collections;
  }

  /**
   * An arrow function, because map calls it without its object and the tap needs this.el to find
   * the modal.
   */
  private renderRow = (collection: ContentCollection) => (
    <ion-item key={collection.id} button detail={false} onClick={() => closeModal(this.el, collection)}>
      <ion-avatar slot="start">
        <img loading="lazy" src={contentImageUrl(collection.slug, 'collections')} alt="" onError={showStandInPicture} />
      </ion-avatar>
      <ion-label>{collection.name}</ion-label>
    </ion-item>
  );

  render() {
    return [
      <ion-header>
        <ion-toolbar>
          <ion-title>
            <div class="kv-long-title">{translate('WORKOUT_COLLECTIONS')}</div>
          </ion-title>
          <ion-buttons slot="end">
            <ion-button onClick={() => closeModal(this.el)}>{translate('CANCEL')}</ion-button>
          </ion-buttons>
        </ion-toolbar>
        <ion-toolbar>
          <kv-searchbar
            list={this.collections}
            searchKeys={SEARCH_KEYS}
            resultsCount={this.filteredCollections.length}
            onFilteredListChanged={({ detail }) => (this.filteredCollections = detail as ContentCollection[])}
          />
        </ion-toolbar>
      </ion-header>,
      <ion-content>
        <ion-list>{this.filteredCollections.map(this.renderRow)}</ion-list>
      </ion-content>,
    ];
  }
}
