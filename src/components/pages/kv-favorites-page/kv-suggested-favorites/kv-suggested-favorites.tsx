/*
 * Lists recent workouts with a heart each, and a tap on a row adds the workout to the favourites
 * or takes it out again. The rows come from the property and stay the same while the modal is
 * open; only the hearts follow the store. A tap changes nothing here directly: it dispatches the
 * action, and the heart turns when the store's list comes back through mapStateToProps.
 */
import { Component, Element, h, Prop, State } from '@stencil/core';
import { toggleFavorite } from '../../../../actions/favorites';
import type { SuggestedLog } from '../../../../global/favorites/favorite-workouts';
import type { Favorite } from '../../../../global/favorites/favorites';
import { isFavorite } from '../../../../global/favorites/favorites';
import { formatDate } from '../../../../global/translations/dates';
import { translate } from '../../../../global/translations/translate';
import { closeModal } from '../../../../global/ui/modals';
import { logImageUrl, onLogImageError } from '../../../../global/workouts/images';
import { appStore, type Dispatched } from '../../../../stores/app-store';

/** Offers the workouts that a member did lately as their first favourites. */
@Component({ tag: 'kv-suggested-favorites', styleUrl: 'kv-suggested-favorites.css' })
export class KvSuggestedFavorites {
  /**
   * Tells closeModal which modal to close.
   */
  @Element() host!: HTMLElement;

  /** One log for each workout. */
  @Prop() uniqueRecentWorkouts: SuggestedLog[] = [];

  /**
   * A copy of the store's list, held as state so that a change to it renders the hearts again.
   */
  @State() favorites: Favorite[] = [];

  toggleFavorite!: Dispatched<typeof toggleFavorite>;
  private releaseStore?: () => void;

  connectedCallback() {
    appStore.mapDispatchToProps(this, { toggleFavorite });
    this.releaseStore = appStore.mapStateToProps(this, ({ user }) => ({ favorites: user.favorites }));
  }

  disconnectedCallback() {
    // Ends the store subscription, which connectedCallback would otherwise add to if the element
    // were attached again.
    this.releaseStore?.();
  }

  render() {
    return [
      <ion-content>
        <h2>{translate('FAVORITE_SUGGESTIONS')}</h2>
        <ion-list lines="none">{this.uniqueRecentWorkouts.map((log) => this.renderRow(log))}</ion-list>
      </ion-content>,
      <ion-footer class="footer-cta no-animation ion-no-border">
        <ion-button onClick={() => closeModal(this.host)}>{translate('DONE')}</ion-button>
      </ion-footer>,
    ];
  }

  private renderRow(log: SuggestedLog) {
    // A log without a name, or with an empty one, shows its type.
    const name = log.name || log.type;
    const isOn = isFavorite(log.slug, this.favorites);
    // Names what a tap would do, not how things stand: a filled heart reads as "remove". It is
    // also the icon's key, so a toggle makes a new icon element.
    const action = isOn ? translate('REMOVE_FROM_FAVORITES') : translate('ADD_TO_FAVORITES');
    return (
      <ion-item button detail={false} onClick={() => this.toggleFavorite('suggested-favorites', log.slug)}>
        <ion-thumbnail slot="start" aria-hidden="true">
          <img src={logImageUrl(log)} alt={name} onError={onLogImageError} />
        </ion-thumbnail>
        <ion-label>
          <strong>{name}</strong>
          <p>{formatDate(log.timestampMillis, 'MMM do - h:mm a')}</p>
        </ion-label>
        <ion-icon key={action} slot="end" color="danger" name={isOn ? 'heart' : 'heart-outline'} aria-label={action} />
      </ion-item>
    );
  }
}
