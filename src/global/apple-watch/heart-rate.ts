import { createStore } from '@stencil/store';

/** What the watch measures, in beats per minute. */
export const watchHeartRateStore = createStore({ avgHeartRate: 0, heartRate: 0, watchConnected: false }).state;
