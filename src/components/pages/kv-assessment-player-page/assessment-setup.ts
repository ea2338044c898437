export type SetupStep =
  | 'welcome'
  | 'volume'
  | 'video-prompt'
  | 'video-loading'
  | 'video-error'
  | 'position-camera'
  | 'walk-into-frame'
  | 'ready-to-start'
  | 'done';

interface SetupServices {
  /** Whether the camera has been started on this device before. */
  wasCameraGranted(): Promise<boolean>;
  /** Fails when it is refused or missing. */
  startCamera(): Promise<unknown>;
  playAudio(path: string): void;
  /** The run would talk over an instruction, or begin unseen. */
  mustWait(): boolean;
  changed(): void;
  /** Called once, when the member stands ready. */
  begin(): void;
}

const COUNT_DOWN_SECONDS = 3;

/** Takes a member from the welcome to standing in front of the camera. */
export class AssessmentSetup {
  bodyInView = false;
  bodyInViewCountDown = COUNT_DOWN_SECONDS;

  private countDown?: ReturnType<typeof setInterval>;
  private isStopped = false;

  constructor(
    public currentStep: SetupStep,
    private readonly services: SetupServices,
  ) {}

  /** The member's NEXT. Steps that wait for the camera or for the body can't be skipped by it. */
  async nextSetupStep() {
    switch (this.currentStep) {
      case 'welcome':
        return this.enter('volume', 'fa-volume-screen');
      case 'volume': {
        const wasGranted = await this.services.wasCameraGranted();
        if (this.currentStep !== 'volume') return;
        return wasGranted ? this.cameraInit() : this.enter('video-prompt', 'fa-video-screen');
      }
      case 'video-prompt':
      case 'video-error':
        return this.cameraInit();
      case 'position-camera':
        this.enter('walk-into-frame', 'fa-enter-frame');
        return this.setBodyInView(this.bodyInView);
    }
  }

  setBodyInView(isInView: boolean) {
    this.bodyInView = isInView;
    clearInterval(this.countDown);
    if (this.isStopped) return;
    this.bodyInViewCountDown = COUNT_DOWN_SECONDS;
    if (isInView && this.currentStep === 'walk-into-frame') this.enter('ready-to-start');
    if (isInView && this.currentStep === 'ready-to-start') this.countDown = setInterval(() => this.tick(), 1000);
    this.services.changed();
  }

  /** The camera that was started is gone. NEXT starts it again. */
  loseCamera() {
    if (this.currentStep !== 'done') this.enter('video-error');
  }

  /** To be called when there is nothing more to wait for, too. */
  beginIfReady() {
    const isReady = this.currentStep === 'ready-to-start' && this.bodyInView && this.bodyInViewCountDown === 0;
    if (!isReady || this.isStopped || this.services.mustWait()) return;
    this.enter('done');
    this.services.begin();
  }

  stop() {
    this.isStopped = true;
    clearInterval(this.countDown);
  }

  private tick() {
    this.bodyInViewCountDown -= 1;
    if (this.bodyInViewCountDown === 0) clearInterval(this.countDown);
    this.services.changed();
    this.beginIfReady();
  }

  private async cameraInit() {
    this.enter('video-loading');
    try {
      await this.services.startCamera();
      this.enter('position-camera', 'fa-camera-setup-screen');
    } catch (error) {
      console.error('error with video access: ', error);
      this.enter('video-error');
    }
  }

  private enter(step: SetupStep, audio?: string) {
    if (this.isStopped) return;
    this.currentStep = step;
    if (audio) this.services.playAudio(audio);
    this.services.changed();
  }
}
