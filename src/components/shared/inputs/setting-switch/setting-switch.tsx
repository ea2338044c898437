import type { ToggleCustomEvent } from '@ionic/core';
import { h } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';

interface SettingSwitch {
  label: string;
  checked: boolean;
  onChange: (checked: boolean) => void;
  disabled?: boolean;
  /** Small print under the label. */
  note?: string;
}

/** A row of a list with a switch at its end. Whoever shows one adds setting-switch.css to their styles. */
export const renderSettingSwitch = ({ label, checked, onChange, disabled, note }: SettingSwitch) => (
  <ion-item key={label} class="setting-switch">
    <ion-toggle
      checked={checked}
      disabled={disabled}
      onIonChange={({ detail }: ToggleCustomEvent) => onChange(detail.checked)}
    >
      <ion-label class="ion-text-wrap">
        {label}
        {note && <p>{note}</p>}
      </ion-label>
    </ion-toggle>
  </ion-item>
);

/** What a workout doesn't allow is shown as off, whatever the member has chosen for the others. */
export const renderWorkoutSwitch = (isAllowed: boolean, row: SettingSwitch) =>
  renderSettingSwitch(
    isAllowed ? row : { ...row, checked: false, disabled: true, note: translate('DISABLED_ON_THIS_WORKOUT') },
  );
