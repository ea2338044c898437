/*
 * Shows two yearly graphs built from constants in this module. On connecting, the page also
 * registers a live read of the member's statistics; its callback does nothing, so the graphs do
 * not depend on the result.
 */
import { Component, h } from '@stencil/core';
import { getUserStats } from '../../../actions/user-stats';
import { trackEvent } from '../../../global/analytics/analytics';
import { now } from '../../../global/clock/clock';
import { PageReads } from '../../../global/pages/page-reads';
import type { UserStats } from '../../../global/statistics/user-stats';
import { formatDate } from '../../../global/translations/dates';
import { translate } from '../../../global/translations/translate';
import { appStore, type Dispatched } from '../../../stores/app-store';
import { renderBackToolbar } from '../../shared/page-frames/back-header/back-header';

/**
 * The second number is drawn as the bar's value, the first as its sub-value.
 */
type Month = [assessments: number, repCount: number];

const JANUARY_TO_MAY: Month[] = [
  [1, 12],
  [0, 0],
  [1, 18],
  [2, 19],
  [0, 0],
];

/**
 * Months past the end of the list get [1, 18]: a length of 12 takes five listed months and seven
 * of these, a length of 6 just one.
 */
const sampleMonths = (length: number) => Array.from({ length }, (_, month) => JANUARY_TO_MAY[month] ?? [1, 18]);

const ASSESSMENT_PROGRESS = [
  { name: 'SQUATS', progress: sampleMonths(12) },
  { name: 'RUNNING_IN_PLACE', progress: sampleMonths(6) },
];

/**
 * The highest count sets the top of the scale, 19 for both graphs. The list needs at least one
 * month, since Math.max of nothing is -Infinity.
 */
const renderYear = ({ name, progress }: (typeof ASSESSMENT_PROGRESS)[number]) => (
  <ion-card>
    <kv-year-activity-graph
      year={formatDate(now(), 'yyyy')}
      label={translate(name)}
      yLabel={translate('REP', 2)}
      lineCount={4}
      yMax={Math.max(...progress.map(([, repCount]) => repCount))}
      activityStats={progress.map(([assessments, repCount]) => ({
        value: repCount,
        valueLabel: translate('BEST_REP_COUNT'),
        subValue: assessments,
        subValueLabel: translate('ASSESSMENT_S', 2),
      }))}
    />
  </ion-card>
);

/** A preview, with sample figures, of how a year of assessments could be shown. Nothing links to it yet. */
@Component({ tag: 'kv-assessment-stats', styleUrl: 'kv-assessment-stats.css' })
export class KvAssessmentStats {
  getUserStats!: Dispatched<typeof getUserStats>;

  private reads = new PageReads();

  /**
   * The action is mapped first, because the read registered next takes it from this.getUserStats.
   */
  connectedCallback() {
    appStore.mapDispatchToProps(this, { getUserStats });
    this.reads.forMember(() => this.reads.live<UserStats>('statistics', this.getUserStats, () => {}));
  }

  componentDidLoad() {
    void trackEvent('viewed_assessment_stats_page');
  }

  /**
   * Counterpart of connectedCallback: ends the reads registered there.
   */
  disconnectedCallback() {
    this.reads.end();
  }

  render() {
    return [
      <ion-header>{renderBackToolbar(translate('MY_FITNESS_LEVEL'), '/my-kavora')}</ion-header>,
      <ion-content>
        <main>{ASSESSMENT_PROGRESS.map(renderYear)}</main>
      </ion-content>,
    ];
  }
}
