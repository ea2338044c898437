import { assetsBaseUrl } from '../deployment/deployment';
import type { MusicEvents, MusicListener, MusicStation } from './music-records';
import type { WebPlayer } from './web-player';

export interface RadioStation extends MusicStation {
  /** `file` is a path in the asset bucket. */
  tracks: { title: string; artist?: string; release?: string; file: string }[];
}

/** The stations that the asset bucket lists. */
export async function openLocalRadio(): Promise<LocalRadio> {
  const response = await fetch(`${assetsBaseUrl}/music/stations.json`);
  if (!response.ok) throw new Error(`The list of stations was answered with ${response.status}`);
  return new LocalRadio(await response.json());
}

/** Plays our own tracks in a round where a deployment has no music service, and reports them as the service would. */
class LocalRadio implements WebPlayer {
  private readonly audio = new Audio();
  private readonly events = new EventTarget();
  private station?: RadioStation;
  private trackIndex = 0;
  /** Of the track whose turn it is. */
  private state: 'idle' | 'loading' | 'playing' | 'paused' = 'idle';

  constructor(private readonly stations: RadioStation[]) {
    this.station = stations[0];
    // The element is asked rather than our own calls: headphones and the lock screen pause it too.
    this.audio.addEventListener('playing', () => this.reportPlaying());
    this.audio.addEventListener('pause', () => this.reportPause());
    this.audio.addEventListener('ended', () => this.skip());
    this.audio.addEventListener('error', () => this.giveUp());
  }

  on<Name extends keyof MusicEvents>(event: Name, listener: MusicListener<Name>) {
    this.events.addEventListener(event, (fired) => listener((fired as CustomEvent).detail));
  }

  tune() {
    this.emit(
      'stations',
      this.stations.map(({ id, name, options }) => ({ id, name, options })),
    );
  }

  play() {
    if (this.state === 'idle') this.load();
    this.audio.play().catch((error: Error) => {
      // A pause or another track came first. A refusal is told after the call has been answered, as any event is.
      if (error.name !== 'AbortError') setTimeout(() => this.giveUp());
    });
  }

  pause() {
    this.audio.pause();
  }

  skip() {
    this.trackIndex = (this.trackIndex + 1) % (this.station?.tracks.length || 1);
    this.load();
    this.play();
  }

  stop() {
    this.state = 'idle';
    this.audio.removeAttribute('src');
    this.audio.load();
  }

  setStationId(stationId: string) {
    const station = this.stations.find(({ id }) => id === stationId);
    if (!station || station === this.station) return;
    const wasPlaying = !this.audio.paused;
    this.station = station;
    this.trackIndex = 0;
    this.stop();
    if (wasPlaying) this.play();
  }

  setVolume(volume: number) {
    this.audio.volume = volume / 100;
    // An iPhone's pages can't set the volume, only mute.
    this.audio.muted = !volume;
  }

  getCurrentState() {
    return this.state;
  }

  private get track() {
    return this.station?.tracks[this.trackIndex];
  }

  private load() {
    this.state = 'loading';
    this.audio.src = this.track ? `${assetsBaseUrl}/${this.track.file}` : '';
    this.emit('play-active', undefined);
  }

  private reportPlaying() {
    const { state, station, track } = this;
    this.state = 'playing';
    // Also after a skip during a pause: the music is back on, whichever song it is.
    if (state !== 'playing') this.emit('play-resumed', undefined);
    if (state !== 'loading' || !station || !track) return;
    this.emit('play-started', {
      station: { id: station.id, name: station.name },
      audio_file: {
        track: { title: track.title },
        artist: track.artist ? { name: track.artist } : undefined,
        release: track.release ? { title: track.release } : undefined,
      },
    });
  }

  private reportPause() {
    // The element also pauses at the end of every track.
    if (this.audio.ended) return;
    if (this.state === 'playing') this.state = 'paused';
    this.emit('play-paused', undefined);
  }

  /** The track can't be played: the screens show silence, and the next `play` tries again. */
  private giveUp() {
    this.stop();
    this.emit('play-paused', undefined);
  }

  private emit<Name extends keyof MusicEvents>(event: Name, payload: MusicEvents[Name]) {
    this.events.dispatchEvent(new CustomEvent('all', { detail: event }));
    this.events.dispatchEvent(new CustomEvent(event, { detail: payload }));
  }
}
