import type { ExerciseTiming } from '../kv-api/records';
import type { WorkoutAssets } from './assets/workout-assets';
import { copyFields } from './copy-fields';
import type { WorkoutLogCalculator } from './log/workout-log-calculator';
import type { ExerciseRecord, WorkoutSettings } from './records';
import { boundLength } from './settings';
import type { TimelineSecond } from './timeline/timeline-second';
import type { Workout } from './workout';

export interface WorkoutExercise extends ExerciseRecord {}

/** One item of a playlist: an exercise of the content with its media, its timing and its seconds. */
// biome-ignore lint/suspicious/noUnsafeDeclarationMerging: the constructor copies every field of the record.
export class WorkoutExercise {
  workout: Workout;
  assets: WorkoutAssets;
  workoutSettings: WorkoutSettings;
  log: WorkoutLogCalculator;

  timing: ExerciseTiming;
  /** Repetitions, of an exercise that is counted. */
  repCount: number;
  /** Seconds that one repetition takes, for estimates. */
  repLength: number;

  /** The nominal length; what is played stands in `secondsList`. */
  seconds: number;
  secondsCompleted = 0;
  /** The length of the transition in front of the item. */
  leadInSeconds = 0;
  secondsList?: TimelineSecond[];

  /** Remote addresses of the item's media. */
  video!: string;
  audio!: string;
  audioCue!: string;
  imageMiddle!: string;
  imageFirst!: string;
  platform: string;

  /** `record` may be an item of another list: the marks it was given there are kept. */
  constructor(record: ExerciseRecord, workout: Workout) {
    copyFields(this, record);
    this.workout = workout;
    this.assets = workout.assets;
    this.workoutSettings = workout.workoutSettings;
    this.log = workout.log;
    this.platform = workout.platform;
    this.timing = record.timing ?? 'default';
    this.repCount = record.repCount ?? 12;
    this.repLength = record.repLength ?? 2.5;
    // Typed into a form, where the workout is a member's own or was shared by a link.
    this.exerciseLength = boundLength(record.exerciseLength, 'seconds');
    this.seconds = this.isTimed() ? this.exerciseLength! : workout.workoutSettings.exerciseLength;
    this.secondsCompleted = 0;
    this.leadInSeconds = 0;
    this.locateMedia();
  }

  /** Names the item's files anew, in the voice that is chosen now. */
  locateMedia() {
    this.video = this.assets.video.url(`${this.slug}.mp4`);
    this.audio = this.assets.audio.url(`${this.slug}.mp3`);
    this.audioCue = this.assets.audio.url(`${this.slug}-cue.mp3`);
    this.imageMiddle = this.assets.image.url(`middle-frame/${this.slug}.jpg`);
    this.imageFirst = this.assets.image.url(`first-frame/${this.slug}.jpg`);
  }

  isBreak() {
    return this.slug === 'break' || this.slug === 'rest-break-kids';
  }

  isRep() {
    return this.timing === 'rep';
  }

  isTimed() {
    return this.timing === 'time' && !!this.exerciseLength;
  }

  canChangeSides() {
    return !!this.switchOption && !this.isRep();
  }

  instructionalCueRemoteAudioUrl() {
    return this.audioCue;
  }

  audioUrl() {
    return this.assets.audio.getLocation(this.audio, this.platform);
  }

  videoUrl() {
    return this.assets.video.getLocation(this.video);
  }

  /** There is one style of pictures so far. */
  imageUrl(_style: 'standard', frame: 'first-frame' | 'middle-frame') {
    return this.assets.image.getLocation(frame === 'first-frame' ? this.imageFirst : this.imageMiddle);
  }

  onComplete() {
    this.log.add();
  }

  updateSeconds() {
    this.seconds -= 1;
    this.secondsCompleted += 1;
  }

  getCompletedSeconds() {
    return this.secondsCompleted;
  }

  /** Fails when one of the files can't be loaded. */
  async preloadAssets() {
    const urls = [this.video, this.audio, this.imageFirst, this.imageMiddle];
    if (this.hasInstructionalCue()) {
      urls.push(this.audioCue);
    }
    await Promise.all(urls.map((url) => this.assets.preloadAsset(url)));
  }

  /** Loads in the background. What fails plays from the network. */
  preloadAssetsAsync() {
    this.preloadAssets().catch(() => {});
  }

  preloadExerciseNameAudio() {
    return this.assets.preloadAsset(this.audio);
  }

  preloadMiddleFrameImage() {
    return this.assets.preloadAsset(this.imageMiddle);
  }

  async preloadNextExerciseAssets() {
    await Promise.all([this.preloadMiddleFrameImage(), this.preloadExerciseNameAudio()]);
  }

  isCueDownloaded() {
    return !this.hasInstructionalCue() || this.assets.audio.isDownloaded(this.audioCue);
  }

  doAllFilesExistLocally() {
    const { audio, image, video } = this.assets;
    return (
      audio.isDownloaded(this.audio) &&
      image.isDownloaded(this.imageFirst) &&
      image.isDownloaded(this.imageMiddle) &&
      video.isDownloaded(this.video) &&
      this.isCueDownloaded()
    );
  }

  /**
   * How long the video runs before it rests on a held position, in milliseconds: from the start of the exercise (0) and
   * from the change of sides (1). 0 for an exercise that moves all the time.
   */
  getVideoTiming(side: number) {
    const [firstHold, ...laterHolds] = this.videoTiming ?? [];
    if (!Number.isInteger(firstHold)) {
      return 0;
    }
    const hold = side === 0 ? firstHold : laterHolds[side - 1];
    if (!Number.isInteger(hold)) {
      return 0;
    }
    return side === 0 ? hold + 1000 : hold - firstHold + 2000;
  }

  getNameFromAVString(path: string) {
    return path.slice(path.lastIndexOf('/') + 1);
  }

  private hasInstructionalCue() {
    return this.workout.config.isEnglish && !!this.audioCue && !this.isBreak();
  }
}
