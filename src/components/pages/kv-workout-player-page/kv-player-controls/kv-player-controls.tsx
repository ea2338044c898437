/*
 * Draws the player's buttons and turns them, the window's keys and clicks on the clip into store
 * actions. Snapshots of the workout and the sound settings come in from the store as state; what a
 * press changes returns by the same way, so the buttons hardly keep anything themselves.
 * Connecting binds the actions and starts both subscriptions, and disconnecting releases them. The
 * window's shape picks the layout, which decides on the volume slider and the kind of icons.
 */
import type { RangeCustomEvent } from '@ionic/core';
import { Component, Host, h, Listen, Prop, State } from '@stencil/core';
import { setMute, setVolume } from '../../../../actions/local-settings';
import {
  confirmEndWorkout,
  isLargeScreen,
  previousExercise,
  skipExercise,
  toggleShowPlaylist,
  toggleShowPreviewPanel,
  toggleWorkout,
} from '../../../../actions/workout-player';
import { translate } from '../../../../global/translations/translate';
import { appStore, type Dispatched } from '../../../../stores/app-store';
import { renderLogo } from '../../../shared/kv-logo/wordmark';
import { followWorkout } from '../follow-workout';
import { isLastExerciseOnCircuit, pointsAtSkip } from '../player-rules';
import { isPlayerShortcut, togglesPlay } from './shortcuts';

/**
 * The names also serve as CSS classes on the host.
 */
type Layout = 'wide' | 'portrait' | 'landscape';

/** By the window's shape, not the screen's: a narrow window on a desktop is upright too. */
function currentLayout(): Layout {
  // Asked first, so a large screen is wide whichever side is longer.
  if (isLargeScreen()) return 'wide';
  // A square window counts as upright: 600 by 600 gives portrait, 900 by 600 landscape.
  return window.innerHeight >= window.innerWidth ? 'portrait' : 'landscape';
}

/** The buttons and the keys of the workout player. */
@Component({ tag: 'kv-player-controls', styleUrl: 'kv-player-controls.css' })
export class KvPlayerControls {
  /** The page has room for the playlist. */
  @Prop() playlistShown = false;

  /** Signs the camera's picture. */
  @Prop() showPoweredBy = false;

  @State() layout = currentLayout();
  /**
   * Until a snapshot says otherwise, the transport buttons are disabled and the keys do nothing.
   */
  @State() isReady = false;
  @State() isPlaying = false;
  /**
   * True for index 0 and for a missing index alike; it disables the way back.
   */
  @State() isFirstItem = true;
  /**
   * Swaps the skip icon for the words that end the workout.
   */
  @State() skipEndsWorkout = false;
  @State() showsTooltip = false;
  @State() playColor: string | null = null;
  @State() showPlaylist = true;
  @State() showPreviewPanel = false;
  @State() volume = 100;
  @State() muted = false;

  toggleWorkout!: Dispatched<typeof toggleWorkout>;
  skipExercise!: Dispatched<typeof skipExercise>;
  previousExercise!: Dispatched<typeof previousExercise>;
  confirmEndWorkout!: Dispatched<typeof confirmEndWorkout>;
  toggleShowPlaylist!: Dispatched<typeof toggleShowPlaylist>;
  toggleShowPreviewPanel!: Dispatched<typeof toggleShowPreviewPanel>;
  setVolume!: Dispatched<typeof setVolume>;
  setMute!: Dispatched<typeof setMute>;

  /**
   * What releases the store; filled on connecting, emptied on disconnecting.
   */
  private stops: (() => void)[] = [];
  /**
   * Set when a pointer goes down on the slider, so that `releaseKnob` can tell a drag from a move
   * by keyboard.
   */
  private isKnobDragged = false;

  connectedCallback() {
    appStore.mapDispatchToProps(this, {
      toggleWorkout,
      skipExercise,
      previousExercise,
      confirmEndWorkout,
      toggleShowPlaylist,
      toggleShowPreviewPanel,
      setVolume,
      setMute,
    });
    // Two subscriptions with different lives: the first keeps its last values once the workout's
    // slice is empty, the second follows settings that don't depend on a workout.
    this.stops = [
      // Field by field, so that most seconds draw nothing here.
      followWorkout(this, (snapshot) => ({
        isReady: !!snapshot.kvWorkoutReady,
        isPlaying: !!snapshot.isPlaying,
        isFirstItem: !snapshot.currentExerciseIndex,
        skipEndsWorkout: isLastExerciseOnCircuit(snapshot),
        showsTooltip: pointsAtSkip(snapshot),
        playColor: snapshot.playColor,
        showPlaylist: snapshot.showPlaylist,
        showPreviewPanel: snapshot.showPreviewPanel,
      })),
      appStore.mapStateToProps(this, ({ localSettings }) => ({
        volume: localSettings.volume,
        muted: localSettings.muted,
      })),
    ];
  }

  disconnectedCallback() {
    // `splice(0)` empties the list as it hands out the functions, so none is called twice and a
    // new connection starts with a fresh list.
    for (const stop of this.stops.splice(0)) stop();
  }

  @Listen('resize', { target: 'window' })
  measureWindow() {
    // Assigning the same layout again draws nothing, so the many events of one resize cost little.
    this.layout = currentLayout();
  }

  /**
   * Arrow functions look the actions up at the press, because `connectedCallback` binds them later
   * than this field is set. The up and down keys send a fixed value: a second ArrowDown leaves the
   * playlist hidden, where a toggle would bring it back.
   */
  private shortcuts: Record<string, (() => unknown) | undefined> = {
    ArrowDown: () => this.toggleShowPlaylist(false),
    ArrowUp: () => this.toggleShowPlaylist(true),
    ArrowRight: () => this.skipExercise(),
    ArrowLeft: () => this.previousExercise(),
    ' ': () => this.toggleWorkout(),
    Escape: () => this.confirmEndWorkout(),
  };

  @Listen('keydown', { target: 'window' })
  handleKeyDown(press: KeyboardEvent) {
    // While the end page slides in, the buttons still show the workout that is over.
    const isOver = !appStore.getState()?.workoutPlayer.workoutSlug;
    // A key without an entry finds `undefined`, and the optional call passes over it.
    if (this.isReady && !isOver && isPlayerShortcut(press)) this.shortcuts[press.key]?.();
  }

  @Listen('click', { target: 'window' })
  handleClick(click: MouseEvent) {
    // Listens on the window because the clip and the ring lie outside this element.
    if (togglesPlay(click)) void this.toggleWorkout();
  }

  /**
   * Serves both the input and the change event, so one volume may be set twice. The event's type
   * also allows a pair of knobs, hence `Number`.
   */
  private volumeHandler = ({ detail }: RangeCustomEvent) => this.setVolume(Number(detail.value));

  /** A dragged knob takes the focus, and with it the arrow keys. Only who came to it by keyboard keeps it. */
  private releaseKnob = ({ target }: RangeCustomEvent) => {
    // The focused knob sits in the slider's shadow root, so it has to be looked up there.
    // Resetting the flag afterwards lets a later move by keyboard keep its focus.
    if (this.isKnobDragged) (target.shadowRoot?.activeElement as HTMLElement | null)?.blur();
    this.isKnobDragged = false;
  };

  /**
   * Portrait takes the skip drawings from the assets, the other layouts take named icons.
   */
  private renderIcon(direction: 'backward' | 'forward') {
    if (this.layout === 'portrait') return <ion-icon src={`/assets/icons/skip-${direction}.svg`} aria-hidden="true" />;
    return <ion-icon name={direction === 'forward' ? 'play-forward' : 'play-back'} aria-hidden="true" />;
  }

  private renderTransport() {
    // When skipping ends the workout, that button shows text and drops its `aria-label`, so that
    // the visible words name it. Otherwise it holds just a hidden icon and needs the label.
    const { isPlaying, isReady, skipEndsWorkout } = this;
    return (
      <div class="transport" key="transport">
        <button
          type="button"
          disabled={!isReady || this.isFirstItem}
          aria-label={translate('PREVIOUS_EXERCISE')}
          onClick={() => this.previousExercise()}
        >
          {this.renderIcon('backward')}
        </button>
        <button
          type="button"
          id="workout-play-button"
          disabled={!isReady}
          aria-label={isPlaying ? translate('PAUSE') : translate('PLAY')}
          onClick={() => this.toggleWorkout()}
        >
          <kv-play-pause-icon play={!isPlaying} color={this.playColor ?? undefined} />
        </button>
        <div class="skip">
          <button
            type="button"
            disabled={!isReady}
            aria-label={skipEndsWorkout ? undefined : translate('SKIP_EXERCISE')}
            onClick={() => this.skipExercise()}
          >
            {skipEndsWorkout ? <span>{translate('END_WORKOUT_SM')}</span> : this.renderIcon('forward')}
          </button>
          {this.showsTooltip && <p role="status">{translate('TAP_NEXT_WHEN_DONE')}</p>}
        </div>
      </div>
    );
  }

  private renderVolume() {
    // Muting disables the slider but still passes it `volume`, so the knob isn't moved to zero
    // here.
    const { muted } = this;
    return (
      <div class="volume" key="volume">
        <button
          type="button"
          aria-label={translate('MUTE_VOICE')}
          aria-pressed={String(muted)}
          onClick={() => this.setMute(!muted)}
        >
          <ion-icon name={muted ? 'volume-mute' : 'volume-high'} aria-hidden="true" />
        </button>
        <ion-range
          aria-label={translate('VOICE_VOLUME')}
          value={this.volume}
          disabled={muted}
          debounce={250}
          pin
          onIonInput={this.volumeHandler}
          onIonChange={this.volumeHandler}
          onPointerDown={() => (this.isKnobDragged = true)}
          onIonKnobMoveEnd={this.releaseKnob}
        />
      </div>
    );
  }

  private renderToggles() {
    // Each button sends the state it wants, the opposite of the one drawn. `aria-expanded` gets a
    // string so that a closed panel is written out as "false".
    const { showPlaylist, showPreviewPanel } = this;
    return (
      <div class="toggles" key="toggles">
        <button
          type="button"
          class="panel-toggle"
          aria-label={translate('ABOUT_THIS_EXERCISE')}
          aria-expanded={String(showPreviewPanel)}
          onClick={() => this.toggleShowPreviewPanel(!showPreviewPanel)}
        >
          <ion-icon name="body" aria-hidden="true" />
        </button>
        <button
          type="button"
          class="playlist-toggle"
          aria-label={translate('PLAYLIST')}
          aria-expanded={String(showPlaylist)}
          onClick={() => this.toggleShowPlaylist(!showPlaylist)}
        >
          <ion-icon name="chevron-up" aria-hidden="true" />
        </button>
      </div>
    );
  }

  render() {
    // `playlistShown` says whether the page has room and removes both toggles; `showPlaylist` in
    // the store is the member's choice. The keys let the groups keep their elements when the
    // volume before them comes or goes with the layout.
    const { layout, playlistShown } = this;
    return (
      <Host class={{ [layout]: true, 'playlist-hidden': !playlistShown }}>
        {layout === 'wide' && this.renderVolume()}
        {this.renderTransport()}
        {playlistShown && this.renderToggles()}
        {this.showPoweredBy && (
          <div class="powered-by" key="powered-by">
            {translate('POWERED_BY')}
            {renderLogo({ color: 'currentColor', attrs: { width: '100', height: '18' } })}
          </div>
        )}
      </Host>
    );
  }
}
