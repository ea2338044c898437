/*
 * Connects the camera and the pose library to what is on screen. After the first render the
 * detector is loaded, the exercise is set up and its events are subscribed to; from then on those
 * events fill the state that the repetition panel draws. Removing the element stops the camera,
 * releases the exercise and dismisses the coaching toasts.
 */
import { Component, Host, h, Prop, State } from '@stencil/core';
import { dismissCoachingToasts, showCoachingToast } from '../../../../global/assessments/coaching-toast';
import { PoseCamera } from '../../../../global/assessments/pose-camera';
import { poseLibrary } from '../../../../global/assessments/pose-library';
import { kvApi } from '../../../../global/content/content-client';
import type { AssessmentExerciseObject, ExerciseEmitter, ExerciseEvents } from '../../../../packages/pose-library';
import { PoseView, renderDemoVideo } from '../pose-view/pose-view';

/** Counts and coaches one exercise in front of the camera, without a timer. */
@Component({
  tag: 'kv-assessment-exercise-player',
  styleUrls: ['../pose-view/pose-view.css', 'kv-assessment-exercise-player.css'],
})
export class KvAssessmentExercisePlayer {
  @Prop() exerciseSlug = 'push-up';

  /** Where the slug is looked up; among the built-in exercises when absent. */
  @Prop() exerciseData?: AssessmentExerciseObject[];

  /**
   * The heading until the exercise is set up. It disappears if the slug is in neither list of
   * exercises.
   */
  @State() exerciseName: string | undefined = 'Setup';
  @State() repCount = 0;
  @State() progressBar = 0;
  /**
   * Stays at 0 unless the exercise counts its sides separately.
   */
  @State() progressBar2 = 0;
  @State() hasFailed = false;

  private camera = new PoseCamera();
  private exerciseEvents?: ExerciseEmitter;

  componentDidLoad() {
    // Lifecycle methods do not wait for this promise, so its errors are caught here and turned
    // into the message on the page.
    this.start().catch((error) => {
      console.error('exercise not started', error);
      this.hasFailed = true;
    });
  }

  disconnectedCallback() {
    this.camera.stop();
    // Still undefined if the element goes before the exercise was set up.
    poseLibrary.releaseExercise(this.exerciseEvents);
    void dismissCoachingToasts();
  }

  private async start() {
    // A falsy result ends the start quietly: no exercise is set up and no failure is shown.
    if (!(await this.camera.loadDetector())) return;
    const { exerciseSlug: slug, exerciseData } = this;
    const events = poseLibrary.initExercise({ slug, exerciseData });
    this.exerciseEvents = events;
    // Subscribed before counting and coaching start, so that no early event is missed.
    events.on('event-count', (count) => (this.repCount = count));
    events.on('exercise-meter', this.showMeter);
    events.on('exercise-ready', (readiness) => console.debug('exercise ready', readiness));
    events.on('coaching', showCoachingToast);
    // The assessment exercises take precedence over the general ones with the same slug.
    this.exerciseName = (kvApi.assessmentExercises?.get(slug) ?? kvApi.exercises?.get(slug))?.name;
    poseLibrary.startCounting();
    poseLibrary.startCoaching();
    // A camera that does not start is only logged: the exercise stays set up and `hasFailed` stays
    // false.
    await this.camera.startCamera().catch((error) => console.debug('no camera', error));
  }

  /**
   * With separate sides, 'min' fills the first bar and 'max' the second; otherwise only
   * 'body-part' counts, for the first. So a 'max' of 40 with separate sides sets the second bar to
   * 40, and without them it is ignored.
   */
  private showMeter = ({ countSidesSeparately, type, meter }: ExerciseEvents['exercise-meter']) => {
    if (type === (countSidesSeparately ? 'min' : 'body-part')) this.progressBar = meter;
    else if (countSidesSeparately && type === 'max') this.progressBar2 = meter;
  };

  render() {
    return (
      <Host>
        <PoseView camera={this.camera} />
        <kv-rep-panel key="count" count={this.repCount} meters={[this.progressBar, this.progressBar2]} />
        {renderDemoVideo(this.exerciseSlug)}
        {this.exerciseName && <h2>{this.exerciseName}</h2>}
        {this.hasFailed && (
          <p class="failure" role="alert">
            The exercise or the pose detector could not be loaded.
          </p>
        )}
      </Host>
    );
  }
}
