import { Capacitor } from '@capacitor/core';
import { startOfDay, subDays, subMonths } from 'date-fns';
import { arrayUnion } from 'firebase/firestore';
import {
  addHealthIntegration,
  availableOf,
  forgetHealthPlatform,
  healthIntegrationsStore,
  isHealthPlatformIntegration,
  removeHealthIntegration,
} from '../../stores/health-integrations';
import { recentWorkoutLogsStore } from '../../stores/recent-workout-logs';
import { now, today } from '../clock/clock';
import { getCurrentUid } from '../cloud/current-uid';
import { QUIETLY } from '../cloud/settle-write';
import { healthPlatformName } from '../environment/device';
import { appVersionWithBuild } from '../environment/environment';
import { KavoraMobile } from '../native/kavora-mobile';
import { showToast } from '../toast/toast';
import { translate } from '../translations/translate';
import type { UserDoc } from '../user-doc/user-doc';
import { countable } from '../utils/numbers';
import { formatLogDateTime, formatUtcLogDateTime } from '../workout-logs/log-times';
import type { WorkoutLog } from '../workout-logs/workout-log';
import { saveWorkoutLog, updateWorkoutLog } from '../workout-logs/workout-log-store';

/** An import passes over the workouts that came before, also once the member has deleted their logs. */
const IMPORTS_REMEMBERED = 1000;

/** Watches and other apps hand a workout over when they next meet the phone, be it after a newer one. */
const DAYS_LATE = 7;

/** The pass that writes logs now: a second one would write the same, and an import would read what is being written. */
let writing: Promise<boolean> | undefined;

/** Finds out which health platform the device offers. */
export async function detectHealthIntegrations(): Promise<void> {
  const integration = healthPlatformName();
  if (!integration) return;
  if (integration === 'health-connect') {
    // The platform that Android phones had before.
    removeHealthIntegration('availableIntegrations', 'google-fit');
    forgetHealthPlatform('google-fit');
  }
  const { available } = await KavoraMobile.isHealthAvailable({ integration });
  const change = available ? addHealthIntegration : removeHealthIntegration;
  change('availableIntegrations', integration);
}

/**
 * Exchanges workouts with the health platforms and reads the steps where they come from there. Rejects when a platform
 * can't be read; false when single workouts were left for the next time. A platform that the device no longer offers is
 * passed over.
 */
export async function syncHealthData(user: Pick<UserDoc, 'account'>): Promise<boolean> {
  const isWritten = await writeRecentLogsToHealth(recentWorkoutLogsStore.recent);
  const isImported = await importWorkoutsFromHealth(user);
  if (isHealthPlatformIntegration(user.account?.stepSource)) await KavoraMobile.readStepCount();
  return isWritten && isImported;
}

/** Stores a log in a health platform, and says so. */
export async function writeLogToHealth(log: WorkoutLog, integration: string): Promise<void> {
  await storeInHealth(log, integration);
  tellSynced();
}

function tellSynced() {
  void showToast({ message: translate('HEALTH_SYNCED'), position: 'top', duration: 3000, color: 'dark' });
}

async function storeInHealth(log: WorkoutLog, integration: string) {
  try {
    await KavoraMobile.healthStore({
      ...log,
      endTime: String(endInHealth(log)),
      minutes: String(log.minutesCompleted),
      integration,
    });
    if (log.id && !log.savedToHealthIntegrations?.includes(integration)) {
      await updateWorkoutLog(log.id, { savedToHealthIntegrations: arrayUnion(integration) }, QUIETLY);
    }
  } catch (error) {
    console.error('error syncing to healthkit', error);
    throw new Error('Error syncing workout log');
  }
}

/**
 * What is logged for a day stands at its very start, from where the platform would count the minutes back into the day
 * before.
 */
function endInHealth({ timestampMillis = now(), minutesCompleted }: WorkoutLog): number {
  const isForDay = timestampMillis === +startOfDay(timestampMillis);
  return isForDay ? timestampMillis + countable(minutesCompleted) * 60_000 : timestampMillis;
}

/**
 * Writes the logs that some write-enabled platform still lacks, each to each platform once. False when some failed. While
 * a pass is at work, the answer is how that one ends.
 */
export function writeRecentLogsToHealth(logs: WorkoutLog[]): Promise<boolean> {
  writing ??= writeMissingLogs(logs).finally(() => (writing = undefined));
  return writing;
}

async function writeMissingLogs(logs: WorkoutLog[]): Promise<boolean> {
  let [stored, failed] = [0, 0];
  for (const integration of availableOf('writeEnabledIntegrations')) {
    for (const log of logs) {
      if (!log.shouldSaveToHealth || log.savedToHealthIntegrations?.includes(integration)) continue;
      try {
        await storeInHealth(log, integration);
        stored++;
      } catch {
        // It is tried again with the next sync.
        failed++;
      }
    }
  }
  if (stored) tellSynced();
  return !failed;
}

/** Saves the workouts that the health platforms recorded since the last import. False when some failed. */
export async function importWorkoutsFromHealth(user: Partial<UserDoc>): Promise<boolean> {
  await writing;
  let isComplete = true;
  for (const integration of availableOf('readEnabledIntegrations')) {
    const { recent } = recentWorkoutLogsStore;
    rememberImports(recent);
    const workouts = await readHealthWorkouts(importStart(recent), integration);
    for (const workout of selectNewHealthLogs(workouts)) {
      if (await saveImportedHealthLog(workout, user)) rememberImports([workout]);
      else isComplete = false;
    }
  }
  return isComplete;
}

/** What the signed-in member has imported on this device. */
const knownImports = () => healthIntegrationsStore.healthImports[getCurrentUid() ?? ''] ?? [];

function rememberImports(logs: WorkoutLog[]) {
  const uid = getCurrentUid();
  const known = knownImports();
  const added = logs.flatMap(({ externalUuid }) => externalUuid || []).filter((id) => !known.includes(id));
  if (!uid || !added.length) return;
  const imports = [...known, ...added].slice(-IMPORTS_REMEMBERED);
  healthIntegrationsStore.healthImports = { ...healthIntegrationsStore.healthImports, [uid]: imports };
}

async function saveImportedHealthLog(workout: WorkoutLog, user: Partial<UserDoc>): Promise<boolean> {
  try {
    const end = new Date(workout.timestampMillis ?? now());
    const log = {
      ...workout,
      // Without its day on this clock the backend would file it by its own.
      createdOn: workout.createdOn || formatLogDateTime(end),
      utcCreated: workout.utcCreated || formatUtcLogDateTime(end),
      appVersion: appVersionWithBuild,
      name: translate(workout.activityKey ?? ''),
    };
    return !!getCurrentUid() && (await saveWorkoutLog(log, user, QUIETLY)) !== 'failed';
  } catch (error) {
    console.error('error syncing from health', error);
    return false;
  }
}

/** A week before the newest workout that came from the device's platform, or two months back. */
function importStart(recent: WorkoutLog[]): Date {
  const newest = recent.find(({ logType }) => logType === healthPlatformName());
  return newest?.timestampMillis ? subDays(newest.timestampMillis, DAYS_LATE) : subMonths(today(), 2);
}

async function readHealthWorkouts(start: Date, integration: string): Promise<WorkoutLog[]> {
  const startTime = Capacitor.getPlatform() === 'android' ? String(start.getTime()) : start;
  const query = { startTime, integration };
  console.debug('syncing from health', query);
  return (await KavoraMobile.healthRead(query)).workoutLogs;
}

/** Those that the platform can name and that never came before, each once. */
function selectNewHealthLogs(workouts: WorkoutLog[]): WorkoutLog[] {
  const known = new Set<unknown>(knownImports());
  return workouts.filter(({ externalUuid }) => {
    if (!externalUuid || known.has(externalUuid)) return false;
    known.add(externalUuid);
    return true;
  });
}
