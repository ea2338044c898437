/*
 * Loads the newest workouts before the first render and again whenever the content is refreshed,
 * and draws them as one row.
 */
import { Component, h, Listen, State } from '@stencil/core';
import { getNewestWorkouts } from '../../../../global/catalogue/selectors';
import { translate } from '../../../../global/translations/translate';
import type { ContentWorkout } from '../../../../packages/kv-api';
import { renderWorkoutRow } from '../../../shared/recommendations/workout-row/workout-row';

/** The row of the workouts that were released last. */
@Component({ tag: 'kv-new-workouts' })
export class KvNewWorkouts {
  @State() workouts: ContentWorkout[] = [];

  /**
   * Returning the promise makes Stencil hold the first render until the workouts are there.
   */
  componentWillLoad() {
    return this.load();
  }

  @Listen('kvApiDataRefresh', { target: 'window' })
  async load() {
    this.workouts = await getNewestWorkouts();
  }

  render() {
    // With no workouts the whole section goes, heading and label included, so no empty region is
    // announced.
    if (!this.workouts.length) return null;
    return (
      <section aria-label={translate('HOME_NEW_WORKOUTS_LABEL')}>
        {renderWorkoutRow(translate('NEW_WORKOUTS'), this.workouts, 'workout-library')}
      </section>
    );
  }
}
