import { Capacitor } from '@capacitor/core';
import { callCloudFunction } from '../cloud/call-cloud-function';
import { KavoraMobile } from '../native/kavora-mobile';
import { showErrorToast, showToast } from '../toast/toast';
import { translate } from '../translations/translate';
import type { StepPeriod } from './step-periods';

const tell = (message: string) => showToast({ message, duration: 3000, color: 'dark' });

/** Android's side takes moments as texts. */
const toHealthTime = (date: Date) => (Capacitor.getPlatform() === 'ios' ? date : String(+date));

/** Fetches the steps of a period from their source anew, and tells the member how that went. */
export async function syncSteps(stepSource: string | null | undefined, { start, end }: StepPeriod): Promise<void> {
  if (stepSource !== 'fitbit' && !Capacitor.isNativePlatform()) return tell(translate('OPEN_THE_MOBILE_APP'));
  try {
    if (stepSource === 'fitbit') await callCloudFunction('fitbitGetAllSteps', { startDate: +start, endDate: +end });
    else await KavoraMobile.readStepCount({ startTime: toHealthTime(start), endTime: toHealthTime(end) });
    await tell(translate('HEALTH_SYNCED'));
  } catch (error) {
    console.error('steps not synced', error);
    await showErrorToast();
  }
}
