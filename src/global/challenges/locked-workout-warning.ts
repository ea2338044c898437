import { translate } from '../translations/translate';
import { showAlert } from '../ui/alert';

/** Says why a workout with a lock doesn't open. */
export const showLockedWorkoutWarning = (): Promise<void> =>
  showAlert(translate('CHALLENGE_NOT_STARTED'), translate('WORKOUTS_LOCKED_UNTIL'));
