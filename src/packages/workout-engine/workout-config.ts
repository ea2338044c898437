import type { ContentSource, WorkoutPlayerOptions, WorkoutSettings } from './records';

/** How the engine was set up by the application: its content, its surroundings and what it may say. */
export class WorkoutConfig {
  api: ContentSource;
  appVersion?: string;
  platform?: string;
  deviceType?: string;
  connectedApps?: string;
  preload?: WorkoutPlayerOptions['preload'];
  assetsBaseUrl: string;
  /** The folder of the exercise videos. */
  videoType: string;
  /** Writes every change of state and every played second to the console. */
  debug: boolean;
  /** A fixed length that outranks the member's own. */
  workoutLength?: number;
  workoutSettings?: Partial<WorkoutSettings>;
  lastRoundAudio: boolean;
  repCountAudio: boolean;
  currentRoundAudio: boolean;
  now: () => number;
  random: () => number;

  constructor(options: WorkoutPlayerOptions) {
    this.api = options.api;
    this.appVersion = options.appVersion;
    this.platform = options.platform;
    this.deviceType = options.deviceType;
    this.connectedApps = options.connectedApps;
    this.preload = options.preload;
    this.assetsBaseUrl = options.assetsBaseUrl;
    this.videoType = options.videoType ?? 'ios';
    this.debug = options.debug ?? false;
    this.workoutLength = options.workoutLength;
    this.workoutSettings = options.workoutSettings;
    this.lastRoundAudio = options.lastRoundAudio ?? true;
    this.repCountAudio = options.repCountAudio ?? true;
    this.currentRoundAudio = options.currentRoundAudio ?? false;
    // Called through the global objects, so that a replaced clock is seen.
    this.now = options.now ?? (() => Date.now());
    this.random = options.random ?? (() => Math.random());
  }

  /** Counts, instructions and encouragement are recorded in English only. */
  get isEnglish() {
    return this.api.language.toLowerCase() === 'en';
  }
}
