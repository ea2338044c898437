import { h } from '@stencil/core';
import { pushPage } from '../../../../global/routing/go-to';
import { translate } from '../../../../global/translations/translate';

/** For what adds a workout: the second half of a double tap would only bring up the warning that it is there already. */
export const onFirstTap = (add: () => void) => (tap: MouseEvent) => tap.detail <= 1 && add();

interface WorkoutCount<Workout> {
  /** Nothing while there is nothing to search in. */
  found?: readonly Workout[];
  /** How many there are without a search. */
  total: number;
  filterCount: number;
  addAll: (found: readonly Workout[]) => void;
}

/** A picker's count of workouts, beside the filters. Once a search has narrowed them down, a tap adds them all. */
export function renderWorkoutCount<Workout>(
  page: HTMLElement,
  { found, total, filterCount, addAll }: WorkoutCount<Workout>,
) {
  const count = found ? translate('SMART_WORKOUT_COUNT', found.length) : '...';
  return (
    <kv-count-row filterCount={filterCount} onKvOpenFilters={() => pushPage(page, 'kv-workout-filter-page')}>
      <span>
        {found?.length && found.length < total ? (
          <ion-button size="small" fill="outline" onClick={onFirstTap(() => addAll(found))}>
            <ion-icon slot="start" name="add" aria-label={translate('ADD')} />
            {count}
          </ion-button>
        ) : (
          count
        )}
      </span>
    </kv-count-row>
  );
}
