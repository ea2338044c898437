/*
 * Plays a mock workout in a loop, with a clock, a bar, a video and an arc for the current
 * exercise. A single counter of seconds drives it: the timer raises it, and each render derives
 * what to show from that number through previewMoment. The clock runs while neither the visitor
 * has paused it nor the parent suspended it, and a change of either restarts or stops the timer.
 */
import { Component, Host, h, Prop, State, Watch } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';
import { prefersReducedMotion } from '../../../../global/ui/reduced-motion';
import { secondsAsClock } from '../../../shared/figures/kv-progress-arc/ring';
import { EXERCISE_SECONDS, previewMoment, TOTAL_SECONDS } from './preview-moment';

/** A small player that shows what a workout looks like, round and round. */
@Component({ tag: 'kv-workout-preview', styleUrl: 'kv-workout-preview.css' })
export class KvWorkoutPreview {
  /** Stands still, as under another page. */
  @Prop() suspended = false;

  /**
   * Visitors who prefer less motion begin with a paused preview, which they can still start with
   * the button.
   */
  @State() isPaused = prefersReducedMotion();
  /**
   * Grows without being reset, as previewMoment wraps it every 300 seconds. Pausing therefore
   * resumes at the same second.
   */
  @State() secondsPlayed = 0;

  private timer?: ReturnType<typeof setInterval>;

  /**
   * The two reasons to stand still are kept apart, so that coming back from another page does not
   * undo a pause that the visitor chose.
   */
  private get isPlaying() {
    return !this.isPaused && !this.suspended;
  }

  connectedCallback() {
    // Watchers do not run for the initial values, so the first start has to come from here. It
    // also restarts the clock when the element is attached again.
    this.runClock();
  }

  disconnectedCallback() {
    clearInterval(this.timer);
  }

  @Watch('isPaused')
  @Watch('suspended')
  runClock() {
    // Stops the old timer first. Without this, a second interval would run beside it and count
    // twice as fast, and the earlier one could no longer be stopped.
    clearInterval(this.timer);
    if (this.isPlaying) this.timer = setInterval(() => this.secondsPlayed++, 1000);
  }

  render() {
    // After 9 seconds this gives 291 left and 1 in the exercise. After 10 it gives 290 and a full
    // 10, and the full value is what sets resetTimer on the arc for the next exercise.
    const { secondsLeft, exerciseSecondsLeft, clip } = previewMoment(this.secondsPlayed);
    return (
      <Host>
        <div class="clock">
          <span class="kv-figure" role="timer">
            {secondsAsClock(secondsLeft)}
          </span>
          <ion-button
            shape="round"
            aria-label={this.isPaused ? translate('PLAY') : translate('PAUSE')}
            onClick={() => (this.isPaused = !this.isPaused)}
          >
            <ion-icon slot="icon-only" name={this.isPaused ? 'play' : 'pause'} aria-hidden="true" />
          </ion-button>
        </div>
        <ion-progress-bar reversed value={secondsLeft / TOTAL_SECONDS} aria-hidden="true" />
        <kv-video
          videoURL={clip}
          poster="/assets/video/white-bg.jpg"
          workoutPlaying={this.isPlaying}
          aria-hidden="true"
        />
        <kv-progress-arc
          value={exerciseSecondsLeft}
          maxValue={EXERCISE_SECONDS}
          resetTimer={exerciseSecondsLeft === EXERCISE_SECONDS}
          mainStrokeWidth={4}
          backgroundStrokeWidth={4}
          aria-hidden="true"
        />
      </Host>
    );
  }
}
