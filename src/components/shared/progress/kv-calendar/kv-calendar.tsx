/*
 * Shows a month as a grid of weeks, or a single week once a day is selected, and announces the
 * range that belongs to it. Taps, arrows, swipes and a new day end in showMonth or select;
 * showMonth itself ends in select, which is where calendarChange is emitted. Two states decide
 * what is drawn: viewDate picks the grid, and selectedDay narrows it. The owner is expected to
 * answer with workoutDates, which appear as marks after a short wait.
 */
import type { Gesture } from '@ionic/core';
import { Component, Element, Event, type EventEmitter, h, Prop, State } from '@stencil/core';
import { addMonths, endOfWeek, isSameDay, isSameMonth, isSameWeek, isWithinInterval, startOfWeek } from 'date-fns';
import { onDayChange, today } from '../../../../global/clock/clock';
import { parseDayStart, toDayKey } from '../../../../global/clock/days';
import { formatDateRangeLabel } from '../../../../global/date-range/format-date-range';
import { openLogActivityModal } from '../../../../global/outside-activities/log-activity';
import { formatDate } from '../../../../global/translations/dates';
import { translate } from '../../../../global/translations/translate';
import { createSwipeGesture } from '../../../../global/ui/swipe-gesture';
import { PeriodHeader } from '../period-header/period-header';
import { type CalendarChangeDetail, calendarRange, daysOfWeek, marksOf, weeksOfMonth } from './calendar-days';

/** The marks of a new month wait so long, and then grow in together. */
const MARKS_WITHHELD_MS = 350;

/** A month with the member's active days marked. A tap on a day narrows it to that day's week. */
@Component({ tag: 'kv-calendar', styleUrls: ['kv-calendar.css', '../period-header/period-header.css'] })
export class KvCalendar {
  @Element() el!: HTMLKvCalendarElement;

  /** The days to mark, as "yyyy-MM-dd". */
  @Prop() workoutDates: string[] = [];

  /**
   * Must stay above viewDate, which starts from it.
   */
  @State() today = today();
  @State() viewDate = this.today;
  /** The name of the selected day. After a flight to the west, its first moment lies in the day before. */
  @State() selectedDay?: string;
  @State() withholdsMarks = true;

  /** Another range is shown; the first is announced too. */
  @Event() calendarChange!: EventEmitter<CalendarChangeDetail>;

  private marksTimer?: ReturnType<typeof setTimeout>;
  /**
   * A promise, since the gesture is created asynchronously and the element may be gone before it
   * is ready.
   */
  private swipe?: Promise<Gesture>;
  private stopWaitingForMidnight?: () => void;

  /**
   * Runs again whenever the element is put back into the document. What it starts is ended in
   * disconnectedCallback, and showMonth drops an earlier selection.
   */
  connectedCallback() {
    this.stopWaitingForMidnight = onDayChange(this.beginNewDay);
    this.swipe = createSwipeGesture(this.el, this.previous, this.next);
    void this.swipe.then((swipe) => swipe.enable());
    this.showMonth(this.viewDate);
  }

  disconnectedCallback() {
    clearTimeout(this.marksTimer);
    this.stopWaitingForMidnight?.();
    // Waits for the promise, so a gesture that is finished after the removal is destroyed as well.
    void this.swipe?.then((swipe) => swipe.destroy());
  }

  /**
   * Parsed anew at each reading, so it is the day's first moment in the present time zone.
   */
  private get selectedDate() {
    return parseDayStart(this.selectedDay) ?? undefined;
  }

  /** Whoever looks at another month or at one day is left there. */
  private beginNewDay = () => {
    // Asked before today is replaced: with September on view, the answer on 1 October would
    // otherwise be no, and the calendar would stay behind. A selected day is selected again
    // instead, which announces its range in the present time zone.
    const showedToday = !this.selectedDay && isSameMonth(this.viewDate, this.today);
    this.today = today();
    if (showedToday) this.showMonth(this.today);
    else if (this.selectedDay) this.select(this.selectedDate);
  };

  private showMonth(viewDate: Date) {
    this.viewDate = viewDate;
    this.withholdsMarks = true;
    // Paging on quickly starts the wait anew: with a second change after 200 ms, marks appear 550
    // ms after the first.
    clearTimeout(this.marksTimer);
    this.marksTimer = setTimeout(() => (this.withholdsMarks = false), MARKS_WITHHELD_MS);
    // Comes last, because select announces the range of the viewDate set above.
    this.select(undefined);
  }

  /**
   * Narrows to a day or, without one, widens to the month of viewDate. With August on view, whose
   * grid ends on 6 September, a late tap on 30 September moves viewDate there; 31 August tapped in
   * September's grid leaves it alone.
   */
  private select(day?: Date) {
    // A quick tap still hits the month that has just been left, whose weeks the new one may lack.
    if (day && !isWithinInterval(day, calendarRange(this.viewDate))) this.viewDate = day;
    this.selectedDay = day && toDayKey(day);
    this.calendarChange.emit(calendarRange(this.viewDate, day));
  }

  private get canGoForward() {
    return !this.selectedDate && !isSameMonth(this.viewDate, this.today);
  }

  /**
   * An arrow function, as it is handed to the swipe and the header. The check is for swipes, which
   * still arrive when a selected day has replaced the arrows. addMonths shortens where it must,
   * from 31 March to the end of February, which doesn't matter to the grid.
   */
  private previous = () => {
    if (!this.selectedDate) this.showMonth(addMonths(this.viewDate, -1));
  };

  /**
   * Asks again for the sake of the swipe, which holds this function even when the header gets
   * none.
   */
  private next = () => {
    if (this.canGoForward) this.showMonth(addMonths(this.viewDate, 1));
  };

  /**
   * Closing a week calls select directly and not showMonth, so the marks stay in sight.
   */
  private renderHeader() {
    const day = this.selectedDate;
    return day ? (
      <PeriodHeader title={formatDateRangeLabel(startOfWeek(day), endOfWeek(day))} close={() => this.select()} />
    ) : (
      <PeriodHeader
        title={formatDate(this.viewDate, 'LLLL yyyy')}
        previous={this.previous}
        next={this.canGoForward ? this.next : undefined}
      />
    );
  }

  /**
   * While marks are withheld an empty list is passed, so no day is active. Otherwise the three
   * answers of marksOf become class names, and a neighbour counts even if it lies outside the
   * grid.
   */
  private renderDay(day: Date) {
    const { selectedDate } = this;
    const marks = marksOf(day, this.withholdsMarks ? [] : this.workoutDates);
    const isToday = isSameDay(day, this.today);
    const isSelected = !!selectedDate && isSameDay(day, selectedDate);
    const name = formatDate(day, 'PPPP');
    return (
      <button
        key={+day}
        type="button"
        class={{
          day: true,
          ...marks,
          today: isToday,
          'not-month': !isSameMonth(day, this.viewDate),
          'week-view': !!selectedDate,
          'selected-day': isSelected,
        }}
        aria-label={marks.active ? `${name}, ${translate('ACTIVE_DAY')}` : name}
        aria-current={isToday ? 'date' : undefined}
        aria-pressed={String(isSelected)}
        onClick={() => this.select(day)}
      >
        <span>{day.getDate()}</span>
      </button>
    );
  }

  /**
   * The row of weekday names takes today's week merely for its seven names. Weeks other than the
   * selected one stay in the DOM and are marked as collapsed.
   */
  render() {
    const { selectedDate } = this;
    return [
      this.renderHeader(),
      <div class="weekdays" aria-hidden="true">
        {daysOfWeek(this.today).map((day) => (
          <span class={{ 'selected-day': day.getDay() === selectedDate?.getDay() }}>{formatDate(day, 'EEEEE')}</span>
        ))}
      </div>,
      <div>
        {weeksOfMonth(this.viewDate).map((week) => (
          <div class={{ week: true, collapsed: !!selectedDate && !isSameWeek(week[0], selectedDate) }}>
            {week.map((day) => this.renderDay(day))}
          </div>
        ))}
      </div>,
      <ion-button class="log-activity" expand="block" onClick={() => openLogActivityModal(this.selectedDate)}>
        <ion-icon slot="start" name="add" aria-hidden="true" />
        {translate('LOG_ACTIVITY')}
      </ion-button>,
    ];
  }
}
