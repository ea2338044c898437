import type { ExerciseEvents } from '../../packages/pose-library';
import { showToast } from '../toast/toast';

/** Settles when every hint so far stands. One that is still on its way can't be dismissed. */
let presented: Promise<unknown> = Promise.resolve();

export function showCoachingToast({ coachArea, coachingCriteria }: ExerciseEvents['coaching']) {
  const message = `Watch ${coachArea} ${coachingCriteria.dataKey}`;
  const toast = showToast({ message, duration: 1500, position: 'top', cssClass: 'kv-coaching' });
  presented = Promise.allSettled([presented, toast]).then(() => {});
}

/** For a player that pauses or leaves: its last hint would stand over what comes next. */
export async function dismissCoachingToasts() {
  await presented;
  for (const toast of document.querySelectorAll<HTMLIonToastElement>('ion-toast.kv-coaching')) void toast.dismiss();
}
