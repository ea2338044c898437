import type { AiAudioItem } from '../../../../../global/ai-audio/ai-audio-item';
import { presentModal } from '../../../../../global/ui/modals';

/** Resolves to the item as the modal left it, saved or not. */
export async function showEditAudioModal(audioItem: AiAudioItem): Promise<AiAudioItem | undefined> {
  const answer = await presentModal<{ audioItem: AiAudioItem }>('edit-audio-modal', { audioItem });
  return answer?.audioItem;
}
