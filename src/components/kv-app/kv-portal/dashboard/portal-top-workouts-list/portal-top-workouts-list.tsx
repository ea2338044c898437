/*
 * Lists the given workouts with picture and name, or shows a note when there are none. The
 * component only counts the rows; the stylesheet can use that number to lay out the columns.
 */
import { Component, h, Prop } from '@stencil/core';
import type { TopWorkout } from '../../../../../global/member-reports/top-workouts';
import { translate } from '../../../../../global/translations/translate';
import { onLogImageError } from '../../../../../global/workouts/images';
import { renderNoData } from '../../../../shared/reports/report-card/no-data';

/** The most popular workouts, in two columns where there is room. */
@Component({ tag: 'portal-top-workouts-list', styleUrl: 'portal-top-workouts-list.css' })
export class PortalTopWorkoutsList {
  @Prop() topTenWorkouts: TopWorkout[] = [];

  render() {
    if (!this.topTenWorkouts.length) return renderNoData('barbell-outline', translate('NO_DATA_AVAILABLE'));
    // Half the entries, rounded up, so that an odd number fits into two columns: 7 workouts give 4
    // rows.
    return (
      <ol style={{ '--rows': String(Math.ceil(this.topTenWorkouts.length / 2)) }}>
        {this.topTenWorkouts.map(({ slug, workout, image }) => (
          <li key={slug}>
            <img src={image} alt="" onError={onLogImageError} />
            {workout.name}
          </li>
        ))}
      </ol>
    );
  }
}
