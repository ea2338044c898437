/*
 * Lets the member pick the period of a report and closes with the result. On load the given period
 * is copied into state as a range key and two day strings, so the prop itself is never written.
 * Picking a preset closes the popover at once with the range computed from its key. Picking custom
 * only reveals a form, whose fields write back into the day strings and whose submit closes the
 * popover with the range made from them.
 */
import { Component, Element, Host, h, Prop, State } from '@stencil/core';
import { toDayKey, todayDayKey } from '../../../../../global/clock/days';
import {
  customRange,
  type DateRangeKey,
  lastDaysRange,
  type ReportDateRange,
} from '../../../../../global/date-range/date-range';
import { translate } from '../../../../../global/translations/translate';
import { closePopover } from '../../../../../global/ui/popover';
import { onPicked } from '../../portal-page/on-picked';

const EARLIEST_DAY = '2012-01-01';

/**
 * A function rather than a constant, so the labels are translated at render time and not once when
 * the module loads.
 */
const dateRangeOptions = (): [DateRangeKey, string][] => [
  ['last-7-days', translate('LAST_SEVEN_DAYS')],
  ['last-30-days', `${translate('LAST_THIRTY_DAYS')} (${translate('DEFAULT')})`],
  ['last-90-days', translate('LAST_3_MONTHS')],
  ['custom', translate('CUSTOM')],
];

/** Offers the usual periods and days of one's own choice. It closes with the period that was chosen. */
@Component({ tag: 'portal-date-range-change-popover', styleUrl: 'portal-date-range-change-popover.css' })
export class PortalDateRangeChangePopover {
  @Element() el!: HTMLElement;

  /** The period so far. */
  @Prop() dateRange!: ReportDateRange;

  @State() selectedRange?: DateRangeKey;
  /**
   * Both days sit in one object because each bounds the other's field: the end is the latest start
   * allowed, and the start is the earliest end allowed.
   */
  @State() days = { start: '', end: '' };

  componentWillLoad() {
    this.selectedRange = this.dateRange.range;
    // Date inputs take their value and bounds as day strings, hence the conversion from the
    // range's dates.
    this.days = { start: toDayKey(this.dateRange.startDate), end: toDayKey(this.dateRange.endDate) };
  }

  private handleRadioChange = (key: DateRangeKey) => {
    // Custom has no range yet, so the popover stays open and the form appears.
    if (key !== 'custom') void closePopover(this.el, lastDaysRange(key));
  };

  /** The browser has refused days outside the fields' bounds by now, and has said why. */
  private apply = (event: Event) => {
    // Without this the browser would submit the form itself and load the page anew.
    event.preventDefault();
    const range = customRange(this.days.start, this.days.end);
    // When no range comes back for the two days, the popover stays open with the entries as they
    // are.
    if (range) void closePopover(this.el, range);
  };

  /**
   * Typing replaces the whole object instead of changing it in place, since Stencil renders again
   * only when the state gets a new reference. A cleared field that reports null is kept as an
   * empty string, which `required` then stops at submit.
   */
  private renderDay(field: 'start' | 'end', label: string, min: string, max: string) {
    return (
      <ion-input
        type="date"
        required
        labelPlacement="stacked"
        label={label}
        min={min}
        max={max}
        value={this.days[field]}
        onIonInput={({ detail }) => (this.days = { ...this.days, [field]: detail.value ?? '' })}
      />
    );
  }

  render() {
    return (
      <Host>
        <h2>{translate('DATE_RANGE')}</h2>
        <ion-radio-group
          aria-label={translate('DATE_RANGE')}
          value={this.selectedRange}
          {...onPicked(this.handleRadioChange, (key) => (this.selectedRange = key))}
        >
          {dateRangeOptions().map(([key, label]) => (
            <ion-item key={key} lines="none">
              <ion-radio value={key}>{label}</ion-radio>
            </ion-item>
          ))}
        </ion-radio-group>
        {this.selectedRange === 'custom' && (
          <form onSubmit={this.apply}>
            {this.renderDay('start', translate('START_DATE'), EARLIEST_DAY, this.days.end)}
            {this.renderDay('end', translate('END_DATE'), this.days.start, todayDayKey())}
            <ion-button type="submit" expand="block">
              {translate('APPLY_DATE_RANGE')}
            </ion-button>
          </form>
        )}
      </Host>
    );
  }
}
