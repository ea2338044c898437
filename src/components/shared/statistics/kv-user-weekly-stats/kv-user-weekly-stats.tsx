/*
 * Loads the member's statistics while the element is connected and draws them as embedded slides.
 * The read is started through a store action, the slides are drawn from the mapped user, and a
 * failed read puts a retry view in their place.
 */
import { Component, h, State } from '@stencil/core';
import { getUserStats } from '../../../../actions/user-stats';
import { PageReads } from '../../../../global/pages/page-reads';
import type { UserStats } from '../../../../global/statistics/user-stats';
import type { RootState } from '../../../../reducers/root-state';
import { appStore, type Dispatched } from '../../../../stores/app-store';
import { StatsSlides } from '../stats-slides/stats-slides';

/** The member's statistics for another page to embed. A narrow screen shows the week alone. */
@Component({ tag: 'kv-user-weekly-stats', styleUrls: ['kv-user-weekly-stats.css', '../stats-slides/stats-slides.css'] })
export class KvUserWeeklyStats {
  @State() user!: RootState['user'];

  /**
   * Unset until mapDispatchToProps fills it in connectedCallback, which therefore comes before the
   * read that uses it.
   */
  getUserStats!: Dispatched<typeof getUserStats>;

  private reads = new PageReads(this);
  private releaseStore?: () => void;

  connectedCallback() {
    appStore.mapDispatchToProps(this, { getUserStats });
    this.releaseStore = appStore.mapStateToProps(this, ({ user }) => ({ user }));
    // The last callback does nothing, because render takes its data from the mapped user.
    this.reads.forMember(() => this.reads.live<UserStats>('statistics', this.getUserStats, () => {}));
  }

  disconnectedCallback() {
    this.releaseStore?.();
    this.reads.end();
  }

  render() {
    if (this.reads.hasFailed()) return <kv-load-failed onRetry={this.reads.retry} />;
    return <StatsSlides user={this.user} activeIndex={0} isEmbedded />;
  }
}
