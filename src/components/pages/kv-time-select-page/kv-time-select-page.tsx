import { Capacitor } from '@capacitor/core';
import { Component, Element, Host, h, Listen, Prop, State, Watch } from '@stencil/core';
import { subscribeToCustomEditWorkouts } from '../../../actions/custom-workouts';
import { updateUserWorkoutSettings } from '../../../actions/user';
import { loadWorkout, preloadOthers, setPoseLength, setWorkoutLength } from '../../../actions/workout-player';
import { loadedPlayer } from '../../../actions/workout-player-instance';
import { trackEvent } from '../../../global/analytics/analytics';
import { PageReads } from '../../../global/pages/page-reads';
import { fetchAhead } from '../../../global/routing/component-code';
import { goTo } from '../../../global/routing/go-to';
import { isPageShown } from '../../../global/routing/shown-page';
import { translate } from '../../../global/translations/translate';
import { closeModal } from '../../../global/ui/modals';
import { deepEqual } from '../../../global/utils/records';
import { findWorkoutBySlug } from '../../../global/workouts/lookups';
import { openWorkoutSettings } from '../../../global/workouts/open-workout-settings';
import { isCustomWorkoutId, workoutRoute } from '../../../global/workouts/slugs';
import { lengthKind } from '../../../packages/workout-engine';
import type { WorkoutPlayerSliceState } from '../../../reducers/workout-player';
import { appStore, type Dispatched } from '../../../stores/app-store';
import { memberOf } from '../../../stores/member';
import { renderUnplayable } from '../../shared/catalogue/unplayable/unplayable';
import { renderBackToolbar, renderIconButton } from '../../shared/page-frames/back-header/back-header';
import {
  type Level,
  lengthUnit,
  longer,
  type Recommendation,
  type Recommending,
  ROUNDS,
  recommendations,
  shorter,
} from './workout-length';
import { renderRoundTiming, renderSwitches, takeNumber, type WorkoutOptions } from './workout-options';

const SLOW_LOADING_MS = 4000;

const levelName = (level: Level) =>
  ({ beginner: translate('BEGINNER'), intermediate: translate('INTERMEDIATE'), advanced: translate('ADVANCED') })[
    level
  ];

/** Where the member says how long a workout is to be: between its page and the music, or over the player. */
@Component({
  tag: 'kv-time-select-page',
  styleUrls: ['kv-time-select-page.css', '../../shared/inputs/setting-switch/setting-switch.css'],
})
export class KvTimeSelectPage {
  @Element() el!: HTMLKvTimeSelectPageElement;

  @Prop() collectionSlug = '';

  @Prop() workoutSlug = '';

  /** It lies over the player and sets the length of the workout that is loaded there. */
  @Prop() isModal = false;

  @State() workoutPlayer!: WorkoutPlayerSliceState;
  @State() isAuthenticated = false;
  /** The member's own workout, while it is one. */
  @State() ownWorkout: object | undefined;
  @State() workout?: Recommending;
  @State() clickedLevel: Level | null = null;
  @State() showLongLoadingPrompt = false;

  loadWorkout!: Dispatched<typeof loadWorkout>;
  setWorkoutLength!: Dispatched<typeof setWorkoutLength>;
  setPoseLength!: Dispatched<typeof setPoseLength>;
  updateUserWorkoutSettings!: Dispatched<typeof updateUserWorkoutSettings>;
  subscribeToCustomEditWorkouts!: Dispatched<typeof subscribeToCustomEditWorkouts>;

  /** Without the content's record there are no levels to choose from, and nothing else is missing. */
  private reads = new PageReads();
  private releaseStore?: () => void;
  private slowLoading?: ReturnType<typeof setTimeout>;

  connectedCallback() {
    // First, since the state that arrives calls them.
    appStore.mapDispatchToProps(this, {
      loadWorkout,
      setWorkoutLength,
      setPoseLength,
      subscribeToCustomEditWorkouts,
      updateUserWorkoutSettings,
    });
    this.releaseStore = appStore.mapStateToProps(this, ({ auth, customWorkouts, workoutPlayer }) => ({
      isAuthenticated: auth.isAuthenticated,
      ownWorkout: customWorkouts.customEditWorkoutsById[this.workoutSlug],
      // The page waits under the player, and need not be drawn anew every second there.
      workoutPlayer: (!this.isModal && workoutPlayer.isPlaying && this.workoutPlayer) || workoutPlayer,
    }));
    this.lookUpWorkout();
    this.followOwnWorkouts();
  }

  componentDidLoad() {
    void trackEvent('viewed_time_select_page');
    // The workout begins with a tap, and by then its files need the line. The first brings the player's page along.
    for (const tag of ['kv-play-pause-icon', 'kv-video']) fetchAhead(tag);
    if (!Capacitor.isNativePlatform()) return;
    this.slowLoading = setTimeout(() => {
      this.showLongLoadingPrompt = true;
      if (!this.isReady) void trackEvent('viewed_slow_loading_workout');
    }, SLOW_LOADING_MS);
  }

  disconnectedCallback() {
    this.releaseStore?.();
    this.reads.end();
    clearTimeout(this.slowLoading);
  }

  @Listen('ionViewWillEnter')
  load() {
    void this.loadWorkout(this.collectionSlug, this.workoutSlug);
  }

  @Listen('kvApiDataRefresh', { target: 'window' })
  loadAgain() {
    // A page that waits further down the stack must not take the engine from the one on top.
    if (isPageShown(this.el)) this.load();
  }

  @Watch('collectionSlug')
  @Watch('workoutSlug')
  showOtherWorkout() {
    this.lookUpWorkout();
    this.load();
  }

  @Watch('isAuthenticated')
  followOwnWorkouts() {
    if (this.isAuthenticated && isCustomWorkoutId(this.workoutSlug)) void this.subscribeToCustomEditWorkouts(true);
  }

  /** On another device, where its length may now be counted in something else. */
  @Watch('ownWorkout')
  takeChangedWorkout(now?: object, before?: object) {
    if (!deepEqual(now, before) && isPageShown(this.el)) this.showOtherWorkout();
  }

  /** A length holds as soon as it is chosen: nothing is lost by closing. */
  @Listen('kvBack')
  closeByKey(press: Event) {
    if (!this.isModal) return;
    press.preventDefault();
    void closeModal(this.el);
  }

  /** From the watch, for example: the length is settled then. */
  @Watch('workoutPlayer')
  makeWay({ workoutStarted }: WorkoutPlayerSliceState) {
    if (this.isModal && workoutStarted) void closeModal(this.el);
  }

  /** Another length or setting draws other warm-ups: without their files the download would never be complete. */
  @Watch('workoutPlayer')
  downloadNewExercises(now: WorkoutPlayerSliceState, before?: WorkoutPlayerSliceState) {
    if (!before?.kvWorkoutReady) return;
    const known = new Set(before.exercises.map(({ url }) => url));
    if (now.exercises.every(({ url }) => known.has(url))) return;
    preloadOthers(loadedPlayer());
  }

  @Listen('click', { target: 'document' })
  forgetLevel({ target }: MouseEvent) {
    if (!(target as HTMLElement).closest?.('.levels button')) this.clickedLevel = null;
  }

  private lookUpWorkout() {
    this.workout = undefined;
    if (!this.workoutSlug) return;
    void this.reads.once(
      'workout',
      () => findWorkoutBySlug(this.workoutSlug),
      (workout) => {
        this.workout = (workout ?? undefined) as Recommending | undefined;
      },
    );
  }

  /** Until the page has been entered, the engine may still hold the workout before this one. */
  private get isReady() {
    const { kvWorkoutReady, workoutSlug } = this.workoutPlayer;
    return !!kvWorkoutReady && (this.isModal || workoutSlug === this.workoutSlug);
  }

  private get hasFailed() {
    return this.workoutPlayer.failedSlug === this.workoutSlug;
  }

  private get length() {
    return this.workoutPlayer.workoutLength ?? 0;
  }

  private get options(): WorkoutOptions {
    return { workout: this.workoutPlayer, canSave: this.isAuthenticated, save: this.save };
  }

  private save: WorkoutOptions['save'] = (settings) => {
    if (settings.poseLength) this.setPoseLength(settings.poseLength);
    void this.updateUserWorkoutSettings(settings);
  };

  private setAndSaveWorkoutLength(length: number, level: Level | null = null) {
    this.clickedLevel = level;
    void this.setWorkoutLength(length);
    void this.updateUserWorkoutSettings({ [lengthKind(this.workoutPlayer.workoutTimingStyle).setting]: length });
  }

  private selectWorkout = () => {
    const { collectionSlug, length, workoutSlug } = this;
    // Before the member's document is there, this may be the usual length in place of their own.
    if (memberOf(appStore.getState())) this.setAndSaveWorkoutLength(length);
    if (this.isModal) {
      void closeModal(this.el);
      return;
    }
    const step = this.isAuthenticated ? ['music-select'] : ['player', length];
    // A field that keeps the focus would keep the phone's keyboard open over the next page.
    (document.activeElement as HTMLElement | null)?.blur();
    setTimeout(() => goTo(workoutRoute(collectionSlug, workoutSlug, ...step)));
  };

  private renderHeader() {
    const { isReady } = this;
    return (
      <ion-header>
        {renderBackToolbar(
          isReady || this.hasFailed ? translate('SELECT_WORKOUT_TIME') : translate('LOADING_WORKOUT'),
          workoutRoute(this.collectionSlug, this.workoutSlug),
          renderIconButton('options-outline', translate('ADVANCED_TIMING'), () =>
            openWorkoutSettings(this.workoutPlayer),
          ),
        )}
      </ion-header>
    );
  }

  private renderLevel = ({ level, length, unit }: Recommendation) => (
    <button
      type="button"
      aria-pressed={String(level === this.clickedLevel)}
      disabled={!this.isReady}
      onClick={() => this.setAndSaveWorkoutLength(length, level)}
    >
      <strong>{levelName(level)}</strong>
      <span>{`${length} ${unit === ROUNDS ? translate('ROUND', length) : translate('MINUTES', length)}`}</span>
    </button>
  );

  /** At the end of the scale it stays where the keyboard is, and does nothing. */
  private renderStep(icon: string, label: string, length: number) {
    const isLast = length === this.length;
    return (
      <button
        type="button"
        aria-label={label}
        disabled={!this.isReady}
        aria-disabled={String(isLast)}
        onClick={() => !isLast && this.setAndSaveWorkoutLength(length)}
      >
        <ion-icon name={icon} aria-hidden="true" />
      </button>
    );
  }

  private renderDial() {
    const { isReady, length } = this;
    const unit = lengthUnit(this.workoutPlayer.workoutTimingStyle);
    const label = unit === ROUNDS ? translate('ROUND', length) : translate('MINUTE', length);
    return (
      <div class="dial">
        <kv-progress-arc
          enableInput={isReady}
          loading={!isReady}
          maxValue={unit.maximum}
          value={isReady ? length : undefined}
          label={isReady && length ? label : ' '}
          onKvChange={(change) => this.setAndSaveWorkoutLength(takeNumber(change, unit.name))}
        />
        <div class="steps">
          {this.renderStep('remove', translate('WORKOUT_SHORTER'), shorter(length, unit))}
          {this.renderStep('add', translate('WORKOUT_LONGER'), longer(length, unit))}
        </div>
        <p class="kv-visually-hidden" role="status">
          {isReady && `${length} ${label}`}
        </p>
      </div>
    );
  }

  private renderBeginBlock() {
    const { isReady, length } = this;
    const isRounds = lengthUnit(this.workoutPlayer.workoutTimingStyle) === ROUNDS;
    const text = isRounds ? translate('SELECT_ROUNDS', length) : translate('SELECT_MINUTES', length);
    return [
      isReady && renderRoundTiming(this.options),
      <ion-button key="select" class="select" expand="block" disabled={!isReady} onClick={this.selectWorkout}>
        {isReady ? text : <ion-spinner name="dots" aria-label={translate('LOADING_WORKOUT')} />}
      </ion-button>,
    ];
  }

  render() {
    const { isReady } = this;
    const { downloadProgress, isYoga } = this.workoutPlayer;
    const isPage = !this.isModal;
    const levels = recommendations(this.workout);
    if (this.hasFailed) {
      return (
        <Host>
          {this.renderHeader()}
          <ion-content key="failed" class="ion-padding">
            {renderUnplayable(() => this.load())}
          </ion-content>
        </Host>
      );
    }
    return (
      <Host>
        {isPage && this.renderHeader()}
        <ion-content>
          {downloadProgress > 0 && downloadProgress < 1 && (
            <ion-progress-bar slot="fixed" value={downloadProgress} aria-label={translate('LOADING_WORKOUT')} />
          )}
          {this.showLongLoadingPrompt && !isReady && (
            <div slot="fixed" class="slow-loading" role="status">
              <kv-loading />
              <p>{translate('SLOW_DOWNLOADING_DESC')}</p>
            </div>
          )}
          <main key="main" class={{ 'in-modal': !isPage }}>
            {levels.length > 0 && <div class="levels">{levels.map(this.renderLevel)}</div>}
            {this.renderDial()}
            {isPage && <div class="begin show-when-sm">{this.renderBeginBlock()}</div>}
            {isPage && isReady && !isYoga && renderSwitches(this.options)}
          </main>
        </ion-content>
        <ion-footer class={{ 'footer-cta ion-no-border': true, 'hide-when-sm': isPage, 'no-animation': !isPage }}>
          {this.renderBeginBlock()}
        </ion-footer>
      </Host>
    );
  }
}
