/*
 * Lets a member pick a station or an outside playlist, either on the way to a workout or in a
 * modal. Store state is mapped onto the fields, whose changes redraw the lists; taps go back to
 * the store as dispatched actions or open a playlist elsewhere. As a page it also loads the
 * workout and holds the begin button back until the store names that workout as ready or failed.
 * As a modal it leaves the workout alone and can show the player bar instead.
 */
import { Capacitor } from '@capacitor/core';
import type { SegmentCustomEvent } from '@ionic/core';
import { Component, Element, Host, h, Listen, Prop, State, Watch } from '@stencil/core';
import { getMusicPlaylists } from '../../../actions/local-settings';
import { changeMusicStation, initMusic, stopMusic } from '../../../actions/music';
import { loadWorkout, playWorkout } from '../../../actions/workout-player';
import { trackEvent } from '../../../global/analytics/analytics';
import { sanitizeHtml } from '../../../global/html/sanitize';
import type { MusicPlaylist, MusicStation } from '../../../global/music/music-records';
import { goTo } from '../../../global/routing/go-to';
import { isPageShown } from '../../../global/routing/shown-page';
import { translate } from '../../../global/translations/translate';
import { closeModal, presentModal } from '../../../global/ui/modals';
import { workoutRoute } from '../../../global/workouts/slugs';
import type { MusicPlayerState } from '../../../reducers/music-player';
import { appStore, type Dispatched } from '../../../stores/app-store';
import { renderBackToolbar } from '../../shared/page-frames/back-header/back-header';
import { launchPlaylist } from './launch-playlist';
import { isKidsMode, kidsMusic, type MusicSource, musicOf, offersSources } from './music-lists';

/**
 * With backdropDismiss off, a tap beside the modal doesn't close it.
 */
const showDisclaimer = () =>
  presentModal(
    'kv-small-modal',
    {
      backgroundImage: '/assets/img/music-disclaimer.jpg',
      overlayedTitle: translate('MUSIC'),
      messageTitle: translate('MUSIC_DISCLAIMER'),
      message: translate('FEED_FM_DISCLAIMER'),
      secondaryCTAText: translate('CLOSE'),
    },
    { cssClass: 'kv-small-modal', backdropDismiss: false },
  );

/** The stations and the outside playlists: the last step before a workout, or a modal over one. */
@Component({ tag: 'kv-music-playlist-page', styleUrl: 'kv-music-playlist-page.css' })
export class KvMusicPlaylistPage {
  @Element() el!: HTMLKvMusicPlaylistPageElement;

  /** In a modal the page only changes the music, and starts no workout. */
  @Prop() isModal = false;

  @Prop() collectionSlug = '';

  @Prop() workoutSlug = '';

  @State() music!: MusicPlayerState;
  @State() source: string | null | undefined;
  @State() online = true;
  /** Of the workout that the engine is ready to play, or has given up on: the player then says so. */
  @State() readySlug: string | null | undefined;
  @State() activeSegment: MusicSource = 'feedfm';

  /**
   * Not a state field, since nothing drawn depends on it: it is read when the workout begins.
   */
  workoutLength: number | null | undefined;

  /**
   * These are filled in by mapDispatchToProps in connectedCallback, and must not be called before
   * that.
   */
  getMusicPlaylists!: Dispatched<typeof getMusicPlaylists>;
  initMusic!: Dispatched<typeof initMusic>;
  changeMusicStation!: Dispatched<typeof changeMusicStation>;
  stopMusic!: Dispatched<typeof stopMusic>;
  loadWorkout!: Dispatched<typeof loadWorkout>;
  playWorkout!: Dispatched<typeof playWorkout>;

  private releaseStore?: () => void;

  connectedCallback() {
    // The actions are bound before the state is mapped, because loadMusic needs them and a change
    // of `online` can call it too.
    appStore.mapDispatchToProps(this, {
      getMusicPlaylists,
      initMusic,
      changeMusicStation,
      stopMusic,
      loadWorkout,
      playWorkout,
    });
    // The slug is that of the loaded workout once it is ready, and otherwise that of the failed
    // one. If 'flow' is ready, the button works on the page for 'flow' and stays disabled on the
    // page for 'jump-kids'.
    this.releaseStore = appStore.mapStateToProps(this, ({ musicPlayer, subscription, ui, workoutPlayer }) => ({
      music: musicPlayer,
      source: subscription.source,
      online: ui.online,
      readySlug: workoutPlayer.kvWorkoutReady ? workoutPlayer.workoutSlug : workoutPlayer.failedSlug,
      workoutLength: workoutPlayer.workoutLength,
    }));
    // Called directly because the watcher reacts to changes: `online` starts as true, and a store
    // that is also online changes nothing.
    this.loadMusic();
  }

  componentDidLoad() {
    void trackEvent('viewed_music_select_page');
  }

  disconnectedCallback() {
    // Ends the store mapping made in connectedCallback, which makes a new one if the element is
    // attached again.
    this.releaseStore?.();
  }

  /** The music appears as soon as the connection is back. */
  @Watch('online')
  loadMusic() {
    // Neither request waits for the other, so playlists can appear before the stations, or the
    // other way round.
    void this.getMusicPlaylists();
    void this.initMusic();
  }

  @Listen('ionViewWillEnter')
  @Watch('collectionSlug')
  @Watch('workoutSlug')
  load() {
    // Entering the view and a change of either slug both lead here. The modal is excluded, since
    // it may lie over a workout that is under way.
    if (!this.isModal) void this.loadWorkout(this.collectionSlug, this.workoutSlug);
  }

  /** In another language, for example: the workout begins from here. */
  @Listen('kvApiDataRefresh', { target: 'window' })
  loadAgain() {
    // The event is sent to the window, so a page that is mounted but not shown hears it as well
    // and must not load its workout.
    if (isPageShown(this.el)) this.load();
  }

  private chooseStation({ id, name }: MusicStation) {
    void this.changeMusicStation(id);
    void trackEvent('played_kavora_music', { station_id: id, station_name: name });
  }

  private async choosePlaylist(playlist: MusicPlaylist) {
    // Stopping begins before the platform is checked, so the web gets it too, just without the
    // wait. On a phone, a stop that fails keeps the playlist from opening.
    const stopping = this.stopMusic();
    // A player that is still on its way would outlast the tap, and Safari opens no tab after it.
    if (Capacitor.isNativePlatform()) await stopping;
    await launchPlaylist(playlist);
  }

  private chooseSource = ({ detail }: SegmentCustomEvent) => {
    this.activeSegment = detail.value as MusicSource;
  };

  /** The workout starts within the member's tap: browsers let its voice sound only then. */
  private handleBeginWorkout = async () => {
    // playWorkout has to stay the first call here, as an await before it could take the start out
    // of the tap.
    await this.playWorkout();
    // Read after the await, so it is the store's latest length. A length of 20 is passed on to the
    // route as 20; null, undefined or 0 adds no argument.
    const length = this.workoutLength ? [this.workoutLength] : [];
    await goTo(workoutRoute(this.collectionSlug, this.workoutSlug, 'player', ...length));
  };

  private renderToolbar() {
    const title = translate('KAVORA_MUSIC');
    if (!this.isModal) {
      return renderBackToolbar(title, workoutRoute(this.collectionSlug, this.workoutSlug, 'time-select'));
    }
    return (
      <ion-toolbar>
        <ion-title>{title}</ion-title>
        <ion-buttons slot="end">
          <ion-button onClick={() => closeModal(this.el)}>{translate('CLOSE')}</ion-button>
        </ion-buttons>
      </ion-toolbar>
    );
  }

  /** Hidden rather than left out: a toolbar that joins the kit's header later would land above the first. */
  private renderSources(areOffered: boolean) {
    return (
      <ion-toolbar hidden={!areOffered}>
        <ion-segment value={this.activeSegment} onIonChange={this.chooseSource}>
          <ion-segment-button value="feedfm">Kavora</ion-segment-button>
          <ion-segment-button value="spotify">Spotify</ion-segment-button>
          <ion-segment-button value="apple">{translate('APPLE_MUSIC')}</ion-segment-button>
        </ion-segment>
      </ion-toolbar>
    );
  }

  private renderStationState({ id }: MusicStation) {
    const { activeStationId, isPlaying, loadingStationId } = this.music;
    // The active station shows pause while it plays and play otherwise. A station that was tapped
    // but isn't active yet shows the spinner as long as the music counts as playing.
    const isActive = id === activeStationId;
    // A station that fails leaves the music paused, which ends the wait.
    if (!isActive && id === loadingStationId && isPlaying) return <ion-spinner slot="end" />;
    return isActive && isPlaying ? (
      <ion-icon slot="end" name="pause-circle" aria-label={translate('PAUSE')} />
    ) : (
      <ion-icon slot="end" name="play-circle" aria-label={translate('PLAY')} />
    );
  }

  /**
   * An arrow field, as is renderPlaylist, because both are handed to `map` by themselves and still
   * need `this`.
   */
  private renderStation = (station: MusicStation) => (
    <ion-item
      key={station.id}
      button
      detail={false}
      class={{ station: true, active: station.id === this.music.activeStationId }}
      onClick={() => this.chooseStation(station)}
    >
      <img slot="start" src={station.image} alt={station.name} />
      <ion-label>
        <h2>{station.name}</h2>
        <p>
          <ion-icon name="musical-notes" aria-hidden="true" />
          {translate('KAVORA_RADIO')}
        </p>
      </ion-label>
      {this.renderStationState(station)}
    </ion-item>
  );

  private renderPlaylist = (playlist: MusicPlaylist) => (
    <ion-item key={playlist.launchDefault} button detail class="playlist" onClick={() => this.choosePlaylist(playlist)}>
      <img slot="start" src={playlist.image} alt="" />
      <ion-label>
        <h2>{playlist.name}</h2>
        <p>
          <img src={playlist.musicIcon} alt="" />
          {playlist.listenText}
        </p>
      </ion-label>
    </ion-item>
  );

  private renderMusic(isForKids: boolean) {
    const all = { stations: this.music.feedFMstations, playlists: this.music.musicPlaylists ?? [] };
    // Children's music ignores the chosen source and draws on the stations and the playlists
    // together.
    const { stations, playlists } = isForKids ? kidsMusic(all) : musicOf(this.activeSegment, all);
    if (stations.length || playlists.length) {
      return (
        <ion-list class="music" lines="none">
          {stations.map(this.renderStation)}
          {playlists.map(this.renderPlaylist)}
        </ion-list>
      );
    }
    // Reached when both lists are empty, so music that is already in the store stays visible
    // offline.
    if (!this.online) {
      return (
        <div class="kv-page-message">
          <ion-icon name="cloud-offline-outline" aria-hidden="true" />
          <p>{translate('MUSIC_NEEDS_CONNECTION')}</p>
        </div>
      );
    }
    // An empty Kavora list shows nothing here, while the other two sources show placeholders.
    return this.activeSegment !== 'feedfm' && <kv-loading-items image="square" showLabel />;
  }

  private renderFooter() {
    const showsCredit = this.activeSegment === 'feedfm';
    // Without the credit, a modal's footer would be empty. On the page the footer stays for the
    // begin button, and the credit is hidden.
    if (this.isModal && !showsCredit) return undefined;
    return (
      <ion-footer class={{ 'footer-cta ion-no-border': true, 'no-animation': this.isModal }}>
        <button
          type="button"
          hidden={!showsCredit}
          class="credit kv-quiet"
          innerHTML={sanitizeHtml(translate('POWERED_BY_FEED_FM'))}
          onClick={showDisclaimer}
        />
        {!this.isModal && (
          <ion-button expand="block" disabled={this.readySlug !== this.workoutSlug} onClick={this.handleBeginWorkout}>
            {translate('BEGIN_WORKOUT')}
          </ion-button>
        )}
      </ion-footer>
    );
  }

  render() {
    const { feedFMstations } = this.music;
    // Decided anew on each render from the subscription and the slugs. For children the tabs are
    // hidden, whatever the number of stations.
    const isForKids = isKidsMode(this.source, this.collectionSlug, this.workoutSlug);
    return (
      <Host>
        <ion-header>
          {this.renderToolbar()}
          {this.renderSources(!isForKids && offersSources(feedFMstations))}
        </ion-header>
        <ion-content>
          <main>
            {this.isModal && feedFMstations.length > 0 && <kv-music-player showVolume />}
            {this.renderMusic(isForKids)}
          </main>
        </ion-content>
        {this.renderFooter()}
      </Host>
    );
  }
}
