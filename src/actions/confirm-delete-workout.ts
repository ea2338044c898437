import { translate } from '../global/translations/translate';
import { confirmAction } from '../global/ui/alert';
import { deleteCustomWorkout } from './custom-workouts';
import type { Thunk } from './thunk';

/** Asks before it deletes a custom workout, and resolves to whether it did. The member is told of a refusal. */
export const confirmDeleteWorkout =
  (id: string): Thunk<Promise<boolean>> =>
  async (dispatch) => {
    const isWanted = await confirmAction({
      header: translate('CONFIRM_DELETE_WORKOUT'),
      message: translate('CONFIRM_DELETE_WORKOUT_DESC'),
      confirm: translate('DELETE_WORKOUT'),
      isDestructive: true,
    });
    if (!isWanted) return false;
    return (await dispatch(deleteCustomWorkout(id))) !== 'failed';
  };
