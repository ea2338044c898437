import { App } from '@capacitor/app';
import { Capacitor } from '@capacitor/core';
import { SplashScreen } from '@capacitor/splash-screen';
import { Component, h, Listen, State, setAssetPath, Watch } from '@stencil/core';
import { watchAuthState } from '../../actions/auth';
import { increaseLaunchCount, setInitialAudioDucking } from '../../actions/local-settings';
import { checkIfMilestoneCompleted } from '../../actions/milestones';
import { checkNotificationsPermission, resetInactivityReminder } from '../../actions/notifications';
import { goOnAfterSignIn } from '../../actions/sign-in-first';
import { initKvWorkout } from '../../actions/workout-player';
import { showPreloadingError } from '../../actions/workout-player-preloading-error';
import { identifyUserProperties, initAmplitude, trackAppOpened, trackEvent } from '../../global/analytics/analytics';
import { sendWatchTranslations } from '../../global/apple-watch/apple-watch';
import { kvApi } from '../../global/content/content-client';
import { publishConsoleFunctions } from '../../global/content/kv-api';
import { showUpdateAvailableToast, waitingWorker } from '../../global/environment/new-version';
import { setLinkSecretsAside } from '../../global/partners/link-secrets';
import { followLinks, goTo } from '../../global/routing/go-to';
import { forgetWaitingPages } from '../../global/routing/outlets';
import type { RouteDetail } from '../../global/routing/route-detail';
import { startRouting } from '../../global/routing/router';
import { findBackQuestion, onPageLeave, onPageShown } from '../../global/routing/shown-page';
import { showOfflineToast } from '../../global/toast/toast';
import { keepPlace } from '../../global/ui/keep-place';
import { whileLoading } from '../../global/ui/loading';
import { closePageOverlays } from '../../global/ui/overlays';
import { uncoverFocus } from '../../global/ui/uncover-focus';
import { within } from '../../packages/kv-api';
import type { AuthState } from '../../reducers/auth';
import { accessOf } from '../../reducers/subscription-rules';
import { appStore, type Dispatched } from '../../stores/app-store';
import { memberOf, whenMemberKnown } from '../../stores/member';
import { loadCookieConsent } from './cookie-consent';
import { deepLinkPath } from './deep-links';
import { listenToAppStateChange, syncHealth } from './listeners/app-state';
import { initExperiments } from './listeners/experiments';
import { closeDialogsByEscape, findBackObstacle } from './listeners/leave-dialog';
import { routeChanged } from './listeners/route-changes';
import { renderRouteTable } from './routes/render-route-table';
import { SafeArea, setupSafeAreaInsets } from './safe-area';
import { type StartedApplication, startApplication } from './start-up';
import { DarkModeListener, StatusBarStyler } from './status-bar';

/** After this long the splash gives way to a sentence; the start goes on behind it. */
const START_PATIENCE_MS = 10_000;

/** A slow line has told by then which content is current. */
const SILENCE_MS = 3000;

// The UI kit loads its icons from "svg/" below this address.
setAssetPath(new URL('/build/app/', window.location.href).href);

const darkMode = DarkModeListener.getInstance();

const isAndroidApp = () => Capacitor.getPlatform() === 'android';

/** The root: starts the application, then holds the router, the page that it shows and the voice of the workouts. */
@Component({
  tag: 'kv-app',
  styleUrls: [
    'styles/visibility.css',
    'styles/loading.css',
    'styles/call-to-action.css',
    'styles/modals.css',
    'styles/lists.css',
    'styles/picture-card.css',
  ],
})
export class KvApp {
  /** Undefined while the application starts. */
  @State() started?: StartedApplication;
  @State() hasFailed = false;

  @State() authLoaded = false;
  @State() isAuthenticated = false;
  @State() areRightsKnown = false;
  @State() kavoraAdmin = false;
  @State() orgPermission: AuthState['orgPermission'] = null;
  @State() orgAdmin: AuthState['orgAdmin'] = null;
  @State() orgOwner: AuthState['orgOwner'] = null;
  @State() curriculumOnly: AuthState['curriculumOnly'] = null;
  /** Whether the member is from before the paid product: they alone have another home. */
  @State() isBeforePaidOnly: boolean | null = null;
  @State() totalSessions: number | undefined;
  @State() preloadError: boolean | null | undefined;

  getAuth!: Dispatched<typeof watchAuthState>;
  resetInactivityReminder!: Dispatched<typeof resetInactivityReminder>;
  setInitialAudioDucking!: Dispatched<typeof setInitialAudioDucking>;
  listenToAppStateChange!: Dispatched<typeof listenToAppStateChange>;
  routeChanged!: Dispatched<typeof routeChanged>;
  initExperiments!: Dispatched<typeof initExperiments>;
  increaseLaunchCount!: Dispatched<typeof increaseLaunchCount>;
  initKvWorkout!: Dispatched<typeof initKvWorkout>;
  checkNotificationsPermission!: Dispatched<typeof checkNotificationsPermission>;
  checkIfMilestoneCompleted!: Dispatched<typeof checkIfMilestoneCompleted>;

  private releaseStore?: () => void;
  private isFirstPageShown = false;
  private isDetourEnding = false;
  private offeredVersion?: ServiceWorker;

  async componentWillLoad() {
    await within(START_PATIENCE_MS, this.start());
    removeLoading();
  }

  /** Ends without `started` when the application can't be used. */
  private async start() {
    try {
      const started = await startApplication();
      this.bindStore();
      startRouting(findBackObstacle);
      setLinkSecretsAside();
      onPageLeave(closePageOverlays);
      // Somebody who signs in at a member's address gets another page there.
      if (Capacitor.isNativePlatform())
        onPageShown(() => StatusBarStyler.getInstance().updateStatusBar(location.pathname));
      closeDialogsByEscape();
      keepPlace();
      uncoverFocus();
      followLinks();
      const { isFramed } = started;
      if (!isFramed) this.getAuth();
      this.initKvWorkout();
      initAmplitude();
      this.checkNotificationsPermission();
      if (!isFramed) this.initExperiments();
      this.started = started;
    } catch (error) {
      console.error('the application did not start', error);
      this.hasFailed = true;
      // Without a network at the first start there is nothing to show. It comes back by itself.
      window.addEventListener('online', () => window.location.reload(), { once: true });
    }
  }

  private bindStore() {
    appStore.mapDispatchToProps(this, {
      getAuth: watchAuthState,
      resetInactivityReminder,
      setInitialAudioDucking,
      listenToAppStateChange,
      routeChanged,
      initExperiments,
      increaseLaunchCount,
      initKvWorkout,
      checkNotificationsPermission,
      checkIfMilestoneCompleted,
    });
    this.releaseStore = appStore.mapStateToProps(this, ({ auth, subscription, user, workoutPlayer }) => ({
      authLoaded: auth.authLoaded,
      isAuthenticated: auth.isAuthenticated,
      areRightsKnown: auth.areRightsKnown,
      kavoraAdmin: auth.kavoraAdmin,
      orgPermission: auth.orgPermission,
      orgAdmin: auth.orgAdmin,
      orgOwner: auth.orgOwner,
      curriculumOnly: auth.curriculumOnly,
      isBeforePaidOnly:
        accessOf({ subscription }) === 'unknown' && !memberOf({ user })
          ? null
          : subscription.source === 'before-paid-only',
      totalSessions: user.allTimeStats?.totalSessions,
      preloadError: workoutPlayer.preloadError,
    }));
  }

  componentDidLoad() {
    // Also after a start that failed: the phone's splash would cover the sentence that says so.
    SplashScreen.hide().catch((error) => console.error('splash error', error));
  }

  componentDidRender() {
    // From now on there are the routes of a member.
    if (this.isDetourEnding) void goOnAfterSignIn();
    this.isDetourEnding = false;
    if (!this.started || this.isFirstPageShown) return;
    this.isFirstPageShown = true;
    this.firstPageShown();
  }

  /** What can wait until the first page stands. */
  private async firstPageShown() {
    App.addListener('appUrlOpen', ({ url }) => void this.openURL(url)).catch((error) =>
      console.error('links from outside are not followed', error),
    );
    // The device may well have a network while none of our services answers.
    void within(SILENCE_MS, kvApi.latestVersions.uiTranslationsVersions).then(
      (versions) => versions || showOfflineToast(),
    );
    this.resetInactivityReminder();
    syncHealth(new Promise(whenMemberKnown));
    sendWatchTranslations();
    window.addEventListener('swUpdate', this.checkForNewVersion);
    // A version that arrived during the start, or during an earlier visit, is not announced again.
    this.checkForNewVersion();
    darkMode.initialize();
    if (isAndroidApp()) {
      await setupSafeAreaInsets().catch((error) => console.error('safe area unknown', error));
    }
    loadCookieConsent();
    void publishConsoleFunctions();
    this.setInitialAudioDucking();
    this.listenToAppStateChange();
    this.countLaunch();
  }

  private countLaunch() {
    this.increaseLaunchCount();
    const { launchCount } = appStore.getState()!.localSettings;
    trackAppOpened().catch((error) => console.debug('opening not counted', error));
    identifyUserProperties({ session_count: launchCount });
    if (launchCount === 1) trackEvent('opened_kavora_first_time');
  }

  async disconnectedCallback() {
    this.releaseStore?.();
    window.removeEventListener('swUpdate', this.checkForNewVersion);
    darkMode.cleanup();
    if (isAndroidApp()) await SafeArea.removeAllListeners();
  }

  @Watch('isAuthenticated')
  memberChanged() {
    forgetWaitingPages();
    this.isDetourEnding = this.isAuthenticated;
  }

  @Watch('preloadError')
  preloadErrorChanged(preloadError?: boolean | null) {
    if (preloadError) showPreloadingError();
  }

  @Watch('totalSessions')
  shouldWeCelebrate(totalSessions?: number, before?: number) {
    this.checkIfMilestoneCompleted(before, totalSessions);
  }

  /** A link from outside, such as a shared workout. One that comes while a workout runs would throw that away. */
  private async openURL(link: string) {
    const path = deepLinkPath(link);
    const ask = path && findBackQuestion();
    if (ask) return ask();
    // A partner's sign-in page that stands already doesn't read its address again, and waits for the code in the link.
    if (!this.isAuthenticated && path?.startsWith(`${location.pathname}?`)) return location.assign(path);
    await whileLoading(async () => {
      if (path) await goTo(path);
    });
  }

  private checkForNewVersion = async () => {
    const newVersion = await waitingWorker();
    if (!newVersion || newVersion === this.offeredVersion) return;
    this.offeredVersion = newVersion;
    void showUpdateAvailableToast();
  };

  @Listen('ionRouteDidChange')
  routeChangedHandler({ detail }: CustomEvent<RouteDetail>) {
    console.debug('route changed', detail);
    this.routeChanged(detail);
  }

  render() {
    if (!this.started) return <ion-app>{renderWait(this.hasFailed)}</ion-app>;
    return (
      <ion-app>
        {renderRouteTable({
          authLoaded: this.authLoaded,
          isAuthenticated: this.isAuthenticated,
          isBeforePaidOnly: this.isBeforePaidOnly,
          areRightsKnown: this.areRightsKnown,
          kavoraAdmin: this.kavoraAdmin,
          orgPermission: this.orgPermission,
          orgAdmin: this.orgAdmin,
          orgOwner: this.orgOwner,
          curriculumOnly: this.curriculumOnly,
          oAuthInitiated: this.started.oAuthInitiated,
        })}
        <ion-router-outlet id="kv-nav" animated />
        <kv-audio />
      </ion-app>
    );
  }
}

/** The splash stands beside the root in the page. */
function removeLoading() {
  document.querySelector('body > kv-loading')?.remove();
}

/** English, since the texts of the interface come with the content. */
const renderWait = (hasFailed: boolean) => (
  <main class="kv-page-message ion-padding" role="alert">
    <ion-icon name="cloud-offline-outline" aria-hidden="true" />
    <h1>{hasFailed ? "Kavora can't start yet" : 'Kavora is still loading'}</h1>
    <p>
      It needs the internet the first time, and room to store workouts on this device. Check your connection, close
      other tabs with Kavora, and try again.
    </p>
    <ion-button onClick={() => window.location.reload()}>Try again</ion-button>
  </main>
);
