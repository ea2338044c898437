import { Component, h, Method, State, Watch } from '@stencil/core';
import { platform } from '../../../../global/environment/environment';
import { duckMusic } from '../../../../global/music/ducking';
import { KavoraMobile } from '../../../../global/native/kavora-mobile';
import { appStore } from '../../../../stores/app-store';

/**
 * Milliseconds that a sound may take to begin, or to go on where its line hangs. Later it would speak of what is over,
 * and hold up all that follow.
 */
const PATIENCE = 5000;

/**
 * Plays the trainer's cues one after another, so that they never talk over each other. On the phone the cues play
 * natively, and only the volume passes through here.
 */
@Component({ tag: 'kv-audio' })
export class KvAudio {
  /** From 0 to 100. */
  @State() volume = 100;
  @State() muted = false;

  private audio?: HTMLAudioElement;
  private unbind?: () => void;
  /** Settles when every sound that was asked for has ended. */
  private queue: Promise<void> = Promise.resolve();
  /** How often the queue was stopped: what waited then is never played. */
  private stops = 0;
  /** Gives the current sound up. There is none while the element is idle, or after a stop. */
  private fail?: (error: unknown) => void;
  /** The workout is paused, and its sound with it. */
  private isHeld = false;

  connectedCallback() {
    this.unbind = appStore.mapStateToProps(this, ({ localSettings: { volume, muted } }) => ({ volume, muted }));
  }

  disconnectedCallback() {
    this.unbind?.();
  }

  componentWillLoad() {
    this.adjustVolume();
  }

  componentDidLoad() {
    this.adjustVolume();
  }

  @Watch('volume')
  @Watch('muted')
  adjustVolume() {
    if (!this.audio && platform === 'web') return;
    // A phone's cue player knows of no mute, and an iPhone's bridge refuses a call that carries an element.
    const options =
      platform === 'web'
        ? { volume: this.volume, externalAudioPlayer: this.audio }
        : { volume: this.muted ? 0 : this.volume };
    KavoraMobile.setAudioVolume(options).catch((error) => console.error('cue volume not set', error));
  }

  /** Plays a sound, or several in their order, after those that already wait. */
  @Method()
  async playAudio(urls: string | string[]): Promise<void> {
    const { stops } = this;
    const turn = this.queue.then(async () => {
      try {
        for (const url of [urls].flat()) {
          if (url && stops === this.stops) await this.loadAndPlayAudio(url);
        }
      } catch (error) {
        console.error('error loading & playing audio', error);
      }
    });
    this.queue = turn;
    return turn;
  }

  /** Drops what waits. The current sound goes on, unless the next one takes its place. */
  @Method()
  async clearAudio(): Promise<void> {
    this.stops += 1;
    this.queue = Promise.resolve();
    this.fail = undefined;
    if (this.audio) this.audio.onended = this.audio.onerror = null;
  }

  /** Holds the current sound, and with it those that wait. */
  @Method()
  async pauseAudio(): Promise<void> {
    this.isHeld = true;
    this.audio?.pause();
  }

  /** A sound that was stopped stays silent: it spoke of the exercise that the member has left. */
  @Method()
  async resumeAudio(): Promise<void> {
    if (this.audio && this.fail) this.start(this.audio);
  }

  /** Settles when the sound has ended; never when the queue is stopped before. */
  private async loadAndPlayAudio(url: string): Promise<void> {
    const { audio } = this;
    if (!audio) throw new Error('no audio element yet');
    try {
      await new Promise<void>((resolve, reject) => {
        audio.onended = () => resolve();
        audio.onerror = () => reject(audio.error);
        this.fail = reject;
        audio.preload = 'auto';
        audio.src = url;
        this.start(audio);
      });
    } finally {
      this.fail = undefined;
      audio.onended = audio.onerror = null;
      // Gives the sound's memory back.
      audio.removeAttribute('src');
      audio.load();
    }
  }

  private start(audio: HTMLAudioElement) {
    const { fail } = this;
    const giveUp = (error: unknown) => fail === this.fail && fail?.(error);
    this.isHeld = false;
    const patience = setTimeout(() => giveUp(new Error('the sound does not arrive')), PATIENCE);
    audio
      .play()
      // A pause, or the next sound, came before this one had begun. Anything else is the browser's refusal.
      .catch((error: DOMException) => error.name !== 'AbortError' && giveUp(error))
      .finally(() => clearTimeout(patience));
  }

  /** The rest of a sound that has begun may never arrive. */
  private waits = () => {
    const { audio, fail } = this;
    const position = audio?.currentTime;
    setTimeout(() => {
      const hangs = !this.isHeld && audio?.currentTime === position;
      if (hangs && fail === this.fail) fail?.(new Error('the sound does not go on'));
    }, PATIENCE);
  };

  /** A phone call or a lost headset pauses the sound too, and nobody would let it go on. */
  private paused = () => {
    duckMusic(false);
    if (!this.isHeld && this.audio?.paused && !this.audio.ended) this.fail?.(new Error('silenced from outside'));
  };

  /** The music makes room for a voice that can be heard. */
  private lowerMusic = () => duckMusic(!this.muted && this.volume > 0);
  private raiseMusic = () => duckMusic(false);

  render() {
    return (
      <audio
        id="exercise-audio"
        // An iPhone's pages can't set the volume, only mute.
        muted={this.muted || !this.volume}
        ref={(audio) => (this.audio = audio)}
        onPlay={this.lowerMusic}
        onPause={this.paused}
        onWaiting={this.waits}
        onEmptied={this.raiseMusic}
      >
        <source type="audio/mp3" />
        Your browser does not support the audio format.
      </audio>
    );
  }
}
