import { getBreakLength } from '../lengths';
import { TimerType } from '../records';
import { ItemSecondsBuilder } from './item-seconds-builder';
import type { TimelineSecond } from './timeline-second';

/** The seconds of a rest: of a break in the playlist, or of one that is taken after the exercise at the index. */
export class BreakSecondsBuilder extends ItemSecondsBuilder {
  readonly break = this.workout.break;
  readonly slug = this.workout.break.slug;
  readonly breakLength = getBreakLength(this.workout, this.index);

  build() {
    const { breakLength, slug, timeRemainingAtExerciseEnd } = this;
    const seconds = this.countDown(breakLength, TimerType.exercise, { slug, timeRemainingAtExerciseEnd });
    for (const second of seconds) {
      if (second.seconds === breakLength) {
        this.scheduleBreakStart(second, breakLength);
      }
      if (second.seconds === this.countDownTime) {
        this.scheduleCountdownAudio(second);
      }
      this.showNextExercisePreview(second);
      this.showCooldownNextPreview(second);
      this.scheduleCalculateNext(second);
      if (second.seconds === this.nextExercisePreviewSeconds) {
        this.scheduleNextExercisePreviewAudio(second);
      }
    }
    return seconds;
  }

  scheduleBreakStart(second: TimelineSecond, length: number) {
    const { audio } = this.assets;
    if (this.workoutSettings.shouldPlayExerciseNameAudio) {
      // The usual break is announced with its length.
      second.audioUrl = length === 30 ? audio.breakAudio() : audio.breakAudioGeneric();
      second.audioTimingType = 'break';
    }
    second.videoUrl = this.break.video;
    second.videoTimingType = 'start';
  }
}
