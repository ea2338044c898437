/*
 * Shows the member's favourites as cards, each as soon as its own look-up has answered. The slugs
 * come from the store; lookUp turns them into items in lookedUp, and render joins the two in the
 * order of the slugs. A second path listens to the cloud directly, because an empty list there is
 * what lets suggest open the modal with recent workouts. Own workouts that change, and refreshed
 * content, send slugs through lookUp again.
 */
import { Component, Element, h, Listen, State, Watch } from '@stencil/core';
import { subscribeToCustomEditWorkouts } from '../../../actions/custom-workouts';
import { subscribeFavorites } from '../../../actions/favorites';
import { resolveLocalMediaUrl } from '../../../global/cloud/device-services';
import type { CustomWorkoutDoc } from '../../../global/custom-workouts/custom-workout';
import { assetsBaseUrl } from '../../../global/deployment/deployment';
import {
  type FavoriteWorkout,
  favoriteImageUrl,
  lookUpFavorite,
  uniqueRecentWorkouts,
} from '../../../global/favorites/favorite-workouts';
import type { Favorite } from '../../../global/favorites/favorites';
import { listenFavorites } from '../../../global/favorites/favorites';
import { PageReads } from '../../../global/pages/page-reads';
import { navigationHistory } from '../../../global/routing/navigation-history';
import { isPageShown } from '../../../global/routing/shown-page';
import { translate } from '../../../global/translations/translate';
import { presentModal } from '../../../global/ui/modals';
import { itemRoute } from '../../../global/workouts/slugs';
import { appStore, type Dispatched } from '../../../stores/app-store';
import { recentWorkoutLogsStore } from '../../../stores/recent-workout-logs';
import { renderCardPlaceholders } from '../../shared/catalogue/card-placeholders/card-placeholders';
import { PicturePage } from '../../shared/page-frames/picture-page/picture-page';

const STOCK_IMAGE = `${assetsBaseUrl}/images/challenges/kv-light-blue.jpg`;

/** What the member has given a heart, in their own order. */
@Component({ tag: 'kv-favorites-page', styleUrl: 'kv-favorites-page.css' })
export class KvFavoritesPage {
  @Element() el!: HTMLElement;

  @State() favorites: Favorite[] = [];
  /**
   * The member's profile photo, which goes before the stock image in the header.
   */
  @State() photo: string | null = null;
  @State() headerBackground?: string;
  @State() ownWorkouts: Record<string, CustomWorkoutDoc> = {};

  /** The answered look-ups by slug. Each favourite shows as soon as its own is there, so none waits for another. */
  @State() lookedUp = new Map<string, FavoriteWorkout>();

  subscribeFavorites!: Dispatched<typeof subscribeFavorites>;
  subscribeToCustomEditWorkouts!: Dispatched<typeof subscribeToCustomEditWorkouts>;
  private releaseStore?: () => void;
  private reads = new PageReads(this);
  /**
   * Kept apart from the page's reads: renderNone asks only those whether loading has failed, so
   * one favourite that can't be found doesn't turn the page into an error.
   */
  private lookUps = new PageReads();

  /** The store's list is empty also while it loads: only the cloud can say that there are none. */
  private hasNone = false;
  /**
   * Stays true for as long as this component exists, so the suggestions open once at most.
   */
  private hasSuggested = false;
  /**
   * True while the editor is open, to keep the suggestions from opening on top of it.
   */
  private isEditing = false;

  connectedCallback() {
    // Has to come before forMember below, which calls the two mapped actions.
    appStore.mapDispatchToProps(this, { subscribeFavorites, subscribeToCustomEditWorkouts });
    this.releaseStore = appStore.mapStateToProps(this, ({ user, customWorkouts }) => ({
      ownWorkouts: customWorkouts.customEditWorkoutsById,
      favorites: user.favorites,
      photo: user.profile.photo,
    }));
    this.reads.forMember(() => {
      void this.subscribeToCustomEditWorkouts(true);
      this.reads.live('favorites', listenFavorites, ({ length }) => {
        // In case the store's listener has died.
        void this.subscribeFavorites(true);
        // Follows each answer, so a first favourite added later switches the suggestions off
        // again.
        this.hasNone = length === 0;
        this.suggest();
      });
    });
  }

  componentWillLoad() {
    // The store may have filled the list already when the component connected, so the first
    // look-ups are started here.
    this.resolveFavorites();
    // Not awaited, so the page doesn't wait for its picture.
    void resolveLocalMediaUrl(STOCK_IMAGE).then((image) => (this.headerBackground = image));
  }

  componentDidLoad() {
    navigationHistory.push(location.pathname);
  }

  disconnectedCallback() {
    this.releaseStore?.();
    this.reads.end();
    this.lookUps.end();
  }

  /** Their names may have changed. What isn't the member's own comes from the cloud, and has not. */
  @Watch('ownWorkouts')
  ownWorkoutsChanged(own: Record<string, CustomWorkoutDoc>, before: Record<string, CustomWorkoutDoc> = {}) {
    // A workout that was just deleted is missing from the new value, and one that was just created
    // from the old one. Either is enough to look it up again.
    this.lookUp(this.favorites.filter(({ slug }) => own[slug] || before[slug]));
  }

  @Watch('favorites')
  @Listen('kvApiDataRefresh', { target: 'window' })
  resolveFavorites() {
    this.lookUp(this.favorites);
  }

  private lookUp(favorites: Favorite[]) {
    for (const { slug } of favorites) {
      // Keyed by slug, so each favourite has a look-up of its own and a slow or failing one holds
      // up no other.
      void this.lookUps.once(
        slug,
        () => lookUpFavorite(slug),
        (found) => {
          // Leaves what is shown as it is: the placeholder, or the item from an earlier look-up.
          if (found === undefined) return;
          // A new Map, because Stencil renders again for a new reference and not for a change
          // inside the old one. When nothing was found, an earlier item is kept; failing that, a
          // bare slug is stored, which has no name and so counts as unavailable.
          this.lookedUp = new Map(this.lookedUp).set(slug, found ?? this.lookedUp.get(slug) ?? { slug });
        },
      );
    }
  }

  @Listen('onWorkoutLogsRecentUpdate', { target: 'window' })
  @Listen('ionViewDidEnter')
  suggest() {
    // May be called at any time and in any order: by the cloud's answer, by new logs, on entering
    // the page and after editing. Whichever call first finds all conditions met opens the modal.
    if (!this.hasNone || this.hasSuggested || this.isEditing || !isPageShown(this.el)) return;
    const logs = uniqueRecentWorkouts(recentWorkoutLogsStore.recent);
    // Leaves before hasSuggested is set, so logs that arrive later can still lead to suggestions.
    if (!logs.length) return;
    // Set before the modal opens, so a further call in the meantime doesn't open a second one.
    this.hasSuggested = true;
    void presentModal('kv-suggested-favorites', { uniqueRecentWorkouts: logs }, { cssClass: 'kv-small-modal' });
  }

  private async edit() {
    this.isEditing = true;
    // A favourite without an answer goes along as a bare slug, so the editor gets the complete
    // list in the member's order.
    const favoriteWorkouts = this.favorites.map(({ slug }) => this.lookedUp.get(slug) ?? { slug });
    await presentModal('kv-edit-favorites-page', { favoriteWorkouts });
    this.isEditing = false;
    // The list may have been emptied in the editor, where isEditing held the suggestions back.
    this.suggest();
  }

  render() {
    const editButton = <ion-button onClick={() => this.edit()}>{translate('EDIT')}</ion-button>;
    return (
      <PicturePage
        title={translate('MY_FAVORITES')}
        image={this.photo || this.headerBackground}
        altText=""
        buttons={this.favorites.length > 0 && editButton}
      >
        {this.favorites.length ? this.renderFavorites() : this.renderNone()}
      </PicturePage>
    );
  }

  private renderNone() {
    // An empty list may also mean that the reads have failed. Then a retry is offered, and not the
    // claim that there are no favourites.
    if (this.reads.hasFailed()) return <kv-load-failed onRetry={this.reads.retry} />;
    return (
      <kv-zero-state key="none" labelText={translate('NO_FAVORITES')}>
        <kv-logo slot="icon" color="var(--color-kv-grey-3)" />
      </kv-zero-state>
    );
  }

  private renderFavorites() {
    const items = this.favorites.map(({ slug }) => this.lookedUp.get(slug));
    // Placeholders for the whole page until the first answer. From then on each missing one is
    // held by its own empty card.
    if (!items.some(Boolean)) return renderCardPlaceholders();
    // Counts the answered ones without a name, not those that are still awaited. With one found,
    // one pending and two nameless, the note says 2.
    const unavailable = items.filter((item) => item && !item.name).length;
    return [
      <div key="cards" class="workouts-wrapper-grid">
        {items.map(renderCard)}
      </div>,
      unavailable > 0 && <p class="kv-quiet">{translate('SMART_FAVORITES_UNAVAILABLE', unavailable)}</p>,
    ];
  }
}

function renderCard(item: FavoriteWorkout | undefined, index: number) {
  // Without an item there is no slug to use, so the position serves as the key. Once the answer is
  // there, the slug takes over and a new card is made.
  if (!item) return <kv-workout-card key={index} aria-hidden="true" />;
  const { slug, name, category, dataType } = item;
  // Gets no card; renderFavorites counts it in the note below the grid.
  if (!name) return null;
  const card = {
    workoutSlug: slug,
    lowerLabel: name,
    image: favoriteImageUrl(item),
    href: itemRoute('favorites', item),
  };
  // Asked before the category, so an assessment gets this card whatever its category is.
  if (dataType === 'assessments') return <kv-workout-card key={slug} {...card} collectionSlug="assessments" />;
  const Card = category === 'nutrition' ? 'kv-learning-library-card' : 'kv-workout-card';
  return <Card key={slug} {...card} enableLongPress={false} />;
}
