import type { RootState } from '../../reducers/root-state';
import { presentModal } from '../ui/modals';

/** Opens the member's timing and audio settings. With a workout, what it doesn't allow is shown as switched off. */
export const openWorkoutSettings = (workoutPlayer?: RootState['workoutPlayer']): Promise<void> =>
  presentModal('kv-workout-settings', { workoutPlayer }, { backdropDismiss: false });
