/*
 * Shows the dashboard's export sheet, with a period, a report name and columns to choose. The
 * period is picked in a popover that reports straight to `MemberExport.choose`; this starts the
 * read and renders the sheet again, with the export button disabled until the figures match.
 * Unlike its sibling for a single report, the component keeps no state of its own and has no
 * presets.
 */
import { Component, Host, h, Prop } from '@stencil/core';
import type { ReportDateRange } from '../../../../../global/date-range/date-range';
import { formatDateRangeShort } from '../../../../../global/date-range/format-date-range';
import { memberReportName } from '../../../../../global/member-reports/download-member-report';
import type { ReportMember } from '../../../../../global/member-reports/report-rows';
import type { LoadedOrganization } from '../../../../../global/organizations/organization';
import { showDateRangePopover } from '../../../../../global/organizations/report-overlays';
import { translate } from '../../../../../global/translations/translate';
import { FormSection, TextField } from '../../../../shared/inputs/form/form';
import { ReportColumnPicker, renderExportFailure, renderExportProgress } from './export-parts';
import { MemberExport } from './member-export';

/** The dashboard's export of all members. */
@Component({
  tag: 'portal-export-member-report-select',
  styleUrls: ['export-parts.css', '../../../../shared/inputs/form/form.css'],
})
export class PortalExportMemberReportSelect {
  /**
   * `MemberExport` reads the three props from this instance whenever it needs them, so their names
   * must fit its `ExportSheet`.
   */
  @Prop() org!: LoadedOrganization;
  /**
   * The period to begin with. A choice made in the sheet is kept in `MemberExport` and leaves this
   * prop as it is.
   */
  @Prop() dateRange!: ReportDateRange;

  /** The members with their figures for `dateRange`. */
  @Prop() inputData: ReportMember[] = [];

  /**
   * It gets the component itself, both to read the props and to render again after a change or
   * find the element to close.
   */
  private export: MemberExport = new MemberExport(this);

  /**
   * Nothing else ends the reads when the sheet is taken from the document.
   */
  disconnectedCallback() {
    this.export.reads.end();
  }

  render() {
    // `choose` and `close` are taken off their object here, which works because they are arrow
    // functions. `range` and `isReady` are getters, read once for this render.
    const { range, isReady, choose, close } = this.export;
    // A suggestion that changes with the period. Once the administrator has typed a name, that one
    // stays, whatever period follows.
    const filename = memberReportName(this.org, range);
    return (
      <Host>
        <ion-header>
          <ion-toolbar>
            <ion-title>
              <div>{`${this.org.name ?? ''} ${translate('MEMBER_REPORT')}`}</div>
              <div class="kv-portal-subtitle">{formatDateRangeShort(range)}</div>
            </ion-title>
          </ion-toolbar>
          {renderExportProgress(this.export)}
        </ion-header>
        <ion-content>
          <div class="kv-form">
            <FormSection title={translate('DATE_RANGE')}>
              <ion-item button detail={false} onClick={(tap) => showDateRangePopover('bottom', tap, range, choose)}>
                <ion-label>{formatDateRangeShort(range)}</ion-label>
                <ion-icon slot="end" name="calendar-outline" aria-hidden="true" />
              </ion-item>
              {renderExportFailure(this.export)}
            </FormSection>
            <FormSection>
              <TextField label={translate('REPORT_NAME')} {...this.export.nameField(filename)} />
            </FormSection>
            <ReportColumnPicker />
          </div>
        </ion-content>
        <ion-footer>
          <ion-toolbar>
            <div class="kv-export-buttons">
              <ion-button fill="outline" onClick={close}>
                {translate('CANCEL')}
              </ion-button>
              <ion-button disabled={!isReady} onClick={() => this.export.save(filename)}>
                <ion-icon slot="start" name="download-outline" aria-hidden="true" />
                {translate('EXPORT_CSV')}
              </ion-button>
            </div>
          </ion-toolbar>
        </ion-footer>
      </Host>
    );
  }
}
