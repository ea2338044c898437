import type { ExerciseEvents } from '../../packages/pose-library';
import { showToast } from '../toast/toast';

export const showCoachingToast = ({ coachArea, coachingCriteria }: ExerciseEvents['coaching']) =>
  showToast({
    message: `Watch ${coachArea} ${coachingCriteria.dataKey}`,
    duration: 1500,
    position: 'top',
    cssClass: 'kv-coaching',
  });

/** For a player that leaves: its last hint would stand over the next page. */
export function dismissCoachingToasts() {
  for (const toast of document.querySelectorAll<HTMLIonToastElement>('ion-toast.kv-coaching')) void toast.dismiss();
}
