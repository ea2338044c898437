import { sumOf } from '../utils/numbers';

export interface StepTotals {
  stepCount: number;
  distanceMeters: number;
}

/** What a chart makes a bar of: a day, or a month under its first day. */
export interface StepEntry extends Partial<StepTotals> {
  /** "yyyy-MM-dd". */
  stepDay: string;
}

/** The steps of one day, users/{uid}/stepLogs/{stepDay}. Written by the phone's import or the backend, never by us. */
export interface StepLogDoc extends StepTotals {
  stepDay: string;
  /** The key of the integration that delivered the day. */
  source: string;
  lastSyncTimestampMillis: number;
}

export const sumSteps = (days: Partial<StepTotals>[]): StepTotals => ({
  stepCount: sumOf(days, (day) => day.stepCount),
  distanceMeters: sumOf(days, (day) => day.distanceMeters),
});
