import { registerPlugin } from '@capacitor/core';

/** What the phone tells the watch of the workout; every message carries the fields that matter for it. */
export interface WatchWorkoutState {
  /** 0 idle, 1 ready, 3 playing, 4 paused. */
  workoutState: 0 | 1 | 3 | 4;
  activityType?: string;
  workoutName?: string;
  exerciseName?: string;
  hasNextExercise?: boolean;
  hasPreviousExercise?: boolean;
  workoutComplete: boolean;
  workoutOver: boolean;
  avgHeartRate?: number;
  peakHeartRate?: number;
  minutesComplete?: number;
  caloriesBurned?: number;
  startDate?: Date;
}

export interface WatchMessage {
  commandDict: {
    commandName?: string;
    watchState?: string;
    avgHeartRate?: number;
    heartRateSamples?: unknown;
  };
}

/** The watch's side of the phone app; other platforms have none. */
interface AppleWatchPlugin {
  initWatch(options: Record<string, never>, callback: (message: WatchMessage) => void): Promise<void>;
  syncWorkoutState(options: { state: WatchWorkoutState }): Promise<void>;
  initWatchTranslations(options: { translations: Record<string, string> }): Promise<void>;
}

export const AppleWatch = registerPlugin<AppleWatchPlugin>('KavoraAppleWatch');
