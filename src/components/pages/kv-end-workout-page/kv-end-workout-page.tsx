/*
 * Shows what a workout or camera assessment came to and offers sharing, inviting and a next step.
 * The figures come in as props, the photo and sign-in state from the store, and the title and
 * picture from a lookup that runs beside the first render. The log's save has a life of its own:
 * its state is read again at each render, where it governs the notice and the invitation, and
 * afterwards, where the session is counted and the toast shown. Visitors get a prompt to sign up
 * in place of the ways on.
 */
import { Capacitor } from '@capacitor/core';
import { Component, Element, h, Prop, State } from '@stencil/core';
import { pauseMusic } from '../../../actions/music';
import { forgetEndPhoto, takePhoto } from '../../../actions/photo';
import { checkIfPromptToRateKavora } from '../../../actions/rating-prompt';
import { increaseSessionCount } from '../../../actions/user';
import { AnalyticsEvent, trackEvent } from '../../../global/analytics/analytics';
import type { AssessmentEnd } from '../../../global/assessments/assessment-logs';
import { showEndAssessmentModal } from '../../../global/assessments/assessment-overlays';
import { followAssessmentLogs } from '../../../global/assessments/follow-assessment-logs';
import { attempt } from '../../../global/cloud/attempt';
import { kvApi } from '../../../global/content/content-client';
import { sanitizeHtml } from '../../../global/html/sanitize';
import { endedLog } from '../../../global/media/ended-log';
import { showSubscribeModal } from '../../../global/paywall/paywall';
import { trackSupportEventOnce } from '../../../global/support-chat/support-chat';
import { showErrorToast, showToast } from '../../../global/toast/toast';
import { translate } from '../../../global/translations/translate';
import { showShareSvgModal } from '../../../global/ui/modals';
import { contentName } from '../../../global/workout-logs/log-content';
import { logSaveOf } from '../../../global/workout-logs/log-saves';
import { MINUTES_TO_SAVE, type WorkoutLog } from '../../../global/workout-logs/workout-log';
import { cachedContentImageUrl } from '../../../global/workouts/images';
import { findWorkoutBySlug } from '../../../global/workouts/lookups';
import { accessOf } from '../../../reducers/subscription-rules';
import { appStore, type Dispatched } from '../../../stores/app-store';
import { recentWorkoutLogsStore, workoutsThisWeek } from '../../../stores/recent-workout-logs';
import { uiPreferencesStore } from '../../../stores/ui-preferences';
import {
  EndPage,
  renderEndButton,
  renderInviteButton,
  renderMyKavoraButton,
  renderShareWorkoutButton,
} from '../../shared/media/end-page/end-page';
import { planNextWorkout } from './next-workout-reminder';
import { takeSnapshot } from './snapshot';
import { WorkoutStats } from './workout-stats';

/** What the member has just done, and the ways on. It saves nothing: whoever ended the workout does. */
@Component({
  tag: 'kv-end-workout-page',
  styleUrls: [
    '../../shared/media/end-page/end-page.css',
    '../../shared/assessments/assessment-results/assessment-results.css',
    'kv-end-workout-page.css',
  ],
})
export class KvEndWorkoutPage {
  @Element() host!: HTMLElement;

  @Prop() collectionSlug?: string;
  @Prop() workoutSlug = '';
  @Prop() caloriesBurned = 0;
  @Prop() minutesCompleted = 0;

  /** The title until the workout has been looked up, and when that fails. An address doesn't carry it. */
  @Prop() name?: string;

  /** The log as the opener knows it. Its id leads to the save that the opener began. */
  @Prop() workoutLog?: WorkoutLog;

  /** Both are given after a camera assessment. */
  @Prop() assessmentResult?: AssessmentEnd;
  @Prop() assessmentName?: string;

  @State() workoutName?: string;
  @State() backgroundImage?: string;
  @State() endWorkoutPhoto: string | null = null;
  @State() isPlaying = false;
  @State() isInIframe = false;
  @State() isAuthenticated = false;
  @State() notificationsEnabled = false;

  checkIfPromptToRateKavora!: Dispatched<typeof checkIfPromptToRateKavora>;
  forgetEndPhoto!: Dispatched<typeof forgetEndPhoto>;
  increaseSessionCount!: Dispatched<typeof increaseSessionCount>;
  pauseMusic!: Dispatched<typeof pauseMusic>;
  planNextWorkout!: Dispatched<typeof planNextWorkout>;
  takePhoto!: Dispatched<typeof takePhoto>;

  /**
   * Both flags guard steps that may happen only once for this page. They are plain fields because
   * changing state after a render would cause another one.
   */
  private isCounted = false;
  private isAnnounced = false;
  private releaseStore?: () => void;

  connectedCallback() {
    appStore.mapDispatchToProps(this, {
      checkIfPromptToRateKavora,
      forgetEndPhoto,
      increaseSessionCount,
      pauseMusic,
      planNextWorkout,
      takePhoto,
    });
    this.releaseStore = appStore.mapStateToProps(this, ({ auth, musicPlayer, notifications, photo, ui }) => ({
      endWorkoutPhoto: photo.endWorkoutPhoto,
      isPlaying: musicPlayer.isPlaying,
      isInIframe: ui.isInIframe,
      isAuthenticated: auth.isAuthenticated,
      notificationsEnabled: notifications.notificationsEnabled,
    }));
    // The logs are needed only for comparing an assessment with earlier bests, so an ordinary
    // workout does not follow them.
    if (this.assessmentResult) followAssessmentLogs();
  }

  componentWillLoad() {
    // The photo is kept in the store, so one from an earlier workout would otherwise appear on
    // this page. It is dropped before the first render.
    this.forgetEndPhoto();
    // An assessment may come without its log. A page that is reloaded has only its address, and counts nothing.
    if (this.assessmentName && !this.workoutLog && this.minutesCompleted >= MINUTES_TO_SAVE)
      this.increaseSessionCount();
    // Deliberately not awaited: the page opens with the fallback title and is rendered again when
    // the lookup ends.
    void this.lookUpWorkout();
  }

  componentDidLoad() {
    void trackEvent(AnalyticsEvent.viewed_end_workout_page);
    // This is a single look at the subscription. Changes that arrive while the page is open
    // neither report the limit nor open the paywall.
    const { subscription } = appStore.getStore()!.getState();
    // An allowance must have existed to be used up: 0 left of 3 counts, 0 of 0 does not. Somebody
    // who has access by other means is not reported either.
    const isUsedUp = subscription.freeWorkoutCount > 0 && subscription.freeWorkoutsLeft === 0;
    if (isUsedUp && accessOf({ subscription }) === 'none') void trackSupportEventOnce('free_workout_limit_reached');
    if (subscription.shouldShowPaywall) void showSubscribeModal();
    if (Capacitor.isNativePlatform()) void this.checkIfPromptToRateKavora(recentWorkoutLogsStore.recent);
  }

  /** The save may have ended before this page opens, or end long after. */
  componentDidRender() {
    // A missing or unknown log id gives an empty object, so both conditions below fail and nothing
    // is counted or shown.
    const { state, sessionsBefore } = logSaveOf(this.workoutLog?.id) ?? {};
    // A pending save counts at once, while the toast waits for a written one. A save that goes
    // from pending to written thus counts on the first render and is announced on a later one.
    if (!this.isCounted && (state === 'written' || state === 'pending')) {
      // The flag is set before the dispatch, because the changed store could lead to another
      // render and to counting again.
      this.isCounted = true;
      // The total from before the save goes along, so that a session the backend has already added
      // can be told from one still missing.
      this.increaseSessionCount(sessionsBefore);
    }
    if (!this.isAnnounced && state === 'written') {
      this.isAnnounced = true;
      void showToast({ message: translate('ADDED_TO_KAVORA'), position: 'top', duration: 3000, color: 'dark' });
    }
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  private get endedLog() {
    const { workoutLog, collectionSlug, workoutSlug: slug, minutesCompleted, caloriesBurned: calories } = this;
    // An assessment may lack a log without having been reloaded. Searching by figures is therefore
    // kept to pages that have neither, or the assessment could be matched with another workout's
    // log.
    const isReloaded = !workoutLog && !this.assessmentResult;
    return endedLog(workoutLog?.id, isReloaded ? { collectionSlug, slug, minutesCompleted, calories } : undefined);
  }

  private async lookUpWorkout() {
    const workout = await attempt('ended workout', () => findWorkoutBySlug(this.workoutSlug));
    // A workout found without a name is called unnamed, but one not found leaves this undefined.
    // The title then falls back to the passed name and last to one made from the slug.
    this.workoutName = workout ? workout.name || translate('UNNAMED_WORKOUT') : undefined;
    // Not each kind of workout has a data type, hence the check for the property. The picture is
    // still asked for by slug alone when there is no workout.
    const dataType = workout && 'dataType' in workout ? workout.dataType : undefined;
    this.backgroundImage = await cachedContentImageUrl(this.workoutSlug, dataType);
  }

  private addPhoto = () => {
    kvApi.analytics?.ga.event('workout', 'end-workout-take-photo');
    // Closing the camera is a failure too, so the member hears of none.
    this.takePhoto('end-workout').catch((error) => console.debug('no photo taken', error));
  };

  private shareContent = async () => {
    // The share card is made from the stats as they stand on the page. Without that element the
    // button does nothing.
    const stats = this.host.querySelector<HTMLElement>('#stats-completed');
    if (!stats) return;
    // The snapshot is awaited inside the try block, so a failure there and one in opening the
    // modal both end in the error toast.
    try {
      await showShareSvgModal('kv-completed-session-svg', {
        canvas: await takeSnapshot(stats),
        endWorkoutPhoto: this.backgroundImage,
        customImage: this.endWorkoutPhoto,
      });
    } catch (error) {
      console.error('share card not made', error);
      void showErrorToast();
    }
  };

  render() {
    const { isAuthenticated, isInIframe } = this;
    // The getter searches at each access, so it is read once per render and its id and state
    // belong to the same answer.
    const { id: logId, state: saveState } = this.endedLog;
    // Visitors and children's workouts are given 0 calories further down, which leaves that figure
    // out of the stats altogether.
    const showsCalories = isAuthenticated && this.collectionSlug !== 'kids-workouts';
    return (
      <EndPage
        image={this.backgroundImage}
        photo={this.endWorkoutPhoto}
        startButtons={[
          !isInIframe && renderEndButton('camera', translate('TAKE_PHOTO'), this.addPhoto),
          saveState === 'written' && renderInviteButton(logId),
          this.isPlaying &&
            renderEndButton('/assets/icons/pause-icon.svg', translate('PAUSE_MUSIC'), () => this.pauseMusic()),
        ]}
        endButtons={[
          isAuthenticated && <kv-favorite-button key="heart" slug={this.workoutSlug} location="end-workout-page" />,
          renderEndButton('share-social', translate('SHARE'), this.shareContent),
        ]}
        bottom={
          !isInIframe && (
            <kv-weekly-goal
              label={translate('WORKOUTS_THIS_WEEK')}
              completed={workoutsThisWeek()}
              editable={isAuthenticated}
            />
          )
        }
        saveState={saveState}
        footer={isAuthenticated ? this.renderWaysOn() : this.renderSignUpPrompt()}
      >
        <WorkoutStats
          title={this.assessmentName ?? (this.workoutName || this.name || contentName(this.workoutSlug))}
          minutes={this.minutesCompleted}
          calories={showsCalories ? this.caloriesBurned : 0}
          results={this.assessmentResult?.results}
        />
      </EndPage>
    );
  }

  private renderWaysOn() {
    // The segment is changed by the button's callback and not by rendering, so merely seeing this
    // page leaves the preference alone.
    const chooseSegment = () => (uiPreferencesStore.activeSegment = this.assessmentResult ? 'assessments' : 'workouts');
    return [renderMyKavoraButton(chooseSegment), this.renderFollowUp()];
  }

  private renderFollowUp() {
    // An assessment comes first: its button takes the place of both the reminder and the share
    // button, whatever the notification setting.
    if (this.assessmentResult) {
      return (
        <ion-button key="next" color="assessment" onClick={() => showEndAssessmentModal(this.backgroundImage)}>
          {translate('WHATS_NEXT')}
        </ion-button>
      );
    }
    // A reminder makes sense only with notifications enabled; otherwise the same spot repeats the
    // share action.
    if (!this.notificationsEnabled) return renderShareWorkoutButton(this.shareContent);
    return (
      <ion-button key="schedule" fill="outline" onClick={() => this.planNextWorkout()}>
        <ion-icon slot="start" name="alarm-outline" aria-hidden="true" />
        {translate('SCHEDULE_NEXT_WORKOUT')}
      </ion-button>
    );
  }

  private renderSignUpPrompt() {
    // The phrase contains markup and so has to be set as HTML. Going through sanitizeHtml keeps
    // handlers and scripts in it from reaching the page, and must not be skipped. Inside a frame
    // the prompt stands alone, without the button.
    return [
      <p key="prompt" innerHTML={sanitizeHtml(translate('END_WORKOUT_SIGN_UP_PROMPT'))} />,
      !this.isInIframe && (
        <ion-button key="sign-in" href="/onboarding/profile" color="warning">
          {translate('SIGN_IN')}
        </ion-button>
      ),
    ];
  }
}
