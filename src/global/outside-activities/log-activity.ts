import { presentModal, presentStackModal } from '../ui/modals';
import type { WorkoutLog } from '../workout-logs/workout-log';

/** Lets the member log an activity by hand: for a day of the calendar, or for now. Resolves when the modal has closed. */
export const openLogActivityModal = (date?: Date | string | null): Promise<void> =>
  presentStackModal('kv-log-external-activity-choose', { date }, { backdropDismiss: false });

/** Says for a moment that a log was added. Nobody needs to wait for it. */
export function showLoggedActivityToast({ activityKey, minutesCompleted, name, slug, type }: WorkoutLog): void {
  // It would lie on top of the celebration, which says the same and more.
  if (document.querySelector('kv-milestone-modal')) return;
  const shown = { activityKey, minutesCompleted, name, slug, type };
  void presentModal('kv-logged-activity-toast', shown, { cssClass: 'logged-activity-toast' });
}
