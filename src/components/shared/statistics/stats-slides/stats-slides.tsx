/*
 * Draws the member's workout statistics as four slides in one strip: week, month, a graph of the
 * year, and all time. The slides are drawn together on each render, and `activeIndex` only marks
 * one as active and sets a style property. The three table slides share one path: columns pair a
 * heading with a set of figures, and `renderFigures` turns them into rows. Nothing is kept here
 * between renders, so the output follows from the properties, today's date and the translations.
 */
import { type FunctionalComponent, h } from '@stencil/core';
import { today } from '../../../../global/clock/clock';
import { toActivityStatsCard } from '../../../../global/statistics/activity-stats-card';
import type { PeriodStats } from '../../../../global/statistics/user-stats';
import { formatNumber } from '../../../../global/translations/numbers';
import { translate } from '../../../../global/translations/translate';
import { countable, roundToTenth } from '../../../../global/utils/numbers';
import type { RootState } from '../../../../reducers/root-state';

/**
 * Must equal the number of `renderSlide` calls below, whose indexes run from 0 to 3.
 */
export const SLIDE_COUNT = 4;

const MOST_DAYS_IN_A_MONTH = 31;

interface StatsSlidesProps {
  user: RootState['user'];
  /** The one slide that a narrow screen shows. */
  activeIndex: number;
  /** Inside another page: no icons, minutes to a tenth everywhere, and all time without this year beside it. */
  isEmbedded?: boolean;
}

type Column = [heading: string, figures: Partial<PeriodStats>];

/**
 * An embedded table ignores `roundMinutes` and keeps tenths: 12.34 minutes on the month slide show
 * as 12.3 there, but as 12 elsewhere.
 */
function renderFigures(columns: Column[], roundMinutes: (minutes: number) => number, isEmbedded?: boolean) {
  // One row reads the same key from every column, so a column must hold its figure under exactly
  // that name. Rounding comes before formatting; calories of 249.6 are formatted as 250.
  const renderRow = (icon: string, label: string, figure: keyof PeriodStats, round = Math.round) => (
    <tr>
      <th scope="row">
        {!isEmbedded && <ion-icon icon={icon} aria-hidden="true" />}
        {label}
      </th>
      {columns.map(([, figures]) => (
        <td class="kv-figure">{formatNumber(round(countable(figures[figure])))}</td>
      ))}
    </tr>
  );
  const minutes = isEmbedded ? translate('MINUTES_COMPLETED') : translate('MINUTES', 2);
  return (
    <table class="figures">
      <thead>
        <tr>
          <td />
          {columns.map(([heading]) => (
            <th scope="col">{heading}</th>
          ))}
        </tr>
      </thead>
      <tbody>
        {renderRow('today-outline', translate('ACTIVE_DAYS'), 'activeDays')}
        {renderRow('/assets/icons/flame.svg', translate('WORKOUTS', 2), 'totalSessions')}
        {renderRow('/assets/icons/workouts.svg', minutes, 'workoutTime', isEmbedded ? roundToTenth : roundMinutes)}
        {renderRow('medical', translate('CALORIE', 2), 'caloriesBurned')}
      </tbody>
    </table>
  );
}

/** Week, month, year and all time, each against what came before. Its page lists stats-slides.css. */
export const StatsSlides: FunctionalComponent<StatsSlidesProps> = ({ user, activeIndex, isEmbedded }) => {
  const { userStats: stats, allTimeStats, userStatsUpdating } = user;
  const weeks: Column[] = [
    [translate('THIS_WEEK'), stats.week],
    [translate('LAST_WEEK'), stats.lastWeek],
  ];
  const months: Column[] = [
    [translate('THIS_MONTH'), stats.month],
    [translate('LAST_MONTH'), stats.lastMonth],
  ];
  const year: Column = [translate('THIS_YEAR'), stats.year];
  // The all-time record calls its minutes `totalWorkoutTime`, while the minutes row reads
  // `workoutTime`, so the value is repeated under that key, after the spread so that it wins.
  // While the record is missing, the column still appears, with undefined figures handed to
  // `countable`.
  const allTime: Column = [translate('ALL_TIME'), { ...allTimeStats, workoutTime: allTimeStats?.totalWorkoutTime }];

  const renderSlide = (index: number, heading: string, content: unknown) => (
    <section class={{ active: index === activeIndex }}>
      <h2>
        {heading}
        {isEmbedded && userStatsUpdating && <ion-spinner aria-hidden="true" />}
      </h2>
      {content}
    </section>
  );
  // The axis ends at 31 because no month can have more active days.
  const graph = (
    <kv-year-activity-graph
      year={String(today().getFullYear())}
      yLabel={translate('ACTIVE_DAYS')}
      yMax={MOST_DAYS_IN_A_MONTH}
      activityStats={stats.yearMonthStats.map(toActivityStatsCard)}
    />
  );
  return (
    <div class="kv-stats-slides" style={{ '--slide': String(activeIndex) }}>
      {renderSlide(0, translate('WEEKLY_STATS'), renderFigures(weeks, roundToTenth, isEmbedded))}
      {renderSlide(1, translate('MONTHLY_STATS'), renderFigures(months, Math.round, isEmbedded))}
      {renderSlide(2, translate('YEARLY_STATS'), graph)}
      {renderSlide(
        3,
        translate('ALL_TIME_STATS'),
        renderFigures(isEmbedded ? [allTime] : [year, allTime], Math.round, isEmbedded),
      )}
    </div>
  );
};
