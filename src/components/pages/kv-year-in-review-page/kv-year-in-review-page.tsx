/*
 * Leads a member through a year's achievements, one card at a time, with arrows, dots and a button
 * for sharing. The store supplies the streak, the step source and the unit of distance, while the
 * figures of the year come from a live read that starts when the page is connected. The first two
 * decide which cards are offered, and `turn` moves among those. The card on the screen and the
 * shared picture draw from the same record of props.
 */
import { Component, Element, h, Prop, State } from '@stencil/core';
import { AnalyticsEvent, trackEvent } from '../../../global/analytics/analytics';
import { leavePage } from '../../../global/pages/leave-page';
import { PageReads } from '../../../global/pages/page-reads';
import { listenYearFigures, type YearFigures } from '../../../global/statistics/compute-user-stats';
import { categoryLabel } from '../../../global/translations/labels';
import { translate } from '../../../global/translations/translate';
import { showConfetti } from '../../../global/ui/confetti';
import { showShareSvgModal } from '../../../global/ui/modals';
import { contentImageUrl } from '../../../global/workouts/images';
import { appStore } from '../../../stores/app-store';
import { renderIconButton } from '../../shared/page-frames/back-header/back-header';
import { renderSharePictureButton } from '../../shared/sharing/share-card/share-picture-button';

/** The cards in their order, each with its heading. */
const HEADINGS = {
  'year-in-review-workouts': () => translate('SHARE_YEAR_IN_REVIEW'),
  'year-in-review-steps': () => translate('CELEBRATE_YOUR_JOURNEY'),
  'year-in-review-category': () => translate('SHARE_YOUR_MILESTONES'),
  'year-in-review-banner': () => translate('CHEERS_TO_PROGRESS'),
};

/**
 * Derived from the headings, so a card added there gets its heading and its dot without a second
 * list. The keys are also the tag names of the elements that draw the cards.
 */
type CardTag = keyof typeof HEADINGS;

/** What a member achieved in one calendar year, card by card. Each can be shared as a picture. */
@Component({ tag: 'kv-year-in-review-page', styleUrl: 'kv-year-in-review-page.css' })
export class KvYearInReviewPage {
  @Element() host!: HTMLElement;

  /** The year to look back on. */
  @Prop() year!: number;

  @State() shownCard: CardTag = 'year-in-review-workouts';
  @State() figures?: YearFigures;
  /**
   * False until the store says otherwise, so the steps card isn't offered to someone without a
   * source of steps.
   */
  @State() hasStepSource = false;
  @State() workoutStreakWeeks = 0;
  @State() distanceUnit = 'miles';

  private reads = new PageReads(this);
  private releaseStore?: () => void;

  /**
   * Runs each time the element is attached, so the subscription and the read begin anew after a
   * disconnect has ended them.
   */
  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ user }) => ({
      hasStepSource: !!user.account?.stepSource,
      workoutStreakWeeks: user.allTimeStats?.workoutStreakWeeks ?? 0,
      distanceUnit: user.profile.distanceUnit,
    }));
    // The read passes its callbacks to `listenYearFigures` as `ears`. Each delivery replaces the
    // figures as a whole, which renders the page again.
    this.reads.forMember(() =>
      this.reads.live<YearFigures>(
        'year',
        (...ears) => listenYearFigures(this.year, ...ears),
        (figures) => (this.figures = figures),
      ),
    );
  }

  /**
   * Runs once, after the first render, unlike `connectedCallback`; attaching the element again
   * brings neither a second burst of confetti nor a second event.
   */
  componentDidLoad() {
    void showConfetti(50);
    void trackEvent(AnalyticsEvent.viewed_year_in_review);
  }

  /**
   * Both the store and the live read would otherwise keep writing to a page that is gone.
   */
  disconnectedCallback() {
    this.releaseStore?.();
    this.reads.end();
  }

  private get cards(): CardTag[] {
    const isOffered: Partial<Record<CardTag, boolean>> = {
      'year-in-review-steps': this.hasStepSource,
      'year-in-review-banner': this.workoutStreakWeeks > 0,
    };
    // String keys keep the order in which they were written, so the headings set the order of the
    // cards. A card without a condition counts as offered, while an explicit `false` stays false
    // under `??`. Without a step source and with a streak of 0, the workouts and the category
    // remain.
    return (Object.keys(HEADINGS) as CardTag[]).filter((card) => isOffered[card] ?? true);
  }

  /** One record for all cards: each takes what it draws. */
  private get cardProps() {
    // Until the figures arrive the empty object keeps the destructuring from throwing, and the
    // cards get zeros. The picture's address is built only when there is a slug.
    const { stats, walked } = this.figures ?? {};
    return {
      year: this.year,
      totalWorkouts: stats?.totalSessions ?? 0,
      totalMinutes: stats?.workoutTime ?? 0,
      averageDuration: stats?.averageDuration ?? 0,
      yearlyStepTotals: walked,
      distanceUnit: this.distanceUnit,
      topCategory: categoryLabel(stats?.mostPopularType),
      mostPopularWorkoutName: stats?.mostPopularWorkoutName,
      mostPopularWorkoutImage: stats?.mostPopularWorkoutSlug && contentImageUrl(stats.mostPopularWorkoutSlug),
      workoutStreakWeeks: this.workoutStreakWeeks,
    };
  }

  /**
   * An arrow function keeps `this` when it is passed as a click handler.
   */
  private close = () => leavePage(this.host, '/my-kavora');

  /** Past either end the review closes. */
  private turn(by: 1 | -1) {
    // Going back from the first card looks up index -1, and going on from the last of four looks
    // up index 4. Both give undefined, which leads to closing.
    const next = this.cards[this.cards.indexOf(this.shownCard) + by];
    if (next) this.shownCard = next;
    else void this.close();
  }

  /**
   * A dot goes straight to its card, without passing through `turn`. Its icon is hidden from
   * screen readers, so the heading serves as its name.
   */
  private renderDot(card: CardTag) {
    const isShown = card === this.shownCard;
    return (
      <ion-button key={card} aria-label={HEADINGS[card]()} onClick={() => (this.shownCard = card)}>
        <ion-icon slot="icon-only" name={isShown ? 'ellipse' : 'ellipse-outline'} aria-hidden="true" />
      </ion-button>
    );
  }

  private renderFooter() {
    return (
      <ion-footer class="ion-no-border">
        <ion-toolbar>
          <ion-buttons slot="start">
            {renderIconButton('arrow-back', translate('GO_BACK'), () => this.turn(-1))}
          </ion-buttons>
          <ion-buttons class="pages">{this.cards.map((card) => this.renderDot(card))}</ion-buttons>
          <ion-buttons slot="end">
            {renderIconButton('arrow-forward', translate('NEXT'), () => this.turn(1))}
          </ion-buttons>
        </ion-toolbar>
        {renderSharePictureButton(() => showShareSvgModal(this.shownCard, this.cardProps))}
      </ion-footer>
    );
  }

  render() {
    // JSX takes a lower-case name for a literal tag, so the variable needs its capital letter for
    // the card's own tag to be used.
    const Card: string = this.shownCard;
    // A failure replaces the card with a retry and allows scrolling. The progress bar shows only
    // while there are neither figures nor a failure, and the footer waits for figures, so nothing
    // can be shared before they are there.
    const hasFailed = this.reads.hasFailed();
    return [
      <ion-header class="ion-no-border">
        <ion-toolbar>
          <h1 aria-live="polite">{HEADINGS[this.shownCard]()}</h1>
          <ion-buttons slot="end">{renderIconButton('close', translate('CLOSE'), this.close)}</ion-buttons>
        </ion-toolbar>
        {!this.figures && !hasFailed && (
          <ion-progress-bar type="indeterminate" aria-label={translate('YEAR_IN_REVIEW')} />
        )}
      </ion-header>,
      <ion-content scrollY={hasFailed}>
        {hasFailed ? (
          <kv-load-failed onRetry={this.reads.retry} />
        ) : (
          <Card class="card" {...this.cardProps} onClick={() => this.turn(1)} />
        )}
      </ion-content>,
      this.figures && this.renderFooter(),
    ];
  }
}
