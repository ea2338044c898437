import { presentModal } from '../../../../global/ui/modals';

/** Explains the camera mode, and resolves to whether the member wants it. */
export async function showLiveDemo(): Promise<boolean> {
  const look = { cssClass: 'kv-small-modal', backdropDismiss: false };
  const answer = await presentModal<{ goLive: boolean }>('kv-live-demo', undefined, look);
  return answer?.goLive === true;
}
