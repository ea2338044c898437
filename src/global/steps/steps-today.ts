/*
 * Finds today's log by comparing day keys, asking for the day anew at each call, and words how
 * long ago a sync was.
 */
import { todayDayKey } from '../clock/days';
import { relativeTimeFromNow } from '../translations/dates';
import type { StepEntry } from './step-log';

export const isTodayDayKey = (dayKey: string): boolean => dayKey === todayDayKey();

export const findTodayStepLog = <Log extends StepEntry>(logs: Log[]): Log | undefined =>
  logs.find(({ stepDay }) => isTodayDayKey(stepDay));

/** Such as "5 minutes ago". */
export const lastSyncText = (millis: number): string => relativeTimeFromNow(millis) ?? '';
