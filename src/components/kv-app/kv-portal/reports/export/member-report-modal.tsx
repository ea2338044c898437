/*
 * Lets the administrator pick a period, a file name and columns, and exports the members'
 * activity. A preset or a pair of chosen days goes to `MemberExport`, which reads the figures and
 * tells by `isReady` when the export button may be used. The component itself keeps just the
 * preset that the select field shows; period and name come from `MemberExport` at each render.
 */
import { Component, Host, h, Prop, State } from '@stencil/core';
import { chooseCustomDateRange } from '../../../../../global/date-range/choose-date-range';
import { allTimeRange, lastNDaysRange, type ReportDateRange } from '../../../../../global/date-range/date-range';
import { activityTotalsName, localDays } from '../../../../../global/member-reports/download-member-report';
import type { ReportMember } from '../../../../../global/member-reports/report-rows';
import type { LoadedOrganization } from '../../../../../global/organizations/organization';
import { translate } from '../../../../../global/translations/translate';
import { FormSection, LinkRow, SelectField, TextField } from '../../../../shared/inputs/form/form';
import { ReportColumnPicker, renderExportFailure, renderExportProgress } from './export-parts';
import { MemberExport } from './member-export';

/**
 * Functions, so that the days are counted when a preset is chosen and not when the module loads.
 */
const PRESETS = {
  week: () => lastNDaysRange(7),
  month: () => lastNDaysRange(30),
  quarter: () => lastNDaysRange(90),
  all: allTimeRange,
};

/**
 * "custom" has no entry in `PRESETS`, so it must be ruled out before a lookup there.
 */
type Preset = keyof typeof PRESETS | 'custom';

/**
 * Built at each render, so the labels are translated then and not at load.
 */
const presetOptions = (): [Preset, string][] => [
  ['week', translate('LAST_SEVEN_DAYS')],
  ['month', translate('LAST_THIRTY_DAYS')],
  ['quarter', translate('LAST_3_MONTHS')],
  ['all', translate('ALL')],
  ['custom', translate('CUSTOM_DATE_RANGE')],
];

/** Exports the members of a report, over its period or any other. */
@Component({ tag: 'member-report-modal', styleUrls: ['export-parts.css', '../../../../shared/inputs/form/form.css'] })
export class MemberReportModal {
  @Prop() org!: LoadedOrganization;
  @Prop() dateRange!: ReportDateRange;

  /** The members with their figures for `dateRange`. */
  @Prop() inputData: ReportMember[] = [];

  /** What the list was searched for; the file's name says so. */
  @Prop() searchFilter = '';

  /**
   * The sheet opens with the period of its report, which needn't match a preset.
   */
  @State() selectedDateRange: Preset = 'custom';

  private export: MemberExport = new MemberExport(this);

  /**
   * `MemberExport` hears nothing of the component's life, so its reads have to be ended from here.
   */
  disconnectedCallback() {
    this.export.reads.end();
  }

  /**
   * "custom" changes no more than the select field: the period stays until days are chosen in the
   * row below it.
   */
  private choosePreset = (preset: Preset) => {
    this.selectedDateRange = preset;
    if (preset !== 'custom') this.export.choose(PRESETS[preset]());
  };

  /**
   * The label changes after the chooser has answered; if its promise rejects, period and label
   * both stay. Choosing the same days again reads nothing, but still turns a preset such as "week"
   * into "custom".
   */
  private chooseDays = async () => {
    this.export.choose(await chooseCustomDateRange(this.export.range));
    this.selectedDateRange = 'custom';
  };

  render() {
    const { range, isReady, close } = this.export;
    // Follows the chosen period at once, before its figures are there. It is what the name field
    // shows and the file is called as long as nothing else was typed.
    const filename = activityTotalsName(this.org, range, this.searchFilter);
    return (
      <Host>
        <ion-header>
          <ion-toolbar>
            <ion-buttons slot="start">
              <ion-button onClick={close}>{translate('CANCEL')}</ion-button>
            </ion-buttons>
            <ion-title class="kv-editor-title">
              <div>{translate('EXPORT_ACTIVITY_DATA')}</div>
            </ion-title>
            <ion-buttons slot="end">
              <ion-button color="primary" disabled={!isReady} onClick={() => this.export.save(filename)}>
                {translate('EXPORT')}
              </ion-button>
            </ion-buttons>
          </ion-toolbar>
          {renderExportProgress(this.export)}
        </ion-header>
        <ion-content>
          <div class="kv-form">
            <FormSection>
              <TextField label={translate('FILE_NAME')} {...this.export.nameField(filename)} />
            </FormSection>
            <FormSection title={translate('CHANGE_DATE_RANGE')}>
              {SelectField({
                label: translate('DATE_RANGE'),
                value: this.selectedDateRange,
                options: presetOptions(),
                onChange: this.choosePreset,
              })}
              <LinkRow icon="calendar-outline" label={localDays(range, ' - ')} onClick={this.chooseDays} />
              {renderExportFailure(this.export)}
            </FormSection>
            <ReportColumnPicker />
          </div>
        </ion-content>
      </Host>
    );
  }
}
