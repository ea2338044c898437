import type { ExerciseEvents } from '../../packages/pose-library';
import { kvApi } from '../content/content-client';
import { showToast } from '../toast/toast';
import { translate } from '../translations/translate';

/** Settles when every hint so far stands. One that is still on its way can't be dismissed. */
let presented: Promise<unknown> = Promise.resolve();

export function showCoachingToast({ coachArea, coachingCriteria }: ExerciseEvents['coaching']) {
  // The pose library names body parts and measures in English only.
  const isEnglish = kvApi.language === 'en';
  const message = isEnglish ? `Watch ${coachArea} ${coachingCriteria.dataKey}` : translate('WATCH_YOUR_FORM');
  const toast = showToast({ message, duration: 1500, position: 'top', cssClass: 'kv-coaching' });
  presented = Promise.allSettled([presented, toast]).then(() => {});
}

/** For a player that pauses or leaves: its last hint would stand over what comes next. */
export async function dismissCoachingToasts() {
  await presented;
  for (const toast of document.querySelectorAll<HTMLIonToastElement>('ion-toast.kv-coaching')) void toast.dismiss();
}
