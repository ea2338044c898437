/*
 * Shows a modal that counts down in its own state, beside the workout in the store. The store
 * gives the time left at the start and tells when the lead-out is over, while a local interval
 * moves the arc. The countdown, the store and the buttons all finish through one handler, which
 * stops the interval and closes this modal. Ending the workout or opening music or settings pauses
 * the workout first.
 */
import { Component, Element, h, Prop, State, Watch } from '@stencil/core';
import { endWorkout, pauseWorkout, skipExercise } from '../../../../actions/workout-player';
import { openMusicPlaylistModal } from '../../../../global/music/open-music-playlist-modal';
import { translate } from '../../../../global/translations/translate';
import { closeModal } from '../../../../global/ui/modals';
import { openWorkoutSettings } from '../../../../global/workouts/open-workout-settings';
import type { WorkoutPlayerSliceState } from '../../../../reducers/workout-player';
import { appStore, type Dispatched } from '../../../../stores/app-store';
import { renderIconButton } from '../../../shared/page-frames/back-header/back-header';

/** Counts down to the cool-downs, and lets the member begin them at once or do without. */
@Component({ tag: 'kv-cooldown-transition', styleUrl: 'kv-cooldown-transition.css' })
export class KvCooldownTransition {
  @Element() el!: HTMLKvCooldownTransitionElement;

  /** The length of the way from the last exercise to the cool-downs. */
  @Prop() maxSeconds = 10;

  @Prop() collectionSlug!: string;
  @Prop() workoutSlug!: string;

  /**
   * Time left for the arc, counted here and not read again from the store after the start.
   */
  @State() seconds = 0;
  @State() isInIframe = false;
  @State() workoutPlayer!: WorkoutPlayerSliceState;

  skipExercise!: Dispatched<typeof skipExercise>;
  pauseWorkout!: Dispatched<typeof pauseWorkout>;
  endWorkout!: Dispatched<typeof endWorkout>;

  private releaseStore?: () => void;
  private timer?: ReturnType<typeof setInterval>;

  /**
   * The store is mapped before the seconds are set, because they are read from `workoutPlayer`.
   * With `maxSeconds` 10, an `exerciseTime` of 4 starts at 4, one of 12 starts at 10, and a
   * missing one starts at 10 too.
   */
  connectedCallback() {
    appStore.mapDispatchToProps(this, { skipExercise, pauseWorkout, endWorkout });
    this.releaseStore = appStore.mapStateToProps(this, ({ ui, workoutPlayer }) => ({
      isInIframe: ui.isInIframe,
      workoutPlayer,
    }));
    // Opened again after a pause, it has less than the whole way left.
    this.seconds = Math.min(this.maxSeconds, this.workoutPlayer.exerciseTime ?? this.maxSeconds);
    this.timer = setInterval(() => this.countDown(), 1000);
  }

  /**
   * Also covers a removal that didn't pass through `handleClose`; clearing an interval twice does
   * nothing.
   */
  disconnectedCallback() {
    this.releaseStore?.();
    clearInterval(this.timer);
  }

  private countDown() {
    this.seconds -= 1;
    // From 4, the fourth tick closes the modal. A start at 0 closes at the first tick, with -1,
    // which is why the test isn't for equality.
    if (this.seconds <= 0) this.handleClose();
  }

  /** The cool-downs don't wait for this clock, and nothing is to cover them. */
  @Watch('workoutPlayer')
  closeAfterLeadOut() {
    if (!this.workoutPlayer.showLeadOut) this.handleClose();
  }

  /** Its own modal: the music or the settings may lie above it. */
  private handleClose = () => {
    // Without this the countdown would go on asking to close while the modal is leaving.
    clearInterval(this.timer);
    void closeModal(this.el);
  };

  private startCooldown = () => {
    // A second tap would skip the first cool-down.
    if (this.workoutPlayer.showLeadOut) void this.skipExercise();
    this.handleClose();
  };

  /**
   * Strictly in turn: if pausing or ending rejects, the close below isn't reached.
   */
  private end = async () => {
    await this.pauseWorkout();
    await this.endWorkout();
    this.handleClose();
  };

  /**
   * Pauses the workout but not `timer`, so this modal can close beneath the playlist.
   */
  private showMusicPlaylist = async () => {
    await this.pauseWorkout();
    await openMusicPlaylistModal(this.collectionSlug, this.workoutSlug);
  };

  private showWorkoutSettings = async () => {
    await this.pauseWorkout();
    // Reads the slice after the pause, so the settings get the snapshot current by then.
    await openWorkoutSettings(this.workoutPlayer);
  };

  render() {
    return [
      <ion-header class="ion-no-border">
        <ion-toolbar>
          <ion-buttons slot="start">{renderIconButton('close', translate('CLOSE'), this.handleClose)}</ion-buttons>
          <ion-buttons slot="end">
            {!this.isInIframe && renderIconButton('musical-notes', translate('MUSIC'), this.showMusicPlaylist)}
            {renderIconButton('options', translate('SETTINGS'), this.showWorkoutSettings)}
          </ion-buttons>
        </ion-toolbar>
      </ion-header>,
      <section>
        <div>
          <h1>{translate('COOLDOWN_STARTING')}</h1>
          <p>{translate('COOLDOWN_STARTING_DESC')}</p>
        </div>
        <kv-progress-arc
          color="var(--color-kv-blue)"
          value={this.seconds}
          maxValue={this.maxSeconds}
          mainStrokeWidth={4.5}
        />
      </section>,
      <ion-footer class="footer-cta no-animation ion-no-border">
        <ion-button fill="outline" onClick={this.end}>
          {translate('END_WORKOUT')}
        </ion-button>
        <ion-button onClick={this.startCooldown}>{translate('START_COOLDOWN')}</ion-button>
      </ion-footer>,
    ];
  }
}
