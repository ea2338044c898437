/*
 * Shows account and device data as plain rows of label and value. The account comes from the
 * application store and follows it while the page is attached; the device is read once each time
 * the page is attached. The two arrive independently, and a render in between shows whatever is
 * there so far.
 */
import { Device, type DeviceInfo } from '@capacitor/device';
import { Component, h, State } from '@stencil/core';
import type { AuthUser } from '../../../../global/auth/auth-user';
import { kvApi } from '../../../../global/content/content-client';
import { appStore } from '../../../../stores/app-store';
import { FormSection } from '../../../shared/inputs/form/form';
import { renderToolPage } from '../tool-page';

/** By name, so that nothing else of an account can ever show here. */
const USER_FIELDS: (keyof AuthUser)[] = [
  'displayName',
  'email',
  'phoneNumber',
  'photoURL',
  'providerId',
  'uid',
  'providerData',
  'emailVerified',
];

const renderRow = (label: string, value?: string) => (
  <ion-item key={label}>
    <ion-label>{label}</ion-label>
    <code tabindex={0}>{value}</code>
  </ion-item>
);

/** What the application knows about the account and the device. Support may send anybody here. */
@Component({
  tag: 'kv-debug-info-page',
  styleUrls: ['../../../shared/inputs/form/form.css', 'kv-debug-info-page.css'],
})
export class KvDebugInfoPage {
  @State() user: AuthUser | null = null;
  @State() deviceInfo?: DeviceInfo;
  @State() deviceLanguage?: string;

  private unsubscribe?: () => void;

  connectedCallback() {
    this.unsubscribe = appStore.mapStateToProps(this, ({ auth }) => ({ user: auth.user }));
    // Not awaited, so that the page can show the account at once. A failure is only logged and
    // leaves the device rows out.
    this.readDevice().catch((error) => console.error('device not read', error));
  }

  disconnectedCallback() {
    this.unsubscribe?.();
  }

  private async readDevice() {
    // Stored before the language is asked for, so these rows stay even if the second call fails.
    this.deviceInfo = await Device.getInfo();
    this.deviceLanguage = (await Device.getLanguageCode()).value;
  }

  render() {
    // Values are shown as JSON, which puts strings in quotes and makes the objects in providerData
    // readable. An absent field is turned into null first, since JSON.stringify gives undefined
    // for undefined and the row would be blank.
    return renderToolPage('Device Info', [
      <FormSection title="User Info">
        {renderRow('KvApi UID', kvApi.uid)}
        {USER_FIELDS.map((field) => renderRow(field, JSON.stringify(this.user?.[field] ?? null)))}
      </FormSection>,
      <FormSection title="Device Info">
        {Object.entries(this.deviceInfo ?? {}).map(([field, value]) => renderRow(field, JSON.stringify(value)))}
        {renderRow('Device Language', this.deviceLanguage)}
      </FormSection>,
    ]);
  }
}
