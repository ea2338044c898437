import { Component, h, Listen, Prop, State, Watch } from '@stencil/core';
import { kvApi } from '../../../../global/content/content-client';
import {
  haveOnboardingAnswersChanged,
  type OnboardingAnswers,
  pickRecommendedRow,
  recommendWorkouts,
} from '../../../../global/recommendations/recommend-workouts';
import type { ContentCollection, StudioWorkout } from '../../../../packages/kv-api';
import { appStore } from '../../../../stores/app-store';
import { recentWorkoutLogsStore } from '../../../../stores/recent-workout-logs';
import { getStudioCategory, renderStudioCard } from '../../catalogue/studio-parts/studio-parts';
import { CardRow } from '../../lists/kv-scrollable-row/card-row';

/** A row of classes that suit the member and that they haven't done lately. */
@Component({ tag: 'kv-recommended-studio' })
export class KvRecommendedStudio {
  /** The row's heading. */
  @Prop() collectionsTitle?: string;

  /** Slugs to leave out, such as that of the page which holds the row. */
  @Prop() ignoreWorkoutsInRecommendations: string[] = [];

  @State() user: OnboardingAnswers = {};
  @State() recommendedWorkouts: (StudioWorkout & { recommendedLength?: number })[] = [];

  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ user }) => ({ user }));
    this.recommend();
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  @Watch('user')
  userChanged(user: OnboardingAnswers, previous?: OnboardingAnswers) {
    // The slice also changes with every tap on a heart, which must not shuffle the row.
    const isSameDocument = user.profile === previous?.profile && user.account === previous?.account;
    if (!isSameDocument && haveOnboardingAnswersChanged(user, previous)) this.recommend();
  }

  @Listen('kvApiDataRefresh', { target: 'window' })
  async recommend() {
    const workouts = [...(kvApi.studioWorkouts?.get() ?? [])];
    const collections = (getStudioCategory()?.collections ?? []) as ContentCollection[];
    const ranked = await recommendWorkouts(this.user, workouts, collections, recentWorkoutLogsStore.recent);
    this.recommendedWorkouts = pickRecommendedRow(ranked);
  }

  render() {
    return (
      <CardRow label={this.collectionsTitle}>
        {this.recommendedWorkouts
          .filter(({ slug }) => !this.ignoreWorkoutsInRecommendations.includes(slug))
          .map((workout) => renderStudioCard(workout, 'recommended-studio', workout.recommendedLength))}
      </CardRow>
    );
  }
}
