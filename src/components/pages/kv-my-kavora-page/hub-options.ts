/*
 * Offers the hub's options sheet and carries out what the member picks there. The sync sources are
 * worked out before the sheet opens, and the same list decides whether the sync button is offered
 * and what is synced afterwards. Syncs run side by side and end in one toast for them all.
 */
import { syncIntegration } from '../../../actions/integrations';
import { hasServiceToken } from '../../../global/integrations/integrations';
import { pushPage } from '../../../global/routing/go-to';
import { showErrorToast, showToast } from '../../../global/toast/toast';
import { translate } from '../../../global/translations/translate';
import { presentActionSheet } from '../../../global/ui/action-sheet';
import type { RootState } from '../../../reducers/root-state';
import { appStore } from '../../../stores/app-store';
import { availableOf } from '../../../stores/health-integrations';

type Member = RootState['user'];

/** What a sync brings steps and workouts from: Fitbit, and one health platform in the name of all. */
function syncSources({ account, integrations }: Member): string[] {
  // Without a step source there is nothing to sync, even with a Fitbit token.
  if (!account.stepSource) return [];
  const platform = availableOf('readEnabledIntegrations').slice(0, 1);
  return hasServiceToken(integrations, 'fitbit') ? ['fitbit', ...platform] : platform;
}

async function sync(sources: string[]) {
  // One falsy outcome is enough for the error toast, and so is a missing store, which gives
  // undefined: `[true, false]` fails although the first source came through.
  const outcomes = await Promise.all(sources.map((source) => appStore.getStore()?.dispatch(syncIntegration(source))));
  if (!outcomes.every(Boolean)) return showErrorToast();
  await showToast({ message: translate('HEALTH_SYNCED'), duration: 2000, color: 'dark' });
}

export async function showHubOptions(hub: HTMLElement, member: Member): Promise<void> {
  const sources = syncSources(member);
  const syncButton = { text: translate('SYNC_YOUR_STEPS_AND_WORKOUTS'), icon: 'refresh', data: 'sync' };
  const choice = await presentActionSheet<'sync' | 'profile'>({
    cssClass: 'left-align',
    buttons: [
      ...(sources.length ? [syncButton] : []),
      { text: translate('EDIT_PROFILE'), icon: 'person', data: 'profile' },
      { text: translate('CANCEL'), icon: 'close', role: 'cancel' },
    ],
  });
  if (choice === 'sync') await sync(sources);
  if (choice === 'profile') await pushPage(hub, 'kv-edit-profile-page');
}
