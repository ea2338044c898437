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

let syncedAt = 0;

/** What was "5 minutes ago" isn't any more after an hour: whoever shows the text has it written anew. */
export function renewLastSync() {
  if (syncedAt) stepStore.lastSync = lastSyncText(syncedAt);
}

store.onChange('stepLogs', (logs) => {
  syncedAt = Math.max(0, ...logs.map((log) => countable(log.lastSyncTimestampMillis))) || syncedAt;
  renewLastSync();
  const log = findTodayStepLog(logs);
  stepStore.today = log ? { ...log, ...metersToDistances(log.distanceMeters) } : null;
});
