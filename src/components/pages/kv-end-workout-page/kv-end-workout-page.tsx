import { Component, h, Prop } from '@stencil/core';
import { translate } from '../../../global/translations/translate';
import type { WorkoutLog } from '../../../global/workout-logs/workout-log';
import { searchContent } from '../../../global/workouts/lookups';

/** What the member has just done. */
@Component({ tag: 'kv-end-workout-page', styleUrl: 'kv-end-workout-page.css' })
export class KvEndWorkoutPage {
  @Prop() collectionSlug?: string;
  @Prop() workoutSlug?: string;

  /** The workout's name; an address doesn't carry it. */
  @Prop() name?: string;

  /** Numbers, or their texts from the address. */
  @Prop() caloriesBurned?: number | string;
  @Prop() minutesCompleted?: number | string;

  /** The log of the workout, while it is being saved. */
  @Prop() workoutLog?: WorkoutLog;

  render() {
    const minutes = Number(this.minutesCompleted) || 0;
    const name = this.name ?? (this.workoutSlug && searchContent(this.workoutSlug)?.name);
    return (
      <ion-content>
        <main>
          <ion-icon name="trophy" aria-hidden="true" />
          <h1>{translate('CONGRATS')}</h1>
          <p>{name}</p>
          <dl>
            <div>
              <dt>{translate('MINUTE', minutes)}</dt>
              <dd class="kv-figure">{minutes}</dd>
            </div>
            <div>
              <dt>{translate('CALORIES_BG')}</dt>
              <dd class="kv-figure">{Number(this.caloriesBurned) || 0}</dd>
            </div>
          </dl>
          <ion-button href="/" routerDirection="root" color="warning" expand="block">
            {translate('DONE')}
          </ion-button>
        </main>
      </ion-content>
    );
  }
}
