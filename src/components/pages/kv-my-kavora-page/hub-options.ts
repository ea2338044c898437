import { Capacitor } from '@capacitor/core';
import { syncHealthData } from '../../../global/health/health-sync';
import { pushPage } from '../../../global/routing/go-to';
import { showErrorToast, showToast } from '../../../global/toast/toast';
import { translate } from '../../../global/translations/translate';
import { presentActionSheet } from '../../../global/ui/action-sheet';
import type { RootState } from '../../../reducers/root-state';
import { healthIntegrationsStore } from '../../../stores/health-integrations';

type Member = RootState['user'];

function canSync({ account }: Member): boolean {
  const sources = ['apple-health', 'fitbit', ...(Capacitor.isNativePlatform() ? ['health-connect'] : [])];
  return !!account.stepSource && healthIntegrationsStore.readEnabledIntegrations.some((key) => sources.includes(key));
}

async function sync(member: Member) {
  try {
    if (!(await syncHealthData(member))) return await showErrorToast();
    await showToast({ message: translate('HEALTH_SYNCED'), duration: 2000, color: 'dark' });
  } catch (error) {
    console.error('health data not synced', error);
    await showErrorToast();
  }
}

export async function showHubOptions(hub: HTMLElement, member: Member): Promise<void> {
  const syncButton = { text: translate('SYNC_YOUR_STEPS_AND_WORKOUTS'), icon: 'refresh', data: 'sync' };
  const choice = await presentActionSheet<'sync' | 'profile'>({
    cssClass: 'left-align',
    buttons: [
      ...(canSync(member) ? [syncButton] : []),
      { text: translate('EDIT_PROFILE'), icon: 'person', data: 'profile' },
      { text: translate('CANCEL'), icon: 'close', role: 'cancel' },
    ],
  });
  if (choice === 'sync') await sync(member);
  if (choice === 'profile') await pushPage(hub, 'kv-edit-profile-page');
}
