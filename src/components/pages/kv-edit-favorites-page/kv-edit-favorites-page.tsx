/*
 * Edits a working copy of the favourites in a modal. Moving and removing replace the copy, and the
 * slugs noted on loading serve as the baseline for what has changed. Saving hands both lists to
 * the store action and closes the modal unless that failed. Closing with unsaved changes is
 * guarded by a question.
 */
import { Component, Element, h, Prop } from '@stencil/core';
import { saveEditedFavorites } from '../../../actions/favorites';
import { type FavoriteWorkout, favoriteImageUrl } from '../../../global/favorites/favorite-workouts';
import { translate } from '../../../global/translations/translate';
import { askBeforeDiscarding } from '../../../global/ui/ask-before-discarding';
import { whileLoading } from '../../../global/ui/loading';
import { closeModal } from '../../../global/ui/modals';
import { deepEqual } from '../../../global/utils/records';
import { showStandInPicture } from '../../../global/workouts/local-picture';
import { searchContent } from '../../../global/workouts/lookups';
import { isCustomWorkoutId } from '../../../global/workouts/slugs';
import { appStore, type Dispatched } from '../../../stores/app-store';
import {
  ReorderList,
  renderRemoveButton,
  renderReorderHandle,
  withItemMoved,
} from '../../shared/lists/reorder-list/reorder-list';

/** Reorders and removes favourites. Nothing is written until the member saves. */
@Component({ tag: 'kv-edit-favorites-page', styleUrl: 'kv-edit-favorites-page.css' })
export class KvEditFavoritesPage {
  @Element() host!: HTMLElement;

  /** The working copy. */
  @Prop({ mutable: true }) favoriteWorkouts: FavoriteWorkout[] = [];

  saveEditedFavorites!: Dispatched<typeof saveEditedFavorites>;
  /**
   * The slugs in their order at opening. They must stay untouched afterwards, because both the
   * discard question and the save compare against them.
   */
  private shownSlugs: string[] = [];
  /**
   * Not a state, as nothing drawn depends on it. It only keeps a second tap from starting another
   * save.
   */
  private isSaving = false;

  /**
   * Runs once, when the favourites passed in are already set, so the baseline is the list before
   * any edit. The question is tied to a comparison and not to a flag: moving a row and moving it
   * back leaves nothing to ask about.
   */
  componentWillLoad() {
    appStore.mapDispatchToProps(this, { saveEditedFavorites });
    this.shownSlugs = this.slugs;
    askBeforeDiscarding(this.host, () => !deepEqual(this.slugs, this.shownSlugs));
  }

  private get slugs() {
    return this.favoriteWorkouts.map(({ slug }) => slug);
  }

  /**
   * After "failed" the modal stays open with the edits in place, and the flag is released so the
   * member can try again. Any other outcome closes it.
   */
  private async save() {
    if (this.isSaving) return;
    this.isSaving = true;
    const outcome = await whileLoading(() => this.saveEditedFavorites(this.shownSlugs, this.slugs));
    if (outcome !== 'failed') await closeModal(this.host);
    this.isSaving = false;
  }

  /**
   * Assigns a new array, since changing the old one in place would not trigger a render.
   */
  private move = (from: number, to: number) => {
    this.favoriteWorkouts = withItemMoved(this.favoriteWorkouts, from, to);
  };

  private remove(slug: string) {
    this.favoriteWorkouts = this.favoriteWorkouts.filter((favorite) => favorite.slug !== slug);
  }

  render() {
    return [
      <ion-header>
        <ion-toolbar>
          <ion-buttons slot="start">
            <ion-button onClick={() => closeModal(this.host)}>{translate('CANCEL')}</ion-button>
          </ion-buttons>
          <ion-title>{translate('MY_FAVORITES')}</ion-title>
          <ion-buttons slot="end">
            <ion-button color="primary" strong onClick={() => this.save()}>
              {translate('SAVE')}
            </ion-button>
          </ion-buttons>
        </ion-toolbar>
      </ion-header>,
      <ion-content>
        <ReorderList onMove={this.move}>
          {this.favoriteWorkouts.map((favorite) => this.renderRow(favorite))}
        </ReorderList>
        {!this.favoriteWorkouts.length && <kv-zero-state labelText={translate('NO_FAVORITES')} />}
      </ion-content>,
    ];
  }

  /**
   * Custom workouts aren't looked up among the content and get null, which is kept apart from
   * undefined.
   */
  private renderRow(favorite: FavoriteWorkout) {
    const content = isCustomWorkoutId(favorite.slug) ? null : searchContent(favorite.slug);
    // The name stored with the favourite wins over the one from the content.
    const found = favorite.name ?? content?.name;
    // Undefined content reads as still loading, null as unavailable. A custom workout without a
    // stored name is therefore shown as unavailable at once. The row has the unavailable class in
    // both cases, as neither has found a name.
    const name = found ?? translate(content === undefined ? 'LOADING' : 'FAVORITE_UNAVAILABLE');
    return (
      <ion-item key={favorite.slug} class={{ unavailable: !found }}>
        {renderRemoveButton(name, () => this.remove(favorite.slug))}
        <ion-thumbnail slot="start">
          <img src={favoriteImageUrl(favorite)} alt={name} onError={showStandInPicture} />
        </ion-thumbnail>
        <ion-label>{name}</ion-label>
        {renderReorderHandle(name)}
      </ion-item>
    );
  }
}
