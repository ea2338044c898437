/*
 * Builds the table columns for members' figures from a list of descriptions, each saying how to
 * read a number and, for distance, how to convert it. Cells and footers share one renderer, so
 * both treat missing figures and rounding alike.
 */
import { h } from '@stencil/core';
import type { MemberStats } from '../../../../../global/member-reports/report-figures';
import type { ReportMember } from '../../../../../global/member-reports/report-rows';
import { distanceUnitKey, metersToUnit } from '../../../../../global/steps/distances';
import { formatNumber } from '../../../../../global/translations/numbers';
import { translate } from '../../../../../global/translations/translate';
import { countable, sumOf } from '../../../../../global/utils/numbers';
import type { TableColumn } from '../../../../shared/tables/data-table';

/**
 * Keeps the keys of `MemberStats` whose values are numbers, so `stored` can't be given a field
 * that doesn't add up.
 */
type FigureKey = { [Key in keyof MemberStats]: MemberStats[Key] extends number ? Key : never }[keyof MemberStats];

interface Figure {
  key: string;
  header: string;
  read: (member: ReportMember) => number;
  /** From what is stored to what is shown, after summing. */
  convert?: (stored: number) => number;
}

const stored = (key: FigureKey, header: string): Figure => ({ key, header, read: (member) => countable(member[key]) });

const figures = (distanceUnit?: string | null): Figure[] => [
  stored('activeDaysCount', translate('ACTIVE_DAYS')),
  {
    key: 'sessions',
    header: translate('TOTAL_SESSIONS'),
    // Not a stored figure but the sum of two: 3 workouts and 2 meditations make 5 sessions.
    read: ({ workoutCount, meditationCount }) => countable(workoutCount) + countable(meditationCount),
  },
  stored('workoutCount', translate('TOTAL_WORKOUTS')),
  stored('meditationCount', translate('TOTAL_MEDITATIONS')),
  stored('assessmentCount', translate('TOTAL_ASSESSMENTS')),
  stored('learningLibraryViews', translate('TOTAL_CONTENT_VIEWS')),
  stored('activeMinutes', translate('WORKOUT_MINUTES')),
  stored('meditationMinutes', translate('MEDITATION_MINUTES')),
  stored('assessmentMinutes', translate('TOTAL_ASSESSMENT_MINUTES')),
  stored('learningLibraryMinutes', translate('CONTENT_MINUTES')),
  stored('stepCount', translate('STEPS')),
  {
    ...stored('distanceMeters', `${translate('DISTANCE')} (${translate(distanceUnitKey(distanceUnit))})`),
    convert: (meters) => metersToUnit(meters, distanceUnit),
  },
];

const TO_A_TENTH = { maximumFractionDigits: 1 };

/**
 * One field stands for all: without a finite `activeDaysCount`, each figure cell of that member is
 * a placeholder.
 */
const hasFigures = (member: ReportMember) => Number.isFinite(member.activeDaysCount);

/** The columns of figures, closed by the sums over `totalsOf`. Figures that aren't there yet show as bars. */
export const figureColumns = (distanceUnit?: string | null, totalsOf?: ReportMember[]): TableColumn<ReportMember>[] =>
  figures(distanceUnit).map(({ key, header, read, convert = Number }) => {
    // A single member without figures turns the whole sum into a placeholder, so a partial total
    // isn't shown as if it were complete. The conversion follows the sum, and the rounding comes
    // last.
    const renderSum = (members: ReportMember[]) =>
      members.every(hasFigures) ? (
        formatNumber(convert(sumOf(members, read)), TO_A_TENTH)
      ) : (
        <span class="placeholder" />
      );
    // Sorting uses the unconverted number, so rows are ordered by meters whichever unit is
    // displayed.
    return {
      key,
      header,
      isFigure: true,
      sortValue: read,
      cell: (member) => renderSum([member]),
      footer: totalsOf && renderSum(totalsOf),
    };
  });
