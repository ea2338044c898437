import { Capacitor } from '@capacitor/core';
import { callCloudFunction } from '../cloud/call-cloud-function';
import { KavoraMobile } from '../native/kavora-mobile';
import { showErrorToast, showToast } from '../toast/toast';
import { translate } from '../translations/translate';
import type { StepPeriod } from './step-periods';

const tell = (message: string) => showToast({ message, duration: 3000, color: 'dark' });

/** Android's side takes moments as texts. */
const toHealthTime = (date: Date) => (Capacitor.getPlatform() === 'ios' ? date : String(+date));

/** Fetches the steps of a period from their source anew, tells the member what went wrong, and says whether it did. */
export async function syncSteps(stepSource: string | null | undefined, { start, end }: StepPeriod): Promise<boolean> {
  if (stepSource !== 'fitbit' && !Capacitor.isNativePlatform()) {
    await tell(translate('OPEN_THE_MOBILE_APP'));
    return false;
  }
  try {
    if (stepSource === 'fitbit') await callCloudFunction('fitbitGetAllSteps', { startDate: +start, endDate: +end });
    else await KavoraMobile.readStepCount({ startTime: toHealthTime(start), endTime: toHealthTime(end) });
    await tell(translate('HEALTH_SYNCED'));
    return true;
  } catch (error) {
    console.error('steps not synced', error);
    await showErrorToast();
    return false;
  }
}
