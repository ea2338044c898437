import { Component, Element, Host, h, Listen, Prop, State } from '@stencil/core';
import type { MediaPlayerState } from 'vidstack';
import type { MediaPlayerElement } from 'vidstack/elements';
import { goToEndWorkoutPage } from '../../../actions/workout-player-end';
import { trackEvent } from '../../../global/analytics/analytics';
import { findContent } from '../../../global/content/content';
import { kvApi } from '../../../global/content/content-client';
import { fetchEndPage } from '../../../global/media/fetch-end-page';
import { PlayedTime } from '../../../global/media/played-time';
import { openMusicPlaylistModal } from '../../../global/music/open-music-playlist-modal';
import { askBeforeBack } from '../../../global/routing/shown-page';
import { hideInAppMessages, showInAppMessages } from '../../../global/support-chat/support-chat';
import { showErrorToast } from '../../../global/toast/toast';
import { translate } from '../../../global/translations/translate';
import { confirmAction } from '../../../global/ui/alert';
import { suspendSwipeBack } from '../../../global/ui/swipe-back';
import { appStore } from '../../../stores/app-store';
import { defineMediaElements } from './media-elements';
import { type ControlsState, pickControlsState, StudioControls } from './studio-controls';
import { buildStudioSummary, logStudioClass } from './studio-summary';
import { pickSubtitles, showSubtitles } from './subtitles';

defineMediaElements();

/** Plays a class, which is one video, and logs the time that it really played. */
@Component({ tag: 'kv-studio-player-page', styleUrls: ['kv-studio-player-page.css', 'studio-controls.css'] })
export class KvStudioPlayerPage {
  @Element() el!: HTMLElement;

  /** Where the class was opened from; it goes into the log. */
  @Prop() collectionSlug!: string;

  /** The class's slug. */
  @Prop() workoutSlug!: string;

  @State() controls: Partial<ControlsState> = { isBusy: true };
  @State() showMusicPlayer = false;

  private player!: MediaPlayerElement;
  private language = kvApi.language;
  private played = new PlayedTime(() => this.played.reached(this.position));
  /** Where a video that had failed goes on. */
  private resumeAt = 0;
  private releaseStore?: () => void;
  private releasePlayer?: () => void;
  private allowSwipeBack?: () => void;

  componentWillLoad() {
    askBeforeBack(this.el, () => this.played.isUnderWay && this.confirmEnd);
    hideInAppMessages();
    this.releaseStore = appStore.mapStateToProps(this, ({ musicPlayer }) => ({
      showMusicPlayer: musicPlayer.showMusicPlayer,
    }));
  }

  componentDidLoad() {
    trackEvent('viewed_studio_player_page');
    fetchEndPage();
    const { player } = this;
    this.showLanguage();
    // Tracks that the video itself holds arrive later.
    player.textTracks.addEventListener('add', this.showLanguage);
    // A page that is opened by its address is still hidden when it is entered.
    player.addEventListener('can-play', this.takeKeys, { once: true });
    player.addEventListener('error', () => showErrorToast(translate('VIDEO_NOT_LOADED')));
    // Those that a finger's tap has brought would lie over the video until the next one.
    player.addEventListener('controls-change', ({ detail: areShown }) => {
      if (areShown && !player.paused) player.controls.hide();
    });
    this.releasePlayer = player.subscribe((state) => this.playerChanged(state));
  }

  componentDidRender() {
    for (const track of this.studioWorkout?.captions ?? []) {
      const { textTracks } = this.player;
      if (!textTracks.getById(track.src)) textTracks.add({ ...track, id: track.src, kind: 'subtitles' });
    }
  }

  @Listen('ionViewDidEnter')
  viewEntered() {
    this.allowSwipeBack ??= suspendSwipeBack(this.el);
    this.takeKeys();
  }

  /** The player hears only the keys that are pressed inside it. */
  private takeKeys = () => {
    if (!this.player.contains(document.activeElement)) this.player.focus({ preventScroll: true });
  };

  disconnectedCallback() {
    this.played.end();
    this.releaseStore?.();
    this.releasePlayer?.();
    this.allowSwipeBack?.();
    showInAppMessages();
  }

  get studioWorkout() {
    return findContent('studioWorkouts', this.workoutSlug);
  }

  /** The video's own word: after the page has slept, the player's state comes later than the timers. */
  private get position() {
    return this.player.querySelector('video')?.currentTime ?? this.player.currentTime;
  }

  /** Runs for every frame of the video. */
  private playerChanged(state: MediaPlayerState) {
    const controls = pickControlsState(state);
    const fields = Object.keys(controls) as (keyof ControlsState)[];
    if (fields.some((field) => controls[field] !== this.controls[field])) this.controls = controls;
    this.played.setPlaying(state.playing && !state.paused && !state.waiting);
    if (state.ended) {
      this.played.reached(this.position);
      this.endClass();
    }
  }

  /** Loads the video anew; it plays by itself, from where it had stopped. */
  private loadAgain = () => {
    const { player } = this;
    const { src } = player;
    // A try in vain stands at the beginning.
    this.resumeAt = player.currentTime || this.resumeAt;
    player.src = '';
    // The player takes no notice of a source that is the same again at once.
    setTimeout(() => {
      player.src = src;
      player.currentTime = this.resumeAt;
    });
  };

  /** Alerts, popovers and modals stand outside the player, where full screen would hide them. */
  private async leaveFullScreen() {
    if (!this.controls.fullscreen) return;
    await this.player.exitFullscreen().catch((error) => console.debug('full screen not left', error));
  }

  private showLanguage = () => showSubtitles(this.player.textTracks.toArray(), this.language);

  private chooseSubtitles = async (tap: MouseEvent) => {
    await this.leaveFullScreen();
    this.language = (await pickSubtitles(this.player.textTracks.toArray(), tap)) ?? this.language;
    // The picker also closes when the member leaves, and the player is gone by then.
    if (this.el.isConnected) this.showLanguage();
  };

  private chooseMusic = async () => {
    await this.leaveFullScreen();
    await openMusicPlaylistModal(this.collectionSlug, this.workoutSlug);
  };

  private confirmEnd = async () => {
    await this.leaveFullScreen();
    const isConfirmed = await confirmAction({
      header: translate('CONFIRM_END_WORKOUT'),
      message: translate('CONFIRM_END_WORKOUT_DESC'),
      confirm: translate('END_WORKOUT'),
    });
    if (isConfirmed) await this.endClass();
  };

  private async endClass() {
    if (!this.played.end()) return;
    const { user } = appStore.getState()!;
    const summary = buildStudioSummary(this, this.played.seconds, user.profile?.weightInLbs);
    await this.leaveFullScreen();
    if (this.controls.canPlay) this.player.remoteControl.pause();
    const logged = await logStudioClass(summary, user);
    // The member may have gone elsewhere meanwhile.
    if (this.el.isConnected) await goToEndWorkoutPage(logged);
  }

  render() {
    const { studioWorkout, controls } = this;
    const { currentTime = 0, duration = 0 } = controls;
    return (
      <Host role="group" aria-label={studioWorkout?.name}>
        <media-player
          ref={(player) => (this.player = player ?? this.player)}
          title={studioWorkout?.name}
          src={studioWorkout?.videoSource}
          load="eager"
          crossOrigin=""
          preferNativeHLS
          playsInline
          autoPlay
        >
          <media-provider />
          <media-captions class="vds-captions" />
          <StudioControls
            name={studioWorkout?.name ?? translate(studioWorkout === null ? 'CANT_FIND' : 'LOADING')}
            state={controls}
            remote={this.player?.remoteControl}
            showMusicPlayer={this.showMusicPlayer}
            onRetry={this.loadAgain}
            onEnd={this.confirmEnd}
            onSubtitles={this.chooseSubtitles}
            onMusic={this.chooseMusic}
          />
          <ion-spinner hidden={!studioWorkout || !controls.isBusy} aria-hidden="true" />
          <kv-progress-arc
            hidden={!duration}
            color="var(--color-kv-blue)"
            format="minutes"
            maxValue={duration}
            value={duration - currentTime}
          />
        </media-player>
      </Host>
    );
  }
}
