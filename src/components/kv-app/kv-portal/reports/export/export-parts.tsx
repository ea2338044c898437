/*
 * Holds what both export sheets show alike: the column ticks, a progress bar and a failure notice.
 * The ticks live in a shared store, not in the sheet that shows them. Bar and notice are drawn
 * from the sheet's `MemberExport`, and `hasFailed` decides between them, so they don't appear
 * together.
 */
import { type FunctionalComponent, h } from '@stencil/core';
import { translate } from '../../../../../global/translations/translate';
import {
  MEMBER_REPORT_COLUMN_KEYS,
  memberReportColumnsStore,
  tickReportColumn,
} from '../../../../../stores/report-columns';
import { FormSection } from '../../../../shared/inputs/form/form';
import type { MemberExport } from './member-export';

/** A tick box for each column that an export can carry. */
export const ReportColumnPicker: FunctionalComponent = () => (
  <FormSection title={translate('SELECT_COLUMNS_TO_EXPORT')}>
    <div class="kv-report-columns">
      {MEMBER_REPORT_COLUMN_KEYS.map((key) => (
        <ion-checkbox
          key={key}
          labelPlacement="end"
          justify="start"
          checked={memberReportColumnsStore.columns[key].isChecked}
          onIonChange={({ detail }) => tickReportColumn(key, detail.checked)}
        >
          {memberReportColumnsStore.columns[key].name}
        </ion-checkbox>
      ))}
    </div>
  </FormSection>
);

/**
 * Also shown during a save, since `isReady` is false then too.
 */
export const renderExportProgress = ({ isReady, reads }: MemberExport) =>
  !isReady && !reads.hasFailed() && <ion-progress-bar type="indeterminate" aria-label={translate('LOADING')} />;

/**
 * `retry` is handed over without its object, so it has to stay bound to `reads`.
 */
export const renderExportFailure = ({ reads }: MemberExport) =>
  reads.hasFailed() && <kv-load-failed key="failed" onRetry={reads.retry} />;
