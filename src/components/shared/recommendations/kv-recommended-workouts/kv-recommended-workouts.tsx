import { Component, Listen, Prop, State, Watch } from '@stencil/core';
import { getAllCollections, getWorkoutLibraryItems } from '../../../../global/catalogue/selectors';
import { kvApi } from '../../../../global/content/content-client';
import {
  haveOnboardingAnswersChanged,
  type OnboardingAnswers,
  pickRecommendedRow,
  recommendWorkouts,
} from '../../../../global/recommendations/recommend-workouts';
import type { ContentItem } from '../../../../packages/kv-api';
import { appStore } from '../../../../stores/app-store';
import { recentWorkoutLogsStore } from '../../../../stores/recent-workout-logs';
import { renderWorkoutRow } from '../workout-row/workout-row';

/** The row of workouts that suit the member's answers, without those they did lately. */
@Component({ tag: 'kv-recommended-workouts' })
export class KvRecommendedWorkouts {
  /** The heading of the row. */
  @Prop() collectionsTitle?: string;

  @State() user!: OnboardingAnswers;
  @State() recommendedWorkouts: ContentItem[] = [];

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
    if (before && haveOnboardingAnswersChanged(user, before)) this.recommend();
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
      const candidates = [...(await getWorkoutLibraryItems()), ...(kvApi.studioWorkouts?.get() ?? [])];
      const { recent } = recentWorkoutLogsStore;
      const ranked = await recommendWorkouts(this.user, candidates, getAllCollections(), recent);
      this.recommendedWorkouts = pickRecommendedRow(ranked);
    } catch (error) {
      console.error('no workouts recommended', error);
    }
  }

  render() {
    return renderWorkoutRow(this.collectionsTitle, this.recommendedWorkouts, 'recommended');
  }
}
