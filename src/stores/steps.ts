import { createStore } from '@stencil/store';
import { metersToDistances } from '../global/steps/distances';
import type { StepLogDoc } from '../global/steps/step-log';
import { findTodayStepLog, lastSyncText } from '../global/steps/steps-today';
import { countable } from '../global/utils/numbers';

interface StepState {
  /** The last seven days, newest first. */
  stepLogs: StepLogDoc[];
  today: (StepLogDoc & { miles: number; kilometers: number }) | null;
  /** Such as "5 minutes ago". */
  lastSync: string | null;
}

const store = createStore<StepState>({ stepLogs: [], today: null, lastSync: null });

/** The progress hub keeps `stepLogs` filled; the rest follows. */
export const stepStore = store.state;

store.onChange('stepLogs', (logs) => {
  const syncedAt = Math.max(0, ...logs.map((log) => countable(log.lastSyncTimestampMillis)));
  if (syncedAt) stepStore.lastSync = lastSyncText(syncedAt);
  const log = findTodayStepLog(logs);
  stepStore.today = log ? { ...log, ...metersToDistances(log.distanceMeters) } : null;
});
