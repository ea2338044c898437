import { trackEvent } from '../analytics/analytics';
import { trackSupportEvent } from '../support-chat/support-chat';
import { showShareSvgModal } from '../ui/modals';

interface CompletedCard {
  /** The line above the name. */
  justCompleted: string;
  workoutName?: string;
  minutes?: string;
  endWorkoutPhoto?: string;
}

/** Offers the card of a meditation or a lesson that has just ended as a picture. */
export function shareCompleted(card: CompletedCard, collectionSlug: string, slug: string): void {
  void showShareSvgModal('kv-completed-workout-svg', { ...card });
  trackSupportEvent('attemped_to_share_completed_workout');
  void trackEvent('attemped_to_share_completed_workout', { collection_slug: collectionSlug, workout_slug: slug });
}
