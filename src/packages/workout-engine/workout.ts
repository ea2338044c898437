import type { HydratedExercise } from '../kv-api/records';
import { WorkoutAssets } from './assets/workout-assets';
import { copyFields } from './copy-fields';
import { lengthKind } from './length-kind';
import { getWorkoutLength } from './lengths';
import { ExerciseListBuilder } from './lists/exercise-list-builder';
import { WorkoutLogCalculator } from './log/workout-log-calculator';
import { Playlist } from './playlist';
import type { ExerciseRecord, TimerType, WorkoutRecord, WorkoutSettings } from './records';
import { countsTowardsBreak, isBreakDue, isOtherSide, isOtherSideNext, takesRestBreaks } from './rest-breaks';
import { changeWorkoutSettings } from './settings-change';
import { ExerciseSecondsFactory } from './timeline/exercise-seconds-factory';
import type { TimelineSecond } from './timeline/timeline-second';
import { indexTotalTime } from './timeline/total-time';
import { getTimeRemainingAtCurrentStart, isLast, isSecondToLastExercise, type Next, whatFollows } from './what-follows';
import { WorkoutBreak } from './workout-break';
import type { WorkoutConfig } from './workout-config';
import type { WorkoutExercise } from './workout-exercise';
import { getSlugType, getWorkoutKind, type WorkoutKind } from './workout-kind';
import { WorkoutUtil } from './workout-util';

type RecordFields = Omit<WorkoutRecord, keyof WorkoutKind | 'exercises' | 'shuffledExercises'>;

export interface Workout extends RecordFields, WorkoutKind {}

/**
 * One loaded workout: its playlist, the place in it that is being played, and the answers to what comes next. The
 * player moves the place; nothing here plays, and nothing here knows of the store or the screen.
 */
// biome-ignore lint/suspicious/noUnsafeDeclarationMerging: the constructor copies the fields of the record and its kind.
export class Workout {
  /** The playlist in the order of the content, and in a random one. */
  exercises: WorkoutExercise[] = [];
  shuffledExercises: WorkoutExercise[] = [];
  /** The random order is drawn once for a length, so that a playlist made for other settings keeps it. */
  randomOrder?: ExerciseRecord[];
  staticWarmups: WorkoutExercise[] = [];
  staticCooldowns: WorkoutExercise[] = [];
  break: WorkoutBreak;
  breakObject: ExerciseRecord;

  warmupExercises: HydratedExercise[];
  cooldownExercises: HydratedExercise[];
  hasReps: boolean;
  /** Some exercise is counted, or has a length of its own. */
  hasCustomTiming: boolean;
  /** MET value. */
  activityWeight: number;
  /** Seconds of a pose as the content has them. They outrank the member's stored ones until the member chooses. */
  ownPoseLength?: number;

  currentExerciseIndex = 0;
  /** Exercises played since the start, for the rhythm of the rest breaks. */
  exerciseCountBetweenBreaks = 0;
  /** The warm-ups were played and have left the playlist. */
  warmupsDone = false;
  /** The cool-downs have taken the playlist's place. */
  cooldownsStarted = false;
  onBreak = false;
  /** Seconds of workout left. */
  totalTimeRemaining = 60 * getWorkoutLength();
  /** Workout seconds of all rounds together, and what they are spent on. */
  totalCircuitSeconds?: number;
  totalCircuitEstimates: Partial<Record<TimerType, number>> = {};

  log: WorkoutLogCalculator;
  util = new WorkoutUtil();
  assets: WorkoutAssets;

  private playlist = new Playlist();
  private storedExerciseSecond = 0;
  private storedOnInitialLeadInBreak = true;
  private storedWorkoutLength = 0;
  private storedNext?: Next;

  constructor(
    public workoutObject: WorkoutRecord,
    public collectionSlug: string,
    public workoutSettings: WorkoutSettings,
    public config: WorkoutConfig,
    public kidsBreak: ExerciseRecord,
    public regularBreak: ExerciseRecord,
    public availableCooldowns: ExerciseRecord[] | undefined,
    public availableWarmups: ExerciseRecord[] | undefined,
  ) {
    const record = workoutObject;
    if (!record.exercises?.length) {
      throw new Error(`The workout ${record.slug} has no exercises`);
    }
    copyFields(this, record);
    Object.assign(this, getWorkoutKind(record));
    this.warmupExercises = record.warmupExercises ?? [];
    this.cooldownExercises = record.cooldownExercises ?? [];
    this.activityWeight = record.activityWeight ?? 6;
    if (record.category === 'yoga' && record.defaultExerciseLength) {
      this.ownPoseLength = this.defaultExerciseLength;
      this.workoutSettings = { ...workoutSettings, poseLength: this.ownPoseLength };
    }

    this.assets = new WorkoutAssets(config, workoutSettings);
    this.log = new WorkoutLogCalculator(config, workoutSettings, this);
    this.log.type = this.getWorkoutType();
    this.workoutLength = config.workoutLength ?? getWorkoutLength(this);
    this.breakObject = this.isKids ? kidsBreak : regularBreak;
    this.break = new WorkoutBreak(this.breakObject, this);
    this.initializeWorkout();
    this.hasReps = this.hasRepExercises();
    this.hasCustomTiming = this.hasCustomExerciseTiming();
    this.buildCurrentSeconds();
  }

  /** The place in the current item's list of seconds. */
  get currentExerciseSecond() {
    return this.storedExerciseSecond;
  }

  set currentExerciseSecond(second: number) {
    if (second === this.storedExerciseSecond) {
      return;
    }
    this.traceChange('currentExerciseSecond', this.storedExerciseSecond, second);
    this.storedExerciseSecond = second;
  }

  /** What follows the item that plays, as it was decided when that began. */
  get next(): Next {
    return this.endsWithPlaylist || !this.storedNext ? whatFollows(this) : this.storedNext;
  }

  /** Another item begins, or the time that is left has changed. */
  decideNext() {
    this.storedNext = whatFollows(this);
  }

  /** Is the current item the last one before the cool-downs, or before the end? */
  get isOnLastExercise() {
    return isLast(this.next);
  }

  get totalTimeRemainingAtExerciseStart() {
    return getTimeRemainingAtCurrentStart(this);
  }

  /** True until the first second behind the opening transition. */
  get onInitialLeadInBreak() {
    return this.storedOnInitialLeadInBreak;
  }

  set onInitialLeadInBreak(isOnIt: boolean) {
    if (isOnIt !== this.storedOnInitialLeadInBreak) {
      this.traceChange('onInitialLeadInBreak', this.storedOnInitialLeadInBreak, isOnIt);
      this.storedOnInitialLeadInBreak = isOnIt;
    }
  }

  /** Minutes, or rounds where the workout is made of rounds. */
  get workoutLength() {
    return this.storedWorkoutLength;
  }

  set workoutLength(length: number) {
    if (length !== this.storedWorkoutLength) {
      this.traceChange('workoutLength', this.storedWorkoutLength, length);
      this.storedWorkoutLength = length;
    }
  }

  /** How native players are told apart from the page. */
  get platform() {
    return this.config.api.platform || 'web';
  }

  get isWorkoutPlan() {
    return this.isPlan;
  }

  get isKidsWorkout() {
    return this.isKids;
  }

  get slugType() {
    return getSlugType(this.slug);
  }

  get isCustom() {
    return this.slugType === 'custom';
  }

  getWorkoutType() {
    if (this.isPlan) {
      return 'plan';
    }
    return this.isCustom ? 'custom' : this.category?.toString();
  }

  /** Made of rounds: the workout ends with its last item, not with the clock. */
  get isCircuitStyle() {
    return lengthKind(this.timingStyle).unit === 'rounds';
  }

  get shouldShuffle() {
    return this.workoutSettings.shouldShuffleExercises && this.allowShuffle && !this.isPlan;
  }

  get hasWarmups() {
    return ExerciseListBuilder.getWarmups(this).length > 0;
  }

  /**
   * Cool-downs really follow the exercises. Yoga and "seven" have none in their rounds, whatever the record allows, and
   * the content may hold none: a workout that led over to them would never end.
   */
  get hasCooldowns() {
    const hasPlaceForThem = this.timingStyle !== 'yoga' && this.timingStyle !== 'seven';
    return hasPlaceForThem && ExerciseListBuilder.getCooldowns(this).length > 0;
  }

  get warmupCount() {
    return this.isPlan ? ExerciseListBuilder.planWarmupNumber(this) : ExerciseListBuilder.regularWarmupNumber(this);
  }

  get cooldownCount() {
    return this.isPlan ? ExerciseListBuilder.planCooldownNumber(this) : ExerciseListBuilder.regularWarmupNumber(this);
  }

  hasRepExercises() {
    return this.exercises.some(({ timing }) => timing === 'rep');
  }

  hasCustomExerciseTiming() {
    return this.exercises.some(({ timing }) => timing === 'rep' || timing === 'time');
  }

  /** The playlist. */
  getExercises() {
    return this.shouldShuffle ? this.shuffledExercises : this.exercises;
  }

  /** The item at the place, or the first one behind the end of the list. */
  getExercise(index: number): WorkoutExercise {
    const exercises = this.getExercises();
    return exercises[index] ?? exercises[0];
  }

  /** The playlist as the screens show it: the same list while nothing in it changed. */
  getPlaylistEntries() {
    return this.playlist.getEntries(this.getExercises(), this.assets.version);
  }

  nextIndex(index = this.currentExerciseIndex) {
    return (index + 1) % this.getExercises().length;
  }

  previousIndex(index = this.currentExerciseIndex) {
    return index > 0 ? index - 1 : this.getExercises().length - 1;
  }

  /** Rounds end with their last item, and so does every workout whose cool-downs have begun. */
  get endsWithPlaylist() {
    return this.isCircuitStyle || this.cooldownsStarted;
  }

  setTotalTimeRemaining(seconds: number) {
    this.totalTimeRemaining = seconds - 1;
  }

  /** Chooses warm-ups and cool-downs for the workout's length, and makes the playlist anew. */
  initializeWorkout() {
    this.cooldownsStarted = false;
    this.randomOrder = undefined;
    this.staticWarmups = ExerciseListBuilder.createWarmupList(this);
    this.staticCooldowns = ExerciseListBuilder.createCooldownList(this);
    this.createExerciseSequence();
  }

  createExerciseSequence() {
    if (this.cooldownsStarted) {
      this.exercises = this.staticCooldowns;
      this.shuffledExercises = this.staticCooldowns;
    } else {
      this.exercises = ExerciseListBuilder.exerciseList(this, false);
      this.shuffledExercises = ExerciseListBuilder.exerciseList(this, true);
    }
  }

  buildSeconds(indexes: number[]): TimelineSecond[][] {
    return indexes.map((index) => ExerciseSecondsFactory.createExerciseSeconds(this, index, this.currentExerciseIndex));
  }

  /**
   * The seconds of the current and of the next item. What the trainer says in them depends on the time left, so they
   * are built again whenever the member has moved on.
   */
  buildBufferSeconds() {
    if (this.isCircuitStyle) {
      return;
    }
    this.decideNext();
    this.buildSeconds([this.currentExerciseIndex, this.nextIndex()]);
  }

  /** Rounds are built as a whole, so that every second knows its place in the workout. */
  buildCurrentSeconds() {
    if (this.isCircuitStyle) {
      this.buildAllSeconds();
    } else {
      this.buildBufferSeconds();
    }
  }

  buildAllSeconds() {
    this.buildSeconds(this.getExercises().map((_, index) => index));
    this.addTotalTimerIndex();
  }

  addTotalTimerIndex() {
    if (this.isCircuitStyle) {
      const { total, estimates } = indexTotalTime(this.getExercises().flatMap(({ secondsList }) => secondsList ?? []));
      this.totalCircuitSeconds = total;
      this.totalCircuitEstimates = estimates;
    }
  }

  /** The rest break, with the seconds that fit behind the current exercise. */
  getBreakWithSeconds() {
    const index = this.currentExerciseIndex;
    this.break.secondsList = ExerciseSecondsFactory.exerciseSecondsForBreak(this, index, index);
    return this.break;
  }

  removeWarmupsFromPlaylists() {
    const isNoWarmup = (exercise: WorkoutExercise) => !exercise.isWorkoutWarmupExercise;
    this.exercises = this.exercises.filter(isNoWarmup);
    this.shuffledExercises = this.shuffledExercises.filter(isNoWarmup);
    this.warmupsDone = true;
  }

  /**
   * Puts the cool-downs in the playlist's place. Who then moves to the first of them builds the seconds once more
   * (`buildBufferSeconds`), since they depend on where the member stands.
   */
  removeExercisesAndStartCooldown() {
    this.cooldownsStarted = true;
    this.createExerciseSequence();
    this.buildAllSeconds();
  }

  getIsOnLastExercise() {
    return this.isOnLastExercise;
  }

  isOnSecondToLastExercise(index = this.currentExerciseIndex) {
    return isSecondToLastExercise(this, index);
  }

  get shouldDynamicBreak() {
    return takesRestBreaks(this);
  }

  /** A break is due, but the other side of the exercise comes first. */
  get breakNextWillSplitLeftRight() {
    return isBreakDue(this) && isOtherSideNext(this);
  }

  get takeRestBreakNext() {
    return this.next.is === 'rest';
  }

  get countUpForBreak() {
    return countsTowardsBreak(this);
  }

  nextExerciseIsComplement(exercise: ExerciseRecord, next: ExerciseRecord) {
    return isOtherSide(exercise, next);
  }

  updateWorkoutSettings(changes: Partial<WorkoutSettings>) {
    return changeWorkoutSettings(this, changes);
  }

  private traceChange(name: string, from: unknown, to: unknown) {
    if (this.config.debug) {
      console.log(`Property ${name} changed from ${from} to ${to}`);
    }
  }
}
