import { type ActionSheetOptions, actionSheetController } from '@ionic/core';
import { translate } from '../../../global/translations/translate';

/** Minutes that a workout of a goal plan can last. */
const planTimeOptions = [15, 20, 30];

export type Customization = 'edit' | 'copy' | 'delete';

/** Resolves to nothing when the member chose nothing. */
async function ask<Answer>(options: ActionSheetOptions): Promise<Answer | undefined> {
  const sheet = await actionSheetController.create(options);
  const [{ data }] = await Promise.all([sheet.onWillDismiss<Answer>(), sheet.present()]);
  return data ?? undefined;
}

export const askPlanMinutes = (recommendedLength?: number) =>
  ask<number>({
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
  return ask<Customization>({
    cssClass: 'left-align',
    buttons: [...(isOwn ? [edit, copy, remove] : [copy]), { text: translate('CANCEL'), icon: 'close', role: 'cancel' }],
  });
}
