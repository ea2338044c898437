import { createStore } from '@stencil/store';

const store = createStore({ avgHeartRate: 0, heartRate: 0, watchConnected: false });

/** What the watch measures, in whole beats per minute. */
export const watchHeartRateStore = store.state;

for (const rate of ['avgHeartRate', 'heartRate'] as const) {
  store.onChange(rate, (beats) => store.set(rate, Math.round(beats) || 0));
}
