import { translate } from '../../../../global/translations/translate';
import { presentAlert } from '../../../../global/ui/alert';

/** Asks before a picture from the device goes into a text that others will read. */
export async function confirmImageUpload(): Promise<boolean> {
  const { role } = await presentAlert({
    header: translate('UPLOAD_IMAGE_ALERT_HEADER'),
    message: translate('UPLOAD_IMAGE_ALERT_MESSAGE'),
    buttons: [
      { text: translate('UPLOAD_IMAGE_ALERT_CANCEL'), role: 'cancel' },
      { text: translate('UPLOAD_IMAGE_ALERT_CONTINUE'), role: 'confirm' },
    ],
  });
  return role === 'confirm';
}
