/*
 * Shows the current song and lets the user pause, resume, skip and, if asked for, set the volume.
 * Store values flow one way: `mapStateToProps` fills the state fields, and a tap or a drag only
 * dispatches an action, so the bar changes once the store does. Connecting has to come first,
 * because it also puts the action methods on the instance that loading and the buttons call.
 */
import type { RangeCustomEvent } from '@ionic/core';
import { Component, Host, h, Prop, State } from '@stencil/core';
import { adjustMusicVolume, initMusic, pauseMusic, playMusic, skipMusic } from '../../../../actions/music';
import { translate } from '../../../../global/translations/translate';
import { appStore, type Dispatched } from '../../../../stores/app-store';

/**
 * The music bar: what plays, with a pause and a skip button. It takes the colour of the words around it and has no
 * ground of its own.
 */
@Component({ tag: 'kv-music-player', styleUrl: 'kv-music-player.css' })
export class KvMusicPlayer {
  /** Adds a row with the music's volume. */
  @Prop() showVolume = false;

  @State() songName: string | null = null;
  @State() artistName: string | null = null;
  @State() albumName: string | null = null;
  @State() isPlaying = false;
  @State() musicVolume = 0;

  /**
   * Declared without a value: `mapDispatchToProps` assigns these in `connectedCallback`, and
   * before that a call would fail.
   */
  initMusic!: Dispatched<typeof initMusic>;
  playMusic!: Dispatched<typeof playMusic>;
  pauseMusic!: Dispatched<typeof pauseMusic>;
  skipMusic!: Dispatched<typeof skipMusic>;
  adjustMusicVolume!: Dispatched<typeof adjustMusicVolume>;

  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ musicPlayer, localSettings }) => ({
      songName: musicPlayer.songName,
      artistName: musicPlayer.artistName,
      albumName: musicPlayer.albumName,
      isPlaying: musicPlayer.isPlaying,
      musicVolume: localSettings.musicVolume,
    }));
    appStore.mapDispatchToProps(this, { initMusic, playMusic, pauseMusic, skipMusic, adjustMusicVolume });
  }

  componentDidLoad() {
    // Stencil calls this once per instance, after the first render, so moving the element in the
    // page doesn't start the music setup again, while `connectedCallback` does run again.
    void this.initMusic();
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  /**
   * Reads `isPlaying` at the moment of the tap, not at the render that drew the button.
   */
  private togglePlaying = () => (this.isPlaying ? this.pauseMusic() : this.playMusic());

  /**
   * The range's type also allows a pair of values for two knobs; this one has a single knob, so
   * `Number` gets a plain number from 0 to 100.
   */
  private changeVolume = ({ detail }: RangeCustomEvent) => this.adjustMusicVolume(Number(detail.value));

  private renderButton = (icon: string, label: string, onClick: () => unknown) => (
    <button type="button" aria-label={label} onClick={onClick}>
      <ion-icon name={icon} aria-hidden="true" />
    </button>
  );

  render() {
    // The second line hangs on the artist: "A" with album "B" gives "A - B", "A" alone gives "A",
    // and an album without an artist isn't shown.
    const { albumName, artistName, isPlaying } = this;
    return (
      <Host role="group" aria-label={translate('MUSIC')}>
        <div class="now-playing">
          {isPlaying
            ? this.renderButton('pause', translate('PAUSE_MUSIC'), this.togglePlaying)
            : this.renderButton('play', translate('PLAY_MUSIC'), this.togglePlaying)}
          <p>
            <strong>{this.songName ?? translate('CHOOSE_MUSIC')}</strong>
            {artistName && <span>{albumName ? `${artistName} - ${albumName}` : artistName}</span>}
          </p>
          {this.renderButton('play-skip-forward', translate('SKIP_SONG'), () => this.skipMusic())}
        </div>
        {this.showVolume && (
          <ion-range
            aria-label={translate('MUSIC_VOLUME')}
            min={0}
            max={100}
            debounce={250}
            value={this.musicVolume}
            onIonInput={this.changeVolume}
          >
            <ion-icon slot="start" name="volume-medium" aria-hidden="true" />
          </ion-range>
        )}
      </Host>
    );
  }
}
