/*
 * Renders the workouts of a plan as a numbered list and turns taps and swipes into stored
 * completions. With a progress, the badges are buttons and the rows can be swiped; without one,
 * the badges are plain numbers. No state is held here: a toggle writes through the mark functions,
 * and a row changes when the caller renders again with a new progress.
 */
import { h } from '@stencil/core';
import type { PlanProgress } from '../../../global/plans/plan-progress';
import { translate } from '../../../global/translations/translate';
import { sleep } from '../../../global/utils/sleep';
import {
  markCollectionWorkoutCompleted,
  markCollectionWorkoutIncomplete,
} from '../../../global/workout-logs/collection-completions';
import { workoutRoute } from '../../../global/workouts/slugs';
import type { ContentPlan } from '../../../packages/kv-api';

/** How long a swiped row takes to close; it changes only then. */
const CLOSING_MS = 500;

/** The workouts of a plan. Only the active plan has a `progress`: there a swipe or the badge ticks a workout. */
export const renderPlanRows = (plan: ContentPlan, progress?: PlanProgress) => (
  <ol key="workouts">
    {plan.workouts?.map(({ slug, name }, index) => {
      // The done list is read by position, so it has to run parallel to the workouts of the plan.
      const isDone = !!progress?.done[index];
      // Without a progress this compares with undefined, and no row is next.
      const isNext = index === progress?.nextIndex;
      // Goes by position and not by isDone: with nextIndex 3, rows 0, 1 and 2 are passed.
      const isPassed = !!progress && (progress.isFinished || index < progress.nextIndex);
      const toggle = () => (isDone ? markCollectionWorkoutIncomplete : markCollectionWorkoutCompleted)(plan.slug, slug);
      const toggleBySwipe = async ({ target }: Event) => {
        // Closed before the wait, so that the icon and label behind the row do not switch while
        // they are still in sight.
        void (target as Element).closest('ion-item-sliding')?.close();
        await sleep(CLOSING_MS);
        await toggle();
      };
      const toggleLabel = translate('MARK_AS_DONE', { name });

      // The index in the key keeps two rows apart when a plan holds the same workout twice.
      return (
        <li key={`${index}-${slug}`} class={{ next: isNext, passed: isPassed }}>
          {progress ? (
            <button
              type="button"
              class="badge"
              aria-label={`${index + 1} ${toggleLabel}`}
              aria-pressed={String(isDone)}
              onClick={toggle}
            >
              {isDone ? <ion-icon name="checkmark-sharp" aria-hidden="true" /> : index + 1}
            </button>
          ) : (
            <span class="badge">{index + 1}</span>
          )}
          <ion-item-sliding disabled={!progress}>
            <ion-item href={workoutRoute(plan.slug, slug)} detail={!isDone} lines="none">
              <ion-label>{name}</ion-label>
              {isNext && (
                <span slot="end" class="kv-recommended-flag">
                  {translate('UP_NEXT')}
                </span>
              )}
            </ion-item>
            <ion-item-options>
              <ion-item-option aria-label={isDone ? translate('UNDO') : toggleLabel} onClick={toggleBySwipe}>
                <ion-icon slot="icon-only" name={isDone ? 'arrow-undo' : 'checkmark'} aria-hidden="true" />
              </ion-item-option>
            </ion-item-options>
          </ion-item-sliding>
        </li>
      );
    })}
  </ol>
);
