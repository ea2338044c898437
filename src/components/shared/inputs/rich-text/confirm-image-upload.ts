import { translate } from '../../../../global/translations/translate';
import { confirmAction } from '../../../../global/ui/alert';

/** Asks before a picture from the device goes into a text that others will read. */
export function confirmImageUpload(): Promise<boolean> {
  return confirmAction({
    header: translate('UPLOAD_IMAGE_ALERT_HEADER'),
    message: translate('UPLOAD_IMAGE_ALERT_MESSAGE'),
    cancel: translate('UPLOAD_IMAGE_ALERT_CANCEL'),
    confirm: translate('UPLOAD_IMAGE_ALERT_CONTINUE'),
  });
}
