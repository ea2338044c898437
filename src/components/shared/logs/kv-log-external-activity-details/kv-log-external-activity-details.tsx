/*
 * Takes the details of one activity, estimates its calories and saves it as a log. The member's
 * weight comes from the store, and a change of weight, minutes or intensity renews the estimate.
 * Saving copies the fields, waits for the write, and closes the modal only if that didn't fail;
 * the toast, the tracking and the session count come after. The store subscription lasts as long
 * as the element is connected.
 */
import { Component, Element, h, Prop, State, Watch } from '@stencil/core';
import { createActivityLog } from '../../../../actions/activity-logs';
import { increaseSessionCount } from '../../../../actions/user';
import { trackWellhubEvent } from '../../../../actions/workout-player-analytics';
import { AnalyticsEvent, trackEvent } from '../../../../global/analytics/analytics';
import { EXTERNAL_ACTIVITY_TYPES } from '../../../../global/outside-activities/external-activities';
import { showLoggedActivityToast } from '../../../../global/outside-activities/log-activity';
import { showErrorToast } from '../../../../global/toast/toast';
import { formatDate } from '../../../../global/translations/dates';
import { formatNumber } from '../../../../global/translations/numbers';
import { translate } from '../../../../global/translations/translate';
import { pickDate, toPickerDate } from '../../../../global/ui/date-popover';
import { whileLoading } from '../../../../global/ui/loading';
import { closeModal } from '../../../../global/ui/modals';
import { MOST_MINUTES } from '../../../../global/workout-logs/workout-log';
import { workoutCalories } from '../../../../global/workouts/calories';
import { appStore, type Dispatched } from '../../../../stores/app-store';
import { healthIntegrationsStore } from '../../../../stores/health-integrations';
import { finishTyping } from '../../inputs/form/finish-typing';
import { type NumberTyping, typing, typingNumber } from '../../inputs/form/typing';
import { renderSettingSwitch } from '../../inputs/setting-switch/setting-switch';
import { renderBackToolbar } from '../../page-frames/back-header/back-header';
import { renderActivityIcon } from '../log-picture/log-picture';

/**
 * An emptied field reports no number, which becomes 0 here, so the states behind these fields stay
 * numbers.
 */
const renderAmount = (
  label: string,
  value: number,
  onType: (amount: number) => void,
  objectTo?: NumberTyping['objectTo'],
) => (
  <ion-item key={label}>
    <ion-input label={label} {...typingNumber({ value, onType: (amount = 0) => onType(amount), objectTo })} />
  </ion-item>
);

/**
 * The limit itself is still accepted; only more than `MOST_MINUTES` gets an objection.
 */
const objectToMinutes = (minutes: number) =>
  minutes > MOST_MINUTES ? translate('ACTIVITY_LONGER_THAN_DAY', { max: formatNumber(MOST_MINUTES) }) : undefined;

/** The second step of logging an activity by hand: when, how long and how hard. */
@Component({
  tag: 'kv-log-external-activity-details',
  styleUrls: ['kv-log-external-activity-details.css', '../../inputs/setting-switch/setting-switch.css'],
})
export class KvLogExternalActivityDetails {
  @Element() host!: HTMLElement;

  /** Which activity; "unknown" for one that the list doesn't have. */
  @Prop() activityKey = 'unknown';

  /** What the member searched for, which names an unknown activity. */
  @Prop() searchTerm?: string | null;

  /** The day that was picked in the calendar; now without one. */
  @Prop() date?: Date | string | null;

  @State() name = '';
  /**
   * Has no value until `componentWillLoad` sets it, which is before the first render formats it.
   */
  @State() moment!: Date;
  @State() minutes = 20;
  @State() intensity = 2;
  @State() calories = 0;
  @State() note = '';
  @State() shouldSaveToHealth = false;
  /**
   * Mirrors the profile in the store; nothing on this page edits it.
   */
  @State() weightInLbs = 0;

  /**
   * Both are filled in by `mapDispatchToProps`, so a call goes to the store rather than to the
   * bare action creator.
   */
  createActivityLog!: Dispatched<typeof createActivityLog>;
  increaseSessionCount!: Dispatched<typeof increaseSessionCount>;

  /**
   * Not a state, since nothing drawn depends on it. It stays true after a successful save, so
   * further taps while the modal closes can't write a second log.
   */
  private isSaving = false;
  private releaseStore?: () => void;

  /**
   * Runs before `componentWillLoad`, which needs the weight. It runs again if the element is moved
   * in the DOM, and then renews the subscription that `disconnectedCallback` gave up.
   */
  connectedCallback() {
    appStore.mapDispatchToProps(this, { createActivityLog, increaseSessionCount });
    this.releaseStore = appStore.mapStateToProps(this, ({ user }) => ({ weightInLbs: user.profile.weightInLbs }));
  }

  componentWillLoad() {
    // A search for "padel" that found nothing starts with the name "padel"; without a search term
    // the field starts empty.
    this.name = this.activityKey === 'unknown' ? (this.searchTerm ?? '') : translate(this.activityKey);
    this.moment = toPickerDate(this.date);
    // With no weight there is nothing to estimate from.
    if (this.weightInLbs) this.estimateCalories();
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  /**
   * A key that the table lacks gets the entry for unknown, so the icon and the intensity can be
   * read without a check.
   */
  private get activity() {
    return EXTERNAL_ACTIVITY_TYPES[this.activityKey] ?? EXTERNAL_ACTIVITY_TYPES.unknown;
  }

  /** Calories that the member typed hold until one of these changes. */
  @Watch('weightInLbs')
  @Watch('minutes')
  @Watch('intensity')
  estimateCalories() {
    // Two intensities go in: the activity's own from the table, and the member's choice of 1, 2 or
    // 3. If 300 was typed as calories and the minutes then go from 20 to 30, the new estimate
    // replaces the 300.
    const { weightInLbs, minutes, activity, intensity } = this;
    this.calories = workoutCalories(weightInLbs, minutes, activity.activityIntensity, intensity);
  }

  private async pickMoment() {
    const picked = await pickDate(this.moment, 'time-date');
    // Without a pick the moment stays as it was.
    if (picked) this.moment = new Date(picked);
  }

  private async save() {
    // The order matters: a save under way stops here first, then typing that can't be finished.
    // The minutes are looked at last, so that they are read after typing has ended; 0 isn't saved.
    if (this.isSaving || !finishTyping(this.host) || !this.minutes) return;
    // Copied before the first wait, so the log, the toast and the tracking agree even if a field
    // changes meanwhile.
    const { activityKey, shouldSaveToHealth, minutes: minutesCompleted } = this;
    this.isSaving = true;
    // A name of nothing but blanks counts as none, and the activity's translated key takes its
    // place.
    const name = this.name.trim() || translate(activityKey);
    // The backend may have counted the log by the time the write is confirmed.
    const { allTimeStats, account } = appStore.getState()?.user ?? {};
    // Calories are rounded only here, so an estimate of 123.6 is saved as 124.
    const activity = {
      activityKey,
      name,
      minutesCompleted,
      shouldSaveToHealth,
      timestampMillis: this.moment.getTime(),
      calories: Math.round(this.calories),
      note: this.note.trim(),
    };
    const outcome = await whileLoading(() => this.createActivityLog(activity));
    if (!outcome) void showErrorToast();
    // No outcome brings up the error toast, while "failed" ends without one from here. Either way
    // the page stays open with its fields, and the lock is lifted for another try.
    if (!outcome || outcome === 'failed') {
      this.isSaving = false;
      return;
    }

    await closeModal(this.host);
    // An outcome other than "written" that gets this far skips the toast, but is still tracked and
    // counted.
    if (outcome === 'written')
      showLoggedActivityToast({ type: 'external-activity', activityKey, name, minutesCompleted });
    const details = { activity_key: activityKey, minutes_completed: minutesCompleted };
    // Neither report is awaited, so the session count below doesn't depend on how long they take.
    void trackEvent(AnalyticsEvent.logged_external_activity, details);
    void trackWellhubEvent(account?.gymPassId, 'video');
    this.increaseSessionCount(allTimeStats?.totalSessions);
  }

  private renderHealthSwitch() {
    const { readEnabledIntegrations, writeEnabledIntegrations } = healthIntegrationsStore;
    // One integration is enough, whether for reading or writing. Without any, the switch can still
    // be turned on, and the note says when it takes effect.
    const isConnected = readEnabledIntegrations.length || writeEnabledIntegrations.length;
    return renderSettingSwitch({
      label: translate('SYNC_TO_HEALTH_APP'),
      note: isConnected ? undefined : translate('SYNC_TO_HEALTH_WHEN_CONNECTED'),
      checked: this.shouldSaveToHealth,
      onChange: (checked) => (this.shouldSaveToHealth = checked),
    });
  }

  render() {
    // Emptying the duration field gives 0, which disables the save button and fills the alert at
    // the bottom. The alert's element is always rendered and only its text comes and goes, because
    // screen readers announce changes inside a live region that is already there.
    const hasDuration = this.minutes > 0;
    return [
      <ion-header>
        {renderBackToolbar(
          translate(this.activityKey) || translate('LOG_ACTIVITY'),
          undefined,
          <ion-button color="primary" strong disabled={!hasDuration} onClick={() => this.save()}>
            {translate('SAVE')}
          </ion-button>,
        )}
      </ion-header>,
      <ion-content>
        <div class="picture">{renderActivityIcon(this.activity.icon)}</div>
        <ion-list lines="full">
          <ion-item key="name">
            <ion-input
              label={translate('ACTIVITY_NAME')}
              autocapitalize="sentences"
              {...typing({ text: this.name, onType: (name) => (this.name = name) })}
            />
          </ion-item>
          <ion-item key="date" button detail={false} onClick={() => this.pickMoment()}>
            <ion-label>{translate('DATE')}</ion-label>
            <span class="date">{formatDate(this.moment, 'MM/dd/yyyy h:mm a')}</span>
          </ion-item>
          {renderAmount(
            `${translate('DURATION')} (${translate('MINUTE')})`,
            this.minutes,
            (minutes) => (this.minutes = minutes),
            objectToMinutes,
          )}
          <ion-item key="intensity">
            <ion-select
              label={translate('INTENSITY')}
              interface="popover"
              value={this.intensity}
              onIonChange={({ detail }) => (this.intensity = detail.value)}
            >
              <ion-select-option value={1}>{translate('LOW')}</ion-select-option>
              <ion-select-option value={2}>{translate('MEDIUM')}</ion-select-option>
              <ion-select-option value={3}>{translate('HIGH')}</ion-select-option>
            </ion-select>
          </ion-item>
          {renderAmount(translate('CALORIE', 2), this.calories, (calories) => (this.calories = calories))}
          <ion-item key="note">
            <ion-textarea
              label={translate('NOTES')}
              labelPlacement="stacked"
              autocapitalize="sentences"
              autoGrow
              onIonInput={({ detail }) => (this.note = detail.value ?? '')}
            />
          </ion-item>
        </ion-list>
        <ion-list lines="full">{this.renderHealthSwitch()}</ion-list>
        <p class="problem" role="alert">
          {!hasDuration && translate('ACTIVITY_NEEDS_MINUTES')}
        </p>
      </ion-content>,
    ];
  }
}
