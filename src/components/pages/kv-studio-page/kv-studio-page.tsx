/*
 * Shows one class before it is played, with its picture, its details, the day it was last
 * completed and a button that leads to the player. The class is looked up by its slug at each
 * render, while the picture's address and the last log arrive later and are kept as state, which
 * draws the page again. Sign-in and paywall come from the app store for as long as the page is
 * connected. The window's width and the scroll position decide where the select button stands and
 * whether the footer shows.
 */
import { Component, Host, h, Listen, Prop, State, Watch } from '@stencil/core';
import { trackEvent } from '../../../global/analytics/analytics';
import { isInIframe } from '../../../global/cloud/is-in-iframe';
import { contentOf, findContent } from '../../../global/content/content';
import { PageReads } from '../../../global/pages/page-reads';
import { showSubscribeModal } from '../../../global/paywall/paywall';
import { formatDate } from '../../../global/translations/dates';
import { translate } from '../../../global/translations/translate';
import type { WorkoutLog } from '../../../global/workout-logs/workout-log';
import { getLatestLogForSlug } from '../../../global/workout-logs/workout-log-store';
import { contentImageUrl } from '../../../global/workouts/images';
import { LocalPicture } from '../../../global/workouts/local-picture';
import { collectionRoute, workoutRoute } from '../../../global/workouts/slugs';
import type { StudioWorkout } from '../../../packages/kv-api';
import { appStore } from '../../../stores/app-store';
import { renderNoCollection } from '../../shared/catalogue/collection-frame';
import { studioRoute } from '../../shared/catalogue/studio-parts/studio-parts';
import { WorkoutDetails } from '../../shared/catalogue/workout-details/workout-details';
import { PicturePage, renderShareButton } from '../../shared/page-frames/picture-page/picture-page';

/** On a wide window the select button stands on the picture, on a narrow one in the footer. */
const isWideWindow = () => window.innerWidth >= 576;

/** A class before it is played. */
@Component({ tag: 'kv-studio-page', styleUrl: 'kv-studio-page.css' })
export class KvStudioPage {
  /** Where the class was opened from; it goes into the log. */
  @Prop() collectionSlug!: string;

  /** The class's slug. */
  @Prop() workoutSlug!: string;

  @State() headerBackground?: string;
  @State() lastLog?: WorkoutLog;
  @State() isWide = isWideWindow();
  /**
   * True while the last reported distance below is at least a pixel: 120 hides the footer, 0.4
   * shows it. It starts false, so a narrow window has its footer until a scroll is reported.
   */
  @State() isFooterHidden = false;
  @State() isAuthenticated = false;
  @State() shouldShowPaywall = false;

  private picture = new LocalPicture((address) => (this.headerBackground = address));
  private reads = new PageReads();
  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ auth, subscription }) => ({
      isAuthenticated: auth.isAuthenticated,
      shouldShowPaywall: subscription.shouldShowPaywall,
    }));
    // A watcher doesn't fire for the slug that the page starts with, so the first read is made
    // here.
    this.readLastLog();
  }

  componentDidLoad() {
    trackEvent('viewed_studio_page');
  }

  disconnectedCallback() {
    this.releaseStore?.();
    this.reads.end();
  }

  /**
   * Runs before each render. The promise isn't returned, since Stencil would hold the render back
   * for it; the picture's callback sets headerBackground instead, and that change draws the page
   * again.
   */
  componentWillRender() {
    void this.picture.resolve(contentImageUrl(this.workoutSlug));
  }

  private get studioWorkout() {
    return findContent('studioWorkouts', this.workoutSlug);
  }

  /** A link opens the page before it is known who is signed in, and the class may have been played since it was left. */
  @Watch('workoutSlug')
  @Watch('isAuthenticated')
  @Listen('ionViewWillEnter')
  readLastLog() {
    // Destructuring takes the first log, so an empty result sets lastLog to undefined and clears
    // what an earlier slug had left.
    void this.reads.once(
      'last log',
      () => getLatestLogForSlug(this.workoutSlug, 'workoutLogs'),
      ([log]) => (this.lastLog = log),
    );
  }

  @Listen('resize', { target: 'window' })
  resized() {
    // Stencil renders again only if the value differs, so dragging the window's edge costs a
    // render just when it crosses 576 pixels.
    this.isWide = isWideWindow();
  }

  /** Scrolling ends at a fraction of a pixel on many screens. */
  private scrolled = (_above: number, below: number) => (this.isFooterHidden = below >= 1);

  /**
   * Used on the picture and in the footer, but isWide lets only one of them draw it, so its id
   * stays unique on the page. Behind the paywall there is no href and the tap opens the subscribe
   * modal; otherwise the link leads to the player and the click handler does nothing.
   */
  private renderSelectButton() {
    const { shouldShowPaywall } = this;
    return (
      <ion-button
        id="select-workout-button"
        href={shouldShowPaywall ? undefined : studioRoute(this.collectionSlug, this.workoutSlug, 'player')}
        onClick={() => shouldShowPaywall && showSubscribeModal()}
      >
        {translate('SELECT_WORKOUT')}
      </ion-button>
    );
  }

  /**
   * The two paragraphs have keys so that the second keeps its element when the first appears after
   * the log has been read. The block is hidden, not left out, while there is no class.
   */
  private renderOnPicture() {
    const lastDay = formatDate(this.lastLog?.timestampMillis, 'MMM d, yyyy');
    return (
      <div class="on-picture" hidden={!this.studioWorkout}>
        {this.isWide && this.renderSelectButton()}
        {lastDay && <p key="last" class="last-log">{`${translate('LAST_COMPLETED')}: ${lastDay}`}</p>}
        <p key="kind">
          <ion-icon name="videocam-outline" aria-hidden="true" />
          {translate('STUDIO_WORKOUT_S', 1)}
        </p>
      </div>
    );
  }

  private renderDetails(studioWorkout: StudioWorkout) {
    const { description, instructor } = studioWorkout;
    return (
      <div class="about">
        <WorkoutDetails workout={studioWorkout} />
        <ul>
          {description && <li class="description">{description}</li>}
          <li>
            <ion-icon src="/assets/icons/captions.svg" aria-hidden="true" />
            {translate('SUBTITLES')}: {translate('SUBTITLES_ENGLISH')}
          </li>
          {instructor && (
            <li>
              <ion-icon name="person-outline" aria-hidden="true" />
              {translate('INSTRUCTOR')}: {instructor}
            </li>
          )}
        </ul>
      </div>
    );
  }

  render() {
    // Reading the getter once lets TypeScript narrow the value for renderDetails. The
    // recommendations don't depend on this class being found: they need only a list of studio
    // classes that isn't empty, and they are told to leave out this page's slug.
    const { collectionSlug, workoutSlug, studioWorkout } = this;
    const shareText = translate('CHECK_OUT_WORKOUT', { workoutName: studioWorkout?.name });
    return (
      <Host>
        <PicturePage
          title={studioWorkout?.name}
          image={this.headerBackground}
          backHref={collectionRoute(collectionSlug)}
          buttons={[
            studioWorkout && !isInIframe() && <kv-favorite-button slug={workoutSlug} location="workout-page" />,
            studioWorkout && renderShareButton(workoutRoute(collectionSlug, workoutSlug), shareText),
          ]}
          onPicture={this.renderOnPicture()}
          onScroll={this.scrolled}
        >
          <kv-sign-in-banner />
          <main>
            {studioWorkout
              ? this.renderDetails(studioWorkout)
              : renderNoCollection(studioWorkout, translate('WORKOUT_NOT_AVAILABLE'))}
            {!!contentOf('studioWorkouts')?.length && [
              <kv-collection-divider seriesName={translate('YOU_MAY_ALSO_LIKE')} />,
              <kv-recommended-studio ignoreWorkoutsInRecommendations={[workoutSlug]} />,
            ]}
          </main>
        </PicturePage>
        <ion-footer class="footer-cta" hidden={this.isWide || this.isFooterHidden || !studioWorkout}>
          {!this.isWide && this.renderSelectButton()}
        </ion-footer>
      </Host>
    );
  }
}
