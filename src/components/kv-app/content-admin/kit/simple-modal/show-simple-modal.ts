import { presentModal } from '../../../../../global/ui/modals';

/** Shows a link under a title, and resolves when that was closed, however. */
export const showSimpleModal = (header: string, message: string): Promise<void> =>
  presentModal('simple-modal', { header, message }, { cssClass: 'simple-modal' });
