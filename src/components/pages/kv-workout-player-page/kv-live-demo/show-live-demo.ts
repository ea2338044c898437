import { presentModal } from '../../../../global/ui/modals';

/** Explains the camera mode, and resolves to whether the member wants it. */
export async function showLiveDemo(): Promise<boolean> {
  const modal = await presentModal('kv-live-demo', undefined, { cssClass: 'kv-small-modal', backdropDismiss: false });
  const { data } = await modal.onDidDismiss<{ goLive: boolean }>();
  return data?.goLive === true;
}
