import { deployment } from '../deployment/deployment';
import { injectScript } from '../html/inject';
import type { MusicEvents, MusicListener } from './music-records';

/** What a deployment's contract with the music service gives it, and how songs are to be joined. */
export interface PlayerOptions {
  feedFMtoken: string;
  feedFMsecret: string;
  extraOptions: { crossFadeIn: boolean; secondsOfCrossfade: number; normalizeVolume: boolean };
}

/** What plays music in a page: the service's web player, or the local radio in its place. */
export interface WebPlayer {
  on<Name extends keyof MusicEvents>(event: Name, listener: MusicListener<Name>): void;
  /** Gets ready without playing; the event "stations" follows. */
  tune(): void;
  play(): void;
  pause(): void;
  skip(): void;
  stop(): void;
  setStationId(stationId: string): unknown;
  /** From 0 to 100. */
  setVolume(volume: number): void;
  getCurrentState(): string;
  // The local radio has no use for these.
  initializeAudio?(): void;
  like?(): void;
  unlike?(): void;
  dislike?(): void;
}

declare global {
  interface Window {
    /** What the script at the deployment's `music.playerScriptUrl` must publish. */
    FeedFmPlayer?: new (
      token: string,
      secret: string,
      options: PlayerOptions,
    ) => WebPlayer;
  }
}

/** The service's own web player. It isn't part of the build: the deployment says where it lies. */
export async function openServicePlayer(options: PlayerOptions): Promise<WebPlayer> {
  const { playerScriptUrl } = deployment.music;
  if (!window.FeedFmPlayer && playerScriptUrl) await injectScript('music-player-script', playerScriptUrl);
  if (!window.FeedFmPlayer) throw new Error('The deployment names no script with the web player of the music service');
  return new window.FeedFmPlayer(options.feedFMtoken, options.feedFMsecret, options);
}
