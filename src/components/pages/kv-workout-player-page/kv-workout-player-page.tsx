import { Component, Element, h, Prop, State } from '@stencil/core';
import {
  confirmEndWorkout,
  loadWorkout,
  pauseWorkout,
  playWorkout,
  previousExercise,
  skipExercise,
} from '../../../actions/workout-player';
import { kvApi } from '../../../global/content/content-client';
import { translate } from '../../../global/translations/translate';
import { initialWorkoutPlayerState, type WorkoutPlayerSliceState } from '../../../reducers/workout-player';
import { appStore, type Dispatched } from '../../../stores/app-store';

/** The screen on which a workout plays. The engine runs it; the page shows where it stands. */
@Component({ tag: 'kv-workout-player-page', styleUrl: 'kv-workout-player-page.css' })
export class KvWorkoutPlayerPage {
  @Element() el!: HTMLKvWorkoutPlayerPageElement;

  @Prop() collectionSlug!: string;
  @Prop() workoutSlug!: string;

  /** Minutes, or rounds where the workout is made of rounds. */
  @Prop() workoutLength?: string;

  @State() workoutPlayer: WorkoutPlayerSliceState = initialWorkoutPlayerState();
  @State() hasFailed = false;

  loadWorkout!: Dispatched<typeof loadWorkout>;
  playWorkout!: Dispatched<typeof playWorkout>;
  pauseWorkout!: Dispatched<typeof pauseWorkout>;
  skipExercise!: Dispatched<typeof skipExercise>;
  previousExercise!: Dispatched<typeof previousExercise>;
  confirmEndWorkout!: Dispatched<typeof confirmEndWorkout>;

  private releaseStore?: () => void;
  private video?: HTMLVideoElement;
  private wasPlaying = false;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ workoutPlayer }) => ({ workoutPlayer }));
    appStore.mapDispatchToProps(this, {
      loadWorkout,
      playWorkout,
      pauseWorkout,
      skipExercise,
      previousExercise,
      confirmEndWorkout,
    });
    window.addEventListener('kvApiDataRefresh', this.load);
  }

  disconnectedCallback() {
    this.releaseStore?.();
    window.removeEventListener('kvApiDataRefresh', this.load);
  }

  componentWillLoad() {
    void this.load();
  }

  /** Asks the content itself, so that a wrong address is noticed. */
  private load = async () => {
    if (!kvApi?.workouts?.data) return;
    try {
      const workout = await kvApi.getKavoraWorkout(this.workoutSlug);
      this.hasFailed = !workout;
      // By now the member may have opened another workout.
      if (!workout || !this.el.isConnected) return;
      await this.loadWorkout(this.collectionSlug, this.workoutSlug, workout, this.workoutLength);
    } catch (error) {
      console.error('workout not found', error);
      this.hasFailed = true;
    }
  };

  componentDidRender() {
    const isPlaying = !!this.workoutPlayer.isPlaying;
    if (!this.video || isPlaying === this.wasPlaying) return;
    // Only when it changes: in between the engine holds the clip where an exercise is held.
    this.wasPlaying = isPlaying;
    if (isPlaying) this.video.play().catch((error) => console.debug('exercise video did not start', error));
    else this.video.pause();
  }

  // Made once: the page is drawn every second, and new functions would be attached anew each time.
  private end = () => this.confirmEndWorkout();
  private goBack = () => this.previousExercise();
  private skip = () => this.skipExercise();
  private togglePlay = () => (this.workoutPlayer.isPlaying ? this.pauseWorkout() : this.playWorkout());

  private renderToolbar() {
    const { kvWorkoutReady, workoutStarted, workoutTimeLeft, totalWorkoutTimerPercentage } = this.workoutPlayer;
    const timeLeft = workoutTimeLeft === '0:00' ? translate('LAST_EXERCISE') : workoutTimeLeft;
    // In whole percents, the bar has nothing to draw in most seconds.
    const progress = Math.round(100 - (totalWorkoutTimerPercentage ?? 100)) / 100;
    return (
      <ion-header>
        <ion-toolbar>
          <ion-buttons slot="start">
            {workoutStarted ? (
              <ion-button onClick={this.end}>{translate('END_WORKOUT_SM')}</ion-button>
            ) : (
              <ion-back-button defaultHref={`/collections/${this.collectionSlug}/${this.workoutSlug}`} />
            )}
          </ion-buttons>
          <ion-title class="kv-figure">{kvWorkoutReady && timeLeft}</ion-title>
        </ion-toolbar>
        <ion-progress-bar value={progress} aria-label={translate('WORKOUT_PROGRESS')} />
      </ion-header>
    );
  }

  private renderNext() {
    const { nextExerciseName, showNextExercise, showCooldownNext, showLeadOut, firstCooldownExerciseName } =
      this.workoutPlayer;
    if (showCooldownNext || showLeadOut) return `${translate('COOLDOWN_NEXT')} ${firstCooldownExerciseName}`;
    return showNextExercise && `${translate('NEXT_COLON')} ${nextExerciseName}`;
  }

  private renderWorkout() {
    const state = this.workoutPlayer;
    const isCounted = state.exerciseTimingStyle === 'rep' && state.timerType !== 'lead-in';
    const timer = isCounted
      ? { value: state.exerciseReps, maxValue: state.exerciseReps, label: translate('REP', state.exerciseReps ?? 0) }
      : { value: state.exerciseTime, maxValue: state.exerciseTotalTime };
    return (
      <main>
        <h1>{state.workoutStarted ? state.exerciseName : state.workoutName}</h1>
        <video
          id="workout-video"
          poster={state.currentVideoPoster ?? undefined}
          src={state.currentVideoURL ?? undefined}
          autoplay={!!state.isPlaying}
          loop
          muted
          playsInline
          ref={(video) => (this.video = video)}
        />
        <kv-progress-arc
          {...timer}
          value={timer.value ?? undefined}
          maxValue={timer.maxValue ?? undefined}
          color={state.timerColor ?? undefined}
          resetTimer={!!state.isTimerReset}
        />
        <p class="next">{this.renderNext()}</p>
      </main>
    );
  }

  private renderControls() {
    const { isPlaying, kvWorkoutReady, workoutStarted } = this.workoutPlayer;
    return (
      <ion-footer>
        <ion-toolbar>
          <div class="controls">
            <ion-button
              fill="clear"
              disabled={!workoutStarted}
              aria-label={translate('PREVIOUS_EXERCISE')}
              onClick={this.goBack}
            >
              <ion-icon slot="icon-only" name="play-skip-back" aria-hidden="true" />
            </ion-button>
            <ion-button
              id="workout-play-button"
              size="large"
              disabled={!kvWorkoutReady}
              aria-label={isPlaying ? translate('PAUSE') : translate('PLAY')}
              onClick={this.togglePlay}
            >
              <ion-icon slot="icon-only" name={isPlaying ? 'pause' : 'play'} aria-hidden="true" />
            </ion-button>
            <ion-button
              fill="clear"
              disabled={!workoutStarted}
              aria-label={translate('SKIP_EXERCISE')}
              onClick={this.skip}
            >
              <ion-icon slot="icon-only" name="play-skip-forward" aria-hidden="true" />
            </ion-button>
          </div>
        </ion-toolbar>
      </ion-footer>
    );
  }

  render() {
    return [
      this.renderToolbar(),
      <ion-content scrollY={false}>
        {this.hasFailed ? (
          <div class="kv-page-message">
            <h1>{translate('THERE_WAS_AN_ERROR')}</h1>
            <ion-button onClick={this.load}>{translate('RELOAD')}</ion-button>
          </div>
        ) : this.workoutPlayer.kvWorkoutReady ? (
          this.renderWorkout()
        ) : (
          <kv-loading />
        )}
      </ion-content>,
      this.renderControls(),
    ];
  }
}
