import { Capacitor } from '@capacitor/core';
import { Component, Element, Host, h, Listen, Prop, State } from '@stencil/core';
import { findCollectionContaining } from '../../../global/catalogue/selectors';
import { findContent } from '../../../global/content/content';
import { fetchEndPage } from '../../../global/media/fetch-end-page';
import { PlayedTime } from '../../../global/media/played-time';
import { type BackgroundAudioEvents, KavoraMobile } from '../../../global/native/kavora-mobile';
import { leavePage } from '../../../global/pages/leave-page';
import { askBeforeBack } from '../../../global/routing/shown-page';
import { showErrorToast } from '../../../global/toast/toast';
import { translate } from '../../../global/translations/translate';
import { confirmAction } from '../../../global/ui/alert';
import { formatClock } from '../../../global/workouts/durations';
import { meditationImageUrl, onLogImageError } from '../../../global/workouts/images';
import { collectionRoute } from '../../../global/workouts/slugs';
import type { ContentMeditation } from '../../../packages/kv-api';
import { audioErrorMessage, loadTrack, preloadTrack, silenceTrack } from './meditation-audio';
import { endAndLogMeditation, trackMeditationStarted } from './meditation-log';

const SLOW_LOADING_MS = 6000;

/** Plays a meditation, on a phone also with the screen off, and logs the time that was listened. */
@Component({ tag: 'kv-meditation-player-page', styleUrl: 'kv-meditation-player-page.css' })
export class KvMeditationPlayerPage {
  @Element() el!: HTMLElement;

  /** Where the meditation was opened from; it goes into the log. */
  @Prop() collectionSlug!: string;

  /** The meditation's slug. */
  @Prop() workoutSlug!: string;

  @State() workout?: ContentMeditation;
  @State() backgroundImage?: string;
  @State() canPlay = false;
  @State() isPlaying = false;
  @State() duration = 0;
  @State() currentTime = 0;
  @State() totalTimeLogged = 0;
  @State() volume = 100;
  @State() muted = false;
  @State() error?: string;
  @State() isSlow = false;

  private played = new PlayedTime(() => this.poll());
  /** Where a track that had failed goes on. */
  private resumeAt = 0;
  /** How often in a row a phone's track stood where it had stood before. */
  private standstills = 0;
  private slowLoading?: ReturnType<typeof setTimeout>;
  /** The member is being asked whether to end. */
  private isAsking = false;

  private audioCallbacks: BackgroundAudioEvents = {
    onReady: () => this.ready(),
    onPlay: () => this.setPlaying(true),
    onPause: () => this.setPlaying(false),
    onWaiting: () => this.played.setPlaying(false),
    onEnd: () => this.trackEnded(),
    onError: (error) => this.failed(error),
  };

  async componentWillLoad() {
    askBeforeBack(this.el, () => this.played.isUnderWay && this.confirmEnd);
    this.findMeditation();
    this.backgroundImage = await meditationImageUrl(this.workoutSlug);
  }

  componentDidLoad() {
    fetchEndPage();
  }

  disconnectedCallback() {
    clearTimeout(this.slowLoading);
    this.played.end();
    silenceTrack();
  }

  /** At a first start the page may be there before the meditations. */
  @Listen('kvApiDataRefresh', { target: 'window' })
  findMeditation() {
    if (this.workout || this.played.hasEnded) return;
    this.workout = findContent('meditations', this.workoutSlug) ?? undefined;
    if (this.workout) void this.load(this.workout);
  }

  private load = (meditation: ContentMeditation) =>
    this.loadAudioController(meditation).catch((error) => this.failed(error));

  private async loadAudioController(meditation: ContentMeditation) {
    const seriesName = findCollectionContaining(meditation.slug)?.name ?? '';
    const isRetry = this.error !== undefined;
    this.error = undefined;
    clearTimeout(this.slowLoading);
    this.isSlow = false;
    this.slowLoading = setTimeout(() => (this.isSlow = true), SLOW_LOADING_MS);
    await preloadTrack(meditation.slug);
    if (this.played.hasEnded) return;
    if (!isRetry) trackMeditationStarted(meditation, seriesName);
    await loadTrack(meditation, seriesName, this.audioCallbacks);
  }

  /** A browser says it again after every jump, which must not end a pause. */
  private async ready() {
    if (this.canPlay) return;
    this.canPlay = true;
    // It has played before it failed.
    if (this.duration) await this.resume();
    this.volume = (await KavoraMobile.getAudioVolume()).volume;
    this.duration = (await KavoraMobile.getCurrentAudioDuration()).duration;
    if (!this.played.hasEnded && !this.isAsking) await this.command(true);
  }

  private async resume() {
    await KavoraMobile.setAudioVolume({ volume: this.volume });
    await this.applyMute();
    await KavoraMobile.setCurrentAudioPosition({ currentTime: this.resumeAt });
  }

  /** A browser may refuse, and tells of all that it does. A phone's player may tell only of what it does by itself. */
  private async command(isToPlay: boolean) {
    await (isToPlay ? KavoraMobile.playBackgroundAudio() : KavoraMobile.pauseBackgroundAudio());
    if (Capacitor.isNativePlatform()) this.setPlaying(isToPlay);
  }

  private setPlaying(isPlaying: boolean) {
    this.isPlaying = isPlaying;
    this.played.setPlaying(isPlaying);
  }

  private failed(error: unknown) {
    if (this.played.hasEnded) return;
    console.error('audio player error', error);
    this.setPlaying(false);
    // A try in vain stands at the beginning.
    if (this.canPlay) this.resumeAt = this.currentTime;
    this.canPlay = false;
    this.error = audioErrorMessage(error);
    showErrorToast(translate('AUDIO_PLAYER_ERROR', { reason: this.error }));
  }

  private async poll() {
    const { currentTime } = await KavoraMobile.getAudioCurrentTime();
    if (Capacitor.isNativePlatform()) this.noticeStandstill(currentTime);
    this.currentTime = currentTime;
    this.played.reached(this.currentTime);
    this.totalTimeLogged = this.played.seconds;
    if (this.duration && this.currentTime > this.duration) this.trackEnded();
  }

  /** While the line hangs, a phone's player goes on saying that it plays. In whole seconds the same one may come twice. */
  private noticeStandstill(position: number) {
    this.standstills = position === this.currentTime ? this.standstills + 1 : 0;
    this.played.setPlaying(this.isPlaying && this.standstills < 2);
  }

  @Listen('kvTogglePlay')
  togglePlay() {
    // The network may be back.
    if (this.workout && this.error !== undefined) return this.load(this.workout);
    return this.command(!this.isPlaying);
  }

  @Listen('kvJump')
  async jump({ detail: seconds }: CustomEvent<number>) {
    if (!this.canPlay) return;
    const currentTime = Math.floor(this.currentTime + seconds);
    // Ahead of the next poll, so that two quick taps add up.
    this.currentTime = Math.max(0, currentTime);
    await KavoraMobile.setCurrentAudioPosition({ currentTime });
  }

  private setVolume = ({ detail: volume }: CustomEvent<number>) => {
    this.volume = volume;
    KavoraMobile.setAudioVolume({ volume });
    this.applyMute();
  };

  private toggleMute = () => {
    if (!this.canPlay) return;
    this.muted = !this.muted;
    this.applyMute();
  };

  /** An iPad's pages can't set the volume, only mute. */
  private applyMute() {
    return KavoraMobile.setAudioMuted({ muted: this.muted || !this.volume });
  }

  private confirmEnd = async () => {
    this.isAsking = true;
    if (this.canPlay) void this.command(false);
    const isConfirmed = await confirmAction({
      header: translate('END_MEDITATION_HEADER'),
      message: translate('END_MEDITATION_MESSAGE'),
      confirm: Capacitor.isNativePlatform() ? translate('END_WORKOUT_SM') : translate('END_MEDITATION'),
    });
    this.isAsking = false;
    if (isConfirmed) await this.endAndLogWorkout();
  };

  /** On a locked phone this may be the first that the page hears since it went to sleep. */
  private trackEnded() {
    this.played.reached(this.duration);
    return this.endAndLogWorkout();
  }

  private async endAndLogWorkout() {
    if (!this.played.end()) return;
    this.setPlaying(false);
    if (!this.workout) return leavePage(this.el, collectionRoute(this.collectionSlug));
    KavoraMobile.stopBackgroundAudio();
    await endAndLogMeditation(this.workout, this.collectionSlug, this.played.seconds);
  }

  render() {
    const name = this.workout?.name;
    return (
      <Host>
        <img src={this.backgroundImage} alt={name ?? ''} onError={onLogImageError} />
        {this.workout && !this.canPlay && this.error === undefined && (
          <kv-loading
            // Words are read on every part of the picture.
            color={this.isSlow ? 'var(--kv-text-on-dark)' : undefined}
            loadingText={this.isSlow ? translate('SLOW_MEDITATION_DESC') : undefined}
          />
        )}
        <kv-media-controls
          key="controls"
          name={name ?? translate(findContent('meditations', this.workoutSlug) === null ? 'CANT_FIND' : 'LOADING')}
          timeString={formatClock(this.totalTimeLogged)}
          progress={this.duration ? this.currentTime / this.duration : 0}
          canPlay={this.canPlay || this.error !== undefined}
          isPlaying={this.isPlaying}
          volume={this.volume}
          muted={this.muted}
          onKvEnd={this.confirmEnd}
          onKvVolume={this.setVolume}
          onKvToggleMute={this.toggleMute}
        />
      </Host>
    );
  }
}
