/*
 * Shows two push message switches, a warning while the browser or device denies notifications, and
 * a link to the reminders. The switches read their position from the store and send a change back
 * through the two mapped actions, so the page keeps no setting of its own. The store has to be
 * mapped before the first render and let go when the element leaves.
 */
import { Component, h, State } from '@stencil/core';
import { toggleMotivationalMessages, toggleProductAnnouncements } from '../../../actions/notifications';
import { attempt } from '../../../global/cloud/attempt';
import { translate } from '../../../global/translations/translate';
import type { NotificationsState } from '../../../reducers/notifications';
import { appStore, type Dispatched } from '../../../stores/app-store';
import { renderPermissionWarning } from '../../shared/account/permission-warning';
import { FormSection, LinkRow } from '../../shared/inputs/form/form';
import { renderSettingSwitch } from '../../shared/inputs/setting-switch/setting-switch';
import { renderBackToolbar } from '../../shared/page-frames/back-header/back-header';

/** Which of our push messages the member wants, and the way to the reminders. */
@Component({
  tag: 'kv-notifications-page',
  styleUrls: ['../../shared/inputs/form/form.css', '../../shared/inputs/setting-switch/setting-switch.css'],
})
export class KvNotificationsPage {
  /**
   * Rendering takes this apart without a guard, so connectedCallback has to have filled it by
   * then.
   */
  @State() notifications!: NotificationsState;

  toggleMotivationalMessages!: Dispatched<typeof toggleMotivationalMessages>;
  toggleProductAnnouncements!: Dispatched<typeof toggleProductAnnouncements>;
  private releaseStore?: () => void;

  connectedCallback() {
    appStore.mapDispatchToProps(this, { toggleMotivationalMessages, toggleProductAnnouncements });
    this.releaseStore = appStore.mapStateToProps(this, ({ notifications }) => ({ notifications }));
  }

  disconnectedCallback() {
    // Without this the store would go on setting state on a removed element. The mapping is made
    // anew if the element is attached again.
    this.releaseStore?.();
  }

  render() {
    // Just 'denied' brings up the warning; a permission that was never asked for leaves it hidden.
    const { notificationsPermission, motivationalMessages, productAnnouncements } = this.notifications;
    return [
      <ion-header>{renderBackToolbar(translate('NOTIFICATIONS'), '/settings')}</ion-header>,
      <ion-content>
        <main class="kv-form">
          <div hidden={notificationsPermission !== 'denied'}>
            <FormSection>{renderPermissionWarning()}</FormSection>
          </div>
          <FormSection title={translate('KAVORA_NOTIFICATIONS')}>
            {renderSettingSwitch({
              label: translate('MOTIVATIONAL_MESSAGES'),
              checked: motivationalMessages,
              // The wanted position is handed on as it is, not worked out by flipping the stored
              // one.
              onChange: (isWanted) => attempt('push messages', () => this.toggleMotivationalMessages(isWanted)),
            })}
            {renderSettingSwitch({
              label: translate('PRODUCT_ANNOUNCEMENTS'),
              checked: productAnnouncements,
              onChange: (isWanted) => attempt('push messages', () => this.toggleProductAnnouncements(isWanted)),
            })}
          </FormSection>
          <FormSection title={translate('REMINDERS')}>
            <LinkRow label={translate('SET_WORKOUT_REMINDERS')} icon="alarm-outline" href="/settings/reminders" />
          </FormSection>
        </main>
      </ion-content>,
    ];
  }
}
