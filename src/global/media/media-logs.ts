import { appStore } from '../../stores/app-store';
import { attempt } from '../cloud/attempt';
import { showErrorToast } from '../toast/toast';
import { translate } from '../translations/translate';
import { getCurrentUid } from '../user-doc/user-doc-writes';
import { markCollectionWorkoutCompleted } from '../workout-logs/collection-completions';
import type { WorkoutLog } from '../workout-logs/workout-log';
import { saveWorkoutLog } from '../workout-logs/workout-log-store';

/** Whether a class or a meditation leaves a log behind. */
export const isLogKept = (minutesCompleted = 0): boolean => minutesCompleted >= 1 && !!getCurrentUid();

/** Saves the log of a class or a meditation and ticks its collection. Says so when the cloud refuses the log. */
export async function keepMediaLog(log: WorkoutLog): Promise<void> {
  if (!isLogKept(log.minutesCompleted)) return;
  let isSaved = false;
  // Side by side: offline, each of them takes a while to give up waiting. The log has its id before the tick needs it.
  await Promise.all([
    saveWorkoutLog(log, appStore.getState()?.user, () => (isSaved = true)),
    attempt('ticking the collection', () =>
      markCollectionWorkoutCompleted(log.collectionSlug, log.slug, log.id, log.minutesCompleted),
    ),
  ]);
  if (!isSaved) void showErrorToast(translate('LOG_NOT_SAVED'));
}
