/*
 * Passes the calls of the music plugin on to one current player, the service's or the local radio,
 * which newPlayer has to open first. newPlayer also follows the ducking level, so the player's
 * volume is set anew both when the member changes it and when the level moves. The public methods
 * are async, so a missing player shows as a rejected promise.
 */
import { duckingLevel, followDucking } from './ducking';
import { openLocalRadio } from './local-radio';
import type { MusicEvents, MusicListener } from './music-records';
import { openServicePlayer, type PlayerOptions, type WebPlayer } from './web-player';

/** The music plugin in a page. Without the service's token and secret the local radio plays. */
export class FeedFmWeb {
  private current?: WebPlayer;
  private volume = 100;

  async newPlayer(options: PlayerOptions): Promise<unknown> {
    const player = await (options.feedFMtoken && options.feedFMsecret ? openServicePlayer(options) : openLocalRadio());
    // The new player is open by now: had opening it failed, the old one would still be current and
    // play on.
    this.current?.stop();
    this.current = player;
    player.on('player-available', () => {});
    followDucking(() => this.applyVolume());
    return player;
  }

  async on<Name extends keyof MusicEvents>({ event }: { event: Name }, listener: MusicListener<Name>): Promise<void> {
    this.player("'on'").on(event, listener);
  }

  async tune() {
    this.player().tune();
  }

  async initializeAudio() {
    this.player().initializeAudio?.();
  }

  async play() {
    this.player().play();
  }

  async pause() {
    this.player().pause();
  }

  async skip() {
    this.player().skip();
  }

  async stop() {
    this.player().stop();
  }

  async like() {
    this.player().like?.();
  }

  async unlike() {
    this.player().unlike?.();
  }

  async dislike() {
    this.player().dislike?.();
  }

  async setStationId({ stationId }: { stationId: string }) {
    return this.player().setStationId(stationId);
  }

  /** From 0 to 100. */
  async setVolume({ volume }: { volume: number }) {
    this.volume = volume;
    this.applyVolume();
  }

  async getCurrentState() {
    return this.player().getCurrentState();
  }

  /** Only phones announce songs. */
  async disableSongStartNotifications<Options>(options: Options) {
    // Called for its check alone: without a player this rejects like the other calls.
    this.player();
    return options;
  }

  private applyVolume() {
    // A member's volume of 80 at a level of 0.3 reaches the player as 24, while the field keeps 80
    // for the way back up.
    this.player().setVolume(this.volume * duckingLevel());
  }

  private player(method = 'this'): WebPlayer {
    if (!this.current) throw new Error(`initialize the player with newPlayer before trying to use ${method} method`);
    return this.current;
  }
}
