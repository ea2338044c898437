/*
 * Shows a member's workouts of a chosen period as cards and pages of logs, and exports what is on
 * the screen as a PDF. A new `dateRange` clears the old figures and starts a live read. Its
 * answers pass from `latest` to `summary`, which draws the cards, and a frame later to `listed`,
 * which draws the logs. An export holds back newer answers until it is done, then shows the
 * latest.
 */
import { Component, Element, h, Prop, State, Watch } from '@stencil/core';
import { chooseReportDateRange } from '../../../global/date-range/choose-date-range';
import { dateRangesEqual, lastFullWeekRange, type ReportDateRange } from '../../../global/date-range/date-range';
import { formatDateRangeShort, formatDateRangeTitle } from '../../../global/date-range/format-date-range';
import { PageReads } from '../../../global/pages/page-reads';
import { downloadOrSharePdf } from '../../../global/share/download-or-share';
import { formatNumber } from '../../../global/translations/numbers';
import { translate } from '../../../global/translations/translate';
import { confirmAction, showAlert } from '../../../global/ui/alert';
import { countable, roundToTenth } from '../../../global/utils/numbers';
import { logDisplayName, logTimeText } from '../../../global/workout-logs/log-content';
import type { WorkoutLog } from '../../../global/workout-logs/workout-log';
import { appStore } from '../../../stores/app-store';
import { renderBackToolbar, renderIconButton } from '../../shared/page-frames/back-header/back-header';
import { renderLogPlaceholders } from '../../shared/progress/log-placeholders/log-placeholders';
import { ReportCard } from '../../shared/reports/report-card/report-card';
import { listenSummary, logPageTitle, type Summary } from './summary';
import { buildSummaryPdf } from './summary-pdf';

/** On a narrower screen the export is slow and the cards stand one above the other, so it asks first. */
const WIDE_SCREEN_PX = 600;

const confirmExport = () =>
  confirmAction({
    header: translate('EXPORT_PDF_ALERT_HEADER'),
    message: translate('EXPORT_PDF_ALERT_MESSAGE'),
    confirm: translate('CONTINUE'),
  });

/**
 * Read out in place of the row's own content, so name, minutes and time have to be in it.
 */
const describeLog = (log: WorkoutLog) =>
  translate('LOG_ROW_LABEL', {
    name: logDisplayName(log),
    minutes: formatNumber(roundToTenth(countable(log.minutesCompleted))),
    date: logTimeText(log),
  });

/**
 * `index` counts from zero, while the spoken label counts from one. The class `log-list` is what
 * the export looks for.
 */
const renderLogPage = (logs: WorkoutLog[], index: number) => (
  <ReportCard title={logPageTitle(index)}>
    {/* biome-ignore lint/a11y/useSemanticElements: the rows are components, which a list element doesn't take */}
    <div
      id={`workout-logs-list-${index}`}
      class="log-list"
      role="list"
      aria-label={translate('LOG_LIST_LABEL', { page: index + 1 })}
    >
      {logs.map((log) => (
        <kv-workout-log-item
          key={String(log.id)}
          role="listitem"
          aria-label={describeLog(log)}
          log={log}
          lastItem={log === logs.at(-1)}
        />
      ))}
    </div>
  </ReportCard>
);

/** What the member did in a period of their choice, on the screen and as a PDF. */
@Component({
  tag: 'kv-my-workouts-summary-page',
  styleUrls: ['kv-my-workouts-summary-page.css', '../../shared/reports/report-card/report-card.css'],
})
export class KvMyWorkoutsSummaryPage {
  @Element() el!: HTMLKvMyWorkoutsSummaryPageElement;

  /** The period that is shown. */
  @Prop({ mutable: true }) dateRange: ReportDateRange = lastFullWeekRange();

  @State() firstName: string | null | undefined;
  @State() lastName: string | null | undefined;
  /** Nothing while the period loads. */
  @State() summary?: Summary;
  /** The summary whose logs are drawn too. They follow its figures by a frame, being most of the work. */
  @State() listed?: Summary;
  /**
   * While set, newer answers wait, the period can't be changed from here, and a second export
   * doesn't start.
   */
  @State() pdfExporting = false;

  /** What the cloud has by now. */
  private latest?: Summary;

  private reads = new PageReads(this);
  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ user: { profile } }) => ({
      firstName: profile.firstName,
      lastName: profile.lastName,
    }));
    // Stencil doesn't call a watcher for the first value of a prop, so the first load is started
    // by hand.
    this.loadRange();
  }

  componentDidRender() {
    // Runs after each render, and stops once both are the same. If a newer summary comes before
    // the timer fires, the older one is listed first, and the render that follows sees the
    // difference and schedules again.
    const { summary } = this;
    // A task that a frame starts runs when that frame has been painted.
    if (summary !== this.listed) requestAnimationFrame(() => setTimeout(() => (this.listed = summary)));
  }

  disconnectedCallback() {
    this.releaseStore?.();
    this.reads.end();
  }

  @Watch('dateRange')
  loadRange() {
    // The three are dropped together: `summary` brings back the progress bar, `listed` empties the
    // rows and so disables the export, and `latest` must not bring back the former period.
    this.reads.forMember((uid) => {
      const { dateRange } = this;
      this.latest = undefined;
      this.summary = undefined;
      this.listed = undefined;
      this.reads.live<Summary>(
        'summary',
        (...ears) => listenSummary(uid, dateRange, ...ears),
        (summary) => {
          this.latest = summary;
          this.showLatest();
        },
      );
    });
  }

  /** The PDF is drawn from the screen, which must stay as it is until then. */
  private showLatest() {
    if (!this.pdfExporting) this.summary = this.latest;
  }

  /** While newer ones are drawn, the former stay: without rows the list would lose its place. */
  private get logPages() {
    return this.listed?.logPages ?? [];
  }

  /**
   * Missing or empty names are left out, so that joining them leaves no stray space or hyphen.
   */
  private get names() {
    return [this.firstName, this.lastName].filter(Boolean);
  }

  private changeRange = async () => {
    if (this.pdfExporting) return;
    const range = await chooseReportDateRange(this.dateRange, { noLimit: true });
    // An equal range is a new object all the same, and assigning it would set off the watcher and
    // load everything again.
    if (!dateRangesEqual(range, this.dateRange)) this.dateRange = range;
  };

  private exportPdf = async () => {
    // A screen of exactly 600 pixels counts as wide and isn't asked. Declining ends here, before
    // the flag is set.
    if (this.pdfExporting || (innerWidth < WIDE_SCREEN_PX && !(await confirmExport()))) return;
    this.pdfExporting = true;
    try {
      const period = formatDateRangeShort(this.dateRange);
      const parts = [...this.el.querySelectorAll<HTMLElement>('.cards-wrapper, .log-list')];
      // The parts come in document order, with the cards first. With two lists the subtitles are
      // none, `logPageTitle(0)` and `logPageTitle(1)`, the same titles as on the screen.
      const pages = parts.map((content, index) => ({ content, subtitle: index ? logPageTitle(index - 1) : undefined }));
      const pdf = await buildSummaryPdf(this.names.join(' '), period, pages);
      // Of a page that was left meanwhile, parts are missing.
      if (this.el.isConnected) await downloadOrSharePdf(pdf, [...this.names, period].join('-'));
    } catch (error) {
      // Building and sharing both end up here when they fail. The alert is spared a member who has
      // left the page.
      console.error('Error exporting PDF:', error);
      if (this.el.isConnected) void showAlert(translate('EXPORT_PDF_ERROR'));
    }
    // Reached after success and failure alike. The flag has to fall first, since `showLatest` does
    // nothing while it is set.
    this.pdfExporting = false;
    this.showLatest();
  };

  /**
   * The export stays disabled until the rows are drawn, because the PDF is made from them.
   */
  private renderHeader() {
    const { pdfExporting } = this;
    const title = (
      <span>
        <span class="kv-visually-hidden">{translate('MY_WORKOUTS_SUMMARY')}</span>
        {this.names.join(' ')} <small>{formatDateRangeShort(this.dateRange)}</small>
      </span>
    );
    return renderBackToolbar(title, '/my-kavora', [
      renderIconButton('calendar-outline', translate('CHANGE_DATE_RANGE'), this.changeRange),
      <ion-button
        class="export"
        fill="outline"
        size="small"
        color="primary"
        aria-label={translate('EXPORT_SUMMARY_LABEL')}
        disabled={pdfExporting || !this.logPages.length}
        onClick={this.exportPdf}
      >
        {pdfExporting ? (
          <ion-spinner slot="start" />
        ) : (
          <ion-icon slot="start" name="download-outline" aria-hidden="true" />
        )}
        <span>{pdfExporting ? translate('DOWNLOADING') : translate('EXPORT_PDF')}</span>
      </ion-button>,
    ]);
  }

  /**
   * A failure goes before the loading state, as a read that failed may have left no summary. No
   * members means no workouts in the period, and the offer to change it takes the place of the
   * cards.
   */
  private renderSummary() {
    if (this.reads.hasFailed()) return <kv-load-failed onRetry={this.reads.retry} />;
    if (!this.summary) {
      return [
        <ion-progress-bar type="indeterminate" aria-label={translate('MY_WORKOUTS_SUMMARY')} />,
        <ReportCard title={logPageTitle(0)}>{renderLogPlaceholders()}</ReportCard>,
      ];
    }
    const { members, walked } = this.summary;
    if (!members.length) {
      return (
        <kv-zero-state labelText={translate('NO_WORKOUTS_MATCH')} labelSubtext={formatDateRangeTitle(this.dateRange)}>
          <ion-icon slot="icon" name="calendar-outline" aria-hidden="true" />
          <ion-button slot="button" fill="outline" onClick={this.changeRange}>
            {translate('CHANGE_DATE_RANGE')}
          </ion-button>
        </kv-zero-state>
      );
    }
    // Right after loading, `logPages` is still empty, so the cards stand alone for a moment.
    return [
      <section key="cards" class="cards-wrapper" tabindex="0" aria-label={translate('SUMMARY_CARDS_LABEL')}>
        <kv-my-workouts-summary-cards dateRange={this.dateRange} members={members} walked={walked} />
      </section>,
      this.logPages.map(renderLogPage),
    ];
  }

  render() {
    return [
      <ion-header>{this.renderHeader()}</ion-header>,
      <ion-content>
        <div class={{ summary: true, exporting: this.pdfExporting }}>{this.renderSummary()}</div>
      </ion-content>,
    ];
  }
}
