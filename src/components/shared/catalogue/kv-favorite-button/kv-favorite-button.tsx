import { Component, h, Prop, State } from '@stencil/core';
import { toggleFavorite } from '../../../../actions/favorites';
import type { Favorite } from '../../../../global/favorites/favorites';
import { isFavorite } from '../../../../global/favorites/favorites';
import { translate } from '../../../../global/translations/translate';
import { appStore, type Dispatched } from '../../../../stores/app-store';

/** The heart of a toolbar. All hearts follow the store, so they agree on every page. A visitor gets none. */
@Component({ tag: 'kv-favorite-button' })
export class KvFavoriteButton {
  /** What the heart stands for. */
  @Prop() slug!: string;

  /** Names the screen for the analytics. */
  @Prop() location!: string;

  @State() favorites: Favorite[] | undefined;
  @State() isAuthenticated = false;

  toggleFavorite!: Dispatched<typeof toggleFavorite>;
  private releaseStore?: () => void;

  connectedCallback() {
    appStore.mapDispatchToProps(this, { toggleFavorite });
    this.releaseStore = appStore.mapStateToProps(this, ({ auth, user }) => ({
      isAuthenticated: auth.isAuthenticated,
      favorites: user.favorites,
    }));
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  render() {
    if (!this.isAuthenticated) return null;
    const isOn = isFavorite(this.slug, this.favorites);
    // The kit's button reads its label once, so the label that changes is the icon's.
    const label = isOn ? translate('REMOVE_FROM_FAVORITES') : translate('ADD_TO_FAVORITES');
    return (
      <ion-button disabled={isOn === undefined} onClick={() => this.toggleFavorite(this.location, this.slug, true)}>
        <ion-icon key={label} slot="icon-only" name={isOn ? 'heart' : 'heart-outline'} aria-label={label} />
      </ion-button>
    );
  }
}
