/*
 * Turns one exercise, warm-up or cool-down into a countdown and marks single seconds of it with
 * sound, video and previews. build makes the plain seconds first, then hands each to scheduleCues,
 * whose schedule methods ask the cue rules whether anything is said and write straight into the
 * second. Since audioUrl is simply overwritten, the order of the checks decides which cue
 * survives. The list leaves here uncut; the factory splits it for a change of sides.
 */
import { getChangeSidesSecond } from '../lengths';
import { TimerType } from '../records';
import { announcesLastRound, explainsExercise, getLastRoundSecond, motivates, speaksRoundNumber } from './cue-rules';
import { ItemSecondsBuilder } from './item-seconds-builder';
import type { TimelineSecond } from './timeline-second';

/** The seconds of an exercise, a warm-up or a cool-down. */
export class ExerciseSecondsBuilder extends ItemSecondsBuilder {
  readonly changeSidesSecond = getChangeSidesSecond(this.workout, this.index);

  get timerType(): TimerType {
    if (this.exercise.isWorkoutWarmupExercise) {
      return TimerType.warmUp;
    }
    return this.exercise.isWorkoutCooldown ? TimerType.cooldown : TimerType.exercise;
  }

  /** No clock ends the round, or the cool-downs. */
  private get isPlayedWhole() {
    return this.isCircuitStyle || !!this.exercise.isWorkoutCooldown;
  }

  build() {
    const { exercise, exerciseLength, timeRemainingAtExerciseEnd, timerType } = this;
    const fields = { slug: exercise.slug, timeRemainingAtExerciseEnd };
    const seconds = this.countDown(exerciseLength, timerType, fields);
    for (const second of seconds) {
      this.scheduleCues(second);
    }
    const remaining = this.totalTimeRemainingAtExerciseStart;
    // With 20 seconds left and a length of 30, a second 0 is added behind second 1. With 31 left,
    // or none, nothing is added.
    if (!this.isPlayedWhole && remaining > 0 && remaining <= exerciseLength) {
      // The time is up within this exercise; the timer may then be seen to reach zero.
      seconds.push({
        seconds: 0,
        maxSeconds: exerciseLength,
        timerType: timerType === TimerType.warmUp ? timerType : TimerType.exercise,
        isTimerReset: false,
        isLoggable: true,
        ...fields,
      });
    }
    return seconds;
  }

  /** The trainer says one thing at a time: of several cues on one second the last one here is heard. */
  private scheduleCues(second: TimelineSecond) {
    const at = second.seconds;
    if (at === this.exerciseLength) {
      this.scheduleExerciseStart(second);
    }
    if (at === getLastRoundSecond(this)) {
      this.scheduleLastRoundAudio(second);
    }
    if (at === this.nextExercisePreviewSeconds) {
      this.scheduleNextExercisePreviewAudio(second);
    }
    this.showNextExercisePreview(second);
    this.showCooldownNextPreview(second);
    this.scheduleCalculateNext(second);
    if (at === this.countDownTime) {
      this.scheduleCountdownAudio(second);
    }
    // For a sided exercise of 30 seconds the change falls at 15, so the second side resumes at 15
    // and "begin" is heard at 14.
    if (at === this.changeSidesSecond - 1) {
      this.scheduleChangeSidesBegin(second);
    }
    if (at === this.lastFewSeconds && this.timerType !== TimerType.cooldown) {
      this.scheduleLastFewSecondsMotivationalAudio(second);
    }
  }

  scheduleExerciseStart(second: TimelineSecond) {
    const { exercise, workoutSettings } = this;
    const { audio } = this.assets;
    // Behind a transition, name and video have been dealt with, so only "begin" is left to say.
    // Without one, both have to start on this second.
    const hadLeadIn = exercise.leadInSeconds > 0;
    const spoken: string[] = [];
    if (!hadLeadIn) {
      second.videoUrl = exercise.video;
      second.videoTimingType = 'start';
    }
    if (speaksRoundNumber(this)) {
      spoken.push(...audio.getRoundNumberAudio(exercise.currentCircuit ?? 0));
    }
    if (workoutSettings.shouldPlayExerciseNameAudio) {
      spoken.push(...(hadLeadIn ? [audio.beginAudio()] : this.getExerciseNameAudioAndLength()));
      second.audioTimingType = 'begin';
    }
    // Asked last, so that the cue follows the name in the list and its timing type replaces
    // 'begin'.
    if (explainsExercise(this)) {
      spoken.push(exercise.audioCue);
      second.audioTimingType = 'instructional-cue';
    }
    second.audioUrl = spoken;
    second.preload = true;
    second.workoutExerciseBegin = true;
  }

  scheduleLastRoundAudio(second: TimelineSecond) {
    if (announcesLastRound(this)) {
      second.audioUrl = this.assets.audio.lastRoundAudio();
      second.audioTimingType = 'last-round';
    }
  }

  scheduleChangeSidesBegin(second: TimelineSecond) {
    // The same condition as in scheduleChangeSides, so "begin" is said only where the change
    // itself was called out.
    if (this.workoutSettings.shouldPlayExerciseNameAudio && this.exercise.canChangeSides()) {
      second.audioUrl = this.assets.audio.beginAudio();
      second.audioTimingType = 'change-sides-begin';
    }
  }

  scheduleLastFewSecondsMotivationalAudio(second: TimelineSecond) {
    // motivates also turns down yoga, repetitions and languages other than English.
    if (this.isLastExercise && motivates(this)) {
      second.audioUrl = this.assets.audio.almostDoneAudio();
      second.audioTimingType = 'last-few-seconds';
    }
  }
}
