/*
 * Shows the member's statistics as slides, turned by swiping or by the arrows in the header.
 * Connecting maps the store, starts a live read of the statistics and sets up the swipe gesture;
 * disconnecting ends all three. The numbers reach the slides through the user slice of the store,
 * not through the result of the read. The read itself matters for its failure and its retry, while
 * activeIndex is the one piece of state that belongs to the page.
 */
import type { Gesture } from '@ionic/core';
import { Component, Element, h, State } from '@stencil/core';
import { getUserStats } from '../../../actions/user-stats';
import { trackEvent } from '../../../global/analytics/analytics';
import { PageReads } from '../../../global/pages/page-reads';
import type { UserStats } from '../../../global/statistics/user-stats';
import { translate } from '../../../global/translations/translate';
import { createSwipeGesture } from '../../../global/ui/swipe-gesture';
import type { RootState } from '../../../reducers/root-state';
import { appStore, type Dispatched } from '../../../stores/app-store';
import { renderBackToolbar } from '../../shared/page-frames/back-header/back-header';
import { PeriodHeader } from '../../shared/progress/period-header/period-header';
import { SLIDE_COUNT, StatsSlides } from '../../shared/statistics/stats-slides/stats-slides';

/** The member's statistics: one slide at a time on a phone, all four on a wide screen. */
@Component({
  tag: 'kv-user-stats',
  styleUrls: [
    'kv-user-stats.css',
    '../../shared/statistics/stats-slides/stats-slides.css',
    '../../shared/progress/period-header/period-header.css',
  ],
})
export class KvUserStats {
  @Element() el!: HTMLKvUserStatsElement;

  @State() user!: RootState['user'];
  @State() activeIndex = 0;

  getUserStats!: Dispatched<typeof getUserStats>;

  private reads = new PageReads(this);
  /**
   * Kept as a promise because the gesture is created asynchronously and the page may be gone
   * before it is ready.
   */
  private swipe?: Promise<Gesture>;
  private releaseStore?: () => void;

  connectedCallback() {
    // Comes first, because the read below uses this.getUserStats, which does not exist until the
    // action is mapped.
    appStore.mapDispatchToProps(this, { getUserStats });
    this.releaseStore = appStore.mapStateToProps(this, ({ user }) => ({ user }));
    // The callback is empty because render takes the statistics from the mapped user.
    this.reads.forMember(() => this.reads.live<UserStats>('statistics', this.getUserStats, () => {}));
    this.swipe = createSwipeGesture(this.el, this.previous, this.next);
    void this.swipe.then((swipe) => swipe.enable());
  }

  componentDidLoad() {
    void trackEvent('viewed_my_stats_page');
  }

  disconnectedCallback() {
    this.releaseStore?.();
    this.reads.end();
    // Waiting on the same promise also covers a page that leaves early: the gesture is then
    // destroyed once it exists. The handler that enables it was attached earlier, so it runs
    // before this one.
    void this.swipe?.then((swipe) => swipe.destroy());
  }

  /**
   * A swipe can come at either end, where the header has no arrow, so both directions hold the
   * index in range. At index 0 this one stays at 0.
   */
  private previous = () => (this.activeIndex = Math.max(this.activeIndex - 1, 0));

  /**
   * With four slides the last index is 3, and a further swipe gives min(4, 3) = 3.
   */
  private next = () => (this.activeIndex = Math.min(this.activeIndex + 1, SLIDE_COUNT - 1));

  private renderContent() {
    const { user, activeIndex } = this;
    // Failure is tested before loading, as otherwise a read that failed before any statistics
    // arrived would show the spinner without end. It also takes precedence over statistics already
    // in the store.
    if (this.reads.hasFailed()) return <kv-load-failed onRetry={this.reads.retry} />;
    if (!user.userStatsLoaded) return <kv-loading />;
    // The title counts from 1 and the index from 0, so the first slide reads 1. An undefined
    // handler tells the header that there is no slide on that side.
    return [
      <PeriodHeader
        title={`${activeIndex + 1} / ${SLIDE_COUNT}`}
        previous={activeIndex > 0 ? this.previous : undefined}
        next={activeIndex < SLIDE_COUNT - 1 ? this.next : undefined}
      />,
      <div class="window">
        <StatsSlides user={user} activeIndex={activeIndex} />
      </div>,
    ];
  }

  render() {
    return [
      <ion-header>{renderBackToolbar(translate('MY_STATS'), '/my-kavora')}</ion-header>,
      <ion-content>{this.renderContent()}</ion-content>,
    ];
  }
}
