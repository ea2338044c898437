import type { WorkoutLog } from './workout-log';

const isText = (value: unknown) => typeof value === 'string';
const isFlag = (value: unknown) => typeof value === 'boolean';
const isFigure = (value: unknown) => Number.isFinite(value);
const isTexts = (value: unknown) => Array.isArray(value) && value.every(isText);

const KINDS: Record<keyof WorkoutLog, (value: unknown) => boolean> = {
  id: isText,
  logType: isText,
  type: isText,
  name: isText,
  slug: isText,
  collectionSlug: isText,
  category: isText,
  activityKey: isText,
  minutesCompleted: isFigure,
  calories: isFigure,
  timestampMillis: isFigure,
  createdOn: isText,
  utcCreated: isText,
  appVersion: isText,
  platform: isText,
  deviceType: isText,
  connectedApps: isText,
  heartRate: isText,
  note: isText,
  shouldSaveToHealth: isFlag,
  savedToHealth: isFlag,
  savedToHealthIntegrations: isTexts,
  externalUuid: isText,
  isCopy: isFlag,
  challengeIds: isTexts,
  assignmentIds: isTexts,
  groups: isTexts,
  orgId: isText,
};

/**
 * Somebody else's log without what is no value of its field. Members write their logs themselves, and a record in place
 * of a text would end the page of whoever reads the log, or for good that of whoever takes a copy.
 */
export function soundLog<Log extends WorkoutLog>(stored: Log): Log {
  const isSound = ([name, value]: [string, unknown]) => value === null || KINDS[name as keyof WorkoutLog]?.(value);
  return Object.fromEntries(Object.entries(stored).filter(isSound)) as Log;
}
