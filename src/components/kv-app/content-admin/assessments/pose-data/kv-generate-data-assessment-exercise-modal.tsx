/*
 * Records body measures while a clip or the camera runs, then lists the largest and smallest value
 * of each. Choosing a source outdates the request before it; a clip begins recording by itself,
 * whereas the camera waits for the Record button. During a recording each camera result is added
 * to the samples, and `record(false)`, from the button or the end of the video, turns them into
 * the report. The source and record buttons stay disabled until the detector is ready.
 */
import { Component, Element, h, State } from '@stencil/core';
import { demoVideoUrl, PoseCamera } from '../../../../../global/assessments/pose-camera';
import { now } from '../../../../../global/clock/clock';
import { PageReads } from '../../../../../global/pages/page-reads';
import { showErrorToast } from '../../../../../global/toast/toast';
import { translate } from '../../../../../global/translations/translate';
import { askForText } from '../../../../../global/ui/ask-for-text';
import { chooseFile } from '../../../../../global/ui/choose-file';
import { closeModal } from '../../../../../global/ui/modals';
import { PoseView } from '../../../../shared/assessments/pose-view/pose-view';
import { FormSection } from '../../kit/fields';
import { LocalClips } from './local-clips';
import { buildPoseReport, POSE_MEASURE_LABELS, type PoseReport, type PoseSamples, recordFrame } from './pose-report';

/** Helps staff to choose thresholds: records a movement from a video or the camera, and lists how far each measure went. */
@Component({
  tag: 'kv-generate-data-assessment-exercise-modal',
  styleUrl: 'kv-generate-data-assessment-exercise-modal.css',
})
export class KvGenerateDataAssessmentExerciseModal {
  @Element() el!: HTMLElement;

  /** A clip that started earlier would be over before anything is measured. */
  @State() isDetectorReady = false;

  @State() hasSource = false;

  @State() isRecording = false;

  @State() finalReport: PoseReport[] = [];

  private samples: PoseSamples = new Map();
  /**
   * Results may also arrive while nothing is recorded, and those are dropped. Both fields are read
   * anew at each result, so a switch or a fresh Map in `record` takes effect at the next one.
   */
  private camera = new PoseCamera({
    onResult: ({ poseData }) => this.isRecording && recordFrame(this.samples, poseData, now()),
  });
  private clips = new LocalClips();
  private reads = new PageReads(this);
  /** Counts the sources that were asked for: a download that ends after the next request is not played. */
  private request = 0;

  componentDidLoad() {
    // Set up after the first render, when PoseView has been drawn with this camera. The end of a
    // clip stops the recording as the Stop button does.
    this.camera.video?.addEventListener('ended', () => this.record(false));
    // Success enables the buttons. A failure shows up through `reads.hasFailed()`, and its retry
    // runs this read again.
    void this.reads.once(
      'detector',
      () => this.camera.loadDetector(),
      (isReady) => (this.isDetectorReady = isReady),
    );
  }

  disconnectedCallback() {
    // Outdates every pending request, so a download that `release` aborts below neither plays nor
    // shows an error after the modal has closed.
    this.request += 1;
    this.reads.end();
    this.camera.stop();
    this.clips.release();
  }

  private record(isOn: boolean) {
    // A video may end after somebody has pressed Stop. Without this check the second call would
    // build a report from the emptied samples and wipe the one on show.
    if (isOn === this.isRecording) return;
    this.isRecording = isOn;
    this.finalReport = isOn ? [] : buildPoseReport(this.samples);
    // Comes after the report has been built from the old Map, whose arrays the report keeps. Later
    // frames go into the new one.
    this.samples = new Map();
  }

  /** Returns the test whether the source that is about to start is still wanted. */
  private resetSource(): () => boolean {
    // Each caller keeps its own number. If a first request got 1 and a second raises the counter
    // to 2, the first one's test compares 1 with 2 and gives false.
    const request = ++this.request;
    this.finalReport = [];
    this.hasSource = true;
    this.camera.clear();
    return () => request === this.request;
  }

  private async play(source: string | File) {
    const isWanted = this.resetSource();
    const name = typeof source === 'string' ? source : source.name;
    // Makes the error handler for one step. It returns nothing, so after a failed download
    // `address` is undefined, and a request that has been replaced fails without a message.
    const fail = (step: string) => (error: unknown) => {
      if (!isWanted()) return;
      console.error(`Error ${step} video:`, error);
      void showErrorToast(`Error ${step} video at ${name}`);
    };
    const address = await this.clips.addressOf(source).catch(fail('downloading'));
    // Stops after a failed download, and also where another source was chosen or the modal was
    // closed during a successful one.
    if (!address || !isWanted()) return;
    // Switched on before the clip plays, so that its first frames are measured too.
    this.record(true);
    await this.camera.playClip(address).catch(fail('playing'));
  }

  private playLink = async () => {
    const link = await askForText({ header: 'Link or slug' }, { placeholder: 'Url or slug' }, 'OK');
    // Text that starts with "http" is used as typed. Anything else counts as a slug and is encoded
    // first: "high knees" becomes "high%20knees". An empty answer does nothing.
    if (link) await this.play(link.startsWith('http') ? link : demoVideoUrl(encodeURIComponent(link)));
  };

  private playFile = async () => {
    const file = await chooseFile('video/*');
    if (file) await this.play(file);
  };

  /**
   * Unlike a clip, the camera does not start a recording here, which leaves time to take up a
   * position before pressing Record. If it cannot start, that is only logged.
   */
  private capture = async () => {
    this.resetSource();
    await this.camera.startCamera().catch((error) => console.debug('camera not started', error));
  };

  /**
   * The heading is looked up by key: 'waist-angle' gives "Waist Angle". A measure without an entry
   * in POSE_MEASURE_LABELS gets an empty heading.
   */
  private renderReport = ({ dataKey, max, min }: PoseReport) => (
    <ion-item key={dataKey}>
      <ion-label class="ion-text-wrap">
        <h3>{POSE_MEASURE_LABELS[dataKey]}</h3>
        <div>{`Max: ${max} Min: ${min}`}</div>
      </ion-label>
    </ion-item>
  );

  /**
   * A report or a failure only marks the view as `covered` and does not remove it. The video
   * element has to stay the same one, as the listener for its end is attached once.
   */
  render() {
    const { isRecording, finalReport, reads } = this;
    const disabled = !this.isDetectorReady;
    return [
      <ion-header>
        <ion-toolbar color="dark">
          <ion-title>Test exercise</ion-title>
          <ion-buttons slot="end">
            <ion-button onClick={() => closeModal(this.el)}>{translate('CANCEL')}</ion-button>
          </ion-buttons>
        </ion-toolbar>
        <ion-toolbar color="dark">
          <ion-buttons class="sources">
            <ion-button disabled={disabled} onClick={this.playLink}>
              Video Link
            </ion-button>
            <ion-button disabled={disabled} onClick={this.playFile}>
              Video File
            </ion-button>
            <ion-button disabled={disabled} onClick={this.capture}>
              Capture Video
            </ion-button>
            <ion-button disabled={disabled} onClick={() => this.record(!isRecording)}>
              <ion-icon slot="start" name={isRecording ? 'stop' : 'ellipse'} color="danger" aria-hidden="true" />
              {isRecording ? 'Stop' : 'Record'}
            </ion-button>
          </ion-buttons>
        </ion-toolbar>
      </ion-header>,
      <ion-content>
        {reads.hasFailed() && <kv-load-failed onRetry={reads.retry} />}
        {finalReport.length > 0 && (
          <div key="report" class="kv-form">
            <FormSection>{finalReport.map(this.renderReport)}</FormSection>
          </div>
        )}
        <div key="view" class={{ covered: finalReport.length > 0 || reads.hasFailed() }}>
          <PoseView camera={this.camera} />
          <p class="status" role="status">
            {disabled ? 'Loading the detector…' : !this.hasSource && 'Choose a video or the camera.'}
          </p>
        </div>
      </ion-content>,
    ];
  }
}
