/*
 * Draws an outlined button that bears the given period in its short form. It has no click handler
 * or event of its own: the native click bubbles up to whoever placed it.
 */
import { Component, h, Prop } from '@stencil/core';
import type { ReportDateRange } from '../../../../../global/date-range/date-range';
import { formatDateRangeShort } from '../../../../../global/date-range/format-date-range';

/** Shows a report's period. Its page hears the click. */
@Component({ tag: 'calendar-button', styleUrl: 'calendar-button.css' })
export class CalendarButton {
  @Prop() dateRange?: ReportDateRange;

  render() {
    return (
      <ion-button fill="outline" shape="round" size="small" expand="block" aria-haspopup="dialog">
        {formatDateRangeShort(this.dateRange)}
        <ion-icon slot="end" name="calendar-outline" aria-hidden="true" />
      </ion-button>
    );
  }
}
