import { presentStackModal } from '../../../../global/ui/modals';

/** The page asks again with every second; it opens once. */
export const openCooldownTransition = (
  maxSeconds: number,
  collectionSlug: string,
  workoutSlug: string,
): Promise<void> =>
  presentStackModal(
    'kv-cooldown-transition',
    { maxSeconds, collectionSlug, workoutSlug },
    { cssClass: 'kv-cooldown-transition', backdropDismiss: true },
  );
