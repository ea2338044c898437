import { presentModal } from '../ui/modals';

/** Lets the member change the music while a workout is open. The slugs decide whether only children's music shows. */
export const openMusicPlaylistModal = (collectionSlug?: string | null, workoutSlug?: string | null): Promise<void> =>
  presentModal(
    'kv-music-playlist-page',
    { collectionSlug: collectionSlug ?? undefined, workoutSlug: workoutSlug ?? undefined, isModal: true },
    { backdropDismiss: false },
  );
