/*
 * Answers the native plugin's calls in a browser, as far as a page can. Background audio goes
 * through one element, which loadAudioPlayer creates and the later calls drive, so most of them
 * reject until a track is loaded. Preloaded sounds are kept as object URLs in a map shared with
 * other modules, and the calls that need a phone are filled in by the constructor as rejections.
 */
import { WebPlugin } from '@capacitor/core';
import type { BackgroundAudioTrack, KavoraMobilePlugin } from './kavora-mobile';
import { preloadedAudioUrls } from './preloaded-audio';

/** What only the phone can do. */
const PHONE_ONLY_CALLS: (keyof KavoraMobilePlugin)[] = [
  'playAudio',
  'pauseAudio',
  'resumeAudio',
  'stopAudio',
  'duckAudioToggle',
  'preloadVideo',
  'preloadImage',
  'loginWithGoogle',
  'loginWithFacebook',
  'loginWithApple',
  'loginWithOIDC',
  'isLoggedInNativeFirebase',
  'signOutNativeFirebase',
  'requestHealthPermissions',
  'showNativeHealthPermissions',
  'disconnectHealth',
  'healthStore',
  'healthRead',
  'readStepCount',
  'requestReadWorkoutPermissions',
  'requestWriteWorkoutPermissions',
  'syncFilesInBackground',
  'downloadSyncProgress',
  'findLocalFileFromUrl',
  'fetchAndActivateRemoteConfig',
  'getRemoteConfigValueForKey',
  'logEvent',
  'getAdvertisingId',
  'keepScreenOn',
  'letScreenSleep',
  'requestReview',
];

/** What the browser can do of the native plugin. Background audio is one audio element for the page. */
export class KavoraMobileWeb extends WebPlugin implements Partial<KavoraMobilePlugin> {
  /**
   * Empty until the first loadAudioPlayer, then replaced by each further one.
   */
  private backgroundAudio?: HTMLAudioElement;

  constructor() {
    super();
    // Async, so that a caller gets a rejected promise, as from the phone, and not an exception at
    // the call.
    const refuse = async () => {
      throw this.unimplemented('Not implemented on web.');
    };
    // These become properties of the instance and hide methods of the class with the same name: a
    // call that gets a web version must leave the list.
    Object.assign(this, Object.fromEntries(PHONE_ONLY_CALLS.map((name) => [name, refuse])));
  }

  /**
   * Resolves at once; onReady tells when the duration is known. Volume and muting belong to the
   * element, so a new track starts at full volume and unmuted.
   */
  async loadAudioPlayer(track: BackgroundAudioTrack): Promise<void> {
    // The element that is replaced would otherwise play on, out of everybody's reach.
    this.backgroundAudio?.pause();
    const audio = new Audio(track.uri);
    audio.addEventListener('play', () => track.onPlay?.());
    // Fires when sound really begins, also after a wait for data, while "play" fires on the
    // request. One start can therefore call onPlay twice, so listeners must bear repeats.
    audio.addEventListener('playing', () => track.onPlay?.());
    // Browsers also fire this when a track reaches its end, just before "ended".
    audio.addEventListener('pause', () => track.onPause?.());
    audio.addEventListener('waiting', () => track.onWaiting?.());
    // An iPhone loads no more than this before the track plays.
    audio.addEventListener('loadedmetadata', () => track.onReady?.());
    audio.addEventListener('error', (event) => track.onError?.(event));
    audio.addEventListener('ended', () => track.onEnd?.());
    this.backgroundAudio = audio;
  }

  async stopBackgroundAudio(): Promise<void> {}

  async playBackgroundAudio(): Promise<void> {
    this.loadedAudio()
      .play()
      // A pause that comes before the first sound ends the wait for it.
      .catch((error) => console.debug('background audio does not play', error));
  }

  async pauseBackgroundAudio(): Promise<void> {
    this.loadedAudio().pause();
  }

  async getCurrentAudioDuration(): Promise<{ duration: number }> {
    // Not a number until the metadata has arrived, so ask after onReady.
    return { duration: this.loadedAudio().duration };
  }

  async setCurrentAudioPosition({ currentTime }: { currentTime: number }): Promise<void> {
    this.loadedAudio().currentTime = currentTime;
  }

  async setAudioMuted({ muted }: { muted: boolean }): Promise<{ muted: boolean }> {
    this.loadedAudio().muted = muted;
    return { muted };
  }

  async getAudioCurrentTime(): Promise<{ currentTime: number }> {
    return { currentTime: this.loadedAudio().currentTime };
  }

  async getAudioVolume(): Promise<{ volume: number }> {
    return { volume: this.loadedAudio().volume * 100 };
  }

  async setAudioVolume(options: {
    volume: number;
    externalAudioPlayer?: HTMLMediaElement | null;
  }): Promise<{ volume: number }> {
    // The given element goes first, so cues can be set without touching the background audio. With
    // neither there is no rejection, unlike in the other audio calls.
    const audio = options.externalAudioPlayer ?? this.backgroundAudio;
    if (audio) audio.volume = options.volume / 100;
    else console.debug('define an audio player before setting volume.');
    return { volume: options.volume };
  }

  /** Downloads the files that are not here yet, all or none, and answers their paths. */
  async preloadAudio({ paths }: { paths: string[] }): Promise<{ paths: string }> {
    // Repeated paths count once: of /a, /a and /b, with /b already stored, only /a is fetched.
    const missing = [...new Set(paths)].filter((path) => !preloadedAudioUrls.has(path));
    // One failure rejects here, before anything is stored, which is what makes it all or none.
    const files = await Promise.all(missing.map(download));
    missing.forEach((path, i) => {
      preloadedAudioUrls.set(path, URL.createObjectURL(files[i]));
    });
    // Only the newly fetched paths, as JSON text like the phone's answer; "[]" when all were
    // stored.
    return { paths: JSON.stringify(missing) };
  }

  async logInToFirebaseWithCustomToken(): Promise<{ success: boolean }> {
    return { success: false };
  }

  async isHealthAvailable(): Promise<{ available: boolean }> {
    return { available: false };
  }

  async requestReadStepDataPermissions(): Promise<{ success: boolean }> {
    console.debug('automatically approve fitbit permissions');
    return { success: true };
  }

  private loadedAudio(): HTMLAudioElement {
    if (!this.backgroundAudio) throw this.unavailable('No audio is loaded.');
    return this.backgroundAudio;
  }
}

/** Milliseconds. What takes longer sounds sooner when it is played while it arrives. */
const DOWNLOAD_PATIENCE = 1000;

/**
 * The time limit covers the body as well as the headers, so a slow file rejects and fails the
 * whole preload.
 */
async function download(path: string): Promise<Blob> {
  const response = await fetch(path, { signal: AbortSignal.timeout(DOWNLOAD_PATIENCE) });
  // fetch resolves on a 404 too; without this check the error page would be stored as a sound.
  if (!response.ok) throw new Error(`${path} answered ${response.status}`);
  return response.blob();
}
