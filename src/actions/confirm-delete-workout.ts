import { alertController } from '@ionic/core';
import { showErrorToast } from '../global/toast/toast';
import { translate } from '../global/translations/translate';
import { deleteCustomWorkout } from './custom-workouts';
import type { Thunk } from './thunk';

/** Asks before it deletes a custom workout, and resolves to whether it did. The member is told of a refusal. */
export const confirmDeleteWorkout =
  (id: string): Thunk<Promise<boolean>> =>
  async (dispatch) => {
    const alert = await alertController.create({
      header: translate('CONFIRM_DELETE_WORKOUT'),
      message: translate('CONFIRM_DELETE_WORKOUT_DESC'),
      buttons: [
        { text: translate('CANCEL'), role: 'cancel' },
        { text: translate('DELETE_WORKOUT'), role: 'destructive' },
      ],
    });
    const [{ role }] = await Promise.all([alert.onDidDismiss(), alert.present()]);
    if (role !== 'destructive') return false;
    try {
      await dispatch(deleteCustomWorkout(id));
      return true;
    } catch (error) {
      console.error('custom workout not deleted', error);
      await showErrorToast();
      return false;
    }
  };
