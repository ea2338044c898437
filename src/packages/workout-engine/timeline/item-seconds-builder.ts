import { getNextExercisePreviewSecond } from '../lengths';
import type { Workout } from '../workout';
import type { WorkoutExercise } from '../workout-exercise';
import {
  announcesLastExercise,
  announcesNextExercise,
  cheersAtHalfTime,
  countsDownAloud,
  showsCooldownNext,
  showsNextExercise,
} from './cue-rules';
import { SecondsBuilder } from './seconds-builder';
import type { TimelineSecond } from './timeline-second';

/** What exercises and breaks have in common: towards their end they count down and tell what comes next. */
export abstract class ItemSecondsBuilder extends SecondsBuilder {
  readonly isCircuitStyle: boolean;
  readonly isYogaSequence: boolean;
  readonly nextExercise: WorkoutExercise;
  readonly nextExerciseIfCooldownNext?: WorkoutExercise;
  /** The timer value at which the next item is announced; it is shown from then on. */
  readonly nextExercisePreviewSeconds: number;

  constructor(workout: Workout, index: number, position: number) {
    super(workout, index, position);
    this.isCircuitStyle = workout.isCircuitStyle;
    this.isYogaSequence = workout.isYogaSequence;
    this.nextExercise = workout.getExercise(this.next.is === 'item' ? this.next.index : workout.nextIndex(index));
    this.nextExerciseIfCooldownNext = workout.staticCooldowns[0];
    this.nextExercisePreviewSeconds = getNextExercisePreviewSecond(workout, index);
  }

  scheduleCountdownAudio(second: TimelineSecond) {
    const { countdownAudioStyle } = this.workoutSettings;
    // Stored settings may hold null, or a style that this version doesn't know.
    if (countsDownAloud(this) && (countdownAudioStyle === 'voice' || countdownAudioStyle === 'beeps')) {
      second.audioUrl = this.assets.audio.countDownAudio(countdownAudioStyle);
      second.audioTimingType = 'countdown';
    }
  }

  scheduleNextExercisePreviewAudio(second: TimelineSecond) {
    if (!announcesNextExercise(this)) {
      return;
    }
    const { audio } = this.assets;
    second.audioUrl = [
      announcesLastExercise(this) ? audio.nextExerciseIsLastAudio() : audio.nextAudio(),
      this.nextExercise.audio,
      ...(cheersAtHalfTime(this) ? [audio.keepGoingAudio()] : []),
    ];
    second.audioTimingType = 'next-exercise';
  }

  showNextExercisePreview(second: TimelineSecond) {
    second.nextExercisePreview = this.isPreviewTime(second) && showsNextExercise(this);
    if (second.seconds === this.nextExercisePreviewSeconds) {
      second.nextExercisePreviewUrl = this.nextExercise.imageMiddle;
    }
  }

  showCooldownNextPreview(second: TimelineSecond) {
    if (!showsCooldownNext(this)) {
      return;
    }
    second.cooldownNextPreview = this.isPreviewTime(second);
    if (second.seconds === this.nextExercisePreviewSeconds) {
      second.nextExercisePreviewUrl = this.nextExerciseIfCooldownNext?.imageMiddle;
    }
  }

  /** Outside of rounds, the next item's cues depend on the time left, which is known best at the last moment. */
  scheduleCalculateNext(second: TimelineSecond) {
    if (second.seconds === this.buildNextSecondsTime && !this.isCircuitStyle) {
      second.calculateNext = true;
    }
  }

  private isPreviewTime({ seconds }: TimelineSecond) {
    return seconds >= 1 && seconds <= this.nextExercisePreviewSeconds;
  }
}
