/*
 * Draws one step of the camera setup from the setup's currentStep and keeps no state of its own,
 * so it is up to date only when its parent renders again. A table row supplies the step's texts
 * and audio, while renderContent chooses the picture and the countdown separately. A step without
 * a row, such as ready-to-start, therefore shows the upper part alone.
 */
import { type FunctionalComponent, h } from '@stencil/core';
import { showDataPrivacySheet } from '../../../global/assessments/assessment-overlays';
import { translate } from '../../../global/translations/translate';
import { renderEquipmentIcons } from '../../shared/catalogue/kv-detail-cards/detail-card';
import type { AssessmentSetup, SetupStep } from './assessment-setup';
import { type Instructions, welcomeAudio } from './instructions';

interface AssessmentSetupStep {
  /**
   * Steps listed together share one row, and so one text and one dot.
   */
  slug: SetupStep[];
  /** What the replay button plays. */
  audioSlug: string;
  /**
   * The label and the description are translation keys, translated when the row is drawn.
   */
  label: string;
  description: string;
}

/**
 * A function because the welcome audio depends on the assessment. The order of the rows is the
 * order of the dots: five for seven steps, as the three video steps light the same one.
 */
const ASSESSMENT_SETUP_STEPS = (assessmentSlug: string): AssessmentSetupStep[] => [
  {
    slug: ['welcome'],
    audioSlug: welcomeAudio(assessmentSlug),
    label: 'LETS_GET_STARTED',
    description: 'ASSESSMENT_START_DESC',
  },
  { slug: ['volume'], audioSlug: 'fa-volume-screen', label: 'CHECK_VOLUME', description: 'CHECK_VOLUME_DESC' },
  {
    slug: ['video-prompt', 'video-loading', 'video-error'],
    audioSlug: 'fa-video-screen',
    label: 'VIDEO_ACCESS',
    description: 'VIDEO_ACCESS_DESC',
  },
  {
    slug: ['position-camera'],
    audioSlug: 'fa-camera-setup-screen',
    label: 'POSITION_CAMERA',
    description: 'POSITION_CAMERA_DESC',
  },
  {
    slug: ['walk-into-frame'],
    audioSlug: 'fa-enter-frame-troubleshooting',
    label: 'WALK_INTO_FRAME',
    description: 'WALK_INTO_FRAME_DESC',
  },
];

interface SetupFooterProps {
  setup: AssessmentSetup;
  instructions: Instructions;
  assessmentSlug: string;
  welcomeBackground?: string;
  /** What has to be at hand. */
  equipment: string[];
  isDetectorLoading: boolean;
  onNext: (tap: MouseEvent) => void;
}

/**
 * Steps that fall to the default, such as position-camera, leave the camera's picture uncovered.
 * The last two steps share a case and a key, so the body is not rebuilt when the countdown begins.
 */
function renderPicture({ setup, equipment }: SetupFooterProps) {
  switch (setup.currentStep) {
    case 'welcome':
      return equipment.length > 0 && <div class="equipment">{renderEquipmentIcons(equipment)}</div>;
    case 'volume':
      return <ion-icon key="volume" name="volume-high" aria-hidden="true" />;
    case 'video-prompt':
      return <ion-icon key="prompt" src="/assets/icons/privacy-camera-icon.svg" aria-hidden="true" />;
    case 'video-error':
      return <ion-icon key="error" name="videocam-off" color="danger" aria-hidden="true" />;
    case 'walk-into-frame':
    case 'ready-to-start':
      return <kv-body key="body" aria-hidden="true" />;
    default:
      return undefined;
  }
}

/**
 * With the body in view at ready-to-start, a countdown of 3 shows the number 3 and a countdown of
 * 0 the checkmark. In view at another step also gives the checkmark, out of view gives nothing.
 * The status element itself stays, so that screen readers can announce its changes.
 */
function renderContent(props: SetupFooterProps) {
  const { currentStep, bodyInView, bodyInViewCountDown } = props.setup;
  const isCounting = currentStep === 'ready-to-start' && bodyInView;
  // The address is undefined until the page has resolved the picture, and the image is left out
  // until then.
  const showsWelcome = (currentStep === 'welcome' || currentStep === 'volume') && props.welcomeBackground;
  return (
    <div class={{ 'kv-setup-content': true, 'body-in-view': isCounting }}>
      {showsWelcome && <img key="welcome" class="welcome-background" src={props.welcomeBackground} alt="" />}
      {renderPicture(props)}
      <div key="count-down" class="count-down" role="status">
        {isCounting && bodyInViewCountDown > 0
          ? bodyInViewCountDown
          : bodyInView && <ion-icon name="checkmark-circle" aria-hidden="true" />}
      </div>
    </div>
  );
}

/**
 * The functions are taken off the object and called bare, so Instructions has to provide them in a
 * form that does not depend on the caller's this.
 */
const renderReplayButton = ({ isPlayingAudio, playAudio, stopAudio }: Instructions, audioSlug: string) => (
  <ion-button
    fill="clear"
    size="small"
    color="assessment"
    onClick={() => (isPlayingAudio ? stopAudio() : playAudio(audioSlug))}
  >
    <ion-icon slot="start" name={isPlayingAudio ? 'pause-circle' : 'refresh-circle'} aria-hidden="true" />
    {isPlayingAudio ? translate('PAUSE_INSTRUCTIONS') : translate('REPLAY_INSTRUCTIONS')}
  </ion-button>
);

/** The step of the setup: a picture over the camera's, and under it what to do. */
export const SetupFooter: FunctionalComponent<SetupFooterProps> = (props, children) => {
  const { currentStep } = props.setup;
  // Built once per render and used for both the search and the dots, because the current dot is
  // found by comparing row objects.
  const rows = ASSESSMENT_SETUP_STEPS(props.assessmentSlug);
  const row = rows.find(({ slug }) => slug.includes(currentStep));
  // This step has no Next button: the page's camera reports the body in view to the setup. The
  // detector does that work, so its loading is mentioned here.
  const isWalking = currentStep === 'walk-into-frame';
  // The button stays visible but disabled while the camera starts, so the step cannot be advanced
  // twice.
  const isLoading = currentStep === 'video-loading';

  return (
    <div key="setup" class="setup">
      {renderContent(props)}
      {row && (
        <section class={{ instructions: true, pinned: isWalking }}>
          {renderReplayButton(props.instructions, row.audioSlug)}
          <div aria-live="polite">
            <h1>{translate(row.label)}</h1>
            <p>
              {translate(row.description)}{' '}
              {currentStep === 'video-prompt' && (
                <button type="button" class="learn-more" onClick={showDataPrivacySheet}>
                  {translate('LEARN_MORE')}.
                </button>
              )}
            </p>
            {currentStep === 'video-error' && <p class="failure">{translate('VIDEO_ACCESS_FAILED')}</p>}
            {isWalking && props.isDetectorLoading && <p>{translate('DETECTOR_LOADING')}</p>}
          </div>
          {children}
          <div key="dots" class="dots" aria-hidden="true">
            {rows.map((other) => (
              <span class={{ current: other === row }} />
            ))}
          </div>
          {!isWalking && (
            <ion-button key="next" expand="block" color="assessment" disabled={isLoading} onClick={props.onNext}>
              {translate('NEXT')}
              {isLoading && <ion-spinner slot="end" aria-hidden="true" />}
            </ion-button>
          )}
        </section>
      )}
    </div>
  );
};
