import { deployment } from '../deployment/deployment';
import { presentModal } from '../ui/modals';

/** Where somebody who trained along claims the same workout. The address is one for every edition and platform. */
export const groupWorkoutLink = (workoutLogId: string): string =>
  `${deployment.productionAppUrl}/group-workout/${workoutLogId}`;

/** Shows that link as a code to scan. */
export async function openWorkoutLogQrModal(workoutLogId: string): Promise<void> {
  await presentModal('kv-qr-code-modal', { workoutLogId }, { cssClass: 'kv-qr-code-modal' });
}
