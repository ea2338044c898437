/*
 * Loads a custom workout by its id and lets the member keep it. The lookup begins as the modal
 * connects, so the workout may be there by the time a copy is asked for; adding a favourite needs
 * just the id and doesn't wait for it. Both choices share one flag that lets a single one through,
 * and both end by closing the modal.
 */
import { Component, Element, h, Prop, State } from '@stencil/core';
import { editHydratedWorkout } from '../../../../actions/edit-workout';
import { toggleFavorite } from '../../../../actions/favorites';
import { kvApi } from '../../../../global/content/content-client';
import { openCustomWorkoutEditor } from '../../../../global/custom-workouts/open-editor';
import type { Favorite } from '../../../../global/favorites/favorites';
import { isFavorite } from '../../../../global/favorites/favorites';
import { showErrorToast } from '../../../../global/toast/toast';
import { translate } from '../../../../global/translations/translate';
import { closeModal } from '../../../../global/ui/modals';
import type { ContentWorkout } from '../../../../packages/kv-api';
import { appStore, type Dispatched } from '../../../../stores/app-store';
import { renderIconButton } from '../../../shared/page-frames/back-header/back-header';

/** Offers to keep another member's workout: as a favourite, or as a copy of one's own. */
@Component({ tag: 'kv-custom-workout-modal', styleUrl: 'kv-custom-workout-modal.css' })
export class KvCustomWorkoutModal {
  @Element() el!: HTMLElement;

  /** The id of the custom workout. */
  @Prop() workoutSlug!: string;

  /**
   * May be undefined. The favourite button is disabled just when isFavorite returns exactly true.
   */
  @State() favorites: Favorite[] | undefined;

  /** One choice counts: a second tap would take the favourite away again, or begin the copy anew. */
  private hasChosen = false;

  editHydratedWorkout!: Dispatched<typeof editHydratedWorkout>;
  toggleFavorite!: Dispatched<typeof toggleFavorite>;
  /**
   * Resolves to undefined when the lookup failed.
   */
  private workout?: Promise<ContentWorkout | undefined>;
  private releaseStore?: () => void;

  connectedCallback() {
    appStore.mapDispatchToProps(this, { editHydratedWorkout, toggleFavorite });
    this.releaseStore = appStore.mapStateToProps(this, ({ user }) => ({ favorites: user.favorites }));
    this.workout = this.lookUp();
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  /**
   * The catch logs the error and turns it into undefined, so the promise kept by connectedCallback
   * doesn't reject while nobody is waiting for it.
   */
  private lookUp = () =>
    kvApi.customWorkout.get(this.workoutSlug).catch((error) => void console.error('offered workout', error));

  private close = () => closeModal(this.el);

  private addToFavorites = () => {
    if (this.hasChosen) return;
    this.hasChosen = true;
    // The modal closes without waiting for this to finish.
    void this.toggleFavorite('workout-page', this.workoutSlug, true);
    void this.close();
  };

  private copy = async () => {
    if (this.hasChosen) return;
    this.hasChosen = true;
    // Takes the lookup begun on connecting and, when that brought nothing, makes a second one.
    const workout = (await this.workout) ?? (await this.lookUp());
    // The modal can be closed during the wait, and the editor must not open after that.
    if (!this.el.isConnected) return;
    if (!workout) {
      // Frees the choice again, so the member can retry or take the favourite instead.
      this.hasChosen = false;
      return showErrorToast();
    }
    // Dispatched before the editor opens, so that it has the workout to show. The modal closes
    // last.
    this.editHydratedWorkout(workout);
    await openCustomWorkoutEditor();
    await this.close();
  };

  render() {
    return [
      <ion-header class="ion-no-border">
        <ion-toolbar>
          <ion-buttons slot="end">{renderIconButton('close', translate('CLOSE'), this.close)}</ion-buttons>
        </ion-toolbar>
      </ion-header>,
      <ion-content>
        <main>
          <h1>{translate('SAVE_CUSTOM_WORKOUT')}</h1>
          <p>{translate('SAVE_CUSTOM_WORKOUT_DESC')}</p>
          <ion-button
            fill="outline"
            disabled={isFavorite(this.workoutSlug, this.favorites) === true}
            onClick={this.addToFavorites}
          >
            {translate('ADD_TO_FAVORITES')}
          </ion-button>
          <ion-button onClick={this.copy}>{translate('ADD_TO_CUSTOM_WORKOUTS')}</ion-button>
        </main>
      </ion-content>,
    ];
  }
}
