import { translate } from '../../../global/translations/translate';
import { presentActionSheet } from '../../../global/ui/action-sheet';

/** Minutes that a workout of a goal plan can last. */
const planTimeOptions = [15, 20, 30];

type Customization = 'edit' | 'copy' | 'delete';

export const askPlanMinutes = (recommendedLength?: number) =>
  presentActionSheet<number>({
    header: recommendedLength ? translate('SUGGESTED_TIME', recommendedLength) : translate('CHOOSE_TIME'),
    buttons: [
      ...planTimeOptions.map((minutes) => ({ text: `${minutes} ${translate('MINUTES', 2)}`, data: minutes })),
      { text: translate('CANCEL'), role: 'cancel' },
    ],
  });

/** Only the member's own workouts can be changed or deleted; every workout can be copied. */
export function askCustomization(isOwn: boolean) {
  const edit = { text: translate('EDIT_EXISTING'), icon: 'create', data: 'edit' };
  const copy = { text: translate('COPY_AND_EDIT'), icon: 'duplicate', data: 'copy' };
  const remove = { text: translate('DELETE_WORKOUT'), icon: 'trash', role: 'destructive', data: 'delete' };
  return presentActionSheet<Customization>({
    cssClass: 'left-align',
    buttons: [...(isOwn ? [edit, copy, remove] : [copy]), { text: translate('CANCEL'), icon: 'close', role: 'cancel' }],
  });
}
