import type { AiAudioItem } from '../../../../../global/ai-audio/ai-audio-item';
import { presentModal } from '../../../../../global/ui/modals';

/** Resolves to the item as the modal left it, saved or not. A tap beside it would drop what was typed. */
export async function showEditAudioModal(audioItem: AiAudioItem): Promise<AiAudioItem | undefined> {
  const answer = await presentModal<{ audioItem: AiAudioItem }>(
    'edit-audio-modal',
    { audioItem },
    { backdropDismiss: false },
  );
  return answer?.audioItem;
}
