/*
 * Builds the transitions that play before, within and after the items of a workout. Each builder
 * takes a countdown from its base class. The two lead-in builders also put the video and the
 * speech on its seconds and record its length on the exercise. The other two return an empty list
 * when their transition isn't due.
 */
import { getLeadInLength } from '../lengths';
import { TimerType } from '../records';
import { WORKOUT_TIMING } from '../timing';
import { SecondsBuilder } from './seconds-builder';

/** The opening of a workout: time to get ready, which isn't counted. */
export class InitialLeadInSecondsBuilder extends SecondsBuilder {
  build() {
    const length = WORKOUT_TIMING.initialLeadInBreakSeconds;
    this.exercise.leadInSeconds = length;
    const seconds = this.countDown(length, TimerType.leadIn, { isLoggable: false });
    seconds[0].videoUrl = this.exercise.video;
    seconds[0].videoTimingType = 'start';
    if (this.workoutSettings.shouldPlayWelcomeAndCongratsAudio) {
      seconds[0].audioUrl = this.getWelcomeAudio();
    }
    // The index leaves countDownTime seconds of the opening, this one included: a value of 3 would
    // pick index 5 of the 8.
    this.scheduleExerciseNameAudio(seconds[length - this.countDownTime]);
    return seconds;
  }

  private getWelcomeAudio() {
    const { audio } = this.assets;
    if (this.workout.isYogaSequence) {
      return audio.welcomeYogaAudio();
    }
    return this.workout.exercises[0].isWorkoutWarmupExercise ? audio.welcomeWarmupAudio() : audio.welcomeAudio();
  }
}

/** The transition in front of an item: the trainer names it, and the video shows it. */
export class LeadInSecondsBuilder extends SecondsBuilder {
  build() {
    const length = getLeadInLength(this.workout, this.index);
    this.exercise.leadInSeconds = length;
    const seconds = this.countDown(length, TimerType.leadIn);
    // Unlike the opening with its fixed 8 seconds, this length can be 0, and then there is no
    // first second to carry media.
    if (seconds.length > 0) {
      seconds[0].videoUrl = this.exercise.video;
      seconds[0].videoTimingType = 'start';
      if (this.workoutSettings.shouldPlayExerciseNameAudio) {
        seconds[0].audioUrl = this.getExerciseNameAudioAndLength();
      }
    }
    return seconds;
  }
}

export class ChangeSidesSecondsBuilder extends SecondsBuilder {
  build() {
    // An exercise counted in repetitions gets no change of sides, even with a switchOption.
    if (!this.exercise.canChangeSides()) {
      return [];
    }
    const seconds = this.countDown(WORKOUT_TIMING.defaultLeadInBreakSeconds, TimerType.leadIn);
    this.scheduleChangeSides(seconds[0]);
    return seconds;
  }
}

/** The way from the last exercise to the cool-downs. */
export class LeadOutSecondsBuilder extends SecondsBuilder {
  build() {
    // Nor does a counted exercise get a way out, even when cool-downs follow it.
    const leadsToCooldowns = this.next.is === 'cooldowns' && !this.exercise.isRep();
    return leadsToCooldowns ? this.countDown(WORKOUT_TIMING.cooldownInitialLeadIn, TimerType.leadOut) : [];
  }
}
