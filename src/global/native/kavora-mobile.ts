import { Capacitor, registerPlugin } from '@capacitor/core';
import type { WorkoutLog } from '../workout-logs/workout-log';

/** How far the download of workout files has come. */
export interface SyncProgress {
  totalFileCount: number;
  /** Bytes. */
  sizeOfFilesDownloaded: number;
  numberOfFilesDownloaded: number;
}

/** What the web side is told about the track besides its address; the phone answers through the second argument. */
export interface BackgroundAudioEvents {
  onReady?: (payload?: unknown) => void;
  onPlay?: (payload?: unknown) => void;
  onPause?: (payload?: unknown) => void;
  /** Nothing is heard until more of it has arrived; `onPlay` follows. Browsers alone say so. */
  onWaiting?: (payload?: unknown) => void;
  onEnd?: (payload?: unknown) => void;
  onError?: (payload?: unknown) => void;
}

export interface BackgroundAudioTrack extends BackgroundAudioEvents {
  uri: string;
  name: string;
  seriesName: string;
  imageUrl: string;
}

interface AdvertisingIds {
  idfa?: string;
  idfv?: string;
  adid?: string;
  android_id?: string;
}

/** A JSON text of a list of paths. */
interface PathsAnswer {
  paths: string;
}

/** Dates on iOS, milliseconds as text on Android. */
type HealthTime = Date | string;

/** The makers' own plugin of the native bridge. Calls that the web doesn't know fail there. */
export interface KavoraMobilePlugin {
  // Background audio. Positions and durations in seconds, volumes from 0 to 100.
  loadAudioPlayer(
    track: BackgroundAudioTrack,
    callback?: (events: Partial<Record<keyof BackgroundAudioEvents, unknown>>) => void,
  ): Promise<void>;
  stopBackgroundAudio(): Promise<void>;
  playBackgroundAudio(): Promise<void>;
  pauseBackgroundAudio(): Promise<void>;
  getCurrentAudioDuration(): Promise<{ duration: number }>;
  setCurrentAudioPosition(options: { currentTime: number }): Promise<void>;
  setAudioMuted(options: { muted: boolean }): Promise<{ muted: boolean }>;
  getAudioCurrentTime(): Promise<{ currentTime: number }>;
  getAudioVolume(): Promise<{ volume: number }>;

  // Voice cues
  playAudio(options: { url: string } | { urls: string[] }): Promise<void>;
  pauseAudio(): Promise<void>;
  resumeAudio(): Promise<void>;
  stopAudio(): Promise<void>;
  setAudioVolume(options: {
    volume: number;
    externalAudioPlayer?: HTMLMediaElement | null;
  }): Promise<{ volume: number }>;
  duckAudioToggle(options: { duck: boolean }): Promise<void>;

  // Preloading
  preloadAudio(options: { paths: string[] }): Promise<PathsAnswer>;
  preloadVideo(options: { paths: string[] }): Promise<PathsAnswer>;
  preloadImage(options: { paths: string[] }): Promise<PathsAnswer>;

  // Signing in
  loginWithGoogle(): Promise<{ idToken: string; accessToken: string }>;
  loginWithFacebook(): Promise<{ token: string } | undefined>;
  loginWithApple(): Promise<{ idToken: string; rawNonce: string }>;
  loginWithOIDC(options: {
    provider: string;
    scopes: string[];
  }): Promise<{ accessToken: string; uid: string } | undefined>;
  isLoggedInNativeFirebase(options: { uid: string }): Promise<{ authorized: boolean }>;
  logInToFirebaseWithCustomToken(options: { customToken: string }): Promise<{ success: boolean }>;
  signOutNativeFirebase(): Promise<void>;

  // Health platform and steps
  isHealthAvailable(options: { integration: string }): Promise<{ available: boolean }>;
  requestHealthPermissions(options: { integration: string }): Promise<{ success: boolean }>;
  showNativeHealthPermissions(): Promise<void>;
  disconnectHealth(): Promise<void>;
  healthStore(log: WorkoutLog & { endTime: string; minutes: string; integration: string }): Promise<void>;
  healthRead(query: {
    startTime: HealthTime;
    endTime?: HealthTime;
    limit?: number;
    integration: string;
  }): Promise<{ workoutLogs: WorkoutLog[] }>;
  readStepCount(range?: { startTime: HealthTime; endTime: HealthTime }): Promise<void>;
  requestReadStepDataPermissions(): Promise<{ success: boolean }>;
  requestReadWorkoutPermissions(): Promise<void>;
  requestWriteWorkoutPermissions(): Promise<void>;

  // Files, remote configuration, analytics and device
  syncFilesInBackground(options: { paths: string[]; mainDirectory: string; directory: string }): Promise<void>;
  downloadSyncProgress(
    options: Record<string, never>,
    callback: (progress?: SyncProgress, error?: unknown) => void,
  ): Promise<string>;
  findLocalFileFromUrl(options: { url: string }): Promise<{ localPath?: string; remoteUrl?: string }>;
  fetchAndActivateRemoteConfig(): Promise<void>;
  getRemoteConfigValueForKey(options: {
    remoteConfigKey: string;
    type: 'string' | 'boolean' | 'double';
  }): Promise<{ remoteConfigValue: string | boolean | number }>;
  logEvent(options: { name: string; parameters?: Record<string, unknown> }): Promise<void>;
  getAdvertisingId(): Promise<AdvertisingIds>;
  keepScreenOn(): Promise<void>;
  letScreenSleep(): Promise<void>;
  requestReview(): Promise<void>;
}

export const KavoraMobile = registerPlugin<KavoraMobilePlugin>('KavoraMobile', {
  web: () => import('./kavora-mobile-web').then(({ KavoraMobileWeb }) => new KavoraMobileWeb()),
});

/** What the bridge knows of the native sides; it publishes no type for it. */
interface NativeBridge {
  PluginHeaders?: { name: string; methods: { name: string }[] }[];
}

/** Whether the installed app has a call. Older ones lack some, and the plugin's proxy pretends to have them all. */
export function phoneOffers(call: keyof KavoraMobilePlugin): boolean {
  const plugin = (Capacitor as NativeBridge).PluginHeaders?.find(({ name }) => name === 'KavoraMobile');
  return plugin?.methods.some(({ name }) => name === call) ?? false;
}
