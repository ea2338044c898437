/*
 * Edits the report settings held in orgReportState: the organisation type and the two ends of the
 * range. Each control shows the store's value and writes a choice straight back, so there is no
 * draft to confirm, and closing the modal neither saves nor undoes anything.
 */
import { Component, Element, h } from '@stencil/core';
import { format } from 'date-fns';
import type { OrgTypeFilter } from '../../../../global/staff-reports/org-figures';
import type { ReportRange } from '../../../../global/staff-reports/report-rows';
import { translate } from '../../../../global/translations/translate';
import { pickDate } from '../../../../global/ui/date-popover';
import { closeModal } from '../../../../global/ui/modals';
import { orgReportState } from '../../../../stores/org-report';
import { FormSection, LinkRow, SelectField } from '../../../shared/inputs/form/form';

/**
 * Pairs of stored value and label, in the order they are offered.
 */
const ORG_TYPES: [OrgTypeFilter, string][] = [
  ['education', 'School'],
  ['company', 'Corporate'],
  ['all', 'All'],
];

/**
 * The parameter end names the store field that is both read and written, so one function serves
 * the start and the end of the range.
 */
function renderTime(label: string, end: keyof ReportRange) {
  // Parsed anew at each render; it is the picker's starting point as well as the note on the row.
  const time = new Date(orgReportState[end]);
  const pick = async () => {
    const picked = await pickDate(time, 'date-time');
    // A falsy result leaves that end of the range as it was.
    if (picked) orgReportState[end] = picked;
  };
  return <LinkRow label={label} note={format(time, 'PPp')} icon="calendar-outline" onClick={pick} />;
}

/** Chooses what the reports cover. They follow each choice at once. */
@Component({ tag: 'kv-organizations-select', styleUrl: '../../../shared/inputs/form/form.css' })
export class KvOrganizationsSelect {
  /**
   * Passed to closeModal to say which modal is meant.
   */
  @Element() el!: HTMLElement;

  render() {
    return [
      <ion-header>
        <ion-toolbar>
          <ion-buttons slot="start">
            <ion-button onClick={() => closeModal(this.el)}>
              {translate('CLOSE')}
              <ion-icon slot="end" name="close" aria-hidden="true" />
            </ion-button>
          </ion-buttons>
          <ion-title>Organizations</ion-title>
        </ion-toolbar>
      </ion-header>,
      <ion-content>
        <div class="kv-form">
          <FormSection>
            <SelectField
              label="Select Organization Type"
              value={orgReportState.orgType}
              options={ORG_TYPES}
              onChange={(orgType) => (orgReportState.orgType = orgType)}
            />
            {renderTime('Report Start Date', 'startDate')}
            {renderTime('Report End Date', 'endDate')}
          </FormSection>
        </div>
      </ion-content>,
    ];
  }
}
