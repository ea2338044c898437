import { Component, h, Listen, Prop, State, Watch } from '@stencil/core';
import { getAllCollections, getWorkoutLibraryItems } from '../../../../global/catalogue/selectors';
import { kvApi } from '../../../../global/content/content-client';
import { strainsAny } from '../../../../global/recommendations/criteria';
import {
  haveOnboardingAnswersChanged,
  type OnboardingAnswers,
  pickRecommendedRow,
  recommendWorkouts,
} from '../../../../global/recommendations/recommend-workouts';
import { deepEqual } from '../../../../global/utils/records';
import type { ContentItem, StudioWorkout } from '../../../../packages/kv-api';
import { appStore } from '../../../../stores/app-store';
import { recentWorkoutLogsStore } from '../../../../stores/recent-workout-logs';
import { getStudioCollections, renderStudioCard } from '../../catalogue/studio-parts/studio-parts';
import { CardRow } from '../../lists/kv-scrollable-row/card-row';
import { renderWorkoutRow } from '../workout-row/workout-row';

/** The row of workouts and classes that suit the member's answers, without those they did lately. */
@Component({ tag: 'kv-recommended-workouts' })
export class KvRecommendedWorkouts {
  /** The heading of the row. */
  @Prop() collectionsTitle?: string;

  /** Nothing but classes, on the studio's cards. */
  @Prop() classesOnly = false;

  /** Slugs to leave out, such as that of the page which holds the row. */
  @Prop() ignoreWorkoutsInRecommendations: string[] = [];

  @State() user!: OnboardingAnswers;
  @State() recommendedWorkouts: (ContentItem & { recommendedLength?: number })[] = [];

  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ user }) => ({ user }));
  }

  componentWillLoad() {
    return this.recommend();
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  @Watch('user')
  userChanged(user: OnboardingAnswers, before?: OnboardingAnswers) {
    // The slice also changes with every tap on a heart, and with a record that says nothing new: neither shuffles the row.
    if (!before || deepEqual([user.profile, user.account], [before.profile, before.account])) return;
    if (haveOnboardingAnswersChanged(user, before)) this.recommend();
  }

  /** The logs may come after the row, and a workout from the row may just have been played. */
  @Listen('onWorkoutLogsRecentUpdate', { target: 'window' })
  logsChanged() {
    const played = new Set(recentWorkoutLogsStore.recent.map(({ slug }) => slug));
    if (this.recommendedWorkouts.some(({ slug }) => played.has(slug))) this.recommend();
  }

  @Listen('kvApiDataRefresh', { target: 'window' })
  async recommend() {
    try {
      const classes = kvApi.studioWorkouts?.get() ?? [];
      const [workouts, collections] = this.classesOnly
        ? [[], getStudioCollections()]
        : [await getWorkoutLibraryItems(), getAllCollections()];
      const { recent } = recentWorkoutLogsStore;
      const ranked = await recommendWorkouts(this.user, [...workouts, ...classes], collections, recent);
      const isUnfit = strainsAny(this.user.profile?.injuryArea);
      const row = pickRecommendedRow(ranked.filter((workout) => !isUnfit(workout)));
      // Content that comes late often changes nothing here, and would shuffle the row under the member's finger.
      const kept = this.recommendedWorkouts.flatMap(({ slug }) => row.find((workout) => workout.slug === slug) ?? []);
      this.recommendedWorkouts = kept.length === row.length ? kept : row;
    } catch (error) {
      console.error('no workouts recommended', error);
    }
  }

  render() {
    const shown = this.recommendedWorkouts.filter(({ slug }) => !this.ignoreWorkoutsInRecommendations.includes(slug));
    if (!this.classesOnly) return renderWorkoutRow(this.collectionsTitle, shown, 'recommended');
    return (
      <CardRow label={this.collectionsTitle}>
        {shown.map((item) => renderStudioCard(item as StudioWorkout, 'recommended-studio', item.recommendedLength))}
      </CardRow>
    );
  }
}
