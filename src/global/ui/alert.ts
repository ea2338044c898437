import { alertController } from '@ionic/core';
import { translate } from '../translations/translate';

/** Says something that needs no decision; resolves when it was closed, however. */
export async function showAlert(header: string, message?: string): Promise<void> {
  const alert = await alertController.create({ header, message, buttons: [translate('OK')] });
  // A link that could not be copied is shown here, to be copied by hand.
  alert.style.setProperty('-webkit-user-select', 'text');
  await Promise.all([alert.onDidDismiss(), alert.present()]);
}
