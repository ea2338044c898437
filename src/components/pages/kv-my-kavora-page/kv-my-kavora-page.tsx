/*
 * Frames the member's progress page: a header with photo and name, the streak, the year in review
 * in its season, and one of three segments. Connecting maps the user from the app store and starts
 * live reads of stats and steps, which go into shared stores instead of this component's state.
 * The segment shown comes from a shared store as well. The header's buttons change the photo or
 * open the options sheet.
 */
import { Component, Element, h, Listen, State } from '@stencil/core';
import { takePhoto } from '../../../actions/photo';
import { trackEvent } from '../../../global/analytics/analytics';
import { resolveLocalMediaUrl } from '../../../global/cloud/device-services';
import { assetsBaseUrl } from '../../../global/deployment/deployment';
import { sanitizeHtml } from '../../../global/html/sanitize';
import { PageReads } from '../../../global/pages/page-reads';
import { pushPage } from '../../../global/routing/go-to';
import { navigationHistory } from '../../../global/routing/navigation-history';
import { listenRecentStepLogs } from '../../../global/steps/step-log-queries';
import { translate } from '../../../global/translations/translate';
import { applyScrollAwayHeader } from '../../../global/ui/scroll-away-header';
import type { RootState } from '../../../reducers/root-state';
import { appStore, type Dispatched, getUserFullName } from '../../../stores/app-store';
import { followMemberStats } from '../../../stores/follow-member-stats';
import { stepStore } from '../../../stores/steps';
import { uiPreferencesStore } from '../../../stores/ui-preferences';
import { renderIconButton } from '../../shared/page-frames/back-header/back-header';
import { renderMenuButton } from '../../shared/page-frames/menu-header/menu-header';
import { showHubOptions } from './hub-options';
import { getStreak, getYearInReviewYear } from './hub-rules';

const STOCK_IMAGE = `${assetsBaseUrl}/images/challenges/kv-light-blue.jpg`;

type Segment = typeof uiPreferencesStore.activeSegment;

/** The member's progress: their streak, and their workouts, steps or assessments. */
@Component({ tag: 'kv-my-kavora-page', styleUrl: 'kv-my-kavora-page.css' })
export class KvMyKavoraPage {
  @Element() el!: HTMLKvMyKavoraPageElement;

  /**
   * `render` takes it apart without a check, so the store has to have filled it by then.
   */
  @State() user!: RootState['user'];
  /**
   * The stock image, missing until its URL is resolved; it shows where the member has no photo.
   */
  @State() headerBackground?: string;

  /**
   * Has no value of its own: `mapDispatchToProps` puts it here, and `changePhoto` depends on that.
   */
  takePhoto!: Dispatched<typeof takePhoto>;

  private reads = new PageReads();
  private releaseStore?: () => void;

  /**
   * What is started here is released in `disconnectedCallback`, and started anew if the page is
   * connected again.
   */
  connectedCallback() {
    appStore.mapDispatchToProps(this, { takePhoto });
    this.releaseStore = appStore.mapStateToProps(this, ({ user }) => ({ user }));
    void resolveLocalMediaUrl(STOCK_IMAGE).then((url) => (this.headerBackground = url));
    this.reads.forMember(() => {
      // They arrive in `memberStatsStore`, which also says when they don't.
      this.reads.live('months', followMemberStats, () => {});
      // Goes to the shared store, so that other components can read the steps without a read of
      // their own.
      this.reads.live('steps', listenRecentStepLogs, (logs) => (stepStore.stepLogs = logs));
    });
  }

  disconnectedCallback() {
    this.releaseStore?.();
    this.reads.end();
  }

  /**
   * Ionic sends this on each entry, also when the member comes back to a page that was kept in the
   * document, where `connectedCallback` wouldn't run. So visits are counted here.
   */
  @Listen('ionViewWillEnter')
  noteVisit() {
    void trackEvent('viewed_my_kavora_page');
    navigationHistory.push('/my-kavora');
  }

  /** Closing the camera counts as a failure. */
  private changePhoto = () => this.takePhoto('profile').catch((error) => console.debug('no photo taken', error));

  /**
   * Outside the season there is no year and no button. The year on the button is the one handed to
   * the page: on 10 January 2026 both say 2025.
   */
  private renderYearInReview() {
    const year = getYearInReviewYear();
    if (!year) return null;
    const open = () => pushPage(this.el, 'kv-year-in-review-page', { year });
    return (
      <ion-button key="year" class="ion-text-wrap" onClick={open}>
        {translate('SEE_MY_YEAR_IN_REVIEW', { year })}
        <ion-icon slot="end" name="arrow-forward" aria-hidden="true" />
      </ion-button>
    );
  }

  /**
   * Just the active segment is in the document. Switching away disconnects the former one, which
   * ends its reads, and coming back makes it load again. The buttons' values must match the names
   * compared below, since the chosen value is stored as it comes.
   */
  private renderSegments() {
    const { activeSegment } = uiPreferencesStore;
    return [
      <ion-segment
        key="segments"
        mode="ios"
        value={activeSegment}
        onIonChange={({ detail }) => (uiPreferencesStore.activeSegment = detail.value as Segment)}
      >
        <ion-segment-button mode="ios" value="workouts">
          {translate('WORKOUTS', 2)}
        </ion-segment-button>
        <ion-segment-button mode="ios" value="steps">
          {translate('STEPS')}
        </ion-segment-button>
        <ion-segment-button mode="ios" value="assessments">
          {translate('ASSESSMENT_S', 2)}
        </ion-segment-button>
      </ion-segment>,
      activeSegment === 'workouts' && <kv-hub-workouts />,
      activeSegment === 'steps' && <kv-user-step-stats />,
      activeSegment === 'assessments' && <kv-hub-assessments />,
    ];
  }

  /**
   * An empty photo or name falls back like a missing one. Without stats the streak is an empty
   * string and its line is left out. The wording is set as HTML, hence `sanitizeHtml` on the way
   * in.
   */
  render() {
    const { profile, allTimeStats } = this.user;
    const name = getUserFullName() || translate('MY_KAVORA');
    const image = profile.photo || this.headerBackground;
    const streak = getStreak(allTimeStats);
    return [
      <kv-scroll-away-header headerBackground={image}>
        <ion-toolbar>
          <ion-buttons slot="start">{renderMenuButton()}</ion-buttons>
          <ion-title>{name}</ion-title>
          <ion-buttons slot="end">
            {renderIconButton('camera-outline', translate('CHANGE_PROFILE_PHOTO'), this.changePhoto)}
            {renderIconButton('ellipsis-horizontal', translate('OPTIONS'), () => showHubOptions(this.el, this.user))}
          </ion-buttons>
        </ion-toolbar>
      </kv-scroll-away-header>,
      <ion-content scrollEvents onIonScroll={({ detail }) => applyScrollAwayHeader(this.el, detail.scrollTop)}>
        <kv-scroll-away-content
          class={{ 'has-photo': !!profile.photo }}
          headerBackground={image}
          altText={translate('MY_KAVORA_STATS')}
        >
          <h1>{name}</h1>
          {streak && (
            <p class="streak">
              <ion-icon name="flame" aria-hidden="true" />
              <span innerHTML={sanitizeHtml(streak)} />
            </p>
          )}
        </kv-scroll-away-content>
        <div class="hub">
          {this.renderYearInReview()}
          {this.renderSegments()}
        </div>
      </ion-content>,
    ];
  }
}
