/** What the reports are made of, inside an element with the class "kv-staff-report". */
import { h } from '@stencil/core';
import type { OrgEntry } from '../../../../global/staff-reports/org-figures';
import type { ActiveUsersRow } from '../../../../global/staff-reports/report-rows';
import { translate } from '../../../../global/translations/translate';
import { closeModal } from '../../../../global/ui/modals';
import { orgReportState } from '../../../../stores/org-report';

/**
 * The time of day is dropped and the days are those of the local time zone, so a range within one
 * day names that day twice.
 */
export const describeRange = (): string =>
  [orgReportState.startDate, orgReportState.endDate].map((time) => new Date(time).toDateString()).join(' to ');

export const renderLine = (label: string, figure: string | number) => (
  <p class="line">
    {label} <strong>{figure}</strong>
  </p>
);

/**
 * The icon is hidden from screen readers, so the title also serves as the button's accessible
 * name.
 */
export const renderCardButton = (icon: string, title: string, onClick: () => unknown) => (
  <ion-button fill="clear" title={title} aria-label={title} onClick={onClick}>
    <ion-icon slot="icon-only" name={icon} aria-hidden="true" />
  </ion-button>
);

/**
 * Just null and undefined become a dash; a count of 0 stays 0.
 */
export const renderCount = (label: string, figure: unknown) => (
  <div>
    <dt>{label}</dt>
    <dd>{figure ?? '–'}</dd>
  </div>
);

/**
 * Partial, because a caller labels just the columns it shows. A key that is no field of the row
 * does not compile.
 */
type ActivityLabels = Partial<Record<keyof ActiveUsersRow, string>>;

/** The columns that follow those of the months. */
const WORKOUT_COUNTS: ActivityLabels = {
  first_workout: '1 workout',
  third_workout: '3 workouts',
  activeMembersCurrentPeriod: 'last 30 days',
};

/**
 * Key order is column order, so the months come first: the four of kv-org-line-item and the three
 * here make seven counts. The cast is needed because Object.entries widens the keys to string.
 */
export const renderActivityCounts = (org: OrgEntry, months: ActivityLabels) =>
  Object.entries({ ...months, ...WORKOUT_COUNTS }).map(([field, label]) =>
    renderCount(label, org[field as keyof ActiveUsersRow]),
  );

/**
 * The modal argument is the element that Done closes. Extra buttons stand before Done.
 */
export const renderModalHeader = (modal: HTMLElement, title: string, buttons?: unknown) => (
  <ion-header>
    <ion-toolbar>
      <ion-title>
        <div class="kv-staff-report-title">{title}</div>
      </ion-title>
      <ion-buttons slot="end">
        {buttons}
        <ion-button key="done" color="primary" onClick={() => closeModal(modal)}>
          {translate('DONE')}
        </ion-button>
      </ion-buttons>
    </ion-toolbar>
  </ion-header>
);
