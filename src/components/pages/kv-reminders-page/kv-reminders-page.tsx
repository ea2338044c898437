/*
 * Manages three phone reminders whose state lives in the store: daily, after inactivity and for
 * the next workout. A switch, a new time or a new number of days all end in the set method, which
 * schedules or cancels and then brings the switch back in line with the store. Most helpers take
 * the reminder's kind and build the store's field names from it. In the browser a notice replaces
 * the reminders.
 */
import { Capacitor } from '@capacitor/core';
import { Component, Element, h, Prop, State } from '@stencil/core';
import { addDays } from 'date-fns';
import {
  cancelNotificationById,
  checkNotificationsPermission,
  getPendingNotifications,
  scheduleDailyReminder,
  scheduleInactivityReminder,
  scheduleNextWorkout,
  setInactiveDays,
} from '../../../actions/notifications';
import { today } from '../../../global/clock/clock';
import { toLocalIsoWithOffset } from '../../../global/clock/days';
import { resolveLocalMediaUrl } from '../../../global/cloud/device-services';
import { assetsBaseUrl } from '../../../global/deployment/deployment';
import { REMINDER_IDS, type ReminderKind } from '../../../global/reminders/reminder-kinds';
import { reminderTimeLabel, timeOfDay } from '../../../global/reminders/reminders';
import { showErrorToast } from '../../../global/toast/toast';
import { formatDate } from '../../../global/translations/dates';
import { translate } from '../../../global/translations/translate';
import { pickDate } from '../../../global/ui/date-popover';
import type { NotificationsState } from '../../../reducers/notifications';
import { appStore, type Dispatched } from '../../../stores/app-store';
import { renderPermissionWarning } from '../../shared/account/permission-warning';
import { FormSection, LinkRow, SelectField } from '../../shared/inputs/form/form';
import { renderSettingSwitch } from '../../shared/inputs/setting-switch/setting-switch';
import { renderBackToolbar } from '../../shared/page-frames/back-header/back-header';
import { renderMenuHeader } from '../../shared/page-frames/menu-header/menu-header';

/**
 * A goal missing here, or none chosen, falls back to selvy where the map is read. The undefined in
 * the type makes that fallback necessary.
 */
const TRAINER_BY_GOAL: Record<string, string | undefined> = { leaner: 'tavi', stronger: 'bram', custom: 'tavi' };
const DAY_COUNTS = [1, 2, 3, 4, 5, 6, 7];

/** The three reminders of the phone apps. A switch is on exactly while its reminder waits on the phone. */
@Component({
  tag: 'kv-reminders-page',
  styleUrls: [
    'kv-reminders-page.css',
    '../../shared/inputs/form/form.css',
    '../../shared/inputs/setting-switch/setting-switch.css',
  ],
})
export class KvRemindersPage {
  /**
   * Used by the set method to find the drawn switch of a reminder.
   */
  @Element() el!: HTMLElement;

  /** Where the back button leads. Without it the page has the menu's button. */
  @Prop() defaultBackHref?: string;

  /**
   * Replaced as a whole by the store mapping, so a scheduled or cancelled reminder redraws the
   * page.
   */
  @State() notifications!: NotificationsState;
  /**
   * Undefined until the address is resolved; the image is drawn without a source until then.
   */
  @State() trainerPicture?: string;

  cancelNotificationById!: Dispatched<typeof cancelNotificationById>;
  checkNotificationsPermission!: Dispatched<typeof checkNotificationsPermission>;
  getPendingNotifications!: Dispatched<typeof getPendingNotifications>;
  scheduleDailyReminder!: Dispatched<typeof scheduleDailyReminder>;
  scheduleInactivityReminder!: Dispatched<typeof scheduleInactivityReminder>;
  scheduleNextWorkout!: Dispatched<typeof scheduleNextWorkout>;
  setInactiveDays!: Dispatched<typeof setInactiveDays>;
  private releaseStore?: () => void;

  /**
   * Maps the actions before the state, so both are in place for the first render.
   */
  connectedCallback() {
    appStore.mapDispatchToProps(this, {
      cancelNotificationById,
      checkNotificationsPermission,
      getPendingNotifications,
      scheduleDailyReminder,
      scheduleInactivityReminder,
      scheduleNextWorkout,
      setInactiveDays,
    });
    this.releaseStore = appStore.mapStateToProps(this, ({ notifications }) => ({ notifications }));
  }

  async componentDidLoad() {
    // The two requests run side by side and are not awaited, so the picture does not wait for the
    // phone. Their results are not used here; the page reads the reminders from the store.
    if (Capacitor.isNativePlatform()) {
      // The member may have been to the phone's settings since the start.
      void this.checkNotificationsPermission();
      void this.getPendingNotifications();
    }
    // The goal stronger gives bram, and no goal gives selvy.
    const trainer = TRAINER_BY_GOAL[appStore.getState()?.plans.selectedGoal ?? ''] ?? 'selvy';
    this.trainerPicture = await resolveLocalMediaUrl(`${assetsBaseUrl}/images/trainers/${trainer}.jpg`);
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  /**
   * A permission not asked for yet does not count as denied, so the switches stay usable and can
   * lead to the question.
   */
  private get isDenied() {
    return this.notifications.notificationsPermission === 'denied';
  }

  /**
   * The kind builds the field name: daily reads dailyReminder. A denied permission shows the
   * switch as off even if the store still has the reminder as on.
   */
  private isOn(kind: ReminderKind): boolean {
    return this.notifications[`${kind}Reminder`] && !this.isDenied;
  }

  /**
   * The next workout needs a full date and starts at this time tomorrow when none is stored. The
   * other two need a time of day and start from the current one.
   */
  private timeOf(kind: ReminderKind): Date {
    if (kind === 'nextWorkout') return new Date(this.notifications.nextWorkoutReminderDate ?? addDays(today(), 1));
    return timeOfDay(this.notifications[`${kind}ReminderTime`] ?? today());
  }

  /**
   * The default is worked out at the time of the call, so leaving the time out, or passing
   * undefined, schedules the time on display. That is how a daily reminder set to 7:15 comes back
   * at 7:15 after being switched off and on. The last return serves the inactivity reminder, which
   * also needs the number of days.
   */
  private schedule(kind: ReminderKind, time = toLocalIsoWithOffset(this.timeOf(kind))): Promise<void> {
    if (kind === 'daily') return this.scheduleDailyReminder(time);
    if (kind === 'nextWorkout') return this.scheduleNextWorkout(time);
    return this.scheduleInactivityReminder(time, this.notifications.inactiveDays);
  }

  /** Without a time the reminder keeps the one that is shown. */
  private async set(kind: ReminderKind, isOn: boolean, time?: string) {
    // Scheduling and cancelling share one error path. A failure is logged and shown, and the
    // method still goes on to correct the switch. The time is ignored when switching off.
    try {
      await (isOn ? this.schedule(kind, time) : this.cancelNotificationById(REMINDER_IDS[kind]));
    } catch (error) {
      console.error('reminder not changed', error);
      void showErrorToast();
    }
    // A switch flips by itself, and after a refusal nothing has changed that would draw it anew.
    const toggle = this.el.querySelector<HTMLIonToggleElement>(`[data-reminder="${kind}"] ion-toggle`);
    // Reads the store's state after the wait. If a tap has turned the switch on and the phone then
    // refuses, isOn gives false and the switch goes back. A reminder that is no longer drawn has
    // no switch to correct.
    if (toggle) toggle.checked = this.isOn(kind);
  }

  /**
   * The picker starts from the time on display and asks for a date as well for the next workout
   * alone.
   */
  private async pickTime(kind: ReminderKind) {
    const time = await pickDate(this.timeOf(kind), kind === 'nextWorkout' ? 'date-time' : 'time');
    // Without a picked time nothing is rescheduled. With one, setting the reminder to on again
    // moves it.
    if (time) await this.set(kind, true, time);
  }

  /**
   * The new count has to be stored first, because schedule reads it from the notifications state.
   * Choosing 3 on 10 May at 18:30 then puts the reminder on 13 May at 18:30.
   */
  private chooseDays = (days: number) => {
    this.setInactiveDays(days);
    void this.set('inactive', true);
  };

  /**
   * The data-reminder attribute is what set searches for, so it must stay around the switch. The
   * time row, and for inactivity the number of days, appear while the reminder is on. The
   * permission warning is tied to the daily section so that it shows once and not three times.
   */
  private renderReminder(kind: ReminderKind, title: string, label = title) {
    const isOn = this.isOn(kind);
    return (
      <div data-reminder={kind}>
        <FormSection title={title}>
          {renderSettingSwitch({ label, checked: isOn, disabled: this.isDenied, onChange: (on) => this.set(kind, on) })}
          {kind === 'daily' && this.isDenied && renderPermissionWarning()}
          {isOn && (
            <LinkRow
              label={translate('TIME')}
              note={kind === 'nextWorkout' ? formatDate(this.timeOf(kind), 'EEEE, MMMM do') : undefined}
              onClick={() => this.pickTime(kind)}
            >
              <span slot="end">{reminderTimeLabel(this.timeOf(kind))}</span>
            </LinkRow>
          )}
          {isOn && kind === 'inactive' && (
            <SelectField
              label={translate('FREQUENCY_DAYS')}
              value={this.notifications.inactiveDays}
              options={DAY_COUNTS.map((days) => [days, String(days)])}
              onChange={this.chooseDays}
            />
          )}
        </FormSection>
      </div>
    );
  }

  /**
   * Local reminders are offered in the phone apps alone, so the browser gets the notice and no
   * switches.
   */
  private renderReminders() {
    if (!Capacitor.isNativePlatform()) {
      return (
        <kv-zero-state labelText={translate('NOTIFICATIONS_DISABLED')}>
          <ion-icon slot="icon" name="notifications-off-outline" aria-hidden="true" />
        </kv-zero-state>
      );
    }
    // The inactivity switch carries the current number of days in its label, while its section
    // keeps the plain title.
    const afterDays = translate('SMART_COUNT_INACTIVE', this.notifications.inactiveDays);
    return [
      this.renderReminder('daily', translate('DAILY_REMINDER')),
      this.renderReminder('inactive', translate('INACTIVE_REMINDER'), afterDays),
      this.renderReminder('nextWorkout', translate('NEXT_WORKOUT_REMINDER')),
    ];
  }

  /**
   * Returns header and content side by side without a wrapper. The header is either a back toolbar
   * or the menu header, depending on whether a way back was given.
   */
  render() {
    const title = translate('REMINDERS');
    return [
      this.defaultBackHref ? (
        <ion-header>{renderBackToolbar(title, this.defaultBackHref)}</ion-header>
      ) : (
        renderMenuHeader(title)
      ),
      <ion-content>
        <main class="kv-form">
          <ion-card class="intro">
            <img src={this.trainerPicture} alt="" />
            <div>
              <h2 class="kv-section-title">{translate('DAILY_REMINDER')}</h2>
              <p>{translate('REMINDER_TIP_1')}</p>
              <p>{translate('REMINDER_TIP_2')}</p>
            </div>
          </ion-card>
          {this.renderReminders()}
        </main>
      </ion-content>,
    ];
  }
}
