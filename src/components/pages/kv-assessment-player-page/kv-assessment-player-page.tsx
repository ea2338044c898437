/*
 * Runs a camera assessment in two phases: AssessmentSetup leads the member through its steps, then
 * beginAssessment sets assessmentStarted and the pose library's emitter drives what is shown. The
 * detector and the content load side by side, and either may come last, so with skipSetup both
 * paths end in beginWithoutSetup, which returns until the two are there. The setup and the
 * instructions are plain objects whose changes Stencil does not see, so their callbacks call
 * forceUpdate. A finished run, a confirmed end and leaving the page each go through release.
 */
import { Component, Element, forceUpdate, Host, h, Listen, Prop, State, Watch } from '@stencil/core';
import { trackEvent } from '../../../global/analytics/analytics';
import { catalogueExercisesOf, findAssessment } from '../../../global/assessments/assessment-content';
import { dismissCoachingToasts } from '../../../global/assessments/coaching-toast';
import { PoseCamera } from '../../../global/assessments/pose-camera';
import { poseLibrary } from '../../../global/assessments/pose-library';
import { kvApi } from '../../../global/content/content-client';
import { platform } from '../../../global/environment/environment';
import { AI_AUDIO_BASE_URL } from '../../../global/media/ai-audio-folder';
import { fetchEndPage } from '../../../global/media/fetch-end-page';
import { openMusicPlaylistModal } from '../../../global/music/open-music-playlist-modal';
import { askBeforeBack } from '../../../global/routing/shown-page';
import { showErrorToast } from '../../../global/toast/toast';
import { translate } from '../../../global/translations/translate';
import { presentAlert } from '../../../global/ui/alert';
import { contentImageUrl } from '../../../global/workouts/images';
import { LocalPicture } from '../../../global/workouts/local-picture';
import { collectEquipment } from '../../../global/workouts/workout-facts';
import type {
  Assessment,
  AssessmentEmitter,
  AssessmentEvents,
  AssessmentExerciseObject,
  AssessmentSecond,
} from '../../../packages/pose-library';
import { appStore } from '../../../stores/app-store';
import { getPreference, setPreference } from '../../../stores/preferences';
import { PoseView, renderDemoVideo } from '../../shared/assessments/pose-view/pose-view';
import { toFetch } from '../../shared/catalogue/kv-detail-cards/detail-card';
import { renderUnplayable } from '../../shared/catalogue/unplayable/unplayable';
import { EquipmentDetailsCard } from '../../shared/catalogue/workout-details/workout-details';
import { renderBackButton, renderIconButton } from '../../shared/page-frames/back-header/back-header';
import { AssessmentSetup } from './assessment-setup';
import { analyticsOf, finishAssessment, showEndPage } from './end-assessment';
import { followExercise } from './follow-exercise';
import { holdScreen } from './hold-screen';
import { Instructions, welcomeAudio } from './instructions';
import { SetupFooter } from './kv-setup-footer';

/**
 * Serves both as the lead-in given to the pose library and as the timer's value until the first
 * second arrives, so the arc starts out full at 8 of 8.
 */
const LEAD_IN_SECONDS = 8;

/** Sets a member up in front of the camera, then runs the assessment. */
@Component({
  tag: 'kv-assessment-player-page',
  styleUrls: [
    '../../shared/assessments/pose-view/pose-view.css',
    'kv-assessment-player-page.css',
    'kv-setup-footer.css',
  ],
})
export class KvAssessmentPlayerPage {
  @Element() el!: HTMLElement;

  @Prop() assessmentSlug!: string;

  /** Begins as soon as the detector is there. */
  @Prop() skipSetup = false;

  /** "camera", or "exercise-slug" for the demonstration of each exercise in its place. */
  @Prop() videoSrc = 'camera';

  /** Known once the run is prepared. */
  @State() assessment?: Assessment;
  /**
   * Stays true when loadDetector resolves to a falsy value; with skipSetup the run then does not
   * begin.
   */
  @State() isDetectorLoading = true;
  /**
   * Wins over the run and the setup in renderOverPicture, until tryAgain clears it.
   */
  @State() hasFailed = false;
  @State() welcomeBackground?: string;

  @State() assessmentStarted = false;
  @State() isPlaying = true;
  @State() exerciseSlug?: string;
  @State() currentSecond?: AssessmentSecond;
  @State() resetTimer = false;
  /**
   * Neither repCount nor progressBar is assigned in this class: showExercise hands the page itself
   * to followExercise.
   */
  @State() repCount = 0;
  @State() progressBar = 0;

  @State() showMusicPlayer = false;
  @State() isInIframe = false;

  /**
   * Created in componentWillLoad because its first step depends on the skipSetup prop. The
   * camera's callbacks look it up only when they are called, so the camera can be built before it.
   */
  private setup!: AssessmentSetup;
  private camera = new PoseCamera({
    onBodyInView: (isInView) => this.setup.setBodyInView(isInView),
    onCameraLost: () => this.cameraLost(),
  });
  /**
   * While this is true, play has to get a camera again before it resumes the run.
   */
  private isCameraLost = false;
  /**
   * Holds the setup back through mustWait for as long as the playlist is open.
   */
  private isChoosingMusic = false;
  /** A camera that comes late resumes nothing that was paused again meanwhile. */
  private pauses = 0;
  /**
   * On the web mustWait is true while an instruction plays, so a change in the audio may be what
   * lets the setup begin.
   */
  private instructions = new Instructions(() => {
    forceUpdate(this);
    this.setup.beginIfReady();
  });
  private picture = new LocalPicture((address) => (this.welcomeBackground = address));
  private beepLow = new Audio(`${AI_AUDIO_BASE_URL}/global/beep-low.mp3`);
  /**
   * Also marks that the listeners are attached: once it is set, later data refreshes return early
   * and nothing is subscribed twice.
   */
  private assessmentEvents?: AssessmentEmitter;
  private stops: (() => void)[] = [];

  componentWillLoad() {
    // Evaluates to false during the setup and to confirmEndWorkout once the run has started, so
    // there is a question to ask only when a run would be lost.
    askBeforeBack(this.el, () => this.assessmentStarted && this.confirmEndWorkout);
    // With skipSetup the setup starts out as done, and beginWithoutSetup starts the run instead of
    // its begin callback.
    this.setup = new AssessmentSetup(this.skipSetup ? 'done' : 'welcome', {
      // Reads what streamVideo stored on an earlier visit, when the camera last started.
      wasCameraGranted: async () => (await getPreference('video-access')) === 'granted',
      startCamera: () => this.streamVideo(),
      playAudio: this.instructions.playAudio,
      // A hidden page and an open playlist hold the start back on each platform, a playing
      // instruction only on the web.
      mustWait: () =>
        document.hidden || this.isChoosingMusic || (platform === 'web' && this.instructions.isPlayingAudio),
      changed: () => forceUpdate(this),
      begin: () => this.beginAssessment(),
    });
    // The member may have left while the page's code was on its way.
    if (!this.el.isConnected) return this.camera.stop();
    // Filled only after the check above: for an element that is already disconnected,
    // disconnectedCallback has run and would not come again to call these.
    this.stops = [
      appStore.mapStateToProps(this, ({ musicPlayer, ui }) => ({
        showMusicPlayer: musicPlayer.showMusicPlayer,
        isInIframe: ui.isInIframe,
      })),
      holdScreen(),
    ];
    void this.picture.resolve(contentImageUrl(this.assessmentSlug));
    // The content may be there already, in which case no refresh event need follow; otherwise this
    // call returns early and the event calls it again.
    this.loadAssessmentListeners();
  }

  componentDidLoad() {
    void this.loadDetector();
    fetchEndPage();
  }

  /**
   * splice(0) empties the list while handing out its entries, so a second disconnect does not call
   * a stop function twice.
   */
  disconnectedCallback() {
    this.release();
    for (const stop of this.stops.splice(0)) stop();
  }

  /**
   * Can run twice, first from finish or confirmEndWorkout and again when the page is disconnected.
   * The setup is optional here because an element can be removed before componentWillLoad has
   * created it.
   */
  private release() {
    this.setup?.stop();
    this.instructions.stopAudio();
    this.camera.stop();
    poseLibrary.releaseAssessment(this.assessmentEvents);
    void dismissCoachingToasts();
  }

  /**
   * beginWithoutSetup is awaited inside the try, so a camera that cannot be started ends in fail
   * just like a detector that cannot be loaded.
   */
  private async loadDetector() {
    try {
      if (!(await this.camera.loadDetector())) return;
      this.isDetectorLoading = false;
      await this.beginWithoutSetup();
    } catch (error) {
      this.fail(error);
    }
  }

  /**
   * Called by componentWillLoad and by each data refresh. It does its work once, as soon as the
   * setup, the assessments and the exercises are all there.
   */
  @Listen('kvApiDataRefresh', { target: 'window' })
  loadAssessmentListeners() {
    // What the page missed while its code was on the way reaches it before it is set up.
    if (!this.setup || this.assessmentEvents || !kvApi.assessments || !kvApi.assessmentExercises) return;
    // If this throws, assessmentEvents stays undefined, so the next refresh passes the guard and
    // tries again.
    try {
      this.assessmentEvents = poseLibrary.initAssessment({
        slug: this.assessmentSlug,
        leadInLength: LEAD_IN_SECONDS,
        exerciseData: kvApi.assessmentExercises.data as AssessmentExerciseObject[],
        assessmentData: kvApi.assessments.data as Assessment[],
        language: kvApi.language,
      });
    } catch (error) {
      return this.fail(error);
    }
    this.assessmentEvents.on('exercise-initialized', this.showExercise);
    this.assessmentEvents.on('assessment-second', (second) => (this.currentSecond = second));
    this.assessmentEvents.on('assessment-end', this.finish);
    // Must be set before the branch below, as tryAgain and beginWithoutSetup both read it. After a
    // failure tryAgain loads the detector, which leads to beginWithoutSetup by itself.
    this.assessment = findAssessment(this.assessmentSlug) ?? undefined;
    // Newer content may bring what was missing.
    if (this.hasFailed) this.tryAgain();
    else this.beginWithoutSetup().catch((error) => this.fail(error));
    if (!this.skipSetup) void this.instructions.playAudio(welcomeAudio(this.assessmentSlug));
    void this.instructions.playAudio(this.equipment.length ? 'fa-optional-equipment' : 'fa-welcome-screen');
  }

  private fail(error: unknown) {
    console.error('assessment not started', error);
    this.instructions.stopAudio();
    this.hasFailed = true;
  }

  /**
   * Without an assessment it is the content that is needed: hasFailed stays true while updateData
   * runs, and loadAssessmentListeners calls this again once the content has arrived. With an
   * assessment only the detector is loaded anew.
   */
  private tryAgain = () => {
    if (!this.assessment) return void kvApi.updateData();
    this.hasFailed = false;
    void this.loadDetector();
  };

  private get equipment() {
    return toFetch(collectEquipment(catalogueExercisesOf(this.assessment)));
  }

  /** Resolves to whether there is a camera, where one is wanted. */
  private async streamVideo() {
    // Demonstration videos need no camera, so the answer is yes without asking for one.
    if (this.videoSrc !== 'camera') return true;
    const isOn = await this.camera.startCamera();
    // Stored only after the camera has started, so a refusal is not remembered as a grant.
    if (isOn) void setPreference('video-access', 'granted');
    return isOn;
  }

  /** The second half of a double tap would skip a step unread. */
  private next = (tap: MouseEvent) => {
    // The browser counts quick clicks in detail: a first tap has 1 and passes, the second of a
    // double tap has 2 and is dropped. A click from the keyboard has 0 and passes too.
    if (tap.detail > 1) return;
    // Stopped before the step changes, so the old step's instruction does not talk over the new
    // one.
    this.instructions.stopAudio();
    void this.setup.nextSetupStep();
  };

  /**
   * Of its two callers, the first to arrive finds either no assessment or a loading detector and
   * returns; the second one starts the run. Asking for the camera can take a while, so the page
   * may be gone by the time it answers.
   */
  private async beginWithoutSetup() {
    if (!this.skipSetup || !this.assessment || this.isDetectorLoading) return;
    await this.streamVideo();
    if (this.el.isConnected) this.beginAssessment();
  }

  /**
   * assessmentStarted has to be set before pauseUnseen reads it. That last call catches a page
   * that is already hidden: no visibilitychange would follow, and the run would go on unseen.
   */
  private beginAssessment() {
    this.assessmentStarted = true;
    poseLibrary.startAssessment();
    void trackEvent('assessment_started', analyticsOf(this.assessmentSlug, this.assessment?.name));
    this.pauseUnseen();
  }

  /** A page in the background gets no pictures, while its seconds would run on. */
  @Listen('visibilitychange', { target: 'document' })
  pauseUnseen() {
    // During the setup the member is forgotten both when the page is hidden and when it returns. A
    // started run is paused on hiding and stays paused on return until the member presses play.
    if (!this.assessmentStarted) this.camera.forgetMember();
    else if (document.hidden) this.pause();
  }

  /**
   * Runs for each exercise the emitter announces. The beep is only an extra, so a browser that
   * refuses to play it leaves a debug line and the run goes on.
   */
  private showExercise = ({ listener, slug }: AssessmentEvents['exercise-initialized']) => {
    this.exerciseSlug = slug;
    if (this.videoSrc === 'exercise-slug') this.camera.playDemoVideo(slug);
    followExercise(listener, this, () => void this.beepLow.play().catch((error) => console.debug('no beep', error)));
  };

  @Watch('currentSecond')
  secondChanged(current: AssessmentSecond, before?: AssessmentSecond) {
    // A second higher than the one before means that a new countdown has begun: 1 followed by 30
    // gives true, 30 followed by 29 gives false. The very first second has nothing before it and
    // gives false.
    this.resetTimer = !!before && current.second > before.second;
  }

  private finish = (end: AssessmentEvents['assessment-end']) => {
    this.release();
    void finishAssessment(end, this.assessment?.name ?? end.assessmentSlug);
  };

  /**
   * Counts up even if the run is already paused, so that a play still waiting for its camera
   * notices the newer pause.
   */
  private pause = () => {
    this.pauses++;
    this.isPlaying = false;
    poseLibrary.pauseAssessment();
    void dismissCoachingToasts();
    this.instructions.stopAudio();
  };

  /** With a picture that stands still the seconds would run on, and what was counted until then would be the result. */
  private cameraLost() {
    // Before the start there is no run to pause, so the setup deals with the loss.
    if (!this.assessmentStarted) return this.setup.loseCamera();
    this.isCameraLost = true;
    this.pause();
    void showErrorToast(translate('CAMERA_HAS_STOPPED'));
  }

  /**
   * Without a lost camera this resumes at once. Otherwise it notes the number of pauses, say 3,
   * and waits; if the page was hidden meanwhile the count is 4, and the run stays paused although
   * the camera is back.
   */
  private play = async () => {
    if (this.isCameraLost) {
      const { pauses } = this;
      try {
        // Of two taps, the second one's camera counts.
        if (!(await this.streamVideo())) return;
      } catch (error) {
        console.error('camera still missing', error);
        return void showErrorToast(translate('CAMERA_HAS_STOPPED'));
      }
      // Cleared before the pauses are compared, because the camera does run again: the next play
      // need not ask for it.
      this.isCameraLost = false;
      if (pauses !== this.pauses) return;
    }
    this.isPlaying = true;
    poseLibrary.resumeAssessment();
  };

  /**
   * A run stays paused after the playlist closes. A setup may have become ready behind it, so
   * beginIfReady is called once the flag no longer holds it back.
   */
  private showMusicPlaylist = async () => {
    this.isChoosingMusic = true;
    if (this.assessmentStarted) this.pause();
    else this.instructions.stopAudio();
    await openMusicPlaylistModal('assessments', this.assessmentSlug);
    this.isChoosingMusic = false;
    this.setup.beginIfReady();
  };

  /**
   * The run is paused while the question is open. Cancelling resumes it and confirming ends it;
   * any other way of closing the alert leaves it paused.
   */
  private confirmEndWorkout = async () => {
    this.pause();
    const { role } = await presentAlert({
      header: translate('CONFIRM_END_WORKOUT'),
      message: translate('CONFIRM_END_ASSESSMENT_DESC'),
      buttons: [
        { text: translate('CANCEL'), role: 'resume' },
        { text: translate('END_WORKOUT'), role: 'confirm' },
      ],
    });
    if (role === 'resume') this.play();
    if (role !== 'confirm') return;
    // Unlike finish, this goes straight to the end page without calling finishAssessment.
    this.release();
    await showEndPage(this.assessmentSlug, { assessmentName: this.assessment?.name });
  };

  private renderHeader() {
    const { assessmentStarted, exerciseSlug, isInIframe } = this;
    // Undefined before the first exercise or while the exercises are not loaded; the title then
    // falls back to the assessment's name.
    const exerciseName = exerciseSlug && kvApi.exercises?.get(exerciseSlug)?.name;
    return (
      <ion-header class="ion-no-border">
        <ion-toolbar>
          <ion-buttons slot="start">
            {assessmentStarted ? (
              <ion-button onClick={this.confirmEndWorkout}>{translate('END_WORKOUT_SM')}</ion-button>
            ) : (
              !isInIframe && renderBackButton(`/assessments/${this.assessmentSlug}`)
            )}
          </ion-buttons>
          <ion-title>
            <div class="ion-text-wrap">{exerciseName ?? this.assessment?.name}</div>
          </ion-title>
          <ion-buttons slot="end">
            <span>
              {assessmentStarted &&
                (this.isPlaying
                  ? renderIconButton('pause-circle', translate('PAUSE'), this.pause)
                  : renderIconButton('play-circle', translate('PLAY'), this.play))}
            </span>
            {!isInIframe && renderIconButton('musical-notes', translate('MUSIC'), this.showMusicPlaylist)}
          </ion-buttons>
        </ion-toolbar>
        {this.showMusicPlayer && <kv-music-player />}
      </ion-header>
    );
  }

  private renderRun() {
    // The keys below let Stencil tell the siblings apart, so the timer's element is kept when the
    // continue button comes and goes.
    const { currentSecond, exerciseSlug } = this;
    return (
      <div key="run" class="run">
        <kv-rep-panel count={this.repCount} meters={[this.progressBar]} />
        {exerciseSlug && renderDemoVideo(exerciseSlug)}
        {!this.isPlaying && (
          <ion-button key="go-on" class="go-on" size="large" color="assessment" onClick={this.play}>
            <ion-icon slot="start" name="play" aria-hidden="true" />
            {translate('CONTINUE')}
          </ion-button>
        )}
        <div key="timer" class="timer">
          <kv-progress-arc
            color={currentSecond?.secondType === 'exercise' ? 'var(--color-kv-orange)' : 'var(--ion-color-tertiary)'}
            maxValue={currentSecond?.maxSeconds ?? LEAD_IN_SECONDS}
            value={currentSecond?.second ?? LEAD_IN_SECONDS}
            resetTimer={this.resetTimer}
          />
        </div>
      </div>
    );
  }

  /**
   * The order decides: a failure hides even a started run, and with skipSetup the loading sign
   * stands where the setup would be.
   */
  private renderOverPicture() {
    if (this.hasFailed) return renderUnplayable(this.tryAgain, translate('ASSESSMENT_UNAVAILABLE'));
    if (this.assessmentStarted) return this.renderRun();
    if (this.skipSetup || !this.assessment) return <kv-loading />;
    // The getter collects the equipment anew on each read, so one result is shared by the footer
    // and the card.
    const { equipment } = this;
    return (
      <SetupFooter
        setup={this.setup}
        instructions={this.instructions}
        assessmentSlug={this.assessmentSlug}
        welcomeBackground={this.welcomeBackground}
        equipment={equipment}
        isDetectorLoading={this.isDetectorLoading}
        onNext={this.next}
      >
        {this.setup.currentStep === 'welcome' && equipment.length > 0 && (
          <kv-detail-cards>
            <EquipmentDetailsCard equipment={equipment} optional />
          </kv-detail-cards>
        )}
      </SetupFooter>
    );
  }

  /**
   * PoseView is rendered in each state, so the camera's picture stays in place while what lies
   * over it changes.
   */
  render() {
    return (
      <Host>
        {this.renderHeader()}
        <main>
          <PoseView camera={this.camera} />
          {this.renderOverPicture()}
        </main>
      </Host>
    );
  }
}
