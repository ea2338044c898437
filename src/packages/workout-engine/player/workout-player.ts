import type { ContentExercise } from '../../kv-api/records';
import { lengthKind } from '../length-kind';
import { getWorkoutLength } from '../lengths';
import {
  type ContentSource,
  type EngineWorkoutLog,
  type TimeEstimates,
  TimerType,
  type WorkoutPlayerOptions,
  type WorkoutPlayerState,
  type WorkoutRecord,
  type WorkoutSettings,
} from '../records';
import { DEFAULT_WORKOUT_SETTINGS } from '../settings';
import type { TimelineSecond } from '../timeline/timeline-second';
import type { Workout } from '../workout';
import { WorkoutConfig } from '../workout-config';
import type { WorkoutExercise } from '../workout-exercise';
import { WorkoutUtil } from '../workout-util';
import { PlayerCallbacks } from './callbacks';
import { drawSeconds } from './debug';
import { currentCooldownNumber, estimateTotalTime } from './estimates';
import { loadWorkout } from './loading';
import { endExerciseBasedOnTimingStyle, leadToNext, removeWarmupsIfComplete, setNewCurrentIndex } from './next-item';
import { playSecond } from './play-second';
import { preloadAllAssets, preloadFirstAssets } from './preloading';
import { emptyPlayerState, getState } from './snapshot';

const SECOND = 1000;

/** Plays one workout at a time, second by second, and tells its owner through callbacks what to show and to say. */
export class WorkoutPlayer extends PlayerCallbacks {
  /** A workout is loaded, with its first files or without them. */
  isReady = false;
  workoutPlayerState: WorkoutPlayerState = emptyPlayerState();
  /** Seconds left; below 0 while the last exercise runs over. */
  totalTime = 0;
  isPlaying = false;
  hasPlayedBefore = false;
  /** Seconds played, without the opening transition. */
  totalTimeCompleted = 0;
  percentageCompleted = 0;
  percentageLeft = 100;
  online = true;
  /** The first files of the workout could not be loaded. */
  preloadError = false;
  previousSecondNumber = 0;
  /** The workout was ended or cancelled. */
  hasWorkoutEnded = false;
  hasWorkoutLogSaved = false;
  workoutLogIsSaving = false;
  /** The seconds played last, for `createWorkoutGraph`. */
  secondsRecord: TimelineSecond[] = [];
  isPaused?: boolean;
  totalTimeEstimate?: number;
  estimatedTotalTime?: TimeEstimates;

  config!: WorkoutConfig;
  util = new WorkoutUtil();
  api?: ContentSource;
  /** Where the files of the workout are played: "ios", "android" or "web". */
  platform?: string;
  deviceType?: string;

  /** The loaded workout; it stays after its end until the next is loaded. */
  workout?: Workout;
  /** The loaded workout while it isn't over: what the controls act on. */
  playable?: Workout;
  cooldownExercises: ContentExercise[] = [];
  warmupExercises: ContentExercise[] = [];
  regularBreak?: ContentExercise;
  kidsBreak?: ContentExercise;

  workoutTimer?: ReturnType<typeof setInterval>;
  currentVideoPauseTimeout?: ReturnType<typeof setTimeout>;
  /** Time is up: the workout ends with the second that plays. */
  scheduledEnd?: ReturnType<typeof setTimeout>;
  /** Minutes or rounds that were chosen for the loaded workout alone. The member's usual length doesn't replace them. */
  chosenLength?: number;
  /** The load that is under way. */
  currentLoad?: symbol;
  /** The next item has begun, while the screen still shows the last second of the one before it. */
  isAheadOfScreen = false;
  /** The member has pressed play while the workout was being loaded anew. */
  beginsOnceLoaded = false;

  private lastItem?: WorkoutExercise;
  private settings: WorkoutSettings = { ...DEFAULT_WORKOUT_SETTINGS };

  constructor(options: WorkoutPlayerOptions) {
    super();
    this.configure(options);
  }

  private configure(options: WorkoutPlayerOptions) {
    this.config = new WorkoutConfig(options);
    const { workoutSettings, ...fields } = this.config;
    Object.assign(this, fields);
    if (this.config.api) {
      this.config.deviceType ??= this.platform;
      this.deviceType = this.config.deviceType;
      this.platform = this.config.api.platform || 'web';
    } else {
      console.error('The workout package requires the content client package');
    }
    this.workoutSettings = { ...DEFAULT_WORKOUT_SETTINGS, ...workoutSettings };
    this.registerStateChange();
  }

  setEvents(callbacks: Partial<PlayerCallbacks>): void {
    Object.assign(this, callbacks);
  }

  setUI(callbacks: Partial<PlayerCallbacks>): void {
    Object.assign(this, callbacks);
  }

  registerStateChange(): void {
    this.isAheadOfScreen = false;
    this.stateChanged(getState(this));
    this.followItem();
  }

  /** Where the member has moved on, or the playlist is another one, other files are needed first. */
  private followItem(): void {
    const { playable } = this;
    const item = playable && (this.onBreak ? playable.break : playable.getExercise(playable.currentExerciseIndex));
    if (item === this.lastItem) return;
    this.lastItem = item;
    this.workout?.assets.queue.renew();
  }

  /** A rest break plays that isn't in the list. */
  get onBreak(): boolean {
    return !!this.workout?.onBreak;
  }

  set onBreak(onBreak: boolean) {
    if (this.workout) this.workout.onBreak = onBreak;
  }

  // Settings

  get workoutSettings(): WorkoutSettings {
    return this.settings;
  }

  /** Takes some settings or all; the others stay. */
  set workoutSettings(settings: Partial<WorkoutSettings>) {
    this.settings = { ...this.settings, ...settings };
    const { workout } = this;
    if (workout) {
      if (!this.hasPlayedBefore && this.lengthOf(workout) !== workout.workoutLength) this.renewLength(workout);
      if (!workout.isCircuitStyle && !workout.isPlan) {
        this.totalTime = this.calculateTotalWorkoutTime();
        this.restartExercise(workout);
      }
      // The transition to the cool-downs may have been switched off under the member.
      const lastSecond = (this.currentExercise().secondsList?.length ?? 1) - 1;
      workout.currentExerciseSecond = Math.min(workout.currentExerciseSecond, lastSecond);
      this.estimatedTotalTime = this.estimateTotalTime();
      this.totalTimeEstimate = this.estimatedTotalTime.totalTime;
    }
    this.registerStateChange();
  }

  /** For the next workout that is loaded, or the one that is being loaded. A workout that is there stays as it is. */
  setWorkoutSettings(settings: Partial<WorkoutSettings>, language: string): void {
    // The second voice speaks English only.
    const needsDefaultVoice = settings.trainerVoice === 'orvik' && language !== 'en';
    this.settings = { ...this.settings, ...settings, ...(needsDefaultVoice && { trainerVoice: 'lumi' }) };
  }

  /** Changes the loaded workout. */
  updateWorkoutSettings(settings: Partial<WorkoutSettings>): void {
    if (this.isPlaying && !this.isPaused) {
      console.debug('do not update settings while workout is playing');
      return;
    }
    if (!this.workout) return;
    const { trainerVoice } = this.workout.updateWorkoutSettings(settings);
    // What else the workout plays by, such as a pose length of its own, is not handed on to the next.
    this.workoutSettings = settings.trainerVoice ? { ...settings, trainerVoice } : settings;
    if (this.onBreak && !this.workout.shouldDynamicBreak) {
      // Who switches the rests off doesn't want this one either.
      this.skip();
    } else if (this.hasPlayedBefore && this.workout.currentExerciseSecond === 0) {
      // The item begins again, and the trainer with it.
      this.stopAudio();
    }
  }

  /** The member has chosen the seconds of a pose: they hold also for a workout that has its own. */
  setPoseLength(poseLength: number): void {
    if (!this.workout || this.isPlaying) return;
    this.workout.ownPoseLength = undefined;
    this.updateWorkoutSettings({ poseLength });
  }

  /** What is said, and whether the cool-downs come next, depends on the time left. */
  private restartExercise(workout: Workout) {
    workout.currentExerciseSecond = 0;
    workout.buildBufferSeconds();
    if (this.isPlaying) this.kvworkoutLoop();
  }

  // Loading

  /**
   * Loads a workout record, or the workout of a slug. The length, in minutes or rounds, is for this workout alone. What
   * goes wrong is logged.
   */
  loadWorkout(
    workout: WorkoutRecord | string,
    collectionSlug = 'none',
    length?: number | string | null,
  ): Promise<void> {
    return loadWorkout(this, workout, collectionSlug, length);
  }

  /** Loads what the first seconds need, and the rest behind it. */
  async preloadAssets(): Promise<void> {
    await preloadFirstAssets(this.workout!, this.currentExercise(), this.online);
    this.registerStateChange();
  }

  async preloadAllWorkoutAssets(): Promise<void> {
    if (!this.playable) return;
    await preloadAllAssets(this.playable);
  }

  async preloadWebAsset(url: string): Promise<string | undefined> {
    return this.workout?.assets.preloadAsset(url);
  }

  // Length and estimates

  /** Minutes, or rounds where the workout is made of rounds. Saving keeps the length for the next workouts too. */
  async setWorkoutLength(length: number, save = true): Promise<void> {
    if (typeof length !== 'number' || Number.isNaN(length)) throw new Error('workout length must be a number');
    const { workout } = this;
    if (!workout) throw new Error('please initialize the workout before setting its length');
    // Plans have no usual length, and while a workout plays it takes no settings.
    const isForThisAlone = !save || workout.isPlan || this.isPlaying;
    this.chosenLength = isForThisAlone ? length : undefined;
    if (!isForThisAlone) this.updateWorkoutSettings({ [lengthKind(workout.timingStyle).setting]: length });
    if (workout.workoutLength !== length) this.renewLength(workout);
    this.registerStateChange();
  }

  /** Minutes or rounds of the loaded workout. */
  private lengthOf = (workout: Workout): number => this.chosenLength ?? getWorkoutLength(workout);

  /** Makes the workout as long as it is to be. */
  renewLength(workout: Workout): void {
    workout.workoutLength = this.lengthOf(workout);
    workout.initializeWorkout();
    // The round that was playing may be gone.
    workout.currentExerciseIndex = Math.min(workout.currentExerciseIndex, workout.getExercises().length - 1);
    workout.buildCurrentSeconds();
    this.totalTime = this.calculateTotalWorkoutTime();
    // What is said depends on the time left.
    workout.buildBufferSeconds();
    this.totalTimeEstimate = this.estimateTotalTime().totalTime;
  }

  estimateTotalTime(): TimeEstimates {
    return estimateTotalTime(this.workout!);
  }

  /** Seconds left. */
  calculateTotalWorkoutTime(): number {
    const remaining = this.estimateTotalTime().totalTime - this.totalTimeCompleted;
    this.workout!.setTotalTimeRemaining(remaining);
    this.registerStateChange();
    return remaining;
  }

  estimateRemainingCooldowns(): number {
    return currentCooldownNumber(this.workout!);
  }

  // Controls

  play(): void {
    this.beginsOnceLoaded = !this.playable && this.currentLoad !== undefined;
    if (!this.playable) return;
    if (this.hasPlayedBefore) {
      this.resumeAudio();
    } else {
      const { audio } = this.playable.assets;
      this.hasPlayedBefore = true;
      // From now on the screen fetches the clip that plays.
      this.playable.assets.queue.renew();
      this.onWorkoutBegin(this);
      // A silent file, started by the member's own tap: browsers then let the later ones sound.
      this.queueAndPlayAudio(audio.getLocation(audio.blankAudio(), this.platform));
    }
    if (!this.isPlaying) this.kvworkoutLoop(this.isPaused ? undefined : 0);
    // The first tick is a second away: too long for the button to answer.
    this.registerStateChange();
  }

  pause(): void {
    this.stopTimer();
    this.pauseAudio();
    this.isPlaying = false;
    this.isPaused = true;
    this.registerStateChange();
  }

  skip(): void {
    const workout = this.playable;
    if (!workout) return;
    console.debug('SKIP CALLED');
    // What the member wants to leave is over already. Nobody skips an item unseen.
    if (!this.isAheadOfScreen) {
      this.currentExercise().onComplete();
      if (workout.next.is === 'end') this.end();
      else this.playExercise(leadToNext(workout));
    }
    this.registerStateChange();
  }

  previous(): void {
    const workout = this.playable;
    if (!workout) return;
    this.currentExercise().onComplete();
    const { currentExerciseIndex: index, endsWithPlaylist } = workout;
    // Only a list that begins again has something before its first item, and the warm-ups have left it by then.
    const isAtStart = index === 0 && (endsWithPlaylist || workout.getExercise(0).isWorkoutWarmupExercise);
    this.playExercise(isAtStart ? 0 : workout.previousIndex());
    this.registerStateChange();
  }

  /** Jumps to an item of the list. A workout that is paused, or not started yet, waits there. */
  playExercise(index: number): void {
    const workout = this.playable;
    if (!workout?.getExercises()[index]) return;
    this.stopTimer();
    // It would hold the next exercise's clip.
    clearTimeout(this.currentVideoPauseTimeout);
    this.stopAudio();
    const target = index + removeWarmupsIfComplete(workout, workout.currentExerciseIndex, index);
    this.onBreak = false;
    workout.currentExerciseSecond = 0;
    setNewCurrentIndex(workout, target);
    this.registerStateChange();
    if (this.isPlaying) this.kvworkoutLoop(0);
  }

  /** The member is done, or time is up: then the trainer, who is still counting down, may finish. */
  end({ isTimeUp = false } = {}): void {
    if (!this.playable) return;
    if (!isTimeUp || !this.isPlaying) this.stopAudio();
    this.registerStateChange();
    void this.cancel(true, 'onWorkoutEnd');
  }

  /** Stops the workout for good and reports its log. */
  async cancel(
    completed = false,
    callback: 'onWorkoutCancel' | 'onWorkoutEnd' = 'onWorkoutCancel',
  ): Promise<EngineWorkoutLog> {
    const { log, assets, workoutSettings } = this.workout!;
    this.beginsOnceLoaded = false;
    this.stopPlaying();
    if (!completed) this.stopAudio();
    this.currentExercise().onComplete();
    this.hasWorkoutEnded = true;
    this.registerStateChange();

    const workoutLog = log.getLog();
    this[callback](workoutLog);
    if (completed && log.timeCompleted() >= 1 && workoutSettings.shouldPlayWelcomeAndCongratsAudio) {
      this.queueAndPlayAudio(assets.audio.getLocation(assets.audio.congratsAudio(), this.platform));
    }
    assets.clearStoredURLS();
    assets.releaseObjectURLs({ keepVoice: completed });
    return workoutLog;
  }

  /** Nothing that was under way for the loaded workout happens any more. */
  stopPlaying(): void {
    this.currentLoad = undefined;
    this.playable = undefined;
    this.isPlaying = false;
    this.stopTimer();
    clearTimeout(this.scheduledEnd);
    this.scheduledEnd = undefined;
    clearTimeout(this.currentVideoPauseTimeout);
  }

  toggleOnline(online: boolean): void {
    this.online = online;
    this.registerStateChange();
  }

  /** The owner has saved the log. */
  registerWorkoutSaved(): void {
    this.hasWorkoutLogSaved = true;
    this.workoutLogIsSaving = false;
    this.registerStateChange();
  }

  // The one-second loop

  /** What plays: the rest break while one lasts, else the item of the list. */
  currentExercise(): WorkoutExercise {
    const { workout } = this;
    if (!workout) throw new Error("workout hasn't initialized, cannot call currentExercise");
    return this.onBreak ? workout.getBreakWithSeconds() : workout.getExercise(workout.currentExerciseIndex);
  }

  nextExercise(): WorkoutExercise {
    const workout = this.workout!;
    const { next } = workout;
    if (next.is === 'rest') return workout.getBreakWithSeconds();
    if (next.is === 'cooldowns') return workout.staticCooldowns[0];
    return workout.getExercise(next.is === 'item' ? next.index : workout.nextIndex());
  }

  /** Plays the current item from a position in its timeline, or on from where it stands. */
  kvworkoutLoop(position?: number): void {
    const workout = this.workout!;
    if (position !== undefined) workout.currentExerciseSecond = position;
    const item = this.currentExercise();
    const timeline = item.secondsList ?? [];
    if (!timeline[workout.currentExerciseSecond]) workout.currentExerciseSecond = 0;
    this.isPlaying = true;
    this.isPaused = false;
    this.hideNextExercisePreview();
    this.displayExerciseName(item.name);
    this.stopTimer();
    this.workoutTimer = setInterval(() => this.tick(workout, item, timeline), SECOND);
  }

  private tick(workout: Workout, item: WorkoutExercise, timeline: TimelineSecond[]) {
    playSecond(this, workout, item, timeline[workout.currentExerciseSecond]);
    if (workout.currentExerciseSecond < timeline.length - 1) {
      workout.currentExerciseSecond += 1;
    } else {
      this.stopTimer();
      endExerciseBasedOnTimingStyle(this, workout);
    }
    // The last second still plays, and then the workout is over even when somebody has paused it.
    if (this.isTimeUp(workout, timeline[workout.currentExerciseSecond])) {
      this.scheduledEnd ??= setTimeout(() => this.end({ isTimeUp: true }), SECOND);
    }
  }

  private isTimeUp(workout: Workout, nextSecond: TimelineSecond | undefined): boolean {
    if (workout.next.is !== 'end' || workout.endsWithPlaylist || this.currentExercise().isRep()) return false;
    return nextSecond?.seconds === 1 && nextSecond.timerType !== TimerType.leadIn;
  }

  private stopTimer(): void {
    clearInterval(this.workoutTimer);
    this.workoutTimer = undefined;
  }

  // For the console, through `kv`

  /** Prints the played seconds as a coloured graph. */
  createWorkoutGraph(): void {
    console.log(drawSeconds(this.secondsRecord));
  }

  /** Goes almost to the end. */
  forceComplete(): void {
    const workout = this.workout!;
    workout.log.totalTimeCompleted = 60 * workout.workoutLength - 2;
    workout.totalTimeRemaining = 1;
  }
}
