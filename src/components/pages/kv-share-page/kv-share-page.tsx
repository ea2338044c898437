/*
 * Loads a workout by the id from an old share link, shows it, and copies it into the member's own
 * workouts on request. The running request is kept as a promise with two uses: the loader compares
 * it to discard a late answer, and the import waits for it, so the button works before the workout
 * is on screen. The store says whether the member is authenticated, and that decides whether the
 * button imports or leads to the sign-in address. With signIn set, a sign-in view comes first.
 */
import { Component, Element, h, Prop, State, Watch } from '@stencil/core';
import { saveCustomWorkout } from '../../../actions/custom-workouts';
import { isSignInKnown } from '../../../global/auth/sign-in-known';
import { kvApi } from '../../../global/content/content-client';
import { goTo } from '../../../global/routing/go-to';
import { updatePageMeta } from '../../../global/routing/page-meta';
import { showErrorToast, showToast } from '../../../global/toast/toast';
import { translate } from '../../../global/translations/translate';
import { toCustomWorkoutPayload } from '../../../global/workouts/custom-workout-payload';
import { CUSTOM_WORKOUT_IMAGE, contentImageUrl } from '../../../global/workouts/images';
import type { ContentWorkout } from '../../../packages/kv-api';
import { appStore, type Dispatched } from '../../../stores/app-store';
import { renderBackButton } from '../../shared/page-frames/back-header/back-header';
import { PicturePage } from '../../shared/page-frames/picture-page/picture-page';

/**
 * A workout without a name, or with an empty one, gets a general title, which also serves as the
 * image's alternative text.
 */
function describePage(page: Element, { name, description }: ContentWorkout) {
  const title = name || `Kavora | ${translate('CUSTOM')}`;
  updatePageMeta(page, {
    href: location.href,
    title,
    description: description || translate('JOIN_25_MIL'),
    keywords: [],
    image: contentImageUrl('custom'),
    imageAlt: title,
  });
}

/** A workout that was shared by an older link, to be kept as one of the member's own. */
@Component({ tag: 'kv-share-page', styleUrl: 'kv-share-page.css' })
export class KvSharePage {
  @Element() el!: HTMLElement;

  /** What the older sharing service calls the workout. */
  @Prop() sharedWorkoutId!: string;

  /** Asks a visitor to sign in before it shows the workout. */
  @Prop() signIn = false;

  @State() isSignInKnown = false;
  @State() isAuthenticated = false;
  @State() workout?: ContentWorkout;
  @State() hasFailed = false;
  @State() isImporting = false;

  saveCustomWorkout!: Dispatched<typeof saveCustomWorkout>;
  /**
   * The newest request. A failed one is logged and resolves to undefined instead of rejecting, so
   * whoever awaits it just tests for a workout.
   */
  private loading?: Promise<ContentWorkout | undefined>;
  private releaseStore?: () => void;

  connectedCallback() {
    appStore.mapDispatchToProps(this, { saveCustomWorkout });
    this.releaseStore = appStore.mapStateToProps(this, ({ auth }) => ({
      isSignInKnown: isSignInKnown(auth),
      isAuthenticated: auth.isAuthenticated,
    }));
  }

  componentWillLoad() {
    // The promise is not returned, so the first render does not wait for the network and shows the
    // skeleton.
    void this.load();
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  /**
   * Runs on the first load, on a change of the id and on a tap on the retry button. Clearing both
   * fields first brings back the skeleton in place of the old workout or the error.
   */
  @Watch('sharedWorkoutId')
  async load() {
    this.workout = undefined;
    this.hasFailed = false;
    const loading = kvApi
      .getOldSharedWorkout(this.sharedWorkoutId)
      .catch((error) => void console.error('shared workout', error));
    this.loading = loading;
    const workout = await loading;
    // An answer counts only while its request is the newest one and the page is still attached. If
    // the id changes from A to B and A answers last, A's workout is dropped.
    if (this.loading !== loading || !this.el.isConnected) return;
    this.workout = workout;
    this.hasFailed = !workout;
    if (workout) describePage(this.el, workout);
  }

  private importWorkout = async () => {
    // The flag is tested and set before the first await, so a second tap in the meantime finds it
    // set. The disabled attribute follows only with the next render.
    if (this.isImporting) return;
    this.isImporting = true;
    try {
      // A tap may come before the workout does. If the load fails, the import ends quietly here,
      // as the page shows the error itself.
      const workout = await this.loading;
      if (!workout) return;
      const { outcome } = await this.saveCustomWorkout(toCustomWorkoutPayload(workout));
      if (outcome === 'failed') return;
      // The page changes first, so the message appears after the move. A pending save gets the
      // page change without the message.
      await goTo('/custom', 'root');
      if (outcome === 'pending') return;
      const workoutName = workout.name || translate('UNNAMED_WORKOUT');
      await showToast({ message: translate('CUSTOM_WORKOUT_SAVED', { workoutName }), duration: 3000 });
    } catch (error) {
      console.error('shared workout not saved', error);
      await showErrorToast();
    } finally {
      this.isImporting = false;
    }
  };

  private renderAction(look: { class?: string; expand?: 'block' }) {
    // After a failed load there is nothing to keep, and the zero state brings its own button.
    if (this.hasFailed) return undefined;
    return this.isAuthenticated ? (
      <ion-button id="select-workout-button" {...look} disabled={this.isImporting} onClick={this.importWorkout}>
        {translate('ADD_TO_CUSTOM_WORKOUTS')}
      </ion-button>
    ) : (
      <ion-button id="select-workout-button" {...look} href={`/share/${this.sharedWorkoutId}/sign-in`}>
        {translate('SIGN_IN_TO_SAVE_WORKOUT')}
      </ion-button>
    );
  }

  private renderWorkout() {
    const { workout } = this;
    if (this.hasFailed) {
      return (
        <kv-zero-state labelText={translate('SHARED_WORKOUT_NOT_LOADED')}>
          <ion-button slot="button" fill="outline" onClick={() => this.load()}>
            {translate('TRY_AGAIN')}
          </ion-button>
        </kv-zero-state>
      );
    }
    if (!workout) return [<div class="description kv-skeleton text" />, <kv-loading-items image="square" />];
    return [
      workout.description && <p class="description">{workout.description}</p>,
      <ion-list>
        {workout.exercises.map((exercise, index) => (
          <kv-exercise-item exercise={exercise} lastItem={index === workout.exercises.length - 1} tapItemToPreview />
        ))}
      </ion-list>,
    ];
  }

  private renderSignIn() {
    return (
      <ion-content key="sign-in" class="sign-in">
        <ion-toolbar>
          <ion-buttons slot="start">{renderBackButton(`/share/${this.sharedWorkoutId}`)}</ion-buttons>
        </ion-toolbar>
        <main>
          <kv-logo color="#FFF" />
          <h1>{translate('SIGN_IN_TO_SAVE_WORKOUT')}</h1>
          {this.isSignInKnown ? <kv-firebase-ui-wrapper /> : <kv-loading />}
        </main>
      </ion-content>
    );
  }

  render() {
    // Once the member is authenticated, the store updates the state and the same element goes on
    // to show the workout.
    if (this.signIn && !this.isAuthenticated) return this.renderSignIn();
    return [
      <PicturePage
        title={this.workout?.name}
        image={CUSTOM_WORKOUT_IMAGE}
        onPicture={this.renderAction({ class: 'show-when-sm' })}
      >
        <main>{this.renderWorkout()}</main>
      </PicturePage>,
      <ion-footer class="footer-cta hide-when-sm" hidden={this.hasFailed}>
        {this.renderAction({ expand: 'block' })}
      </ion-footer>,
    ];
  }
}
