import { presentStackModal } from '../../../../global/ui/modals';

/** From the first request until the modal has closed: the page asks again with every second. */
let isOpen = false;

export async function openCooldownTransition(
  maxSeconds: number,
  collectionSlug: string,
  workoutSlug: string,
): Promise<void> {
  if (isOpen) return;
  isOpen = true;
  try {
    const modal = await presentStackModal(
      'kv-cooldown-transition',
      { maxSeconds, collectionSlug, workoutSlug },
      { cssClass: 'kv-cooldown-transition', backdropDismiss: true },
    );
    await modal.onDidDismiss();
  } finally {
    isOpen = false;
  }
}
