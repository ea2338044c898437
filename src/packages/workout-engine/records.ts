import type { ContentExercise, ContentWorkout, HydratedExercise } from '../kv-api/records';

/** What a second of a workout counts as. */
export const TimerType = {
  exercise: 'exercise',
  leadIn: 'lead-in',
  warmUp: 'warm-up',
  cooldown: 'cooldown',
  leadOut: 'lead-out',
} as const;

export type TimerType = (typeof TimerType)[keyof typeof TimerType];

export type CountdownAudioStyle = 'voice' | 'beeps' | 'none';
type TrainerVoice = 'lumi' | 'orvik';

/** The member's preferences for timing, audio and voice. Lengths are whole seconds unless named otherwise. */
export interface WorkoutSettings {
  userYogaRounds: number;
  /** Minutes. */
  userWorkoutLength: number;
  userCircuitRounds: number;
  /** A rest break follows every this many exercises. */
  breakFrequency: number;
  breakLength: number;
  exerciseLength: number;
  shouldShuffleExercises: boolean;
  shouldPlayExerciseNameAudio: boolean;
  shouldPlayNextExerciseAudio: boolean;
  shouldPerformWarmUp: boolean;
  shouldPerformCooldown: boolean;
  shouldPlayRestBreaks: boolean;
  shouldPlayInstructionalCues: boolean;
  shouldPlayMotivationalAudio: boolean;
  countdownAudioStyle: CountdownAudioStyle;
  leadInBreakSeconds: number;
  trainerVoice: TrainerVoice;
  shouldPlayWelcomeAndCongratsAudio: boolean;
  poseLength: number;
  userWeightInLbs: number;
}

/** One row of the player's playlist. */
export interface PlaylistEntry {
  name: string;
  /** The exercise's middle frame. */
  url: string;
  isBreak: boolean;
  isDownloaded: boolean;
}

/** Seconds that a workout is expected to take. */
export interface TimeEstimates {
  totalTime: number;
  warmupTime: number;
  cooldownTime: number;
  exerciseTime: number;
}

/** The player as the screens see it, reported on every change and at least once per played second. */
export interface WorkoutPlayerState {
  workoutName: string;
  exerciseName: string;
  exerciseSlug?: string;
  canChangeSides: boolean;
  exercises: PlaylistEntry[];
  currentVideoPoster: string;
  /** Clock texts, such as "4:59". */
  workoutTimeLeft: string;
  workoutTime: string;
  totalTimeLogged: string;
  estimatedTotalTime: string;
  isYoga: boolean;
  totalWorkoutTimerPercentage: number;
  timerType?: TimerType;
  /** Seconds left on the current timer, and its full length. */
  exerciseTime?: number;
  exerciseTotalTime?: number;
  showNextExercise: boolean;
  showCooldownNext: boolean;
  showLeadOut: boolean;
  nextExerciseName: string;
  nextExerciseImage: string;
  firstCooldownExerciseName?: string;
  firstCooldownExerciseImage?: string;
  currentVideoURL: string;
  isPlaying: boolean;
  /** Minutes, or rounds where the workout is made of rounds. */
  workoutLength: number;
  shouldDisableWarmUps: boolean;
  kvWorkoutReady: boolean;
  workoutSlug: string;
  workoutStarted: boolean;
  workoutSettings: WorkoutSettings;
  currentExerciseIndex: number;
  isPlan: boolean;
  online: boolean;
  preloadError: boolean;
  hasWorkoutEnded: boolean;
  currentWarmup: number;
  warmUpCount: number;
  currentCooldown: number;
  cooldownCount: number;
  circuitCount?: number;
  currentCircuit?: number;
  exerciseReps?: number;
  isWarmUp: boolean;
  isCooldown: boolean;
  timeEstimates?: TimeEstimates;
  /** A new timer began with this second. */
  isTimerReset: boolean;
  workoutTimingStyle: string;
  exerciseTimingStyle: string;
  customTiming?: boolean;
  allowRestBreaks?: boolean;
  allowShuffle?: boolean;
  allowWarmup?: boolean;
  hasWorkoutLogSaved?: boolean;
  workoutLogIsSaving: boolean;
  isLastExercise: boolean;
}

/** What the engine knows of a played workout when it ends. */
export interface EngineWorkoutLog {
  shouldSaveToHealth: boolean;
  calories: number;
  connectedApps?: string;
  appVersion?: string;
  platform?: string;
  activityKey?: string;
  createdOn: string;
  deviceType?: string;
  heartRate: string;
  minutesCompleted: number;
  timestampMillis: number;
  type?: string;
  utcCreated: string;
  slug?: string;
  savedToHealth: boolean;
  name?: string;
  collectionSlug?: string;
  note?: string;
}

/** The part of the content client that the engine reads. */
export interface ContentSource {
  language: string;
  platform?: string;
  exercises?: { get(): ContentExercise[]; get(slug: string): ContentExercise | undefined };
  getKavoraWorkout(slug: string): Promise<ContentWorkout | undefined>;
}

/** Loads one remote file to the device and answers where it lies, or nothing when no copy could be kept. */
export type AssetPreloader = (url: string) => Promise<string | undefined>;

/** What the owner of the player passes when it creates one. */
export interface WorkoutPlayerOptions {
  api: ContentSource;
  appVersion?: string;
  platform?: string;
  deviceType?: string;
  connectedApps?: string;
  /** Loaders of the phone; without them the files are fetched into the page. */
  preload?: { audio: AssetPreloader; video: AssetPreloader; image: AssetPreloader };
  /** The address of the public assets, without a trailing slash. */
  assetsBaseUrl: string;
  videoType?: string;
  debug?: boolean;
  workoutLength?: number;
  workoutSettings?: Partial<WorkoutSettings>;
  /** Announces the last round of a workout made of rounds. On unless switched off. */
  lastRoundAudio?: boolean;
  /** Speaks repetitions and seconds behind an exercise's name. On unless switched off. */
  repCountAudio?: boolean;
  /** Speaks the number of each round. Off unless switched on. */
  currentRoundAudio?: boolean;
  /** The clock, in milliseconds since 1970. */
  now?: () => number;
  /** Numbers from 0 up to but not including 1; every shuffle and every choice of a spoken line draws from it. */
  random?: () => number;
}

/** A workout as the engine accepts it: a content workout, or one of a goal plan or an older custom workout. */
export interface WorkoutRecord extends Omit<ContentWorkout, 'category'> {
  /** Old custom workouts hold a number: 3 is yoga, 4 stretching. */
  category?: string | number;
  isYogaSequence?: boolean;
  /** Minutes, on the workouts of a goal plan. */
  workoutLength?: number;
}

/** An exercise as the engine accepts it, with the marks that the playlist puts on its items. */
export interface ExerciseRecord extends HydratedExercise {
  /** Seconds that one repetition takes. */
  repLength?: number;
  isWorkoutWarmupExercise?: boolean;
  isWorkoutCooldown?: boolean;
  firstExerciseInRound?: boolean;
  lastExerciseInRound?: boolean;
  /** The round that the item belongs to, counted from 1. */
  currentCircuit?: number;
  /** The last one of the rounds, or of the whole workout. */
  isLastExercise?: boolean;
}
