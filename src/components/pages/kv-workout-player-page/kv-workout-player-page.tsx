/*
 * Frames a workout with its header, stage, controls, playlist, camera view and side panel. While
 * loading, the page subscribes to the store, looks the workout up in the content API and hands it
 * to loadWorkout; from then on snapshots of the store decide most of what is drawn, and taps go
 * back as actions. The store may still hold another workout, so ready and started count only when
 * its slug is this page's. The functions gathered in stops release the subscriptions when the page
 * is removed.
 */
import { Component, Element, Host, h, Listen, Prop, State, Watch } from '@stencil/core';
import {
  confirmEndWorkout,
  dismissedLiveExplanation,
  isLargeScreen,
  loadWorkout,
  pauseWorkout,
  preloadWorkoutAssets,
  toggleShowPreviewPanel,
} from '../../../actions/workout-player';
import { trackEvent } from '../../../global/analytics/analytics';
import { kvApi } from '../../../global/content/content-client';
import { fetchEndPage } from '../../../global/media/fetch-end-page';
import { openMusicPlaylistModal } from '../../../global/music/open-music-playlist-modal';
import { askBeforeBack } from '../../../global/routing/shown-page';
import { hideInAppMessages, showInAppMessages } from '../../../global/support-chat/support-chat';
import { translate } from '../../../global/translations/translate';
import { presentModal } from '../../../global/ui/modals';
import { suspendSwipeBack } from '../../../global/ui/swipe-back';
import { openWorkoutSettings } from '../../../global/workouts/open-workout-settings';
import { workoutRoute } from '../../../global/workouts/slugs';
import type { ContentWorkout } from '../../../packages/kv-api';
import { appStore, type Dispatched } from '../../../stores/app-store';
import { renderUnplayable } from '../../shared/catalogue/unplayable/unplayable';
import { renderBackButton, renderIconButton } from '../../shared/page-frames/back-header/back-header';
import { followWorkout } from './follow-workout';
import { openCooldownTransition } from './kv-cooldown-transition/open-cooldown-transition';
import { showLiveDemo } from './kv-live-demo/show-live-demo';
import { hasLiveCamera } from './kv-live-view/live-camera';

/**
 * The screen on which a workout plays. The engine runs it. What changes every second is drawn by small components of
 * its own, so that the page itself rests.
 */
@Component({ tag: 'kv-workout-player-page', styleUrl: 'kv-workout-player-page.css' })
export class KvWorkoutPlayerPage {
  @Element() el!: HTMLKvWorkoutPlayerPageElement;

  @Prop() collectionSlug!: string;
  @Prop() workoutSlug!: string;

  /** Minutes, or rounds where the workout is made of rounds. */
  @Prop() workoutLength?: string;

  /** Played in place of the workout that the slug names. */
  @Prop() workoutObject?: ContentWorkout;

  /** The workout of this page is loaded, and not another one. */
  @State() isReady = false;
  /**
   * Bound to this page's slug like isReady. It also decides between the end button and the way
   * back in the header.
   */
  @State() workoutStarted = false;
  @State() dismissedLive = false;

  /** The exercise of the side panel, while that is open. */
  @State() previewSlug: string | null = null;

  /** Seconds until the cool-downs, while the way to them is being played. */
  @State() leadOutLeft: number | undefined;

  @State() showMusicPlayer = false;
  @State() isInIframe = false;
  @State() isLarge = isLargeScreen();
  /**
   * Set by the page's own lookup, whereas hasLoadFailed is copied from the store. Either one is
   * enough for hasFailed.
   */
  @State() hasLookupFailed = false;
  /** The workout was found, but the engine can't play it. */
  @State() hasLoadFailed = false;

  /** Members see themselves in place of the clip. */
  @State() live = false;

  loadWorkout!: Dispatched<typeof loadWorkout>;
  pauseWorkout!: Dispatched<typeof pauseWorkout>;
  confirmEndWorkout!: Dispatched<typeof confirmEndWorkout>;
  toggleShowPreviewPanel!: Dispatched<typeof toggleShowPreviewPanel>;
  dismissedLiveExplanation!: Dispatched<typeof dismissedLiveExplanation>;

  private stops: (() => void)[] = [];

  componentWillLoad() {
    // Comes first, because the lookup started below, the question before going back and the
    // buttons all call these actions.
    appStore.mapDispatchToProps(this, {
      loadWorkout,
      pauseWorkout,
      confirmEndWorkout,
      toggleShowPreviewPanel,
      dismissedLiveExplanation,
    });
    // The first three entries are calls, and what they return is kept. The last,
    // showInAppMessages, is the function itself: it runs only when the page is removed and makes
    // up for hideInAppMessages below.
    this.stops = [
      followWorkout(this, (snapshot) => ({
        isReady: !!snapshot.kvWorkoutReady && snapshot.workoutSlug === this.workoutSlug,
        workoutStarted: !!snapshot.workoutStarted && snapshot.workoutSlug === this.workoutSlug,
        dismissedLive: snapshot.dismissedLive,
        previewSlug: snapshot.showPreviewPanel ? snapshot.exerciseSlug : null,
        leadOutLeft: snapshot.showLeadOut && snapshot.isPlaying ? snapshot.exerciseTime : undefined,
      })),
      appStore.mapStateToProps(this, ({ musicPlayer, ui, workoutPlayer }) => ({
        hasLoadFailed: workoutPlayer.failedSlug === this.workoutSlug,
        showMusicPlayer: musicPlayer.showMusicPlayer,
        isInIframe: ui.isInIframe,
      })),
      suspendSwipeBack(this.el),
      showInAppMessages,
    ];
    void hideInAppMessages();
    // Handed over as a function, so workoutStarted is read at the time of going back and not now.
    // Before the start it gives false in place of the action that asks.
    askBeforeBack(this.el, () => this.workoutStarted && this.confirmEndWorkout);
    // Applies when the store already holds this page's workout. A failure is only logged and
    // doesn't keep the page from being shown.
    if (this.isReady)
      preloadWorkoutAssets()?.catch((error) => console.debug('files will be loaded when needed', error));
    // Not awaited: a promise returned from this method would hold back the first drawing, and with
    // it the loading sign.
    void this.viewEntered();
  }

  componentDidLoad() {
    void trackEvent('viewed_workout_player_page');
    fetchEndPage();
  }

  disconnectedCallback() {
    // The splice empties the list as it hands out the entries, so a second removal doesn't call
    // them again.
    for (const stop of this.stops.splice(0)) stop();
  }

  /** Asks the content itself, so that a wrong address is noticed. */
  @Listen('kvApiDataRefresh', { target: 'window' })
  async viewEntered() {
    // Before the content has arrived, a lookup would look like a wrong address. The
    // kvApiDataRefresh event calls this method again later.
    if (!kvApi?.workouts?.data) return;
    try {
      const { workoutObject, workoutSlug: slug } = this;
      // The page's slug replaces the one in a given object, since isReady compares the store's
      // slug with it. The copy leaves the caller's object unchanged.
      const workout = workoutObject ? { ...workoutObject, slug } : await kvApi.getKavoraWorkout(slug);
      if (!workout) throw new Error(`no workout for slug: ${slug}`);
      // Takes back an earlier failure, as after a second try, so that the loading sign or the
      // stage can return.
      this.hasLookupFailed = false;
      // By now the member may have opened another workout.
      if (this.el.isConnected) await this.loadWorkout(this.collectionSlug, slug, workout, this.workoutLength);
    } catch (error) {
      // A failed request, a missing workout and a rejected loadWorkout all end up here, as the
      // load is awaited inside the try.
      console.error('workout not found', error);
      // A workout that is already loaded plays on without the network.
      this.hasLookupFailed = !this.isReady;
    }
  }

  private get hasFailed() {
    return this.hasLookupFailed || this.hasLoadFailed;
  }

  @Listen('resize', { target: 'window' })
  measureWindow() {
    this.isLarge = isLargeScreen();
  }

  /** A clicked button doesn't keep the focus: the space bar is to pause, not to press that button again. */
  @Listen('mousedown', { passive: false })
  leaveFocusAlone(press: MouseEvent) {
    // The press may land on an icon or a text inside the button, hence closest. Preventing the
    // default of mousedown stops the focus from moving, while the click still follows.
    if ((press.target as Element).closest('button, ion-button')) press.preventDefault();
  }

  @Watch('leadOutLeft')
  announceCooldown() {
    // Runs on every change of leadOutLeft and not just the first. Undefined, as in a pause, and 0
    // open nothing. The transition is given the total length, not the seconds left.
    const length = appStore.getState()?.workoutPlayer.exerciseTotalTime;
    if (this.leadOutLeft && length) void openCooldownTransition(length, this.collectionSlug, this.workoutSlug);
  }

  /** Nothing covers a running workout. */
  private whilePaused = (open: () => Promise<unknown>) => async () => {
    // The pause is awaited, so nothing opens before it is done, or at all if it is rejected.
    await this.pauseWorkout();
    await open();
  };

  /**
   * Fields are set from top to bottom, so whilePaused has to stand above these. The state is read
   * inside the function, which gives the settings the state after the pause and not that of the
   * page's creation.
   */
  private showWorkoutSettings = this.whilePaused(() => openWorkoutSettings(appStore.getState()?.workoutPlayer));
  private showMusicPlaylist = this.whilePaused(() => openMusicPlaylistModal(this.collectionSlug, this.workoutSlug));
  private showTimeSelect = this.whilePaused(() =>
    presentModal('kv-time-select-page', { isModal: true }, { backdropDismiss: false }),
  );
  /**
   * Live video begins only if the demonstration ends with a truthy answer; otherwise the workout
   * just stays paused.
   */
  private explainLiveVideo = this.whilePaused(async () => (await showLiveDemo()) && this.goLive());

  private toggleLiveVideo = () => {
    // Switching off takes effect at once. Switching on does too if the explanation was dismissed
    // before; if not, live stays false until the explanation has been accepted.
    if (this.live) this.live = false;
    else if (this.dismissedLive) this.goLive();
    else void this.explainLiveVideo();
  };

  private goLive() {
    // The clip moves into the side panel.
    void this.toggleShowPreviewPanel(true);
    void this.dismissedLiveExplanation();
    this.live = true;
  }

  private renderHeader() {
    const { isInIframe, live } = this;
    // The way back leads to this workout's time selection, but to the start page after a failure,
    // when there is no workout to choose a time for.
    const timeSelect = workoutRoute(this.collectionSlug, this.workoutSlug, 'time-select');
    return (
      <ion-header class="ion-no-border">
        <ion-toolbar>
          <div class="toolbar-row">
            <ion-buttons>
              {this.workoutStarted ? (
                <ion-button onClick={() => this.confirmEndWorkout()}>{translate('END_WORKOUT_SM')}</ion-button>
              ) : (
                !isInIframe && renderBackButton(this.hasFailed ? '/' : timeSelect)
              )}
            </ion-buttons>
            {this.isReady && [
              <kv-player-title onChangeLength={this.showTimeSelect} />,
              <ion-buttons class="options">
                {hasLiveCamera() && !isInIframe && (
                  <button type="button" class="live" aria-pressed={String(live)} onClick={this.toggleLiveVideo}>
                    <span>{translate('LIVE')}</span>
                  </button>
                )}
                {!isInIframe && renderIconButton('musical-notes', translate('MUSIC'), this.showMusicPlaylist)}
                {renderIconButton('options', translate('SETTINGS'), this.showWorkoutSettings)}
              </ion-buttons>,
            ]}
          </div>
        </ion-toolbar>
        <div>
          {this.isReady && <kv-player-progress />}
          {this.showMusicPlayer && <kv-music-player />}
        </div>
      </ion-header>
    );
  }

  private renderWait() {
    // The error view is handed viewEntered, so that the lookup can be run again from there.
    return this.hasFailed ? renderUnplayable(() => this.viewEntered()) : <kv-loading />;
  }

  render() {
    // Controls are drawn during the wait but not after a failure, while the playlist needs both a
    // wide window and a ready workout. The keys keep the stage and the controls the same elements
    // when the camera view is put in before them. The side panel shows its own video only while
    // live, when the stage has none.
    const { isLarge, isReady, live, previewSlug } = this;
    return (
      <Host>
        {this.renderHeader()}
        <div class="columns">
          <main>
            {live && <kv-live-view key="camera" />}
            {isReady ? <kv-player-stage key="stage" live={live} /> : this.renderWait()}
            {!this.hasFailed && <kv-player-controls key="controls" playlistShown={isLarge} showPoweredBy={live} />}
            {isLarge && isReady && <kv-player-playlist key="playlist" />}
          </main>
          {previewSlug && (
            <aside>
              <kv-exercise-preview-page
                class="ion-page"
                exerciseSlug={previewSlug}
                hideVideoPreview={!live}
                sidePanel
              />
            </aside>
          )}
        </div>
      </Host>
    );
  }
}
