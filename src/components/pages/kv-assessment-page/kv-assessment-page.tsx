/*
 * Shows what an assessment consists of, when it was last completed, and buttons that begin it. The
 * content is looked up by slug without waiting, while the last log is read through PageReads, on
 * connecting and again whenever the page is entered. The store's paywall flag decides whether a
 * begin button links to the player or opens the subscribe modal. What was opened on connecting,
 * the store mapping and the reads, is ended on disconnecting.
 */
import { Component, Element, Host, h, Listen, Prop, State } from '@stencil/core';
import { trackEvent } from '../../../global/analytics/analytics';
import {
  catalogueExercisesOf,
  findAssessment,
  findAssessmentExercise,
} from '../../../global/assessments/assessment-content';
import { showLearnMore } from '../../../global/assessments/assessment-overlays';
import { followAssessmentLogs } from '../../../global/assessments/follow-assessment-logs';
import { showExercisePreview } from '../../../global/exercises/show-exercise-preview';
import { PageReads } from '../../../global/pages/page-reads';
import { showSubscribeModal } from '../../../global/paywall/paywall';
import { navigationHistory } from '../../../global/routing/navigation-history';
import { updatePageMeta } from '../../../global/routing/page-meta';
import { isPageShown } from '../../../global/routing/shown-page';
import { formatDate } from '../../../global/translations/dates';
import { translate } from '../../../global/translations/translate';
import { getLatestLogForSlug } from '../../../global/workout-logs/workout-log-store';
import { contentImageUrl } from '../../../global/workouts/images';
import { LocalPicture } from '../../../global/workouts/local-picture';
import { collectEquipment } from '../../../global/workouts/workout-facts';
import type { ContentExercise } from '../../../packages/kv-api';
import { type Assessment, exerciseLengthFor } from '../../../packages/pose-library';
import { appStore } from '../../../stores/app-store';
import { renderAssessmentCorner } from '../../shared/assessments/assessment-parts/assessment-parts';
import { renderNoCollection } from '../../shared/catalogue/collection-frame';
import { EquipmentDetailsCard } from '../../shared/catalogue/workout-details/workout-details';
import { PicturePage, renderShareButton } from '../../shared/page-frames/picture-page/picture-page';

/** An assessment before it is taken. */
@Component({ tag: 'kv-assessment-page', styleUrl: 'kv-assessment-page.css' })
export class KvAssessmentPage {
  @Element() el!: HTMLElement;

  @Prop() assessmentSlug!: string;

  /** Nothing while it may be on its way, and null when there is none. */
  @State() assessment?: Assessment | null;
  /**
   * Set together with assessment in loadAssessment, so the two belong to the same lookup.
   */
  @State() exercises: ContentExercise[] = [];
  /** Milliseconds. */
  @State() lastCompletedAt?: number;
  @State() headerBackground?: string;
  @State() shouldShowPaywall = false;

  private picture = new LocalPicture((address) => (this.headerBackground = address));
  private reads = new PageReads();
  /**
   * Used as it stands when the history knows no previous address.
   */
  private backHref = '/assessments';
  private releaseStore?: () => void;

  /**
   * Runs each time the element is attached, and the first time before componentWillLoad. Whatever
   * starts here therefore has its counterpart in disconnectedCallback.
   */
  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ subscription }) => ({
      shouldShowPaywall: subscription.shouldShowPaywall,
    }));
    followAssessmentLogs();
    this.reads.forMember(() => this.readLastLog());
  }

  /**
   * Stencil calls this once per element, so attaching the page again adds no second history entry.
   */
  componentWillLoad() {
    // Not awaited, so the first render doesn't wait for the picture; the callback sets the
    // background later.
    void this.picture.resolve(contentImageUrl(this.assessmentSlug));
    this.loadAssessment();
    // The page's own path goes in first, so that the previous address is asked for as seen from
    // this page.
    navigationHistory.push(location.pathname);
    this.backHref = navigationHistory.getPreviousUrl() ?? this.backHref;
  }

  componentDidLoad() {
    void trackEvent('viewed_assessment_page', { assessmentSlug: this.assessmentSlug });
  }

  disconnectedCallback() {
    this.releaseStore?.();
    this.reads.end();
  }

  @Listen('kvApiDataRefresh', { target: 'window' })
  loadAssessment() {
    this.assessment = findAssessment(this.assessmentSlug);
    this.exercises = catalogueExercisesOf(this.assessment);
    // The refresh event is heard on the window, so it also reaches a page that lies under another
    // one. Such a page updates its content but must not overwrite the title and description of the
    // page on show.
    if (!this.assessment || !isPageShown(this.el)) return;
    const { slug, name, description } = this.assessment;
    updatePageMeta(this.el, {
      href: location.href,
      title: name,
      description: description || translate('JOIN_25_MIL'),
      keywords: [],
      image: contentImageUrl(slug),
      imageAlt: name,
    });
  }

  /** The page waits under the player, and is shown again after the assessment. */
  @Listen('ionViewWillEnter')
  readLastLog() {
    // The first entry of the list is taken. An empty list leaves the time undefined, and the line
    // with the date is not drawn.
    void this.reads.once(
      'last log',
      () => getLatestLogForSlug(this.assessmentSlug, 'workoutLogs'),
      ([log]) => (this.lastCompletedAt = log?.timestampMillis),
    );
  }

  /**
   * The button is drawn twice, on the picture and in the footer. Only the first gets an id, so the
   * id stays unique.
   */
  private renderBeginButton(id?: string) {
    const { assessment, shouldShowPaywall } = this;
    if (!assessment) return undefined;
    // With the paywall there is no href, so a tap only opens the modal. Without it the handler
    // does nothing and the link leads to the player.
    return (
      <ion-button
        id={id}
        class="begin"
        color="assessment"
        href={shouldShowPaywall ? undefined : `/assessments/${assessment.slug}/player`}
        onClick={() => shouldShowPaywall && showSubscribeModal()}
      >
        {translate('BEGIN_ASSESSMENT')}
      </ion-button>
    );
  }

  private renderOnPicture() {
    return [
      <div>
        {this.renderBeginButton('select-workout-button')}
        {this.lastCompletedAt && (
          <p class="last-completed">
            {translate('LAST_COMPLETED')}: {formatDate(this.lastCompletedAt, 'MMM d, yyyy')}
          </p>
        )}
      </div>,
      renderAssessmentCorner(),
    ];
  }

  private renderDetails() {
    const { assessment, exercises } = this;
    if (!assessment) {
      // Undefined means the content may still arrive, so placeholders are shown; null is final and
      // gets the message.
      if (assessment === undefined) return <kv-loading-items image="square" />;
      return renderNoCollection(assessment, translate('ASSESSMENT_NOT_AVAILABLE'));
    }
    // An exercise without an entry of its own in the assessment content passes an empty object to
    // exerciseLengthFor. With four exercises, index 3 is marked as the last item.
    return [
      <div class="about">
        <kv-detail-cards>
          <EquipmentDetailsCard equipment={collectEquipment(exercises)} optional />
        </kv-detail-cards>
        <p>{assessment.description}</p>
        <ion-button size="small" fill="outline" color="assessment" onClick={showLearnMore}>
          <ion-icon slot="start" name="information-circle-outline" aria-hidden="true" />
          {translate('LEARN_MORE')}
        </ion-button>
      </div>,
      <div>
        {exercises.map((exercise, index) => (
          <kv-exercise-item
            exercise={exercise}
            index={index}
            lastItem={index === exercises.length - 1}
            isAssessmentExercise
            assessmentExerciseLength={exerciseLengthFor(findAssessmentExercise(exercise.slug) ?? {})}
            enableLongPress
            onLongPress={() => showExercisePreview(exercise.slug)}
          />
        ))}
      </div>,
    ];
  }

  render() {
    // Missing until the assessment is found. The title then falls back to a general word and the
    // share text to an empty name, while the share address needs only the slug.
    const name = this.assessment?.name;
    const shareText = translate('CHECK_OUT_WORKOUT', { workoutName: name ?? '' });
    return (
      <Host>
        <PicturePage
          title={name ?? translate('ASSESSMENT_S', 1)}
          image={this.headerBackground}
          showDonut={false}
          backHref={this.backHref}
          buttons={renderShareButton(`/assessments/${this.assessmentSlug}`, shareText)}
          onPicture={this.renderOnPicture()}
        >
          <kv-sign-in-banner />
          <main>{this.renderDetails()}</main>
        </PicturePage>
        {this.assessment && <ion-footer class="footer-cta">{this.renderBeginButton()}</ion-footer>}
      </Host>
    );
  }
}
